using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The tasks screen: a tab for each event, its points bar, and its tasks.</summary>
public static class TasksScreen
{
    const int RowHeight = 216;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.DailyTasks,
            scene =>
            {
                var screen = Screen.Build();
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
            (view.minHeight, view.minHeightExtended) = (RowHeight, RowHeight);

            var count = Row(
                    view.currentAmount = Count(),
                    view.divider = Count("/").SceneObject,
                    view.targetAmount = Count(),
                    view.completedTick = Icon(Icons.Tick, 36).SceneObject
                )
                .Spaced(0)
                .Align(Anchor.Centre)
                .Fill(new Padding(0, -Space.Small));
            var action = view.buttonVisual = StateButton(view.buttonText = ButtonText().Localised())
                .Height(Sizes.Touch)
                .Width(204);
            view.claimButtons = [action.button!];
            view.ftueAnchor = action.As(new FtueButton { canvasGroup = action.canvasGroup });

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
            view.layoutElement = row.As<LayoutElement>();
            return row;
        });

    public static Template<DailyTasksMilestoneRewardViewModel> Milestone =>
        new(view =>
        {
            view.rewardCaimableScale = new(1.2f);
            view.buttonVisual = StateButton(view.pointsText = Figure(size: TypeSize.Caption))
                .Pad(0, 0, 0, Space.Tiny)
                .Size(84, 60)
                .At(Anchor.Centre)
                .Ghost();
            var reward = view.rewardVisual = Widgets.SmallRewardTile(96).At(Anchor.Centre, y: 108).Ghost();

            // The picture and the plate with its points are one target.
            reward.button = Part(new HitArea()).Fill(new Padding(0, -132, 0, 0)).As(new Button());
            return Box(reward.button, reward, view.buttonVisual).Size(Sizes.Touch, 60).At(Anchor.Centre);
        });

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

    static Template<ButtonViewModel> TabButton =>
        new(view =>
        {
            (view.selectedSprite, view.deselectedSprite) = (Surfaces.ChosenTab, Surfaces.Tab);
            view.button = SecondaryButton(view.serverLocaliseText = ButtonText().FromServer()).Height(Sizes.Touch);
            return view.button.WithChildren(view.cta = Widgets.CallToAction.Build()).With(new FtueButton());
        });

    static Template<DailyTasksScreenViewModel> Screen =>
        new(view =>
        {
            (view.weeklyLocString, view.seasonalLocString) = (Strings.TasksWeeklyPoints, Strings.TasksSeasonPoints);
            (view.tasksLocString, view.tasksFullLocString, view.taskRefreshLocString) = (
                Strings.TasksOpen,
                Strings.TasksStay,
                Strings.TasksRefresh
            );
            var (back, tabs, tasks) = (BackButton(), Row(), Column().Pad(0, Space.Small));
            view.closeButtons = [back];
            view.tabs = tabs.As(
                new DailyTasksButtonContainerViewModel { container = tabs.Transform, template = TabButton }
            );
            view.tasks = tasks.As(
                new ChallengeStatusContainerViewModel { container = tasks.Transform, template = Task }
            );

            var allDone = EmptyState(Icons.Tasks, Strings.TasksAllDone, Strings.TasksAllDoneText).Hidden();
            var list = Column(
                    Row(
                        view.tasksLocText = Caption().OneLine().Localised(),
                        view.seasonalTasksLocText = Caption(Strings.TasksStay).OneLine().Localised(),
                        Spacer(),
                        view.refreshWidget = Row(
                                view.refreshText = Caption().OneLine().Localised(),
                                view.refreshTimeRemaining = Widgets.Countdown.Build()
                            )
                            .Spaced(Space.Small)
                            .Hug()
                    ),
                    Scroll(tasks)
                )
                .Spaced(Space.Small)
                .Grow();
            (view.allTasksCompleteObjects, view.tasksRemainingObjects) = ([allDone], [list]);

            // The button comes last, to move no task from under the pointer when it appears.
            var progress = view.progress = PointsBar(view);
            var body = Column(tabs, progress, list, allDone, progress.claimButton!).Grow();
            view.canvasGroup = body.As<CanvasGroup>();
            return Page(
                Row(
                    back,
                    Title(Strings.TasksTitle).AlignText(TextAlignment.Left).Grow(),
                    ProgressWidgets.ExperienceTarget(),
                    Bars.Top()
                ),
                body
            );
        });

    static DailyTasksProgressViewModel PointsBar(DailyTasksScreenViewModel screen)
    {
        var view = new DailyTasksProgressViewModel
        {
            claimButton = PrimaryButton(Strings.SeasonClaimRewards).Height(Sizes.Touch).Hidden(),
            onClaimableAudio = Sounds.RewardUnlocked,
            onClaimedAudio = Sounds.ClaimReward,
        };
        var milestones = Box().Fill();
        view.milestoneContainer = milestones.As(
            new DailyTasksMilestoneRewardContainerViewModel { container = milestones.Transform, template = Milestone }
        );
        view.ftueAnchor = Part(new FtuePopupAnchor { Id = "task_milestone" }).Fill();
        return Panel(
                Row(screen.titleText = Heading().Grow().Localised(), view.timeRemaining = Widgets.Countdown.Build()),
                Column(Stack(view.progressBar = ProgressBar(), milestones)).Pad(0, 144, Space.Margin, Space.Small),
                view.ftueAnchor
            )
            .Spaced(Space.Small)
            .As(view);
    }

    static Label Count(Words words = default) => Figure(words, TypeSize.Caption).Outlined();
}
