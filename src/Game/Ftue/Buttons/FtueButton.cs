/*
 * Turns a button into the tutorial's current target and back. While enabled, it follows the forced
 * flag and the tutorial's stage, and Decide turns each change into Activate or Deactivate.
 * Activation announces the button at once through the shared ActiveFtueButton, but the prompt and
 * highlights wait for navigation to finish and for the stage's delay. A press is reported to the
 * tutorial service only while the button is active.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>A button that the tutorial can ask for. While asked for, it stays usable, is pointed at, and reports its press.</summary>
public sealed class FtueButton : FtuePopupAnchor
{
    const float BadgeLockSeconds = 2.5f;

    /// <summary>Its own object's unless set.</summary>
    public Button? button;
    public BaseUITagHolder? selectableUiTagHolder;

    /// <summary>Exempted from the locks of the groups above it while active.</summary>
    public CanvasGroup? canvasGroup;
    public InputHandler? alternativeInputHandler;
    public List<SceneObject> highlights = [];
    public BaseFtueDarkenShowAbove? ftueDarkenShowAbove;

    readonly ReactiveProperty<bool> forcedActive = new();
    readonly CompositeDisposable subscriptions = [];
    readonly SerialDisposable pendingPrompt = new();

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IFtuePromptController ftuePromptController = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    /// <summary>
    /// Makes Activate and Deactivate safe to repeat, and gates the reporting of presses.
    /// </summary>
    bool currentlyActive;
    bool shouldShowPrompt;

    /// <summary>The tutorial button that was activated last, if it is still active.</summary>
    public static BehaviorSubject<FtueButton?> ActiveFtueButton { get; } = new(null);

    /// <summary>Acts as the tutorial's button whatever the stage says.</summary>
    public bool ForcedActive
    {
        get => forcedActive.Value;
        set => forcedActive.Value = value;
    }

    /// <summary>
    /// Fixed at its first reading, so a prompt is removed under the id it was set with even if Id
    /// changes in between.
    /// </summary>
    public string TapPromptId => field ??= $"{Id}-{SceneObject.Id}";

    public void RegisterPressedCondition()
    {
        if (currentlyActive)
            ftueService.RegisterPotentialStageConditionPassed(
                Consts.FtuePassConditionTypes.ButtonPressed,
                new Dictionary<string, string> { ["button_id"] = Id }
            );
    }

    protected override void OnCreated()
    {
        (button ?? this.GetComponent<Button>())?.Clicked.Subscribe(_ => RegisterPressedCondition()).AddTo(this);
        alternativeInputHandler?.OnClick.Subscribe(_ => RegisterPressedCondition()).AddTo(this);
        ftueDarkenShowAbove ??= this.GetComponent<BaseFtueDarkenShowAbove>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Follow(Id);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopFollowing();
    }

    protected override void OnIdChanged(string oldId, string newId)
    {
        base.OnIdChanged(oldId, newId);
        if (!IsActiveAndEnabled)
            return;

        // The old id's activation has to be undone first, or its prompt and highlights would carry
        // over to the new id.
        StopFollowing();
        Follow(newId);
    }

    void Follow(string id)
    {
        ftueDarkenShowAbove?.Id = id;
        forcedActive
            .CombineLatest(ftueService.FtueSequenceStatus, (forced, status) => (forced, status?.Stage))
            .Subscribe(now => Decide(id, now.forced, now.Stage))
            .AddTo(subscriptions);
        if (alternativeInputHandler is not null)
            ActiveFtueButton
                .Subscribe(active => alternativeInputHandler.SetPreventNoneClickInputs(active == this))
                .AddTo(subscriptions);
    }

    void StopFollowing()
    {
        // Deactivate comes before Clear, so the input handler's subscription still hears that the
        // button is no longer active and lifts its block. Clear, unlike Dispose, leaves the
        // collection usable for the next Follow.
        Deactivate();
        subscriptions.Clear();
    }

    void Decide(string id, bool forced, FtueUiSequenceStage? stage)
    {
        shouldShowPrompt = forced || stage?.ShouldShowPrompt == true;
        // Forcing wins over the stage and drops its delay: a stage delay of 3 gives 3 seconds when
        // the id matches, but 0 when the button is forced.
        if (forced || id != "" && stage?.ButtonId == id)
            Activate(forced ? 0 : stage?.Delay ?? 0, lockBadges: stage?.ShouldShowCtas == true);
        else
            Deactivate();
    }

    void Activate(float delay, bool lockBadges)
    {
        // Announced even when already active, so the button asked for last takes over the shared
        // slot. The rest runs once per activation, and a later stage does not restart the timer.
        ActiveFtueButton.OnNext(this);
        if (currentlyActive)
            return;

        currentlyActive = true;
        canvasGroup?.IgnoreParentGroups = true;
        if (lockBadges && selectableUiTagHolder is { } holder)
            LockBriefly(holder).Forget();
        // The delay starts when the navigator is no longer busy, not at activation. Deactivate
        // cancels the wait by clearing this subscription.
        pendingPrompt.Disposable = sceneNavigator
            .IsBusyObservable.FirstAsync(busy => !busy)
            .SelectMany(_ => Streams.Timer(TimeSpan.FromSeconds(Math.Max(delay, 0))))
            .Subscribe(_ => Point());
    }

    /// <summary>
    /// Runs its full time even if the button is deactivated sooner; the token stops it when the
    /// component is destroyed.
    /// </summary>
    async Task LockBriefly(BaseUITagHolder holder)
    {
        (holder.SelfInteractable, holder.SelfHideCtas) = (false, true);
        await Wait.Seconds(BadgeLockSeconds, DestroyToken);
        (holder.SelfInteractable, holder.SelfHideCtas) = (true, false);
    }

    void Point()
    {
        // Read when the delay ends, so a stage change during the wait still counts.
        if (shouldShowPrompt)
            ftuePromptController.SetTapPrompt(TapPromptId, Transform);
        highlights.ForEach(highlight => highlight.SetActive(true));
    }

    void Deactivate()
    {
        pendingPrompt.Disposable = null;
        if (!currentlyActive)
            return;

        currentlyActive = false;
        ftuePromptController.RemoveTapPrompt(TapPromptId);
        canvasGroup?.IgnoreParentGroups = false;
        highlights.ForEach(highlight => highlight.SetActive(false));
        // Another button may have become active since, and its entry must stay.
        if (ActiveFtueButton.Value == this)
            ActiveFtueButton.OnNext(null);
    }
}
