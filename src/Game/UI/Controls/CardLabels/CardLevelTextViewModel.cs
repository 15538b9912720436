/*
 * Shows a card's level twice over, as a localised phrase and as a bare number or maximum text. An
 * obscured card gets its own phrase without the level, and ShowLevel switches the whole container.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A card's level, as its label tells it.</summary>
public sealed class CardLevelTextModel(
    CardUpgradeView? upgradeState = null,
    bool showLevel = true,
    bool isObscured = false
)
{
    /// <summary>
    /// A card without upgrade state counts as level 1 and, below, as not at its maximum.
    /// </summary>
    public int CardUpgradeLevel { get; set; } = upgradeState?.Level ?? 1;
    public bool IsMaxLevel { get; set; } = upgradeState?.IsMax == true;
    public bool IsObscured { get; set; } = isObscured;
    public bool ShowLevel { get; set; } = showLevel;
}

/// <summary>The label of a card's level.</summary>
public sealed class CardLevelTextViewModel : ViewModel<CardLevelTextModel>
{
    public LocaliseText? locText;
    public Label? levelText;
    public SceneObject? container;
    public CardLevelToFontMaterialMapping? cardLevelToFontMaterialMapping;
    public LocalisedString? normalLocString;
    public LocalisedString? maxLocString;
    public LocalisedString? obscuredLocString;

    protected override void OnModelChanged(CardLevelTextModel model)
    {
        if (model.IsObscured)
            locText?.Set(obscuredLocString);
        else
            locText?.Set(normalLocString, model.CardUpgradeLevel);

        // At the maximum level a text replaces the number, while the style is still looked up by
        // level. Both are set even for an obscured card, whose label is then hidden.
        levelText?.Text = model.IsMaxLevel ? maxLocString?.GetText() ?? "" : $"{model.CardUpgradeLevel}";
        levelText?.Style = cardLevelToFontMaterialMapping?.GetDataForId(model.CardUpgradeLevel);
        levelText?.SetActive(!model.IsObscured);
        container?.SetActive(model.ShowLevel);
    }
}
