/*
 * Turns a card, either one in a match or one from the catalogue, into the subtitle, tags and
 * ability text shown with it. Both constructors of the model go through Describe and then add what
 * only their source knows: reveal and obscured state for a match card, prior localisation for a
 * catalogue card. The view decides from IsObscured and ShowUpgradeInfo which parts are visible,
 * and passes the same model on to the upgrade details, whose model type it extends.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The texts under a card. They are server localisation keys, unless the card was localised beforehand.</summary>
public sealed class CardDetailsModel : CardUpgradeDetailsModel
{
    public CardDetailsModel() { }

    public CardDetailsModel(CharacterModel? card)
    {
        if (card is null)
            return;

        // Must come first, because Describe assigns TagKeys and the next step appends to them.
        Describe(card.Data, card.State.Flags, card.Template?.Traits);
        // One trigger other than Reveal on any trait is enough for the extra tag; a trait without
        // triggers does not count.
        if (card.WasPlacedThisTurn && card.Template?.Traits.Values.Any(MayBeExpectedEarlier) == true)
            TagKeys = [.. TagKeys, "unrevealed_TAG"];
        // The player's own cards are never shown as obscured.
        IsObscured = card.IsObscured && !card.IsPlayer;

        // The heading "On reveal" says as much.
        static bool MayBeExpectedEarlier(TraitTemplate trait) =>
            trait.Trigger.Keys.Any(trigger => GameStateUtils.ParseCardTrigger(trigger) != CardTrigger.Reveal);
    }

    public CardDetailsModel(CardData? card, bool showUpgradeInfo = false, CardUpgradeView? upgradeState = null)
        : base(card, showUpgradeInfo, upgradeState)
    {
        Describe(card, card?.Flags, card?.Traits);
        IsPreLocalised = card?.Localised == true;
    }

    public string? Subtitle { get; set; }
    public string[] TagKeys { get; set; } = [];
    public string? AbilityText { get; set; }
    public bool IsPreLocalised { get; set; }
    public bool IsObscured { get; set; }
    public string? Clan { get; set; }

    void Describe(CardData? card, IEnumerable<string>? flags, Dictionary<string, TraitTemplate>? traits)
    {
        (Subtitle, Clan) = (card?.Description, card?.Clan);
        // A flag "X" becomes the key "X_TAG"; null flags give an empty array.
        TagKeys = [.. (flags ?? []).Select(flag => $"{flag}_TAG")];
        // Only one trait supplies the text, the one with the lowest Order: of orders 2 and 1, the
        // second. No traits give null, which hides the ability.
        AbilityText = traits?.Values.MinBy(trait => trait.Order)?.Description;
    }
}

/// <summary>Shows a card's subtitle, tags and ability, or in place of them what its upgrade gives.</summary>
public sealed class CardDetailsViewModel : ViewModel<CardDetailsModel>
{
    public ServerLocaliseText? subtitleText;
    public ServerLocaliseText? abilityText;
    public LocaliseText? obscuredText;
    public TagContainerViewModel? tags;

    /// <summary>Shares its parent with the upgrade details.</summary>
    public SceneObject? tagContainer;
    public CardUpgradeDetailsViewModel? upgradeDetails;
    public Image? clanIconImage;
    public IdToSpriteMapping? clanIconMapping;
    public IdToColourMapping? clanColourMapping;

    protected override void OnModelChanged(CardDetailsModel model)
    {
        abilityText?.SetActive(
            !model.IsObscured && !model.ShowUpgradeInfo && !string.IsNullOrWhiteSpace(model.AbilityText)
        );
        abilityText?.SetKey(model.AbilityText, model.IsPreLocalised);
        obscuredText?.SetActive(model.IsObscured && !model.ShowUpgradeInfo);
        ShowSubtitle(model);
        ShowTags(model);
        upgradeDetails?.Model = model;
    }

    void ShowSubtitle(CardDetailsModel model)
    {
        var clanColour = clanColourMapping?.GetDataForId(model.Clan) ?? Colour.White;
        subtitleText?.SetKey(model.Subtitle, model.IsPreLocalised);
        // Upgrade details leave the subtitle visible; only an obscured card hides it.
        subtitleText?.SetActive(!model.IsObscured);
        subtitleText?.GetText()?.Colour = clanColour;
        clanIconImage?.Sprite = clanIconMapping?.GetDataForId(model.Clan);
        clanIconImage?.Colour = clanColour;
    }

    void ShowTags(CardDetailsModel model)
    {
        var hasTags = model.TagKeys.Length > 0 && !model.ShowUpgradeInfo;
        tags?.Model = new(model.TagKeys);
        // The parent also holds the upgrade details, so it must stay active for them even without
        // tags. With two tags and upgrade info on, hasTags is false: the parent shows and the tag
        // container does not.
        tagContainer?.Transform.Parent?.SetActive(hasTags || model.ShowUpgradeInfo);
        tagContainer?.SetActive(hasTags && !model.IsObscured);
    }
}
