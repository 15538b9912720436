/*
 * Gathers what the fullscreen control needs to show one card, whether from the catalogue, the
 * collection or a match. Each public constructor with parameters builds a card model and a details
 * model and chains to the private one, which derives the rarity, the obscured state and the asset
 * from them. The bodies that follow add the level text where there is a level to tell. The
 * parameterless constructor leaves the card out, for content that is set through the properties.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Why a card of the collection is shown large.</summary>
public enum CardCollectionFullScreenMode
{
    Card,
    Upgrade,
    Lore,
    /// <summary>
    /// Gets no level text from the collection constructor, which asks for it in the Card and Lore
    /// modes alone.
    /// </summary>
    DeckEdit,
}

/// <summary>One card or reward shown large, with its labels.</summary>
public sealed class FullscreenControlModel : IDisposable
{
    public FullscreenControlModel() { }

    /// <summary>A card of the catalogue.</summary>
    public FullscreenControlModel(CardData card, string? variantId, int level)
        : this(
            new FullCardModel(card, false, CardLocationType.Fullscreen, variantId, level),
            new CardDetailsModel(card)
        ) { }

    /// <summary>A card of the collection, owned or not.</summary>
    public FullscreenControlModel(
        CardCollectionCardData? card,
        bool showChronicleUpgrades,
        CardCollectionFullScreenMode mode
    )
        : this(
            new FullCardModel(
                card ?? throw new ArgumentNullException(nameof(card), "card cannot be null"),
                showChronicleUpgrades,
                CardLocationType.Fullscreen
            ),
            new CardDetailsModel(
                card.CardData,
                mode == CardCollectionFullScreenMode.Upgrade,
                card.CardInstance?.UpgradeView
            )
        )
    {
        // Null for a card that is not owned, which leaves ShowCardLevel and CanSplit false.
        var upgradeState = card.CardInstance?.UpgradeView;
        ShowCardLevel = card.CardInstance is not null;
        // ShowCardLevel and showLevel can differ: an owned card in Upgrade mode has ShowCardLevel
        // true, but its text model gets showLevel false.
        CardLevelTextModel = new(
            upgradeState,
            showLevel: ShowCardLevel && mode is CardCollectionFullScreenMode.Card or CardCollectionFullScreenMode.Lore
        );
        CanSplit = upgradeState?.CanSplit == true;
    }

    /// <summary>A card in play.</summary>
    public FullscreenControlModel(CharacterModel card)
        : this(new FullCardModel(card, CardLocationType.Fullscreen), new CardDetailsModel(card))
    {
        ShowCardLevel = true;
        // IsObscured can be read here because the chained constructor has already set it.
        CardLevelTextModel = new(card.State.UpgradeState, showLevel: true, IsObscured);
    }

    FullscreenControlModel(FullCardModel card, CardDetailsModel details)
    {
        card.DrawOverUI = true;
        (FullCardModel, CardDetailsModel, CardUpgradeDetailsModel) = (card, details, details);
        // Taken once, at construction; a later change to the card's own flag does not reach this
        // model or the rarity text built from it.
        IsObscured = card.IsObscured;
        CardRarityTextModel = new(card.Rarity, IsObscured);
        AssetModel = new(new CardBaseControllerModel(card));
    }

    public AssetModel? AssetModel { get; set; }
    public CardDetailsModel? CardDetailsModel { get; set; }
    public CardUpgradeDetailsModel? CardUpgradeDetailsModel { get; set; }
    public CardLevelTextModel? CardLevelTextModel { get; set; }
    public bool ShowCardLevel { get; set; }
    public CardRarityTextModel? CardRarityTextModel { get; set; }

    /// <summary>None for a reward that is no card.</summary>
    public FullCardModel? FullCardModel { get; set; }
    public bool IsObscured { get; set; }
    public bool ShowCloseButton { get; set; } = true;

    /// <summary>Whether a close press hides the control, besides calling <see cref="OnClosePressed"/>.</summary>
    public bool AutoClose { get; set; } = true;
    public bool CanSplit { get; set; }
    public Action? OnClosePressed { get; set; }

    /// <summary>
    /// Lets go of the caller's handler and leaves the rest as it is. A close press still hides the
    /// control afterwards if AutoClose is set.
    /// </summary>
    public void Dispose() => OnClosePressed = null;
}
