/*
 * Splits a bundle's grouped rewards into one hero and two columns, then shows them. The model's
 * constructor does all the sorting, and the view only reads the result, hides empty columns and
 * tilts the hero when the left column is empty.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A bundle's rewards as a hero, which is its first card if it has one, with the rest in columns beside it.</summary>
public sealed class ExtraLargeBundleRewardVisualsModel
{
    const int TilesForTwoColumns = 5;

    public ExtraLargeBundleRewardVisualsModel(IEnumerable<BundleRewardItem>? rewards)
    {
        var tiles = BundleUtils.ConvertToGroupedRewardVisuals(rewards);
        // Takes the first character or card table, or else the first tile. An empty bundle has a
        // null hero and two empty columns.
        HeroRewardVisual =
            tiles.Find(tile => tile.AssetModel?.AssetType is AssetType.Character or AssetType.CardTable)
            ?? tiles.FirstOrDefault();

        var others = tiles.FindAll(tile => tile != HeroRewardVisual);
        // Fewer than five tiles all go right: 4 tiles leave 3 others there and none on the left.
        // From five on they are shared: 5 tiles give 2 and 2, and 6 give 3 on the right and 2 on
        // the left.
        var onTheRight = tiles.Count < TilesForTwoColumns ? others.Count : tiles.Count / 2;
        (RightColumnRewardsContainerModel, LeftColumnRewardsContainerModel) = (
            new(others[..onTheRight]),
            new(others[onTheRight..])
        );
    }

    public RewardVisualModel? HeroRewardVisual { get; }
    public RewardVisualContainerModel RightColumnRewardsContainerModel { get; }
    public RewardVisualContainerModel LeftColumnRewardsContainerModel { get; }
}

/// <summary>Shows a hero between its columns. With nothing on its left, it leans that way.</summary>
public sealed class ExtraLargeBundleRewardVisualsViewModel : ViewModel<ExtraLargeBundleRewardVisualsModel>
{
    const float LeanDegrees = 5;

    public RewardVisualViewModel? cardVisual;
    public RewardVisualContainerViewModel? rightColumnRewardsContainer;
    public RewardVisualContainerViewModel? leftColumnRewardsContainer;

    protected override void OnModelChanged(ExtraLargeBundleRewardVisualsModel model)
    {
        var leans = model.LeftColumnRewardsContainerModel.Models is [];
        cardVisual?.Transform.LocalEulerAngles = new(0, 0, leans ? LeanDegrees : 0);
        cardVisual?.Model = model.HeroRewardVisual;
        Show(rightColumnRewardsContainer, model.RightColumnRewardsContainerModel);
        Show(leftColumnRewardsContainer, model.LeftColumnRewardsContainerModel);
    }

    static void Show(RewardVisualContainerViewModel? column, RewardVisualContainerModel tiles)
    {
        column?.SetActive(tiles.Models is [_, ..]);
        column?.Model = tiles;
    }
}
