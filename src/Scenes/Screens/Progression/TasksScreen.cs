/*
 * Builds the daily tasks scene. Scene builds Screen, gives its loader the top bar found inside it
 * and adds the hidden overlay of rewards. Screen puts together the tabs, the points bar and the
 * list of tasks, whose containers make their contents from the templates TabButton, Milestone and
 * Task. In more than one column the points stand beside the tasks and their bar is upright; the
 * ByColumns callbacks move, turn and size the same objects whenever the layout calls for it. So
 * they set both forms in full instead of building anew.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The tasks screen: a tab for each event, its points bar, and its tasks.</summary>
public static class TasksScreen
{
    /// <summary>
    /// The height of a task's row in one or two columns; with more, LargeRowHeight takes over.
    /// </summary>
    const int RowHeight = 216;

    /// <summary>Six of them fit into a wide window.</summary>
    const int LargeRowHeight = 169;

    /// <summary>The points bar, which stands upright in a wide window.</summary>
    const float BarHeight = 192;
    /// <summary>
    /// The bar within is 100 shorter, 690, so that it keeps clear of the ends.
    /// </summary>
    const float UprightBarHeight = 790;

    /// <summary>
    /// The screen is built before the loader, because the loader needs the top bar that is part of
    /// it.
    /// </summary>
    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.DailyTasks,
            scene =>
            {
                var screen = Screen.Build();
                // The search may find nothing, which is why the configuration below is read with a
                // null check.
                var topBar = screen.GetComponentInChildren<TopBarLocationLoader>();
                var loader = new DailyTasksLocationLoader
                {
                    navigateBackOnError = true,
                    rewardsFullscreenView = RewardViews.List.Build().Hidden(),
                    topBarLocationLoader = topBar,
                    topBarConfig = topBar?.topBarConfig,
                    noSettingsConfig = new() { Currencies = Bars.TopConfig().Currencies, ShowSettingsButton = false },
                };
                scene.Add(screen.LoadedBy(loader).WithChildren(loader.rewardsFullscreenView));
            }
        );

    /// <summary>
    /// One row of the list: its rewards, its text with a progress bar, and a button. The view gets
    /// the texts for claiming, going to the task and having claimed, as the one button serves all
    /// three.
    /// </summary>
    public static Template<ChallengeStatusViewModel> Task =>
        new(view =>
        {
            (view.claimRewardsLocString, view.goLocString, view.claimedLocString) = (
                Strings.ProgressClaim,
                Strings.TasksGo,
                Strings.ProgressClaimed
            );
            view.pointsLocString = Strings.TasksPoints;
            (view.seasonPassExpAudio, view.multipleRewardsAudio) = (Sounds.ClaimReward, Sounds.ClaimReward);

            // The parts of the count are kept apart, so that the tick can take the place of the
            // numbers. The negative padding lets the line reach beyond the low bar that it lies
            // on.
            var count = Row(
                    view.currentAmount = Count(),
                    view.divider = Count("/").SceneObject,
                    view.targetAmount = Count(),
                    view.completedTick = Icon(Icons.Tick, 36).SceneObject
                )
                .Spaced(0)
                .Align(Anchor.Centre)
                .Fill(new Padding(0, -Space.Small));
            // The fixed width keeps the button from changing size with its text, and so the bars
            // of the rows stay equally long.
            var action = view.buttonVisual = StateButton(view.buttonText = ButtonText().Localised())
                .Height(Sizes.Touch)
                .Width(204);
            view.claimButtons = [action.button!];
            // The tutorial's anchor shares the button's own canvas group.
            view.ftueAnchor = action.As(new FtueButton { canvasGroup = action.canvasGroup });

            // The middle column grows, so it takes what the rewards and the button leave.
            var row = ListRow(
                    view.rewardVisual = Rewards.Build(),
                    Column(
                            view.description = Body().FromServer(),
                            Row(
                                    Bar(view.progressImage = BarFill(Palette.Good), count).Grow(),
                                    view.points = Figure(size: TypeSize.Caption).Tint(Palette.BrassLight).Localised()
                                )
                                .Spaced(Space.Small)
                                .Align(Anchor.Centre)
                        )
                        .Spaced(Space.Small)
                        .Grow(),
                    action
                )
                .Pad(Space.Small, Space.Small, Space.Medium, Space.Small);
            // The row's layout element is needed both by the view and by the callback below.
            view.layoutElement = row.As<LayoutElement>();
            return row.ByColumns(
                (_, columns) =>
                {
                    // The two heights are equal, so a row does not grow when extended. The layout
                    // element is set as well, for the new height to count at once. Six rows of 169
                    // take 1,014, without the gaps between them.
                    view.minHeight = view.minHeightExtended = columns > 2 ? LargeRowHeight : RowHeight;
                    view.layoutElement.MinHeight = view.minHeight;
                }
            );
        });

    /// <summary>
    /// One reward on the points bar, with a plate for its points. It is a child of the bar, so it
    /// turns with it and has to make up for that itself.
    /// </summary>
    public static Template<DailyTasksMilestoneRewardViewModel> Milestone =>
        new(view =>
        {
            view.rewardCaimableScale = new(1.2f);
            view.buttonVisual = StateButton(view.pointsText = Figure(size: TypeSize.Caption))
                .Pad(0, 0, 0, Space.Tiny)
                .Size(84, 60)
                .At(Anchor.Centre)
                .Ghost();
            // The tile and the plate are made ghosts, which leaves the clicks to the hit area
            // built next.
            var reward = view.rewardVisual = Widgets.SmallRewardTile(96).Ghost();

            // The picture and the plate with its points are one target.
            reward.button = Part(new HitArea()).As(new Button());
            // The hit area is a sibling of what it covers, so it can be stretched over both
            // without changing their size.
            return Box(reward.button, reward, view.buttonVisual)
                .Size(Sizes.Touch, 60)
                .At(Anchor.Centre)
                .ByColumns(
                    (milestone, columns) =>
                    {
                        // Must agree with Arrange in PointsBar, which turns the bar at the same
                        // number of columns.
                        var isWide = columns > 1;
                        // The bar is turned by 90, so -90 brings picture and text upright again.
                        milestone.Turned(isWide ? -90 : 0);
                        // The tile stands above the plate on a lying bar and beside it on an
                        // upright one.
                        reward.At(Anchor.Centre, isWide ? 160 : 0, isWide ? 0 : 108);
                        // Negative padding makes the target larger than the box. On a lying bar it
                        // adds 138 to the upper half of 30, so it reaches 168 above the middle,
                        // past the tile centred at 108. On an upright one it reaches out by 166 to
                        // the side of the tile centred at 160.
                        reward.button!.Fill(isWide ? new Padding(0, -30, -166, -30) : new Padding(-6, -138, -6, 0));
                    }
                );
        });

    /// <summary>
    /// Up to three rewards of one task. The second and third share a container, so both can be
    /// hidden at once, and Hug keeps the row no wider than its contents.
    /// </summary>
    static Template<MultilineRewardVisualViewModel> Rewards =>
        new(view =>
            Row(
                    view.mainRewardVisual = Widgets.SmallRewardTile(Sizes.Touch),
                    view.miniRewardsContainer = Row(
                            view.secondaryRewardVisual = Widgets.SmallRewardTile(Sizes.Touch),
                            view.tertiaryRewardVisual = Widgets.SmallRewardTile(Sizes.Touch)
                        )
                        .Spaced(Space.Tiny)
                        .Hug()
                )
                .Spaced(Space.Tiny)
                .Pad(Space.Small, 0, 0, Space.Medium)
                .Hug()
        );

    /// <summary>
    /// The tab of one event. The call to action is laid on the button as its child, and the
    /// tutorial's component sits on the button itself.
    /// </summary>
    static Template<ButtonViewModel> TabButton =>
        new(view =>
        {
            (view.selectedSprite, view.deselectedSprite) = (Surfaces.ChosenTab, Surfaces.Tab);
            view.button = SecondaryButton(view.serverLocaliseText = ButtonText().FromServer()).Height(Sizes.Touch);
            return view.button.WithChildren(view.cta = Widgets.CallToAction.Build()).With(new FtueButton());
        });

    /// <summary>
    /// Fills the view while it builds the page. The containers are tied to plain rows and columns,
    /// so that Arrange can go on setting the spacing of those same objects.
    /// </summary>
    static Template<DailyTasksScreenViewModel> Screen =>
        new(view =>
        {
            (view.weeklyLocString, view.seasonalLocString) = (Strings.TasksWeeklyPoints, Strings.TasksSeasonPoints);
            (view.tasksLocString, view.tasksFullLocString, view.taskRefreshLocString) = (
                Strings.TasksOpen,
                Strings.TasksStay,
                Strings.TasksRefresh
            );
            // Empty for now: the tabs and tasks come from the containers' templates.
            var (back, tabs, tasks) = (BackButton(), Row(), Column());
            view.closeButtons = [back];
            view.tabs = tabs.As(
                new DailyTasksButtonContainerViewModel { container = tabs.Transform, template = TabButton }
            );
            view.tasks = tasks.As(
                new ChallengeStatusContainerViewModel { container = tasks.Transform, template = Task }
            );

            // Stands in the same column as the list but hidden at first. The view gets both in
            // separate groups, to show one in place of the other.
            var allDone = EmptyState(Icons.Tasks, Strings.TasksAllDone, Strings.TasksAllDoneText).Hidden();
            var count = Row(
                view.tasksLocText = Caption().OneLine().Localised(),
                view.seasonalTasksLocText = Caption(Strings.TasksStay).OneLine().Localised(),
                Spacer(),
                view.refreshWidget = Row(
                        view.refreshText = Caption().OneLine().Localised(),
                        view.refreshTimeRemaining = Widgets.Countdown.Build()
                    )
                    .Spaced(Space.Small)
                    .Hug()
            );
            // The line with the count stays above the scrolled part, so it does not move away with
            // the tasks.
            var list = Column(count, Scroll(tasks)).Spaced(Space.Small).Grow();
            (view.allTasksCompleteObjects, view.tasksRemainingObjects) = ([allDone], [list]);

            // This call also sets the screen's title text, and it must come before the claim
            // button is read from its result.
            var progress = view.progress = PointsBar(view);
            // PointsBar makes the claim button but leaves it out of its panel, as its place
            // depends on the layout.
            var (claim, points) = (progress.claimButton!, Column(tabs, progress.Grow()));
            // The button starts at the end of the page; Arrange then moves it to where the layout
            // wants it.
            var body = Column(Spread(points, Column(list, allDone), wide: LargePrint), claim).Grow().ByColumns(Arrange);
            view.canvasGroup = body.As<CanvasGroup>();
            return WidePage(Head(back), body);

            // Adding the claim button as a child takes it from its former parent, so the one
            // button serves both layouts.
            void Arrange(SceneObject page, int columns)
            {
                // The button comes last, to move no task from under the pointer when it appears.
                (columns > 1 ? points : page).WithChildren(claim);
                // The space below the last task is needed only in one column.
                tasks
                    .Spaced(columns > 2 ? Space.Small : Space.Medium)
                    .Pad(0, Space.Small, 0, columns > 1 ? 0 : Space.Small);
                // Divided by the same factor that Spread is given for the wide form, so that the
                // gap comes out as Space.Medium there.
                tabs.Spaced(columns > 1 ? Space.Medium / LargePrint : Space.Medium);

                // In a wide window the first task begins beside the points, which have the tabs above them.
                var tabsHeight = (Sizes.Touch * LargePrint + Space.Medium) / (columns > 2 ? LargePrint : 1);
                // Less two small gaps, those around the line with the count. In one column nothing
                // stands beside the list, so the height falls to 0.
                var above = columns > 1 ? tabsHeight - 2 * Space.Small : 0;
                // The padding above pushes the texts down to the end of that height, leaving
                // Sizes.Icon for them. MathF.Max stops it from going below 0, as it would in one
                // column.
                count.MinHeight(above).Pad(0, MathF.Max(0, above - Sizes.Icon), 0, 0);
            }
        });

    /// <summary>The title makes way for the player's means, unless there is room for both.</summary>
    static SceneObject Head(ISceneNode back)
    {
        // The room grows between the back button and the means on the right, so it keeps these at
        // the edge even when the title is not in it.
        var (room, title, ornament) = (Box().Height(Sizes.Touch).Grow(), Title(Strings.TasksTitle), Ornament(300));
        var name = Column(title, ornament).Spaced(0).Fill();
        return Row(back, room, ProgressWidgets.ExperienceTarget(), Bars.Top())
            .ByColumns(
                (header, columns) =>
                {
                    var isWide = columns > 1;
                    // The name has one parent at a time. In a wide window it fills the whole
                    // header and is centred on the page; in one column it fills just the room,
                    // aligned left and without its ornament.
                    header.Pad(0, 0, 0, isWide ? Sizes.Button - Sizes.Touch : 0);
                    (isWide ? header : room).WithChildren(name.Align(isWide ? Anchor.Centre : Anchor.Left));
                    title.AlignText(isWide ? TextAlignment.Centre : TextAlignment.Left);
                    ornament.SetActive(isWide);
                }
            );
    }

    /// <summary>
    /// Builds the panel with the points bar and its milestones, and sets the title text of the
    /// screen passed in. It returns the view with its claim button still to be placed.
    /// </summary>
    static DailyTasksProgressViewModel PointsBar(DailyTasksScreenViewModel screen)
    {
        var view = new DailyTasksProgressViewModel
        {
            claimButton = PrimaryButton(Strings.SeasonClaimRewards).Height(Sizes.Touch).Hidden(),
            onClaimableAudio = Sounds.RewardUnlocked,
            onClaimedAudio = Sounds.ClaimReward,
        };
        // Fills the bar, so that the milestones are placed along its length.
        var milestones = Box().Fill();
        view.milestoneContainer = milestones.As(
            new DailyTasksMilestoneRewardContainerViewModel { container = milestones.Transform, template = Milestone }
        );
        view.ftueAnchor = Part(new FtuePopupAnchor { Id = "task_milestone" }).Fill();
        view.progressBar = ProgressBar();
        // Bar and milestones share this box, which is why one turn is enough for both.
        var bar = Box(view.progressBar, milestones);
        return Panel(
                Row(screen.titleText = Heading().Grow().Localised(), view.timeRemaining = Widgets.Countdown.Build()),
                Box(bar).Grow().ByColumns(Arrange),
                view.ftueAnchor
            )
            .Spaced(Space.Small)
            .As(view);

        void Arrange(SceneObject room, int columns)
        {
            if (columns > 1)
            {
                room.Height(UprightBarHeight);
                // Its length is given as a width, since the bar is built lying down and is then
                // turned: 790 - 100 = 690 becomes its height.
                bar.Size(UprightBarHeight - 100, Space.Large).At(Anchor.Centre, -90, -30).Turned(90);
            }
            else
            {
                room.Height(BarHeight);
                // Spans the width again and takes back the turn, which would otherwise stay after
                // a change from a wide window.
                bar.Span(0, 0, 1, 0, new Padding(0, -Space.Margin, Space.Margin, Space.Small)).Turned(0);
            }
        }
    }

    static Label Count(Words words = default) => Figure(words, TypeSize.Caption).Outlined();
}
