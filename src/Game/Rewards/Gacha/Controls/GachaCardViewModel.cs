/*
 * Shows one reward from a pack as a full card and colours its lights by rarity. The model works
 * out its card once, when it is built from a reward; OnModelChanged then hands that card to the
 * nested view and sets one shader colour on the assigned renderers. A reward without card data
 * leaves the nested view hidden.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Gacha.Controls;

/// <summary>One card out of a pack.</summary>
public sealed class GachaCardModel(SingleRewardData? reward = null)
{
    /// <summary>
    /// Setting this later does not touch CardModel, whose initial value comes from the
    /// constructor's argument.
    /// </summary>
    public SingleRewardData? Data { get; set; } = reward;

    /// <summary>None when the reward is no card.</summary>
    public FullCardModel? CardModel { get; set; } =
        reward?.CardData is { } card
            ? new(card, reward.CardInstance, chronicleUpgradeView: false, CardLocationType.Gacha)
            : null;
}

/// <summary>A revealed card, in lights of its rarity's colour.</summary>
public sealed class GachaCardViewModel : ViewModel<GachaCardModel>
{
    public const string OverlayColourInput = "_OverlayColour";

    public FullCardViewModel? fullCard;
    public MeshRenderer? highlight;
    public MeshRenderer[] rarityRenderers = [];
    public Colour commonColour = Colour.White;
    public Colour rareColour = Colour.White;
    public Colour epicColour = Colour.White;
    public Colour legendaryColour = Colour.White;

    public static IReadOnlyDictionary<string, GachaCardModel> StaticTestData =>
        new Dictionary<string, GachaCardModel>
        {
            ["Card"] = new() { CardModel = FullCardViewModel.StaticTestData["Example"] },
        };

    public FullCardViewModel? CardViewModel => fullCard;

    protected override void OnModelChanged(GachaCardModel model)
    {
        // Without a card the method ends after hiding the view, so the lights keep the colour they
        // had.
        fullCard?.SetActive(model.CardModel is not null);
        fullCard?.Model = model.CardModel;
        if (model.CardModel is null)
            return;

        var colour = model.CardModel.Rarity switch
        {
            CardRarity.Common => commonColour,
            CardRarity.Rare => rareColour,
            CardRarity.Epic => epicColour,
            CardRarity.Legendary => legendaryColour,
            _ => Colour.White,
        };
        // The highlight takes the same colour as the others; unassigned renderers are skipped.
        foreach (var light in rarityRenderers.Append(highlight))
            light?.Material.SetColour(OverlayColourInput, colour);
    }
}
