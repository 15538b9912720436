using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The facts that a character's lore lists.</summary>
public enum CardAttributeType
{
    Clan,
    Generation,
    DateOfDeath,
    PredatorType,
}

/// <summary>One fact about a character: a clan id, a generation, a date or a predator type id.</summary>
public sealed record CardAttributesModel(CardAttributeType AttributeType = default, string? AttributeValue = null);

/// <summary>Shows one fact about a character, with a tooltip that explains it.</summary>
public sealed class CardAttributesViewModel : ViewModel<CardAttributesModel>
{
    public LocaliseText? attributeText;
    public LocaliseText? attributeTextLoc;
    public LocaliseText? tooltipText;
    public Image? clanImage;
    public SceneObject? clanImageContainer;
    public Button? toolTipButton;
    public TooltipOpener? tooltipOpener;
    public IdToSpriteMapping? clanImageMapping;
    public IdToLocalizedStringTooltipDefinitionMapping? clanTooltipLocalisations;
    public IdToLocalizedStringTooltipDefinitionMapping? predatorTypeTooltipLocalisations;
    public LocalisedString? defaultLocalization;
    public LocalisedString? noGenerationLocalisation;
    public LocalisedString? missingInfoLocalisation;
    public List<CardAttributeLocalisation> attributeLocalisations = [];

    protected override void OnStart()
    {
        toolTipButton?.Clicked.Subscribe(_ => tooltipOpener?.OpenClose().Forget()).AddTo(this);

        // The tooltip's argument is resolved text, and the language may have changed meanwhile.
        Application
            .Current.Focused.Merge(Application.Current.Paused.Select(paused => !paused))
            .Where(returned => returned)
            .Subscribe(_ => Model = Model)
            .AddTo(this);
    }

    protected override void OnModelChanged(CardAttributesModel model)
    {
        var (type, value) = model;
        if (attributeLocalisations.Find(entry => entry.Key == type) is not { } wording)
            return;

        var definition = type switch
        {
            CardAttributeType.Clan => clanTooltipLocalisations?.GetDataForId(value),
            CardAttributeType.PredatorType => predatorTypeTooltipLocalisations?.GetDataForId(value),
            _ => null,
        };
        clanImage?.Sprite = clanImageMapping?.GetDataForId(value);
        clanImageContainer?.SetActive(type == CardAttributeType.Clan);
        tooltipText?.Set(
            wording.TooltipValue,
            wording.AdditionalTooltipText ? definition?.Description.GetText() ?? "" : ""
        );
        attributeTextLoc?.Set(wording.TitleValue);
        attributeText?.Set(
            type switch
            {
                CardAttributeType.Clan or CardAttributeType.PredatorType => definition?.Name,
                CardAttributeType.Generation => int.TryParse(value, out var generation) && generation > 1
                    ? defaultLocalization
                    : noGenerationLocalisation,
                _ => string.IsNullOrEmpty(value) ? missingInfoLocalisation : defaultLocalization,
            },
            value
        );
    }

    /// <summary>The title and tooltip of one kind of fact. With additional text, the tooltip's argument describes the value.</summary>
    public sealed record CardAttributeLocalisation(
        CardAttributeType Key,
        LocalisedString TitleValue,
        LocalisedString TooltipValue,
        bool AdditionalTooltipText = false
    );
}
