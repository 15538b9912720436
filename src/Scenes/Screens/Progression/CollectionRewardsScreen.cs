using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The collection's track: a spine that fills upwards, with a reward on alternate sides.</summary>
public static class CollectionRewardsScreen
{
    const float LevelHeight = 300;
    const float MarkerSize = 108;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.CollectionRewards,
            scene =>
            {
                var loader = new CollectionRewardsScreenLocationLoader
                {
                    navigateBackOnError = true,
                    claimableRewardFullscreen = RewardViews.Detail(Strings.CollectionLevelUnlock),
                };
                scene.Add(Screen.Build().LoadedBy(loader).WithChildren(loader.claimableRewardFullscreen));
            }
        );

    static Template<CollectionRewardsScreenViewModel> Screen =>
        new(view =>
        {
            view.collectionLevelLocString = Strings.CollectionLevelTitle;
            var track = ProgressWidgets.Track<
                CollectionRewardTrackContainerViewModel,
                CollectionRewardTrackItemViewModel,
                CollectionRewardTrackContainerModel,
                CollectionRewardTrackItemModel
            >(new(), Level, LevelHeight);
            track.contentBufferAfter = LevelHeight / 2;
            return Page(
                Row(
                    view.closeButton = BackButton().With(new FtueButton { Id = "collection_rewards_back" }),
                    Spacer(),
                    Bars.Counters()
                ),
                Panel(view.collectionLevelText = Title().Localised(), Caption(Strings.CollectionLevelHint).Centred())
                    .Spaced(Space.Tiny)
                    .On(Surfaces.Featured),
                view.collectionRewardTrackContainer = track,
                view.continueButton = PrimaryButton(Strings.ProgressContinue).Hidden()
            );
        });

    static Template<CollectionRewardTrackItemViewModel> Level =>
        new(view =>
        {
            (view.rewardOffset, view.claimableRotation, view.claimedOpacity) = (new(282, 0), new(0, 0, 3), 0.6f);
            view.buttonVisual = ProgressWidgets
                .RewardButton(
                    view.rewardVisual = Widgets.RewardCluster.Build(),
                    view.claimedIcon = ProgressWidgets.ClaimedMark(),
                    view.waitingIcon = ProgressWidgets.WaitingMark()
                )
                .Pad(Space.Small, 0, Space.Small, Space.Medium)
                .Size(360, 252)
                .At(Anchor.Centre);
            (view.rewardButton, view.canvasGroup) = (view.buttonVisual.button, view.buttonVisual.canvasGroup);
            (view.rewardContainer, view.ftueButton) = (
                view.buttonVisual.RectTransform,
                view.buttonVisual.As(new FtueButton())
            );
            return Box(
                    view.milestoneChunks = Widgets
                        .ProgressChunks.Build()
                        .Size(LevelHeight - MarkerSize - Space.Medium, Space.Medium)
                        .At(Anchor.Centre, y: -LevelHeight / 2)
                        .Turned(90),
                    view.currentLevelHighlight = Glow(Palette.Lamp.WithAlpha(0.7f), 280).Pulses().SceneObject,
                    Stack(
                            Shape(Shapes.Circle, Palette.Ground),
                            view.levelMarker = Shape(Shapes.Ring, Colour.White),
                            view.levelText = Figure()
                        )
                        .Size(MarkerSize)
                        .At(Anchor.Centre),
                    view.currentLevelMarker = You(-MarkerSize / 2),
                    view.betweenLevelsMarker = You(-LevelHeight / 2),
                    view.buttonVisual
                )
                .Size(Sizes.ContentWidth, LevelHeight);
        });

    static SceneObject You(float y) => Chip(Strings.ProgressYou, Palette.Brass).At(Anchor.Centre, y: y);
}
