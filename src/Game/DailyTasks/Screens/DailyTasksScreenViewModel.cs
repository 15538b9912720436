/*
 * Gathers one event's figures into a model and spreads them over the screen's controls. The
 * constructor derives the fixed values from the event, while the task list, tabs and event ids are
 * set afterwards and are shown as they stand when OnModelChanged runs. That method hands the
 * smaller models to the child views, then switches the completion, heading and refresh parts
 * according to the totals and the selected tab.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.DailyTasks.Screens;

/// <summary>One event of tasks, and the tabs that lead to the others. Without an event it can only be closed.</summary>
public sealed class DailyTasksScreenModel
{
    public DailyTasksScreenModel(ChallengeEvent? challengeEvent = null)
    {
        DailyTasksProgressModel = new(challengeEvent);
        ProgressAmount = challengeEvent?.Points ?? 0;
        MaxChallenges = challengeEvent?.MaxChallenges ?? 0;
        TaskRefreshAmount = challengeEvent?.RefreshNumChallenges ?? 0;
        TaskRefreshTimeRemainingModel = TimeRemainingModel.Until(challengeEvent?.NextRefresh);
        TimeRemainingModel = TimeRemainingModel.Until(challengeEvent?.ExpireTime);
        // MaxAmount reads DailyTasksProgressModel, so this has to follow that assignment. Nothing
        // is added when there is no time model.
        TimeRemainingModel?.AdditionalParams[nameof(MaxAmount)] = MaxAmount;
    }

    public DailyTasksProgressModel DailyTasksProgressModel { get; }
    public ChallengeStatusContainerModel? ChallengeStatusContainerModel { get; set; }
    public ButtonModel[] TabButtonModels { get; set; } = [];
    /// <summary>
    /// Matched to TabButtonModels by position: the id at index 1 belongs to the second tab.
    /// </summary>
    public string[] ChallengeEventIds { get; set; } = [];
    public TimeRemainingModel? TimeRemainingModel { get; }
    public TimeRemainingModel? TaskRefreshTimeRemainingModel { get; }
    public int TaskRefreshAmount { get; }
    public int MaxChallenges { get; }
    public int ProgressAmount { get; }
    /// <summary>
    /// The points of the largest milestone, and 0 without an event or without milestones.
    /// </summary>
    public int MaxAmount => DailyTasksProgressModel.MilestoneRewardContainerModel?.MaxAmount ?? 0;
    public Action? OnClosePressed { get; set; }

    /// <summary>An event that expires is never complete, since it will start again.</summary>
    public bool AllTasksComplete =>
        DailyTasksProgressModel is { MilestoneRewardContainerModel.Models: { } milestones, TimeRemainingModel: null }
        && milestones.TrueForAll(milestone => milestone.Claimed);
}

/// <summary>Shows the tasks screen.</summary>
public sealed class DailyTasksScreenViewModel : ViewModel<DailyTasksScreenModel>
{
    /// <summary>
    /// The selected tab's text must contain this for the seasonal headings to show, so the choice
    /// depends on that text and not on an event id.
    /// </summary>
    const string SeasonalTabKey = "SEASON_TASKS";

    public DailyTasksProgressViewModel? progress;
    public ChallengeStatusContainerViewModel? tasks;
    public TimeRemainingViewModel? timeRemaining;
    public List<Button> closeButtons = [];
    public DailyTasksButtonContainerViewModel? tabs;
    public List<SceneObject> allTasksCompleteObjects = [];
    public List<SceneObject> tasksRemainingObjects = [];
    public CanvasGroup? canvasGroup;
    public SceneObject? refreshWidget;
    public TimeRemainingViewModel? refreshTimeRemaining;
    public LocaliseText? refreshText;
    public LocaliseText? titleText;
    public LocaliseText? tasksLocText;
    public LocaliseText? seasonalTasksLocText;
    public LocalisedString? weeklyLocString;
    public LocalisedString? seasonalLocString;
    public LocalisedString? tasksLocString;
    public LocalisedString? tasksFullLocString;
    public LocalisedString? taskRefreshLocString;

    /// <summary>
    /// The clicks are merged once, at the start, so a button added to the list later is not heard.
    /// The close action is looked up at each click and follows the current model.
    /// </summary>
    protected override void OnStart() =>
        closeButtons
            .Select(button => button.Clicked)
            .Merge()
            .Subscribe(_ => Model?.OnClosePressed?.Invoke())
            .AddTo(this);

    /// <summary>
    /// Replays the entrance each time the view is enabled: it fades in from 0 while its height
    /// settles from 1.5 to 1, which takes a little longer than the fade.
    /// </summary>
    protected override void OnEnabled()
    {
        canvasGroup?.TweenTo(Animate.Alpha, 1, 0.33f).From(0);
        canvasGroup?.TweenTo(Animate.ScaleY, 1, 0.5f).From(1.5f).WithEase(Ease.OutExpo);
    }

    protected override void OnModelChanged(DailyTasksScreenModel model)
    {
        progress?.Model = model.DailyTasksProgressModel;
        tasks?.Model = model.ChallengeStatusContainerModel;
        timeRemaining?.Model = model.TimeRemainingModel;
        tabs?.Model = new(model.TabButtonModels, model.ChallengeEventIds);
        // The two sets are opposites, so a change of model always switches both. Without an event
        // there are no milestones to test, AllTasksComplete is false and the remaining set shows.
        allTasksCompleteObjects.SetAllActive(model.AllTasksComplete);
        tasksRemainingObjects.SetAllActive(!model.AllTasksComplete);
        ShowHeadings(
            model,
            seasonal: model.TabButtonModels.Any(tab => tab.Selected && tab.Text?.Contains(SeasonalTabKey) == true)
        );

        // Needs both a time and a positive amount; an amount of 0 hides the widget even if the
        // next refresh is known.
        refreshWidget?.SetActive(model is { TaskRefreshTimeRemainingModel: not null, TaskRefreshAmount: > 0 });
        refreshTimeRemaining?.Model = model.TaskRefreshTimeRemainingModel;
        refreshText?.Set(taskRefreshLocString, model.TaskRefreshAmount);
    }

    void ShowHeadings(DailyTasksScreenModel model, bool seasonal)
    {
        // Claimed tasks do not count, so with a maximum of 3, two unclaimed tasks choose
        // tasksLocString and three choose tasksFullLocString. A maximum of 0 also chooses the full
        // text.
        var open = model.ChallengeStatusContainerModel?.Models?.Count(task => !task.Claimed) ?? 0;
        tasksLocText?.Set(open < model.MaxChallenges ? tasksLocString : tasksFullLocString, open, model.MaxChallenges);
        // The count and the seasonal line exclude each other. The count's text is set either way,
        // and the tab decides only whether it is visible.
        tasksLocText?.SetActive(!seasonal);
        titleText?.Set(seasonal ? seasonalLocString : weeklyLocString, model.ProgressAmount, model.MaxAmount);
        seasonalTasksLocText?.SetActive(seasonal);
    }
}
