/*
 * Shows the player's rank over a sideways ladder of ranks, set against a skyline and a quay with a
 * palace at its far end. Each rank is one page of a paginated scroller, built from Milestone,
 * which in turn builds its steps and its reward. The scenery is not inside the scroller: Quay
 * subscribes to the scroll position and copies it, while the controller from Following moves the
 * skyline and tints the light. Spread fits ladder and quay to the window together, since they line
 * up only while width and scale agree.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The player's rank, above a ladder that runs from left to right.</summary>
public static class RankedRewardsScreen
{
    const float SkylineTravel = 480;
    const float PageWidth = 600;
    const float TrackHeight = 660;
    const float BadgeSize = 204;
    /// <summary>
    /// The height of the ladder's line, measured from the middle of a page. Steps, badge and glow
    /// all use it, and the rank's name hangs 132 below it.
    /// </summary>
    const float LineY = -150;

    /// <summary>How far the ladder's lower edge is from that of the window.</summary>
    const float TrackBottom = Space.Margin + Sizes.Button + Space.Medium;

    /// <summary>How far the water lies above the ladder's lower edge.</summary>
    const float WaterHeight = 80;

    /// <summary>From the last rank to the far end of the palace's picture.</summary>
    const float PalaceDistance = 1140;

    /// <summary>The ladder in a wide window.</summary>
    const float LargestScale = 1.25f;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.RankedRewards,
            scene =>
            {
                var loader = new RankedRewardsScreenLocationLoader
                {
                    navigateBackOnError = true,
                    claimableRewardFullscreen = RewardViews.Detail(Strings.RankedUnlock),
                };
                scene.Add(Screen.Build().LoadedBy(loader).WithChildren(loader.claimableRewardFullscreen));
            }
        );

    static Template<RankedScreenViewModel> Screen =>
        new(view =>
        {
            var pages = Row().Spaced(0);
            // The same row is the scroller's content and the container that milestones are built
            // into. The scroller has to exist first, as the container's view model refers to it.
            var scroller = Scrolling(new PaginatedScroller(), pages, Axis.Horizontal).Height(TrackHeight);
            view.rankedTrackMilestoneContainer = pages.As(
                new RankedTrackMilestoneContainerViewModel
                {
                    container = pages.Transform,
                    template = Milestone,
                    paginatedScroller = scroller,
                }
            );
            var light = Glow(Colour.White, 1100);
            // Both horizontal anchors are at the middle, and a padding of -240 on either side
            // opens the box to a width of 480, which is SkylineTravel. The pivot is then put on
            // the left edge, so the position that the controller moves is that of this edge.
            var skyline = Box(Backdrop(), Moon()).Span(0.5f, 0, 0.5f, 1, new Padding(-SkylineTravel / 2, 0));
            skyline.RectTransform.Pivot = new(0, 0.5f);
            var quay = Quay(scroller);
            var rows = WidePageColumn(
                Row(view.backButton = BackButton(), Spacer(), Bars.Counters()),
                view.seasonNameText = Title().FromServer(),
                Stack(
                        light,
                        Column(view.rankAndFavour = Widgets.RankAndFavour.Build().Scaled(1.4f))
                            .Pad(180, 0)
                            .Align(Anchor.Centre)
                            .Width(Sizes.ContentWidth)
                    )
                    .Grow(),
                Caption(Strings.RankedFavourHint).Centred(),
                Stack(scroller.With(Following(scroller, skyline, light))).ByRoom(Spread),
                view.leaderboardButton = LeaderboardButton().Width(Sizes.ContentWidth)
            );
            // Listed from back to front. The quay lies behind the rows and outside the scroller,
            // which is why it has to follow the scrolling by itself.
            return Layer(Layers.Screen, skyline, quay, rows);

            // The ladder goes on beyond the screen's edges, and is larger in a wide window.
            void Spread(SceneObject ladder, float room)
            {
                // Grows evenly with the room on each side and stops at 1.25 once that reaches half
                // the screen's width. At a quarter of the screen's width it is 1 + 0.25 * 0.5 =
                // 1.125.
                var scale = 1 + (LargestScale - 1) * Maths.Clamp01(room / (Sizes.ScreenWidth / 2));
                var width = (Sizes.ScreenWidth + 2 * room) / scale;
                // The padding is negative where the ladder is wider than the page's column, and so
                // lets it run out equally on both sides. Scaling doesn't change the room that an
                // object takes in the layout, so the height is enlarged separately: at 1.25, 660
                // becomes 825.
                ladder
                    .Pad((WidthOf(ColumnsWithin(Sizes.ScreenWidth + 2 * room)) - width) / 2, 0)
                    .Height(TrackHeight * scale);
                pages.Pad(MarginIn(width), 0);
                scroller.Scaled(scale);
                // Width and scale must be those given to the scroller, or the quay drifts away
                // from the badges as the ladder moves.
                quay.Width(width).Scaled(scale);
            }
        });

    static SceneObject Moon() =>
        Box(
                Glow(Palace.Dusk.WithAlpha(0.5f), 1240),
                Glow(Palace.Moonlight.WithAlpha(0.3f), 920),
                Drawn(Palace.Moon).At(Anchor.Centre)
            )
            .Size(1240)
            .Scaled(0.75f)
            .At(Anchor.Centre, 1130, 440);

    /// <summary>The quay, on which the ladder leads to the palace. It moves with the track.</summary>
    static SceneObject Quay(ScrollView track)
    {
        // The picture's waterline is counted down from its top. With a height of 500 and a
        // waterline at 300, the lower edge goes to 80 + 300 - 500 = -120 and the top to 380, which
        // leaves the water at 80.
        var quay = Box(Panorama(Palace.Harbour), Drawn(Palace.Picture).At(Anchor.Right, -PalaceDistance))
            .Size(PageWidth, Palace.Height)
            .At(Anchor.BottomLeft, y: WaterHeight + Palace.Waterline - Palace.Height);
        // The ladder's width depends on how many pages have been built into it, so the quay is
        // measured anew at each change of the scroll position. Five pages in a view 1000 wide have
        // margins of 200 and a content of 3400, which gives a quay of 3000.
        track.ValueChanged.Subscribe(_ =>
        {
            // From the first rank to the last.
            var (ladder, margin) = (track.Content!, MarginIn(track.Viewport!.Rect.Width));
            quay.RectTransform.SetSize(Axis.Horizontal, ladder.Rect.Width - 2 * margin);
            quay.RectTransform.AnchoredPosition = quay.RectTransform.AnchoredPosition with
            {
                X = ladder.AnchoredPosition.X + margin,
            };
        });
        return Box(quay).Height(TrackHeight).At(Anchor.Bottom, y: TrackBottom);
    }

    /// <summary>The first and the last page come to the middle of the view.</summary>
    static float MarginIn(float width) => (width - PageWidth) / 2;

    static Template<RankedTrackMilestoneViewModel> Milestone =>
        new(view =>
        {
            view.preferredWidth = PageWidth;
            // The steps fill 600 - 204 = 396 in the middle of the page. The 102 left at each end
            // is half a badge, as badges are centred on the borders between pages.
            var steps = Row()
                .Spaced(Space.Tiny)
                .Pad(Space.Tiny)
                .On(Shapes.Pill, Palette.Deep.WithAlpha(0.7f))
                .Size(PageWidth - BadgeSize, Space.Medium + 2 * Space.Tiny)
                .At(Anchor.Centre, y: LineY);
            (view.progressContainer, view.chunks) = (
                steps,
                steps.As(
                    new RankedMilestoneProgressChunkContainerViewModel { container = steps.Transform, template = Step }
                )
            );
            view.reward = Reward()
                .Pad(Space.Small, 0, Space.Small, Space.Medium)
                .Size(300, 252)
                .At(Anchor.Left, -150, 150);
            view.rewardContainer = view.reward.SceneObject;
            // An offset of minus half its own width centres the badge on the page's left edge. The
            // reward, the name and the glow are placed by the same rule, so a new width for one of
            // them needs a new offset.
            view.rankedIcon = Widgets.RankBadge.Build().Size(BadgeSize).At(Anchor.Left, -BadgeSize / 2, LineY);
            var name = view.rankedIcon.rankNameText = Figure(size: TypeSize.Body)
                .Outlined()
                .Size(360, 48)
                .At(Anchor.Left, -180, LineY - 132);
            var page = Box(
                    view.rankReachedIndicator = Glow(Palette.Lamp.WithAlpha(0.55f), 400)
                        .At(Anchor.Left, -200, LineY)
                        .SceneObject,
                    steps,
                    view.rankedIcon,
                    name,
                    view.reward
                )
                .Height(TrackHeight);
            view.layoutElement = page.GetOrAdd<LayoutElement>();
            return page;
        });

    static Template<RankedMilestoneProgressChunkViewModel> Step =>
        new(view =>
        {
            var (reached, ahead) = (
                Icon(Icons.Shield, 42).Tint(Palette.BrassLight),
                Icon(Icons.Shield, 42).Tint(Palette.Muted)
            );
            // Both shields lie in the same spot, and the view model holds them as an active and an
            // inactive object, so that one can be shown in place of the other.
            view.checkpoint = Stack(reached, ahead)
                .Size(42)
                .At(Anchor.TopRight, -24, -54)
                .As(
                    new RankedMilestoneProgressCheckpointViewModel
                    {
                        activeObject = reached.SceneObject,
                        inactiveObject = ahead.SceneObject,
                    }
                );
            return (view.chunk = Widgets.ProgressChunk.Build()).WithChildren(view.checkpoint);
        });

    static RankedScreenRewardViewModel Reward()
    {
        // Each mark is built once and used twice, in the view's indicator lists and in the tile,
        // so the object that the view switches is the one on show.
        var (claimed, locked, waiting) = (
            ProgressWidgets.ClaimedMark(),
            ProgressWidgets.LockedMark(),
            ProgressWidgets.WaitingMark()
        );
        var view = new RankedScreenRewardViewModel
        {
            claimedIndicators = [claimed],
            lockedIndicators = [locked],
            claimableIndicators = [waiting],
        };
        view.claimButtonVisual = ProgressWidgets.RewardButton(
            waiting,
            view.rewardVisual = Widgets.RoomyRewardTile.Build(),
            claimed,
            locked
        );
        view.claimButton = view.claimButtonVisual.button;
        return view.claimButtonVisual.As(view);
    }

    static RankedButtonViewModel LeaderboardButton()
    {
        // Made before the button, because the chip and its text are stored in it while the
        // button's children are being built. It is attached to the finished button at the end.
        var view = new RankedButtonViewModel();
        view.button = SecondaryButton(
            Icon(Icons.Trophy),
            ButtonText(Strings.RankedLeaderboard),
            view.positionContainer = Chip(Palette.Brass, view.positionText = ChipText())
        );
        return view.button.As(view);
    }

    /// <summary>The city drifts by, and the light behind the badge warms, as the ladder is scrolled towards its top.</summary>
    static RankedScreenBackgroundController Following(ScrollView track, SceneObject skyline, Image light) =>
        new()
        {
            scrollRect = track,
            useX = true,
            background = skyline.RectTransform,
            backgroundImage = light.Tint(Palette.Veil.WithAlpha(0.3f)),
            gradient = new(Palette.Veil.WithAlpha(0.3f), Palette.Lamp.WithAlpha(0.4f)),
        };
}
