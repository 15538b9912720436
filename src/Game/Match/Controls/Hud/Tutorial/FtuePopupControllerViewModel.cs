/*
 * TransitionToModel picks the first open stage and passes it to UpdatePopup, which shows either
 * the popup that the stage carries or the matching entry of the popups list. For a blocking popup
 * the task stays pending until UntilClosed sees it closed, and closing also completes the stage.
 * The current and pending popup fields tell IsShowing what is already up, and stagePopup holds
 * whatever must end with that popup. Model is replaced only at the end of a transition.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Shows the popup of a tutorial match's first open stage, and points at what to do. A blocking popup holds the transition.</summary>
public sealed partial class FtuePopupControllerViewModel : Component, IAnimatedViewModel<FtuePopupControllerModel?>
{
    /// <summary>For stages that bring no popup of their own.</summary>
    public List<PopupDefinition> popups = [];

    /// <summary>
    /// IsShowing counts a stage as shown while its id is held here, even if its popup is not active
    /// yet.
    /// </summary>
    readonly ReactiveProperty<string?> pendingPopupId = new();
    readonly ReactiveProperty<bool> interactingWithCard = new();
    readonly CompositeDisposable stagePopup = [];

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IFtuePopupController ftuePopupController = null!;

    string? currentPopupId;
    FtuePopupViewModel? currentPopup;
    /// <summary>
    /// Kept after the popup is hidden, so hiding may be repeated without harm.
    /// </summary>
    PopupDefinition? lastScenePopup;

    public static IReadOnlyDictionary<string, FtuePopupControllerModel> StaticTestData =>
        new Dictionary<string, FtuePopupControllerModel> { ["Inactive"] = new() };

    public FtuePopupControllerModel? Model
    {
        private get;
        set
        {
            // Replacing a model disposes the former one and so clears its OnPopupClosed; setting
            // the same instance again must not do that.
            if (field != value)
                field?.Dispose();
            field = value;
        }
    }

    public async Task TransitionToModel(FtuePopupControllerModel? newModel)
    {
        if (newModel is null)
            return;

        // Comes first because the test of isFullscreenOpen below relies on what this subscription
        // delivers.
        FollowFullscreenCard(newModel);
        if (newModel.ResetPopups)
            HideScenePopup();

        var stage = ftueService.FirstOpenStage(newModel.FtueStages);
        // Such a stage waits for the full-screen card to close, and is then shown whatever its
        // ShownInFullscreen says.
        if (stage?.BlockDuringScoring is not null)
            await newModel.FullscreenCardOpen.Where(open => !open).FirstValue(DestroyToken);

        // Other stages show only if the screen matches them: one with ShownInFullscreen false is
        // cleared while a card is open.
        if (stage is not null && (stage.BlockDuringScoring is not null || isFullscreenOpen == stage.ShownInFullscreen))
            await UpdatePopup(newModel, stage);
        else
        {
            ClearPopup();
            HideScenePopup();
        }

        // Set after UpdatePopup, so that IsShowing can still see the former state's value.
        interactingWithCard.Value = newModel.IsInteractingWithCard;
        Model = newModel;
    }

    public void ClearPopup()
    {
        stagePopup.Clear();
        (pendingPopupId.Value, currentPopupId, currentPopup) = (null, null, null);
    }

    protected override void OnStart() =>
        ftueService
            .CompletedMatchStages.Where(completed => completed.Contains(lastScenePopup?.Id))
            .Subscribe(_ => HideScenePopup())
            .AddTo(this);

    protected override void OnDestroyed()
    {
        stagePopup.Dispose();
        RemovePrompts();
        Model = null;
    }

    /// <summary>
    /// A popup hidden for a drag counts as showing. When the drag ends, the model says false but
    /// interactingWithCard is still true, so the popup is kept, and the later change to false
    /// brings it back instead of building a new one.
    /// </summary>
    bool IsShowing(FtueStage stage, FtuePopupControllerModel model) =>
        currentPopupId == stage.StageId
        && (
            currentPopup.DoTweenIsActiveSelf()
            || stage.HidePopupWhileInteracting && (model.IsInteractingWithCard || interactingWithCard.Value)
            || pendingPopupId.Value == stage.StageId
        );

    async Task UpdatePopup(FtuePopupControllerModel model, FtueStage stage)
    {
        if (IsShowing(stage, model))
            return;

        ClearPopup();
        if (stage.FtuePopup is not { } record)
        {
            await ShowScenePopup(stage, model.FtueMatchId);
            return;
        }

        var popup = new FtuePopupModel(record)
        {
            Delay = stage.DelaySeconds,
            FakeBlocking = !record.BlockUntilDismissed && stage.ShownInFullscreen,
        };
        ShowStagePopup(stage, record, popup);
        ftueService.TrackFtueMatchStageWithMatchId(model.FtueMatchId, record.ShownTrackingEvent);
        if (stage.HidePopupWhileInteracting)
            HideWhileInteracting(currentPopup, model, stage.DelaySeconds);
        if (!record.BlockUntilDismissed)
            return;

        // Closing completes the stage first; then the popup is cleared, and only then is
        // OnPopupClosed told. Popups that do not block never get here.
        await UntilClosed(popup, () => ftueService.CompleteMatchStage(model.FtueMatchId, stage));
        ClearPopup();
        model.OnPopupClosed?.Invoke();
    }

    void ShowStagePopup(FtueStage stage, FtuePopup record, FtuePopupModel popup)
    {
        currentPopupId = stage.StageId;
        ftuePopupController
            .ShowPopup(
                record.SpecialPopupId,
                popup,
                out currentPopup,
                pendingPopupId,
                stage.StageId,
                stage.DelaySeconds
            )
            .AddTo(stagePopup);
        ftuePopupController.AutoPositionPopup(record, currentPopup, popup).AddTo(stagePopup);
    }

    void HideWhileInteracting(FtuePopupViewModel? view, FtuePopupControllerModel model, float delay)
    {
        // The value is set before the timer starts, and the property is first listened to once the
        // delay is over. Until then nothing here switches the popup on or off.
        interactingWithCard.Value = model.IsInteractingWithCard;
        Streams
            .Timer(TimeSpan.FromSeconds(delay))
            .SelectMany(_ => interactingWithCard)
            .Subscribe(interacting => view.DoTweenSetActive(!interacting).Forget())
            .AddTo(stagePopup);
    }

    async Task ShowScenePopup(FtueStage stage, string? ftueMatchId)
    {
        // A stage with neither its own popup nor an entry here shows nothing and does not hold the
        // transition.
        if (popups.Find(entry => entry.Id == stage.StageId) is not { } definition)
            return;

        var popup = new FtuePopupModel { Blocking = definition.IsBlocking };
        // Two entries may share one popup view, which then stays up instead of being hidden and
        // shown again.
        if (lastScenePopup?.Popup != definition.Popup)
            HideScenePopup();
        lastScenePopup = definition;
        definition.Popup.Model = popup;
        definition.Popup.SetActive(true);
        if (!definition.IsBlocking)
            return;

        await UntilClosed(popup, () => ftueService.CompleteMatchStage(ftueMatchId, stage.StageId, stage.TrackingId));
        definition.Popup.SetActive(false);
    }

    /// <summary>
    /// Completes the stage inside the close callback, before the wait can end. Destroying the
    /// component cancels the wait without completing the stage.
    /// </summary>
    Task UntilClosed(FtuePopupModel popup, Action completeStage)
    {
        var closed = false;
        popup.OnClosed = () =>
        {
            completeStage();
            closed = true;
        };
        return Wait.Until(() => closed, DestroyToken);
    }

    void HideScenePopup() => lastScenePopup?.Popup.OrNull()?.SetActive(false);

    /// <summary>A popup that is laid out in the scene, for the stage with that id.</summary>
    public sealed record PopupDefinition(string Id, bool IsBlocking, FtuePopupViewModel Popup);
}
