/*
 * Collects the level, art, figures and labels that CardBaseControllerViewModel applies to a card's
 * body. The constructors serve different sources: a bare level, a catalogue card with a chosen
 * variant, a card with its instance, a collection entry, or a finished FullCardModel. Those
 * starting from a CardData share a private constructor for the catalogue values and find their art
 * through LayersOf, whereas a FullCardModel brings its art already resolved.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What a card's body shows. A developer's forced level replaces the real one.</summary>
public sealed class CardBaseControllerModel
{
    /// <summary>The caller fills in the rest.</summary>
    public CardBaseControllerModel(int level) => CardLevel = Forced(level);

    /// <summary>Fails if the card has no such variant or level.</summary>
    public CardBaseControllerModel(CardData card, int level, string? variantId)
        : this(card, Forced(level))
    {
        // Null alone is replaced; an empty id is looked up as it stands.
        variantId ??= VariantData.None;
        ThumbnailAssetId = CardThumbnailAssetPath.ToAssetID(card.Id, variantId, CardLevel, null);
        ImageLayerContainerModel = LayersOf(card, variantId, CardLevel);
    }

    /// <summary>Art that cannot be found is logged and left out.</summary>
    public CardBaseControllerModel(CardData card, CardInstanceView? instance)
        : this(card, instance?.UpgradeView?.Level ?? 1)
    {
        // Art and thumbnail follow the visual level, while CardLevel, and with it the template,
        // comes from the upgrade level. The two can differ.
        var (variantId, visualLevel) = (instance.GetVariantId(), instance.GetCardVisualLevel());
        BaseId = instance?.BaseId;
        ThumbnailAssetId = CardThumbnailAssetPath.ToAssetID(card.Id, variantId, visualLevel, BaseId);
        try
        {
            ImageLayerContainerModel = LayersOf(card, variantId, visualLevel);
        }
        catch (ArgumentException error)
        {
            // ImageLayerContainerModel stays null here. The view model substitutes an empty one,
            // so the name, frame and figures still appear.
            GameLogger.Exception(error);
        }
    }

    /// <summary>
    /// The chained constructor has already set the catalogue's figures; the entry's own values
    /// replace them here.
    /// </summary>
    public CardBaseControllerModel(CardCollectionCardData entry)
        : this(entry.CardData, entry.CardInstance) => (Blood, Influence) = (new(entry.Blood), new(entry.Influence));

    public CardBaseControllerModel(FullCardModel card)
        : this(card.CardLevel)
    {
        (Clan, Blood, Influence) = (card.Clan, card.Blood, card.Influence);
        (Name, Rarity, BaseId) = (card.ShownName, card.Rarity, card.BaseId);
        // LayersOf is not involved, so this path does not raise its exception for missing art.
        ImageLayerContainerModel = new(card.CardArtLevelConfig.Layers, raycastTarget: false);
        ThumbnailAssetId = $"{card.CardAndVariantId}/{CardLevel}";
        EnablePowerIconAnimator = card.CardLocationType == CardLocationType.Board;
    }

    /// <summary>
    /// Stores the level as passed. Each figure gets the same value and base value, which makes
    /// CardStatViewModel draw it in the normal colour.
    /// </summary>
    CardBaseControllerModel(CardData card, int level)
    {
        (CardLevel, Clan, Name, Rarity) = (level, card.Clan, card.Name, card.Rarity);
        (Blood, Influence) = (new(card.Blood), new(card.Influence));
    }

    public ImageLayerContainerModel? ImageLayerContainerModel { get; set; }
    public CardStatModel? Blood { get; set; }
    public CardStatModel? Influence { get; set; }

    /// <summary>Chooses the body's template.</summary>
    public int CardLevel { get; set; }
    public string? Clan { get; set; }

    /// <summary>A server localisation key, or the name itself.</summary>
    public string? Name { get; set; }
    public CardRarity Rarity { get; set; }
    public string? ThumbnailAssetId { get; set; }

    /// <summary>The edition, which has a frame of its own.</summary>
    public string? BaseId { get; set; }
    public bool EnablePowerIconAnimator { get; set; }

    static int Forced(int level) => CardDataService.ForceCardLevelEnabled ? CardDataService.ForcedCardLevel : level;

    /// <summary>
    /// Levels count from 1 and the array from 0, so level 3 reads levels[2]. With three levels, 0
    /// and 4 both throw, as does an unknown variant.
    /// </summary>
    static ImageLayerContainerModel LayersOf(CardData card, string variantId, int level) =>
        card.GetVariantData(variantId)?.CardArtConfig.Levels is { } levels && level >= 1 && level <= levels.Length
            ? new(levels[level - 1].Layers, raycastTarget: false)
            : throw new ArgumentException($"{card.Id} has no art for {variantId} at level {level}.");
}
