/*
 * Builds the collection level's reward track and joins it to its loader. The scene makes the
 * loader, builds Screen and puts the loader's reward detail view inside it. Screen gets a
 * scrolling list from ProgressWidgets.Track, with Level as the template for one step. One list
 * serves both layouts: upright with a single column, scaled and turned a quarter clockwise with
 * more. Lay turns the list while Level turns its own parts back, so the two must agree on when a
 * window is wide and on the angle.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>
/// The collection's track: a spine that fills upwards, with a reward on alternate sides. In a wide window it lies on its
/// side, and runs from the left edge to the right.
/// </summary>
public static class CollectionRewardsScreen
{
    /// <summary>
    /// The length of one step along the track. It is both the row height handed to the list and the
    /// height of the Box that Level returns, and the two have to stay equal.
    /// </summary>
    const float LevelHeight = 300;
    const float MarkerSize = 108;
    const float RewardWidth = 360;
    const float WideScale = 1.5f;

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
            // Kept in a local because Lay clears the track's own reference in a wide window and
            // needs the bar again once the window narrows.
            var bar = track.scrollRect!.VerticalScrollbar!;
            return WidePage(
                Row(
                    view.closeButton = BackButton().With(new FtueButton { Id = "collection_rewards_back" }),
                    Spacer(),
                    Bars.Counters()
                ),
                Panel(view.collectionLevelText = Title().Localised(), Caption(Strings.CollectionLevelHint).Centred())
                    .Spaced(Space.Tiny)
                    .On(Surfaces.Featured),
                Box(view.collectionRewardTrackContainer = track).Grow().ByRoom(Lay),
                view.continueButton = PrimaryButton(Strings.ProgressContinue).Width(Sizes.ContentWidth).Hidden()
            );

            void Lay(SceneObject _, float room)
            {
                var (width, scroll) = (Sizes.ScreenWidth + 2 * room, track.scrollRect!);
                if (ColumnsWithin(width) is > 1 and var columns)
                {
                    scroll.VerticalScrollbar = null;
                    bar.Hidden();
                    // Turning the track reverses the scroll direction it needs. Taking the
                    // absolute value first keeps the sign right however often Lay runs, where a
                    // plain negation would flip it each time.
                    scroll.ScrollSensitivity = -MathF.Abs(scroll.ScrollSensitivity);

                    // The first reward begins where the page does.
                    var beyond = (width - WidthOf(columns)) / 2 / WideScale + (RewardWidth - LevelHeight) / 2;
                    (track.contentBufferBefore, track.contentBufferAfter) = (beyond, beyond);
                    // The length is divided by the scale that is then applied: a window 3000 wide
                    // gives 2000, which is drawn as 3000. The buffers above are in the same
                    // unscaled units. Their last term is (360 - 300) / 2 = 30, because an upright
                    // reward lies 360 wide along a step of 300 and juts out 30 at each end.
                    track.Scaled(WideScale).Size(Sizes.ContentWidth, width / WideScale).At(Anchor.Centre).Turned(-90);
                    return;
                }

                scroll.VerticalScrollbar = bar;
                scroll.ScrollSensitivity = MathF.Abs(scroll.ScrollSensitivity);
                (track.contentBufferBefore, track.contentBufferAfter) = (Space.Small, LevelHeight / 2);
                track.Scaled(1).Fill().Turned(0);
            }
        });

    static Template<CollectionRewardTrackItemViewModel> Level =>
        new(view =>
        {
            (view.rewardOffset, view.claimableRotation, view.claimedOpacity) = (new(282, 0), new(0, 0, 3), 0.6f);
            view.buttonVisual = ProgressWidgets
                .RewardButton(
                    view.waitingIcon = ProgressWidgets.WaitingMark(),
                    view.rewardVisual = Widgets.RewardCluster.Build(),
                    view.claimedIcon = ProgressWidgets.ClaimedMark()
                )
                .Pad(Space.Small, 0, Space.Small, Space.Medium)
                .Size(RewardWidth, 252)
                .At(Anchor.Centre);
            (view.rewardButton, view.canvasGroup) = (view.buttonVisual.button, view.buttonVisual.canvasGroup);
            (view.rewardContainer, view.ftueButton) = (
                view.buttonVisual.RectTransform,
                view.buttonVisual.As(new FtueButton())
            );
            var marker = Stack(
                    Shape(Shapes.Circle, Palette.Ground),
                    view.levelMarker = Shape(Shapes.Ring, Colour.White),
                    view.levelText = Figure()
                )
                .Size(MarkerSize)
                .At(Anchor.Centre);
            (view.currentLevelMarker, view.betweenLevelsMarker) = (You(), You());
            // The chunks are centred on the step's lower edge and turned to run along the spine.
            // Neighbouring markers leave 300 - 108 = 192 between them, and taking off Space.Medium
            // keeps half of that clear at each end.
            return Box(
                    view.milestoneChunks = Widgets
                        .ProgressChunks.Build()
                        .Size(LevelHeight - MarkerSize - Space.Medium, Space.Medium)
                        .At(Anchor.Centre, y: -LevelHeight / 2)
                        .Turned(90),
                    view.currentLevelHighlight = Glow(Palette.Lamp.WithAlpha(0.7f), 280).Pulses().SceneObject,
                    marker,
                    view.currentLevelMarker,
                    view.betweenLevelsMarker,
                    view.buttonVisual
                )
                .Size(Sizes.ContentWidth, LevelHeight)
                .ByColumns(
                    (_, columns) =>
                    {
                        var isWide = columns > 1;
                        // Offsets are in the step's own frame, which turns with the track. After a
                        // quarter turn clockwise its right points down the screen, so the chip
                        // hangs under the marker in both layouts, at (54, 0) or (0, -54).
                        var below = isWide ? Vector2.Right : Vector2.Down;
                        view.currentLevelMarker.At(Anchor.Centre, below.X * MarkerSize / 2, below.Y * MarkerSize / 2);
                        view.betweenLevelsMarker.At(Anchor.Centre, y: -LevelHeight / 2);
                        // A turn of 90 cancels the track's -90. The milestone chunks are left out
                        // because they must keep running along the track.
                        foreach (
                            var upright in (SceneObject[])
                                [
                                    marker,
                                    view.currentLevelMarker,
                                    view.betweenLevelsMarker,
                                    view.buttonVisual.SceneObject,
                                ]
                        )
                            upright.Turned(isWide ? 90 : 0);
                    }
                );
        });

    static SceneObject You() => Chip(Strings.ProgressYou, Palette.Brass);
}
