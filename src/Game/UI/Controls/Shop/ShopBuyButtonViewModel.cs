using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A price, and whether there is anything left to buy at it.</summary>
public sealed class ShopBuyButtonModel(ShopItemData? item = null, LimitedPurchase? limit = null)
{
    public int Cost { get; set; } = item?.Price?.Amount ?? 0;
    public string? CurrencyId { get; set; } = item?.Price?.Id;
    public bool ButtonActive { get; set; } = limit is not { Remaining: <= 0 };

    /// <summary>A large purchase is confirmed by holding the button.</summary>
    public bool UseHoldTap { get; set; }

    /// <summary>Whether the player has bought this, and is yet to get it.</summary>
    public IObservable<bool> IsAwaited { get; set; } = Observable.Return(false);
    public Action<OnUpgradeCompleted?>? OnBuyPressed { get; set; }

    public bool ReachesThreshold(IReadOnlyDictionary<string, int> spendThresholds) =>
        CurrencyId is not null && spendThresholds.TryGetValue(CurrencyId, out var threshold) && Cost >= threshold;
}

/// <summary>Shows a price on a button.</summary>
public sealed class ShopBuyButtonViewModel : ViewModel<ShopBuyButtonModel>
{
    public LocaliseText? shopPriceText;

    /// <summary>Takes the cost and the currency's picture; both are empty for something free.</summary>
    public LocalisedString? priceString;

    public Button? buyButton;
    public ButtonVisual? buttonVisual;
    public ButtonFeedback? buttonFeedback;
    public SceneObject? holdHint;

    /// <summary>Takes the price's place while the player waits for what they have bought.</summary>
    public SceneObject? awaitedMark;

    readonly SerialDisposable price = new();
    readonly SerialDisposable wait = new();

    [Inject]
    IWalletService walletService = null!;

    public ShopBuyButtonViewModel()
    {
        price.AddTo(this);
        wait.AddTo(this);
    }

    public static IReadOnlyDictionary<string, ShopBuyButtonModel> StaticTestData =>
        new Dictionary<string, ShopBuyButtonModel>
        {
            ["Example"] = new() { Cost = 200, CurrencyId = "GEMS" },
        };

    public OnUpgradeCompleted? UpgradeCompletedTask { get; set; }

    /// <summary>Grows to 1 while the button is held.</summary>
    public float Progress =>
        buttonVisual is { UseHoldTap: true, Material: { } material }
            ? material.GetFloat(ButtonVisualBase.FillInput)
            : 0;

    protected override void OnStart() =>
        buyButton?.Clicked.Subscribe(_ => Model?.OnBuyPressed?.Invoke(UpgradeCompletedTask)).AddTo(this);

    protected override void OnModelChanged(ShopBuyButtonModel model)
    {
        // First, so that a button that is to be held is not taken for a disabled one.
        buttonVisual?.UseHoldTap = model.UseHoldTap;
        buyButton?.Interactable = model.ButtonActive && buttonVisual is null;
        buttonFeedback?.Enabled = model.ButtonActive;
        holdHint?.SetActive(model.UseHoldTap);
        buttonVisual?.SetClaimState(claimable: true, claimed: !model.ButtonActive);
        price.Disposable = null;
        if (model.Cost < 1)
            shopPriceText?.Set(priceString, "", "");
        else
            price.Disposable = walletService
                .WordPrice(model.CurrencyId, model.Cost)
                .Subscribe(cost => shopPriceText?.Set(priceString, cost, PictureOf(model.CurrencyId)));
        wait.Disposable = model.IsAwaited.Subscribe(isAwaited => awaitedMark?.SetActive(isAwaited));
    }

    static string PictureOf(string? currencyId)
    {
        var sprite = currencyId switch
        {
            "COINS" => "Coin",
            "GEMS" => "Gem",
            "TOKENS" => "Token",
            _ => null,
        };
        if (sprite is null)
            GameLogger.WarningFormat("Unhandled currency id {0} in ShopBuyButtonViewModel", currencyId);
        return sprite is null ? "" : $"<sprite name=\"sprite_{sprite}\">";
    }
}
