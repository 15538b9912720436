/*
 * Gathers what a card face needs into one model, from a running match or from the catalogue. The
 * match constructor reads live state and stops early for a hidden opponent's card. The catalogue
 * overloads rearrange their arguments and chain to the one that takes an optional upgrade state.
 * Order matters in both: ownership and obscurity must be set before MatchStat reads them, and
 * variant and upgrade state before ArtOf does. CardBaseControllerModel can then turn the finished
 * model into a card's body.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Where a full card is shown.</summary>
public enum CardLocationType
{
    Hand,
    Board,
    Fullscreen,
    Gacha,
    Collection,
    Throne,
}

/// <summary>A whole card face, made from a card in a match or from the catalogue.</summary>
public sealed class FullCardModel(CardLocationType cardLocationType)
{
    public FullCardModel(CharacterModel card, CardLocationType cardLocationType)
        : this(cardLocationType)
    {
        var state = card.State;
        var match = card.Game.State;

        IsPlayer = card.IsPlayer;
        // The player's own card counts as visible even when the match marks it as obscured.
        IsObscured = !IsPlayer && card.IsObscured;
        // Set for a hidden card as well; ShownName is what withholds it from the face.
        Name = card.Template?.Name ?? "";
        CardId = state.Id.GetPureCardId();
        Revealed = state.Revealed;
        FtueDarkenAboveId = FtueDarkenScreen.GetCard(card.CharacterRef);
        FtueStagesModel = new HighlightTarget("card", Card: card.CharacterRef).StagesOf(match);
        // The reduction cannot push the cost below its minimum: a stat of 5 with a reduction of 2
        // and a minimum of 4 shows max(3, 4) = 4.
        Blood = MatchStat(card, state.Blood, card.LastState?.Blood, card.CardCostReduction, "blood_stat");
        Influence = MatchStat(card, state.Influence, card.LastState?.Influence, reductions: 0, "power_stat");
        // The real upgrade state would give away a hidden card's level.
        UpgradeState = IsObscured ? CardUpgradeView.Default : state.UpgradeState;
        // Cosmetics are looked up by team and then by type; a miss at either step leaves the id
        // null.
        CardBackId = match
            .StaticGameState?.PlayerCosmetics.GetValueOrDefault(card.Team.TeamIndex)
            ?.GetValueOrDefault(CosmeticType.CardBack);
        // The values below would identify the card, so a hidden one keeps its defaults: no asset
        // id, variant, base, clan or audio, and an empty art configuration.
        if (IsObscured)
            return;

        AudioId = match.StaticGameState?.CharacterTemplates?.GetValueOrDefault(state.TemplateId)?.AudioID;
        CardAssetId = CardId;
        // An empty variant id is treated like a missing one, so ArtOf below looks up the plain
        // variant.
        VariantId = string.IsNullOrEmpty(state.VariantId) ? VariantData.None : state.VariantId;
        BaseId = state.BaseId;
        Clan = card.Template?.Clan;
        Rarity = card.Template?.Rarity ?? CardRarity.Invalid;
        IsToken = state.IsToken;
        CardArtLevelConfig = ArtOf(card.Data);
    }

    /// <summary>
    /// The other catalogue overloads end here. The card counts as the player's own and as visible,
    /// because IsPlayer and IsObscured keep their defaults.
    /// </summary>
    public FullCardModel(
        CardData? card,
        string? variantId,
        bool chronicleUpgradeView,
        CardLocationType cardLocationType,
        string? baseId = null,
        CardUpgradeView? upgradeState = null,
        ChronicleUpgradeState? chronicleUpgradeState = null
    )
        : this(cardLocationType)
    {
        // A null card leaves an empty model: a blank name, no ids and null figures, with CardLevel
        // falling back to 1.
        if (card is null)
            return;

        // The chronicle state counts only when its view is asked for; otherwise null is passed and
        // the given state is ignored.
        var (blood, influence) = card.GetChronicleStats(chronicleUpgradeView ? chronicleUpgradeState : null);
        // One catalogue id serves as card id, art id and tutorial id, whereas the match
        // constructor sets the three separately.
        CardAssetId = CardId = FtueDarkenAboveId = card.Id;
        (VariantId, BaseId) = (string.IsNullOrEmpty(variantId) ? VariantData.None : variantId, baseId);
        UpgradeState = upgradeState ?? CardUpgradeView.Default;
        AudioId = card.AudioId;
        Clan = card.Clan;
        Name = card.Name ?? "";
        Rarity = card.Rarity;
        IsToken = card.Token;
        CardArtLevelConfig = ArtOf(card);
        (Blood, Influence) = (new(blood), new(influence));
        UseEquippedCardBack = true;
    }

    /// <summary>
    /// A null entry passes on a null card, for which the last constructor in the chain leaves the
    /// defaults.
    /// </summary>
    public FullCardModel(
        CardCollectionCardData? cardCollectionCardData,
        bool chronicleUpgradeView,
        CardLocationType cardLocationType
    )
        : this(
            cardCollectionCardData?.CardData,
            cardCollectionCardData?.CardInstance,
            chronicleUpgradeView,
            cardLocationType
        ) { }

    /// <summary>
    /// Without an instance the base, upgrade and chronicle state are null, so the card gets the
    /// default upgrade.
    /// </summary>
    public FullCardModel(
        CardData? card,
        CardInstanceView? cardInstance,
        bool chronicleUpgradeView,
        CardLocationType cardLocationType
    )
        : this(
            card,
            cardInstance.GetVariantId(),
            chronicleUpgradeView,
            cardLocationType,
            cardInstance?.BaseId,
            cardInstance?.UpgradeView,
            cardInstance?.ChronicleUpgradeState
        ) { }

    /// <summary>A card at a chosen level and on a chosen base, for previews.</summary>
    public FullCardModel(
        CardData? card,
        bool chronicleUpgradeView,
        CardLocationType cardLocationType,
        string? variantId,
        int level,
        CardBaseData? cardBaseData = null
    )
        : this(
            card,
            new CardInstanceView
            {
                VariantId = variantId,
                UpgradeView = new() { Level = level },
            },
            chronicleUpgradeView,
            cardLocationType
        )
    {
        // Levels count from 1 and the overrides from 0, so level 3 asks for index 2. The changes
        // are laid over the art that the chained constructor has just resolved; without an
        // override that art stays.
        if (cardBaseData?.CardArtConfigOverride.GetLevelClamped(level - 1) is { } changes)
            CardArtLevelConfig = CardArtLevelConfig.WithOverride(changes);
    }

    /// <summary>
    /// Initialised before the constructor bodies run, so MatchStat can already read it.
    /// </summary>
    public CardLocationType CardLocationType { get; set; } = cardLocationType;
    public CardArtLevelConfig CardArtLevelConfig { get; set; }

    /// <summary>The id by which the art is found; unlike <see cref="CardId"/>, a hidden card has none.</summary>
    public string? CardAssetId { get; set; }

    public string? VariantId { get; set; }
    public string? BaseId { get; set; }
    public CardUpgradeView? UpgradeState { get; set; }
    public string Name { get; set; } = "";
    public string? AudioId { get; set; }
    public string? CardId { get; set; }
    public string? Clan { get; set; }

    /// <summary>The id under which the tutorial lifts this card above its darkening.</summary>
    public string? FtueDarkenAboveId { get; set; }

    public bool IsPlayer { get; set; } = true;
    public CardTrigger Trigger { get; set; }
    public CardRarity Rarity { get; set; }
    public bool IsToken { get; set; }
    public CardStatModel? Blood { get; set; }
    public CardStatModel? Influence { get; set; }
    public bool DrawOverUI { get; set; }
    /// <summary>
    /// Emits a single true by default, so the figures count as shown unless the creator supplies
    /// another source.
    /// </summary>
    public IObservable<bool> ShowStatsObservable { get; set; } = Observable.Return(true);

    /// <summary>Whether to test, every frame, that the card faces the camera.</summary>
    public bool AutoHideStatsForCamera { get; set; }

    public bool Unowned { get; set; }
    public FullCardVisibility.Values? FullCardVisibility { get; set; } = new();
    public FtueStagesModel? FtueStagesModel { get; set; }

    /// <summary>Shows the local player's card back instead of <see cref="CardBackId"/>.</summary>
    public bool UseEquippedCardBack { get; set; }

    public string? CardBackId { get; set; }

    /// <summary>An opponent's card whose face is hidden.</summary>
    public bool IsObscured { get; set; }

    public bool Revealed { get; set; }

    public int CardLevel => UpgradeState?.Level ?? 1;
    /// <summary>
    /// Null for a hidden card, and also for art that asks for its name to be left out.
    /// </summary>
    public string? ShownName => IsObscured || CardArtLevelConfig.HideCardName ? null : Name;
    public string CardAndVariantId => $"{CardAssetId}/{VariantId}";
    /// <summary>
    /// Uses the visual level, which can differ from CardLevel, and takes the base into account.
    /// </summary>
    public string ThumbnailId => CardThumbnailAssetPath.ToAssetID(CardAssetId, VariantId, VisualLevel, BaseId);

    int VisualLevel => UpgradeState?.VisualLevel ?? 1;

    /// <summary>
    /// Visual level 1 reads index 0. A missing card or an unknown variant gives the default
    /// configuration instead of an exception.
    /// </summary>
    CardArtLevelConfig ArtOf(CardData? card) =>
        card?.GetVariantData(VariantId)?.CardArtConfig.GetLevelClamped(VisualLevel - 1) ?? default;

    /// <summary>
    /// Relies on IsPlayer, IsObscured and CardLocationType being set. The previous stat reveals a
    /// protection that has just acted: a count that rises from 1 to 2 passes its effect on to the
    /// figure. Tooltips need both the fullscreen location and a tutorial game.
    /// </summary>
    CardStatModel MatchStat(
        CharacterModel card,
        CharacterStat stat,
        CharacterStat? lastStat,
        int reductions,
        string highlightType
    ) =>
        new(stat, IsPlayer, IsObscured, lastStat, card.CharacterRef, reductions)
        {
            FtueStagesModel = new HighlightTarget(highlightType, Card: card.CharacterRef).StagesOf(card.Game.State),
            DisplayTooltips = CardLocationType == CardLocationType.Fullscreen && card.Game.IsFtue,
        };
}
