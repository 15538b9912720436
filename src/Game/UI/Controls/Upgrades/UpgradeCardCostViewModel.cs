using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The price of a card's next level.</summary>
public sealed class UpgradeCardCostModel
{
    public UpgradeCardCostModel() { }

    public UpgradeCardCostModel(CardInstanceView cardInstance, IReadOnlyDictionary<string, int>? wallet)
    {
        var upgrade = cardInstance.UpgradeView ?? CardUpgradeView.Default;
        (ItemId, Amount, CanAfford) = (
            upgrade.CurrencyId,
            upgrade.RequiredCurrencyCost,
            upgrade.HasCurrencyForUpgrade(wallet)
        );
    }

    public int Amount { get; set; }
    public string? ItemId { get; set; }
    public bool CanAfford { get; set; }
}

/// <summary>A price with its currency, coloured when the wallet cannot pay it.</summary>
public sealed class UpgradeCardCostViewModel : ViewModel<UpgradeCardCostModel>
{
    public Label? amountText;
    public DownloadedSprite? image;
    public Colour notEnoughCurrencyColour = new(1, 0, 0);

    public static Dictionary<string, UpgradeCardCostModel> StaticTestData =>
        new()
        {
            ["Example"] = new()
            {
                Amount = 100,
                ItemId = "COINS",
                CanAfford = true,
            },
        };

    protected override void OnModelChanged(UpgradeCardCostModel model)
    {
        amountText?.Text = model.CanAfford
            ? Prices.Group(model.Amount)
            : $"<color=#{notEnoughCurrencyColour.ToHex()}>{Prices.Group(model.Amount)}</color>";
        image?.SetAsset(model.ItemId, AssetType.Currency);
    }
}
