/*
 * Lays a dialog with a row of rewards over a screen; the tasks screen builds it hidden and hands
 * it to its loader.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The views that lay a reward over a whole screen.</summary>
public static partial class RewardViews
{
    public static Template<RewardsFullscreenViewModel> List =>
        new(view =>
        {
            // Both headers are built and stacked in one place. The view gets them in separate
            // groups, so one can be shown without the other.
            var (one, several) = (Header(Strings.ProgressReward), Header(Strings.ProgressRewards));
            (view.singleRewardObjects, view.nonSingleRewardObjects) = ([one], [several]);
            return Dialog(
                Stack(one, several),
                Stack(
                        view.rewardVisualContainerCover = Sunburst(Palette.Lamp.WithAlpha(0.25f), 360).SceneObject,
                        view.rewardVisualContainer = Widgets.RewardRow.Build()
                    )
                    .Pad(0, Space.Large),
                view.closeButton = SecondaryButton(Strings.ProgressClose).LeadsBack()
            );
        });
}
