/*
 * Presents the outcome of a card's next upgrade: the level reached and the collection score
 * gained. The model reduces a card and its upgrade state to four plain values, which the view
 * model copies into labels and object visibility. Two separate flags steer the display:
 * ShowUpgradeInfo governs the score and level containers, while IsMaxLevel swaps the below-maximum
 * objects for the split explanation and changes the prefix.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What a card's next upgrade gives.</summary>
public class CardUpgradeDetailsModel
{
    public CardUpgradeDetailsModel() { }

    public CardUpgradeDetailsModel(CardData? card, bool showUpgradeInfo, CardUpgradeView? upgradeState)
    {
        // With either one missing the defaults stay: information hidden, score 0, level 0 and not
        // at maximum.
        if (card is null || upgradeState is null)
            return;

        ShowUpgradeInfo = showUpgradeInfo && !upgradeState.IsSplit;
        CollectionScore = upgradeState.CollectionScoreIncrease;
        // Computed at maximum level too: an upgrade state at level 3 gives 4 here, whatever IsMax
        // says.
        NextUpgradeLevel = upgradeState.Level + 1;
        IsMaxLevel = upgradeState.IsMax;
    }

    public bool ShowUpgradeInfo { get; set; }
    public int CollectionScore { get; set; }
    public int NextUpgradeLevel { get; set; }
    public bool IsMaxLevel { get; set; }
}

/// <summary>Shows the level and the collection score that the next upgrade gives.</summary>
public sealed class CardUpgradeDetailsViewModel : ViewModel<CardUpgradeDetailsModel>
{
    public SceneObject? collectionScoreContainer;
    public Label? collectionScore;
    public SceneObject? nextUpgradeContainer;
    public LocaliseText? upgradeLevelPrefix;
    public Label? upgradeLevelText;
    public List<SceneObject> belowMaxLevelObjects = [];
    public SceneObject? splitExplanation;
    public CardLevelToFontMaterialMapping? cardLevelToFontMaterialMapping;
    public LocalisedString? upgradeLevelString;
    public LocalisedString? upgradeSplitString;

    protected override void OnModelChanged(CardUpgradeDetailsModel model)
    {
        collectionScoreContainer?.SetActive(model.ShowUpgradeInfo);
        nextUpgradeContainer?.SetActive(model.ShowUpgradeInfo);
        collectionScore?.Text = $"+ {model.CollectionScore}";
        upgradeLevelText?.Text = $"{model.NextUpgradeLevel}";
        upgradeLevelText?.Style = cardLevelToFontMaterialMapping?.GetDataForId(model.NextUpgradeLevel);
        belowMaxLevelObjects.ForEach(part => part.SetActive(!model.IsMaxLevel));
        splitExplanation?.SetActive(model.IsMaxLevel);
        upgradeLevelPrefix?.Set(model.IsMaxLevel ? upgradeSplitString : upgradeLevelString);
    }
}
