/*
 * Drives a button's look through three states, either at once (SetState) or over time
 * (TweenToState). Both go through Enter, which finishes the running state tweens and updates
 * clickability and the looping timeline; the base class then colours the graphics and material,
 * and the nested visuals follow. Fill and highlight run on tweens of their own, so a change of
 * state does not kill them.
 */
namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The look of a button that code puts into one of three states, and that can show a fill or be held to confirm.</summary>
public sealed partial class ButtonVisual : ButtonVisualBase
{
    const float FillDelay = 0.5f;
    const float LatestTimelineStart = 3;

    public bool startActive;
    public float tapScaleMult = 0.95f;
    public List<RawImage> childRawImages = [];
    public List<ButtonVisualChild> childButtonVisuals = [];

    /// <summary>Takes the alpha of the state's colour.</summary>
    public CanvasGroup? canvasGroup;

    /// <summary>Loops while the button is active.</summary>
    public TimelinePlayer? playableDirector;

    readonly List<Tween> tweens = [];
    readonly List<Tween> highlightTweens = [];
    Tween? fillTween;
    /// <summary>
    /// Scale at creation, to which a press returns; PressedScale is derived from it.
    /// </summary>
    Vector3 startScale = Vector3.One;
    bool interactable = true;

    public bool Interactable
    {
        // In hold mode the Button itself is kept switched off, so its flag says nothing about the
        // state and the local field answers instead.
        get => useHoldTap || button is null ? interactable : button.Interactable;
        set
        {
            if (!useHoldTap)
                button?.Interactable = value;
            interactable = value;
        }
    }

    /// <summary>While on, the button ignores clicks and a completed hold raises its click instead.</summary>
    public bool UseHoldTap
    {
        get => useHoldTap;
        set
        {
            useHoldTap = value;
            if (value)
                button?.Interactable = false;
        }
    }

    /// <summary>
    /// Adding the raw images here is enough for the base class to recolour and tween them too.
    /// </summary>
    protected override IEnumerable<Graphic> Coloured =>
        base.Coloured.Concat(childRawImages.Where(image => image.Exists()));
    protected override Vector3 RestScale => startScale;
    protected override Vector3 PressedScale => startScale * tapScaleMult;

    IEnumerable<ButtonVisualChild> Children => childButtonVisuals.Where(child => child.Exists());

    public void SetButtonActive() => SetState(ButtonState.Active);

    public void SetButtonDefault() => SetState(ButtonState.Default);

    public void SetButtonInactive() => SetState(ButtonState.Inactive);

    public void TweenButtonActive() => TweenToState(ButtonState.Active);

    public void TweenButtonDefault() => TweenToState(ButtonState.Default);

    public void TweenButtonInactive() => TweenToState(ButtonState.Inactive);

    public void SetFillAmount(float amount) => Material?.SetFloat(FillInput, amount);

    /// <summary>With <paramref name="wrapAround"/>, a lower amount is reached by running on through full and starting again.</summary>
    public void TweenFillAmount(float amount, bool wrapAround = false, bool delay = false)
    {
        if (Material is not { } material)
            return;

        // The earlier fill is finished before the start value is read, so the new one sets out
        // from where that one was heading.
        fillTween?.Kill(complete: true);
        var start = material.GetFloat(FillInput);
        // Wrapping from 0.8 to 0.3 tweens to 1.3 and shows 1.1 as 0.1. From 0.2 to 0.6 nothing
        // wraps. Equal values make a full turn: 0.5 runs to 1.5. A target of 0 ends at exactly 1,
        // which is shown as 0.
        fillTween = wrapAround
            ? Start(
                () => start,
                value => SetFillAmount(value > 1 || (value == 1 && amount == 0) ? value - 1 : value),
                start < amount ? amount : amount + 1,
                tweenStateTimer
            )
            : TweenInput(FillInput, amount, tweenStateTimer);
        fillTween.Delay = delay ? FillDelay : 0;
    }

    public void SetHighlight(bool holding)
    {
        // Completing the old tween can set the highlight to 1, so this has to come before the
        // release sets it to 0.
        Kill(highlightTweens, complete: true);
        if (holding)
            highlightTweens.Add(TweenInput(HighlightInput, 1, shortPressTimer));
        else
            Material?.SetFloat(HighlightInput, 0);

        Recolour((holding ? disabledTextColor : activeTextColor).WithAlpha(1));
        highlightTweens.AddRange(Children.SelectMany(child => child.SetHighlight(holding)));
    }

    protected override void OnCreated()
    {
        startScale = Transform.LocalScale;
        if (startActive)
            SetButtonActive();
    }

    protected override void OnStart()
    {
        DoRelease();
        EnsureFtueButton();
        // Assigning the field to its own property runs the setter, which switches the Button off
        // if hold mode was set through the public field.
        UseHoldTap = useHoldTap;
        playableDirector?.Stop();
    }

    void SetState(ButtonState state)
    {
        Enter(state);
        ShowState(state, ColourOf(state).WithAlpha(1));
        // The state's alpha goes to the group while the graphics stay at 1, or it would be applied
        // twice. A colour with alpha 0.4 gives graphics at 1 and a group at 0.4.
        canvasGroup?.Alpha = ColourOf(state).A;
        foreach (var child in Children)
            child.SetState(state);
    }

    void TweenToState(ButtonState state)
    {
        Enter(state);
        tweens.AddRange(TweenState(state, ColourOf(state).WithAlpha(1)));
        if (canvasGroup is { } group)
            tweens.Add(Start(() => group.Alpha, alpha => group.Alpha = alpha, ColourOf(state).A, tweenStateTimer));
        tweens.AddRange(Children.SelectMany(child => child.TweenToState(state)));
    }

    /// <summary>
    /// Steps common to both ways of changing state. Clickability changes at once, even when the
    /// look takes time to follow. Running state tweens must end first, or they would go on writing
    /// over the new state.
    /// </summary>
    void Enter(ButtonState state)
    {
        Kill(tweens, complete: true);
        Interactable = state != ButtonState.Inactive;
        ImageRenderer?.RaycastTarget = state != ButtonState.Inactive;

        // Neighbouring buttons start their loops at different points, so that they do not shimmer in step.
        playableDirector?.InitialTime =
            state == ButtonState.Active ? Random.Shared.NextSingle() * LatestTimelineStart : 0;
        if (state == ButtonState.Active)
            playableDirector?.Play();
        else
            playableDirector?.Stop();
    }
}
