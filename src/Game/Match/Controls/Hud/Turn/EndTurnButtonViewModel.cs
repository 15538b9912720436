/*
 * Runs the match's main button: it merges the model, the countdown and the tutorial into one state
 * and sends a press to the callback that fits. Timer values arrive through OnCountdown, tutorial
 * changes through FollowTutorial and match changes through OnModelChanged, and all three lead to
 * UpdateButtonState, the only place that sets state. The visuals, the prompt and the permission to
 * press follow from that property. The low-time sound runs beside it, driven by whole seconds.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The main action of the match. It follows the turn's countdown, and its press does what the server waits for.</summary>
public sealed partial class EndTurnButtonViewModel : HudViewModel<EndTurnButtonModel>
{
    const string PromptId = "phaseButton";
    const float TooltipSeconds = 3;

    public Button? button;
    public TimeRemainingViewModel? timer;
    public int maxTimerFillTime = 30;
    public int timerLowPromptTime = 15;
    public AudioToggle? timerLowAudioToggle;
    public SoundParameter? timerLengthRtpc;
    public SoundEvent? onLeaveGameAudio;
    public SceneObject? endTurnTooltip;
    public LocaliseText? endTurnTooltipText;

    readonly ReactiveProperty<EndTurnButtonState> state = new(EndTurnButtonState.DuringResolution);
    readonly LatestRun tooltip = new();

    [Inject]
    IAudioService audioService = null!;

    [Inject(Optional = true)]
    IFtuePromptController? ftuePromptController = null;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// Null until the timer has published a value. Comparisons with null are false, so
    /// UpdateButtonState then passes over both time states.
    /// </summary>
    double? secondsLeft;
    bool tutorialPulse;
    /// <summary>
    /// Remembers whether the low-time sound is on, so that SetTimeIsLow acts only on a change.
    /// </summary>
    bool timeIsLow;

    public EndTurnButtonState State => state.Value;

    /// <summary>The last seconds of the turn, over which the button's fill runs out.</summary>
    public float TimerFillTime => Model?.TimeRemainingModel?.Duration ?? maxTimerFillTime;

    /// <summary>
    /// The finished match is tested before the input type, so a press then leaves the match even if
    /// the model still names an input. An input type with no case throws.
    /// </summary>
    public void OnEndTurnPressed()
    {
        switch (Model)
        {
            case null:
                break;
            case { GameFinished: true }:
                Model.LeaveGamePressed?.Invoke();
                onLeaveGameAudio?.Post(this);
                break;
            case { InputRequiredType: InputRequiredTypes.ChooseAction }:
                // YieldPressed answers null when the turn has ended, and null hides the tooltip.
                // Any other answer is the reason to show.
                ShowEndTurnTooltip(Model.YieldPressed?.Invoke()).Forget();
                break;
            case { InputRequiredType: InputRequiredTypes.PickCards }:
                Model.ConfirmPickCardsPressed?.Invoke();
                break;
            case { InputRequiredType: InputRequiredTypes.PickSlots }:
                Model.ConfirmPickSlotsPressed?.Invoke();
                break;
            case { InputRequiredType: InputRequiredTypes.Invalid or InputRequiredTypes.DiscardCard }:
                GameLogger.Error("EndTurnButton was pressed but the model's InputRequiredType was invalid!");
                Model.InvalidInputPressed?.Invoke();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(Model), Model.InputRequiredType, null);
        }
    }

    public async Task ShowEndTurnTooltip(LocalisedString? text)
    {
        var token = tooltip.Begin();
        if (text is not null)
        {
            endTurnTooltipText?.Set(text);
            endTurnTooltip?.SetActive(true);
            // A cancelled wait returns without hiding anything, because this run no longer decides
            // about the tooltip.
            if (await Wait.Seconds(TooltipSeconds, token).SuppressCancellation())
                return;
        }
        endTurnTooltip?.SetActive(false);
    }

    // The timer does not repeat what it has published, so it is followed before the first model can arrive.
    protected override void OnCreated()
    {
        timer?.SecondsRemainingDouble.Subscribe(OnCountdown).AddTo(this);
        timer?.SecondsRemaining.DistinctUntilChanged().Subscribe(OnWholeSeconds).AddTo(this);
    }

    protected override void OnStart()
    {
        endTurnTooltip?.SetActive(false);
        Forward(button, _ => OnEndTurnPressed);
        FollowState();
    }

    protected override void OnModelChanged(EndTurnButtonModel model)
    {
        // Ends what the previous model subscribed. It has to come before FollowTutorial and
        // FollowLook, which fill Subscriptions again.
        Subscriptions.Clear();

        // Has to happen before the timer gets the model. With the default limit a duration of 45
        // becomes 30 and one of 20 stays. TimerFillTime reads the same value, so it also sets when
        // the button starts to drain.
        if (model.TimeRemainingModel is { } countdown && countdown.Duration > maxTimerFillTime)
            countdown.Duration = maxTimerFillTime;
        timer?.Enabled = model.TimeRemainingModel is not null;
        timer?.Model = model.TimeRemainingModel;

        // The order matters: UpdateButtonState reads the tutorialPulse that FollowTutorial resets,
        // and the caption below reads the State that results.
        FollowTutorial(model);
        UpdateButtonState();
        FollowLook(model);
        caption.Value = new(
            State,
            model.CurrentRound,
            model.MaxRounds,
            model.Phase,
            model.InputRequiredType,
            model.Picked
        );
    }

    protected override void OnDisabled() => tooltip.Cancel();

    /// <summary>
    /// Switching the low-time state off here stops its music and toggle if the view goes away in
    /// the middle of a countdown.
    /// </summary>
    protected override void OnDestroyed()
    {
        ftuePromptController?.RemoveTapPrompt(PromptId);
        tooltip.Cancel();
        SetTimeIsLow(false);
        base.OnDestroyed();
    }

    void OnCountdown(double? seconds)
    {
        secondsLeft = seconds;
        UpdateButtonState();
    }

    /// <summary>
    /// A null value fails the comparison, so losing the countdown also ends the low-time sound.
    /// </summary>
    void OnWholeSeconds(int? seconds) =>
        SetTimeIsLow(seconds <= timerLowPromptTime && Model is { PlayerHasInput: true });

    void SetTimeIsLow(bool low)
    {
        // Whole seconds keep arriving below the limit. This check pairs each start of the music
        // with one stop.
        if (timeIsLow == low)
            return;

        timeIsLow = low;
        // The length is set before the toggle below goes on, so the sound starts with the right
        // value.
        if (low)
            timerLengthRtpc?.Set(timerLowPromptTime, this);
        timerLowAudioToggle?.Toggle(this, low);
        if (low)
            audioService.StartMusicAndAmbience(AudioSection.TimeRunningOut);
        else
            audioService.StopMusicAndAmbience(AudioSection.TimeRunningOut);
    }

    void UpdateButtonState()
    {
        // Time counts only while the player has input. With a fill time of 30, 30.1 seconds still
        // give TargetState, 30 down to 0 give RunningOutOfTime, and anything below 0 gives
        // OutOfTime. The tutorial can raise only a plain DuringPlay to DuringPlayCta.
        state.Value = Model switch
        {
            null => EndTurnButtonState.DuringResolution,
            { PlayerHasInput: true } when secondsLeft < 0 => EndTurnButtonState.OutOfTime,
            { PlayerHasInput: true } when secondsLeft <= TimerFillTime => EndTurnButtonState.RunningOutOfTime,
            { TargetState: EndTurnButtonState.DuringPlay } when tutorialPulse => EndTurnButtonState.DuringPlayCta,
            _ => Model.TargetState,
        };

        // The check for a positive fill time also keeps the division below from dividing by zero.
        // At 15 of 30 seconds the fill is 0.5, and outside the last seconds it is 0.
        var draining = State == EndTurnButtonState.RunningOutOfTime && TimerFillTime > 0;
        buttonVisual?.SetFillAmount(draining ? Maths.Clamp01((float)(secondsLeft ?? 0) / TimerFillTime) : 0);
    }

    void FollowTutorial(EndTurnButtonModel model)
    {
        // Clears what the previous model's stages had asked for, so it cannot carry over if the
        // new ones publish nothing at once.
        tutorialPulse = false;
        model
            .FtueStagesModel.MakeActiveObservable(ftueService.CompletedMatchStages)
            .Subscribe(pulse =>
            {
                tutorialPulse = pulse;
                UpdateButtonState();
            })
            .AddTo(Subscriptions);

        // Fixed for the life of the model. A finished match is pointed at only once it can be
        // left, while a running one may be pointed at even if the press is not allowed yet.
        var mayPrompt = model.ShowPrompt && (model.CanPress || !model.GameFinished);
        // A model without FullscreenOpen counts as never covered. The prompt comes and goes with
        // both the state and the fullscreen card.
        var invited = state.CombineLatest(
            model.FullscreenOpen ?? Observable.Return(false),
            (now, covered) => mayPrompt && !covered && InvitesPress(now)
        );
        ftuePromptController
            ?.PointWhile(invited, PromptId, button?.Transform ?? Transform, model.PromptDelay)
            .AddTo(Subscriptions);
    }

    /// <summary>
    /// The two time states are left out, so the prompt disappears when the last seconds begin.
    /// </summary>
    static bool InvitesPress(EndTurnButtonState state) =>
        state
            is EndTurnButtonState.DuringPlay
                or EndTurnButtonState.DuringPlayCta
                or EndTurnButtonState.LeaveGame
                or EndTurnButtonState.LeaveGameFtue;
}
