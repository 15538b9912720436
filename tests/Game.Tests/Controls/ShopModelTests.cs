/*
 * Checks how a bundle's rewards are split between a hero and two columns, using space-separated
 * ids of which only "card" is a character. A character becomes the hero wherever it stands;
 * without one, the first reward does.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class ShopModelTests
{
    /// <summary>
    /// Without a character the next three go right and the rest left. In the third row those before
    /// the card go right and those after it left.
    /// </summary>
    [Theory]
    [InlineData("", null, "", "")]
    [InlineData("a b c", "a", "b c", "")]
    [InlineData("a b card d e", "card", "a b", "d e")]
    [InlineData("a b c d e f", "a", "b c d", "e f")]
    public void ABundleIsLaidOutAroundItsFirstCard(string rewards, string? hero, string right, string left)
    {
        // RemoveEmptyEntries turns "" into a bundle of no rewards, not one reward with an empty
        // id.
        var model = new ExtraLargeBundleRewardVisualsModel(
            rewards
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(id => new BundleRewardItem
                {
                    AssetId = id,
                    AssetType = id == "card" ? AssetType.Character : AssetType.Currency,
                })
        );

        Assert.Equal(
            (hero, right, left),
            (
                model.HeroRewardVisual?.AssetModel?.AssetId,
                Ids(model.RightColumnRewardsContainerModel),
                Ids(model.LeftColumnRewardsContainerModel)
            )
        );

        static string Ids(RewardVisualContainerModel column) =>
            string.Join(' ', column.Models!.Select(tile => tile.AssetModel!.AssetId));
    }
}
