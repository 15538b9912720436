/*
 * Turns the button's state into its text, alignment, decorations, pulse and graphic. FollowState
 * joins state and caption and, once they have settled, passes them to UpdateVisualsForButtonState,
 * which among other things chooses a look. FollowLook joins that look with the permission to press
 * and sets the graphic without the delay. The first subscription is made once for the life of the
 * view, while the second is renewed with each model through Subscriptions.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class EndTurnButtonViewModel
{
    const string PulseId = "pulse";
    const float MarginSeconds = 0.5f;
    /// <summary>
    /// State and caption must stay unchanged this long before the visuals follow, so a state that
    /// passes more quickly is not drawn.
    /// </summary>
    static readonly TimeSpan SettleTime = TimeSpan.FromSeconds(0.2);

    /// <summary>What pulses.</summary>
    public Transform? root;
    public LocaliseText? buttonLocText;
    public ButtonVisual? buttonVisual;
    public Image? buttonImage;
    public float locTextRightMarginWithActiveObjects;

    /// <summary>
    /// Each is given the round, the number of rounds, whether the round is the last, whether it is an extra one, the
    /// round text, what the press is for ("turn", "mulligan" or "pick"), and how many are picked for it.
    /// </summary>
    public StateMapping<LocalisedString?> buttonLocStrings = new(null);
    public StateMapping<TextAlignment?> alignmentOptions = new(null);
    public StateMapping<SceneObject[]> activeObjects = new([]);
    public StateMapping<bool> pulsingStates = new(false);
    public LocalisedString? roundLocString;
    public float pulseScaleAmount = 0.1f;
    public float pulseDuration = 0.5f;
    public float pulsePauseDuration = 0.5f;

    /// <summary>
    /// The look wanted for the state. FollowLook shows it only while presses are taken, so it can
    /// differ from what is on screen.
    /// </summary>
    readonly ReactiveProperty<ButtonStates> look = new(ButtonStates.Active);
    /// <summary>
    /// The State stored in here is not used for drawing: FollowState overwrites it with the current
    /// one.
    /// </summary>
    readonly ReactiveProperty<Caption> caption = new();
    /// <summary>
    /// Not null exactly while the button pulses. SetPulsing reads this to tell whether there is
    /// anything to change.
    /// </summary>
    Tween? pulseTween;
    Tween? marginTween;

    /// <summary>
    /// Bound to the view and not to Subscriptions, so a new model does not end it and it must not
    /// be called again for each model. Caption compares by value, which lets DistinctUntilChanged
    /// drop repeats.
    /// </summary>
    void FollowState() =>
        state
            .CombineLatest(caption, (now, text) => text with { State = now })
            .DistinctUntilChanged()
            .Debounce(SettleTime)
            .Subscribe(UpdateVisualsForButtonState)
            .AddTo(this);

    /// <summary>
    /// The one answer to whether it can be pressed: the match's state allows it, time is left, and nothing loads or is to be
    /// watched first.
    /// </summary>
    IObservable<bool> TakesPresses(EndTurnButtonModel model) =>
        state.CombineLatest(
            model.ButtonEnabledObservable,
            (now, free) => model.CanPress && now != EndTurnButtonState.OutOfTime && free
        );

    /// <summary>
    /// A finished match looks Active even while the press is still refused, for example before its
    /// end is dismissed. In a running match a refused press looks Inactive, whatever look was
    /// chosen.
    /// </summary>
    void FollowLook(EndTurnButtonModel model) =>
        TakesPresses(model)
            .CombineLatest(look, (enabled, chosen) => (Enabled: enabled, Look: chosen))
            .DistinctUntilChanged()
            .Subscribe(now =>
                ShowLook(
                    model.GameFinished ? ButtonStates.Active
                        : now.Enabled ? now.Look
                        : ButtonStates.Inactive,
                    now.Enabled
                )
            )
            .AddTo(Subscriptions);

    void ShowLook(ButtonStates shown, bool takesPresses)
    {
        if (shown == ButtonStates.Active)
            buttonVisual?.SetButtonActive();
        else if (shown == ButtonStates.Default)
            buttonVisual?.SetButtonDefault();
        else
            buttonVisual?.SetButtonInactive();
        // Set from the permission and not from the look, because the two differ in a finished
        // match.
        buttonImage?.RaycastTarget = takesPresses;
    }

    void UpdateVisualsForButtonState(Caption shown)
    {
        ChangeButtonText(shown);
        // A state without an alignment keeps the one already set.
        if (alignmentOptions.GetValue(shown.State) is { } alignment)
            buttonLocText?.TextComponent?.Alignment = alignment;
        SetActiveObjects(activeObjects.GetValue(shown.State));
        SetPulsing(pulsingStates.GetValue(shown.State));
        // Running low or out of time keeps the current look, so a button that was Active because
        // no moves were left stays Active during the countdown.
        look.Value = shown.State switch
        {
            EndTurnButtonState.DuringPlayCta or EndTurnButtonState.LeaveGame or EndTurnButtonState.LeaveGameFtue =>
                ButtonStates.Active,
            EndTurnButtonState.RunningOutOfTime or EndTurnButtonState.OutOfTime => look.Value,
            _ => ButtonStates.Default,
        };
    }

    void ChangeButtonText(Caption shown)
    {
        // A state without a text of its own leaves the previous text standing.
        if (buttonLocStrings.GetValue(shown.State) is not { } text)
            return;

        // In round 6 of 6 the two flags are true and false, and in round 7 of 6 they are false and
        // true. The same four values also fill the nested round text.
        object?[] round = [shown.Round, shown.MaxRounds, shown.Round == shown.MaxRounds, shown.Round > shown.MaxRounds];
        buttonLocText?.Set(text, [.. round, new LocTextData(roundLocString, round), shown.Purpose, shown.Picked]);
    }

    void SetActiveObjects(SceneObject[] shown)
    {
        // Hides only what other states use and this one does not. A decoration shared by both
        // states is left on instead of being switched off and on again.
        foreach (var decoration in activeObjects.Pairings.SelectMany(pairing => pairing.Value).Except(shown))
            decoration.SetActive(false);
        foreach (var decoration in shown)
            decoration.SetActive(true);

        if (buttonLocText?.RectTransform is not { } text)
            return;
        // The offset is negative to pull the text's right edge inwards: a margin of 40 becomes -40
        // while decorations are shown, and 0 otherwise.
        var margin = new Vector2(shown.Length > 0 ? -locTextRightMarginWithActiveObjects : 0, 0);
        // Two running tweens would both write OffsetMax, so the older one has to stop first.
        marginTween?.Kill();
        marginTween = Tween
            .To(() => text.OffsetMax, offset => text.OffsetMax = offset, margin, MarginSeconds)
            .WithTarget(this);
    }

    void SetPulsing(bool pulsing)
    {
        // Returns when the pulse is already as wanted, so repeated updates do not restart its
        // rhythm.
        if (root is null || pulsing == (pulseTween is not null))
            return;

        var scale = IncrementalTransform.Get(root, this, PulseId);
        pulseTween?.Kill();
        // A killed pulse stops at any size between its two ends, so the scale is put back before a
        // new one starts or the button rests.
        scale.LocalScale = Vector3.One;
        // With the default values one loop takes 4 x 0.5 = 2 seconds and grows the button to 1.1
        // times its size. Storing null on stopping allows the next start.
        pulseTween = pulsing
            ? Tween
                .Sequence()
                .AppendPause(pulsePauseDuration)
                .Append(scale.DOScale(1 + pulseScaleAmount, pulseDuration))
                .AppendPause(pulsePauseDuration)
                .Append(scale.DOScale(1, pulseDuration))
                .WithLoops(-1)
                .WithTarget(this)
            : null;
    }

    /// <summary>A value for each state of the button.</summary>
    public sealed class StateMapping<T>(T defaultValue)
    {
        public T DefaultValue { get; } = defaultValue;
        public List<KeyValues> Pairings { get; } = [];

        /// <summary>
        /// Falls back to DefaultValue when the state has no pairing or its value is null. If a
        /// state is listed twice, the first pairing counts.
        /// </summary>
        public T GetValue(EndTurnButtonState state) =>
            Pairings.Find(pairing => pairing.State == state) is { Value: { } value } ? value : DefaultValue;

        /// <summary>One state and its value.</summary>
        public sealed record KeyValues(EndTurnButtonState State, T Value);
    }

    /// <summary>Everything that the button's text depends on; the round can change while the state does not.</summary>
    readonly record struct Caption(
        EndTurnButtonState State,
        int Round,
        int MaxRounds,
        GamePhase Phase,
        InputRequiredTypes Input,
        int Picked
    )
    {
        /// <summary>
        /// The phase is asked first, so picking cards during the mulligan gives "mulligan" and not
        /// "pick".
        /// </summary>
        public string Purpose =>
            Phase == GamePhase.Mulligan ? "mulligan"
            : Input is InputRequiredTypes.PickCards or InputRequiredTypes.PickSlots ? "pick"
            : "turn";
    }
}
