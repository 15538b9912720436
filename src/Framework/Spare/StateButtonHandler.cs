/*
 * Shows one of six turn situations on a button. SetButtonState is the way in: it resets the look,
 * takes a new animation token, applies colour, sprite and press handling, and then calls the
 * method that dresses the state. OnUpdate works only during RunningOutOfTime, where it runs the
 * countdown down to HandleTimerEnd. Animations are started without being awaited and stop through
 * routines.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>A self-contained end-turn button that acts out whichever of six situations its owner sets.</summary>
public sealed partial class StateButtonHandler : Component
{
    const string EndTurnCaption = "End Turn";
    const string OutOfTimeCaption = "Memento Mori";

    public ButtonState currentState;
    public Label buttonText = null!;
    public Label? timerText;
    public SceneObject ctaObject = null!;
    public SceneObject? ctaObject2;
    public SceneObject? ctaEffectObject;
    public SceneObject ctaParticles = null!;
    public Material? newCtaMaterial;
    public Material? newCtaMaterial2;
    public SceneObject progressBarObject = null!;
    public Image? progressBar;

    /// <summary>Rides on the end of the countdown bar.</summary>
    public RectTransform? followObject;
    public float timerDuration = 5;
    public Colour outOfTimeTextColour;
    public Image? buttonImage;

    /// <summary>What is scaled, slid and pulsed.</summary>
    public SceneObject parentObject = null!;
    public SceneObject duringPlayPressedObject = null!;
    public SceneObject duringResolutionObject = null!;
    public SceneObject duringScoringObject = null!;
    public Dictionary<ButtonState, Sprite> sprites = [];
    /// <summary>
    /// With a button image, SetButtonState indexes this directly, so a state without a colour
    /// throws. A state without a sprite merely clears the sprite.
    /// </summary>
    public Dictionary<ButtonState, Colour> colours = new()
    {
        [ButtonState.DuringPlay] = new(0, 1, 0),
        [ButtonState.DuringPlayCTA] = new(0, 1, 1),
        [ButtonState.RunningOutOfTime] = new(1, 0, 0),
        [ButtonState.DuringPlayPressedBeforeOpponent] = new(0.5f, 0.5f, 0.5f),
        [ButtonState.DuringResolution] = new(1, 0.92156863f, 0.015686275f),
        [ButtonState.DuringScoring] = new(0, 0, 1),
    };

    /// <summary>
    /// Taken at the first reset, so the button must be at its resting place by then.
    /// </summary>
    Vector3? originalPosition;
    /// <summary>
    /// Seconds left in the countdown; OnUpdate does nothing once it is zero.
    /// </summary>
    float timer;

    /// <summary>The situations that the button can show.</summary>
    public enum ButtonState
    {
        /// <summary>
        /// The order matters: states up to and including RunningOutOfTime take presses, later ones
        /// do not. Place a new state accordingly.
        /// </summary>
        DuringPlay,
        DuringPlayCTA,
        RunningOutOfTime,
        DuringPlayPressedBeforeOpponent,
        DuringResolution,
        DuringScoring,
    }

    public void SetButtonState(ButtonState state)
    {
        currentState = state;
        EngineLog.Log($"State changed to: {state}");
        // Must come before the state's own method, which switches on parts that the reset switches
        // off.
        var token = ResetLook();

        var takesPresses = state <= ButtonState.RunningOutOfTime;
        buttonImage?.RaycastTarget = takesPresses;
        buttonImage?.Colour = colours[state];
        buttonImage?.Sprite = sprites.GetValueOrDefault(state);
        this.GetComponent<ButtonFeedback>()?.Enabled = takesPresses;

        if (state == ButtonState.DuringPlay)
            SetCaption(EndTurnCaption, TextAlignment.Centre);
        else if (state == ButtonState.DuringPlayCTA)
            ShowCallToAction(token);
        else if (state == ButtonState.RunningOutOfTime)
            StartCountdown(token);
        else if (state == ButtonState.DuringPlayPressedBeforeOpponent)
            ShowWaiting("Waiting", duringPlayPressedObject, token);
        else if (state == ButtonState.DuringResolution)
            ShowWaiting("Resolving", duringResolutionObject, token);
        else
            ShowWaiting("Scoring", duringScoringObject, token);
    }

    protected override void OnStart() => SetButtonState(currentState);

    protected override void OnDestroyed() => routines.Cancel();

    protected override void OnUpdate()
    {
        if (currentState != ButtonState.RunningOutOfTime || timer <= 0)
            return;

        // Stopping at 0 keeps the fill from going negative and lets HandleTimerEnd run once per
        // countdown. With 3.2 of 5 seconds left the label shows 4 and the fill is 0.64, which puts
        // the follower at 128 on a bar 200 wide.
        timer = MathF.Max(timer - Time.Delta, 0);
        timerText?.Text = $"{MathF.Ceiling(timer)}";
        progressBar?.FillAmount = timer / timerDuration;
        if (progressBar is not null)
            followObject?.AnchoredPosition = new(
                progressBar.RectTransform.Rect.Width * progressBar.FillAmount,
                followObject.AnchoredPosition.Y
            );
        if (timer <= 0)
            HandleTimerEnd();
    }

    CancellationToken ResetLook()
    {
        // Animations of the new state must run on this token, since cancelling routines is how
        // HandleTimerEnd and OnDestroyed stop them.
        var token = routines.Begin();
        // Undoes an earlier SlideUp. Without this, two waiting states in a row would lift the
        // button by 200 and then by 200 more.
        parentObject.Transform.LocalPosition = originalPosition ??= parentObject.Transform.LocalPosition;
        parentObject.Transform.LocalScale = Vector3.One;
        // Clears the grey or out-of-time colour of the last state but keeps the label's own
        // transparency.
        buttonText.Colour = Colour.White.WithAlpha(buttonText.Colour.A);
        ISceneNode?[] parts =
        [
            ctaObject,
            progressBarObject,
            timerText,
            ctaEffectObject,
            duringPlayPressedObject,
            duringResolutionObject,
            duringScoringObject,
        ];
        foreach (var part in parts)
            part?.SetActive(false);
        return token;
    }

    void SetCaption(string text, TextAlignment alignment) =>
        (buttonText.Text, buttonText.Alignment) = (text, alignment);

    void ShowCallToAction(CancellationToken token)
    {
        SetCaption(EndTurnCaption, TextAlignment.Centre);
        ctaObject.SetActive(true);
        ctaEffectObject?.SetActive(true);
        Pulse(token).Forget();
    }

    void StartCountdown(CancellationToken token)
    {
        SetCaption(EndTurnCaption, TextAlignment.Left);
        // Setting the state again restarts the countdown in full, even while one is running.
        timer = timerDuration;
        foreach (var part in (ISceneNode?[])[ctaObject, timerText, progressBarObject, ctaParticles])
            part?.SetActive(true);
        ctaObject.GetComponent<Image>()?.Material = newCtaMaterial;
        ctaObject2?.GetComponent<Image>()?.Material = newCtaMaterial2;
        Pulse(token).Forget();
    }

    /// <summary>
    /// Runs from OnUpdate when the time is up. The state stays RunningOutOfTime and the button
    /// still takes presses, so the owner must set what comes next.
    /// </summary>
    void HandleTimerEnd()
    {
        EngineLog.Log("Timer ended, calling HandleTimerEnd.");
        // Stops the pulse that StartCountdown began.
        routines.Cancel();
        SetCaption(OutOfTimeCaption, TextAlignment.Centre);
        buttonText.Colour = outOfTimeTextColour;
        ctaObject.SetActive(false);
        timerText?.SetActive(false);
    }

    /// <summary>
    /// Serves the three waiting states, which differ only in caption and sign.
    /// </summary>
    void ShowWaiting(string caption, SceneObject sign, CancellationToken token)
    {
        SetCaption(caption, TextAlignment.Left);
        buttonText.Colour = new Colour(0.5f, 0.5f, 0.5f, buttonText.Colour.A);
        // ResetLook does not touch the particles that StartCountdown switches on, so they are
        // switched off here.
        ctaParticles.SetActive(false);
        sign.SetActive(true);
        // The four can run together because each changes something different: text, scale,
        // position and the sign's rotation. TrailDots gets the bare caption, so dots never pile up
        // on those already shown.
        Wait.All(TrailDots(caption, token), Shrink(token), SlideUp(token), Rotate(sign.Transform, token)).Forget();
    }
}
