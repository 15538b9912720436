/*
 * Drives the tasks screen from one reactive value, the id of the selected event. Tabs, route
 * parameters, the tutorial and changes in the list of known events write to it, and CreateModel
 * switches to that event's stream and rebuilds the screen model on each change. BeforeFirstLoad
 * fetches the events and sets up the lasting subscriptions, while BeforeLoad applies the
 * parameters of each visit. Button presses lead to claims, to the rewards overlay or to
 * navigation.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the tasks screen: one event at a time, with its tasks and milestones to claim.</summary>
public sealed partial class DailyTasksLocationLoader
    : BaseScreenLocationLoader<DailyTasksScreenViewModel, DailyTasksScreenModel>
{
    public TopBarLocationLoader? topBarLocationLoader;
    public TopBarConfig? noSettingsConfig;

    /// <summary>For the routes of the same scene on which this screen is hidden.</summary>
    public TopBarConfig? topBarConfig;
    public RewardsFullscreenViewModel? rewardsFullscreenView;

    /// <summary>
    /// Holds this id until BeforeFirstLoad has fetched the events, and keeps it if that fails.
    /// </summary>
    readonly ReactiveProperty<string?> selectedChallengeEvent = new("daily_tasks");

    [Inject]
    IChallengeEventService challengeEventService = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    public override void OnFocusGained() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.FrontendScreen, true);

    public override void OnFocusLost() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.FrontendScreen, false);

    protected override async Task BeforeFirstLoad(Parameters? parameters)
    {
        try
        {
            // The update has to finish first, so that the first id is taken from fresh data. A
            // failure is logged and loading goes on; only a cancellation gets through.
            await challengeEventService.UpdateUserChallengeEvents(updateChallenges: true);
            selectedChallengeEvent.Value = (
                await challengeEventService.ChallengeEventIds.FirstValue()
            ).FirstOrDefault();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Exception(error);
        }

        // Stands after the try block so that it is set up even when the update failed. When the
        // selected event drops out of the list, Select moves on to the first one left.
        challengeEventService.ChallengeEventIds.Subscribe(ids => Select(selectedChallengeEvent.Value, ids)).AddTo(this);
        OpenTheTutorialsTask().AddTo(this);
    }

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        // Limits the set to claims made since this load.
        justClaimed.Clear();
        if (parameters?.GetParam<string>(Consts.NavigationParams.ChallengeId) is { } eventId)
            Select(eventId, await challengeEventService.ChallengeEventIds.FirstValue());
    }

    protected override Task<IObservable<DailyTasksScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // The loader also answers for other routes, for which it returns no model and applies the
        // other top bar.
        var shown = url.AbsolutePath.EndsWith("/daily-tasks", StringComparison.Ordinal);
        topBarLocationLoader?.SetTopBarConfig(shown ? noSettingsConfig : topBarConfig);
        // Switch drops the previous event's stream when the selection changes. The leading null
        // lets a model without an event appear as soon as the ids are known, before the event
        // itself arrives. It comes after Switch and so is sent once per subscription: on a tab
        // change the old event stays until the new one is there.
        var models = selectedChallengeEvent
            .Select(challengeEventService.GetDailyTaskEvent)
            .Switch()
            .StartWith((ChallengeEvent?)null)
            .CombineLatest(challengeEventService.ChallengeEventIds, CreateScreenModel);
        return Task.FromResult(shown ? models : null);
    }

    /// <summary>
    /// Falls back to the first known event, or to null when there are none. With a and b known,
    /// asking for b selects b, and asking for c selects a.
    /// </summary>
    void Select(string? eventId, string[] known) =>
        selectedChallengeEvent.Value = known.Contains(eventId) ? eventId : known.FirstOrDefault();

    /// <summary>A reward's own screen, or a task's, leads back to this tab.</summary>
    void OpenTab(string eventId)
    {
        selectedChallengeEvent.Value = eventId;
        // BeforeLoad reads this parameter and selects the event again.
        NavigationService.KeepParameter(Consts.NavigationParams.ChallengeId, eventId);
    }

    /// <summary>
    /// When the tutorial reaches the stage of claiming a task, this finds the event that holds the
    /// task and opens its tab. Other stages give null and are filtered out. Take(1) selects the tab
    /// once per named task, so the player can leave it afterwards, and Switch drops a pending
    /// lookup when another task is named.
    /// </summary>
    IDisposable OpenTheTutorialsTask() =>
        ftueService
            .FtueSequenceStatus.Select(status =>
                status?.Stage is { Id: "claim_task" } stage
                    ? stage.PassCondition?.GetValueOrDefault("challenge_data_id")
                    : null
            )
            .WhereNotNull()
            .Select(taskId => challengeEventService.GetEventIdForClaimableChallenge(taskId).Take(1))
            .Switch()
            .Subscribe(eventId => selectedChallengeEvent.Value = eventId);

    DailyTasksScreenModel CreateScreenModel(ChallengeEvent? shown, string[] eventIds)
    {
        var model = new DailyTasksScreenModel(shown) { OnClosePressed = () => Close() };
        // Until an event arrives, the model has only its close action, without tabs or tasks.
        if (shown is null)
            return model;

        FillMilestones(model.DailyTasksProgressModel, shown);
        model.ChallengeStatusContainerModel = new(
            shown.Challenges,
            taskId => ClaimTask(shown, taskId),
            taskId => Close(challengeEventService.GetChallenge(taskId)?.Url),
            justClaimed
        );
        model.ChallengeEventIds = [.. eventIds];
        model.TabButtonModels = Array.ConvertAll(
            eventIds,
            id => new ButtonModel
            {
                Selected = id == shown.Id,
                Text = challengeEventService.GetTabName(id),
                CallToActionModel = new()
                {
                    Amount = callToActionService.SubscribeToCta(challengeEventService.GetCtaName(id)),
                },
                OnPressed = () => OpenTab(id),
            }
        );
        return model;
    }

    void FillMilestones(DailyTasksProgressModel bar, ChallengeEvent shown)
    {
        bar.BundleVisuals = Tiles(shown.Rewards.SelectMany(reward => reward.BundleRewardItems ?? []));
        bar.OnClaimPressed = () => ClaimMilestones(shown.Id);
        // Zip pairs rewards and milestones by position and stops at the shorter list, so a missing
        // container means no pass at all.
        foreach (var (reward, milestone) in shown.Rewards.Zip(bar.MilestoneRewardContainerModel?.Models ?? []))
        {
            // A null or empty list of items leaves the milestone as it was built; otherwise the
            // pattern also yields the first item for the tile.
            if (reward.BundleRewardItems is not [var first, ..] items)
                continue;

            // An asset set on the event takes the place of the first item's picture on its
            // milestones.
            milestone.RewardVisualModel = string.IsNullOrEmpty(shown.AssetId)
                ? new(first)
                : new(shown.AssetId, shown.AssetType);
            // A waiting milestone claims through the same action as the bar, which covers the
            // whole event; any other one shows its items.
            milestone.RewardVisualModel.OnClick = milestone.AwaitsClaim
                ? bar.OnClaimPressed
                : () => ShowRewardsFullscreen(items);
        }
    }

    static List<RewardVisualModel> Tiles(IEnumerable<BundleRewardItem> items) =>
        [.. items.Select(item => new RewardVisualModel(item, useCurrencyStacks: true))];

    void ShowRewardsFullscreen(List<BundleRewardItem> items)
    {
        rewardsFullscreenView?.Model = new()
        {
            RewardVisualContainerModel = new(Tiles(items)),
            ShowSingleReward = items.Count == 1,
        };
        rewardsFullscreenView?.Show(true);
    }

    /// <param name="url">Where a task is done, if it has a place of its own.</param>
    void Close(string? url = null)
    {
        // A press during a scene change is dropped, so that it does not add a second navigation.
        if (sceneNavigator.IsBusy)
            return;

        // A given address wins, then a step back if the history has one. At position 0 there is
        // nothing to go back to, so the frontend is opened.
        NavigationService.GetHistory(out var position);
        if (url is not null)
            NavigationService.PushState(url);
        else if (position > 0)
            NavigationService.Back();
        else
            NavigationService.PushState(Routes.Frontend);
    }
}
