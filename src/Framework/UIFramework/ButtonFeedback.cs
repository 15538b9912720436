/*
 * Answers presses with a scale and an optional haptic, and can also scale and tint the button by
 * its interactable state. Presses, releases and changes of that state all end in
 * AnimateButtonScale, which eases one entry of an IncrementalTransform rather than the transform's
 * own scale, so that other sources can scale the same object. They share one run in scaling, and
 * disabling the component cancels it and returns the entry to full size.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>Shrinks a button while it is pressed and, if asked, while it is not interactable.</summary>
public sealed class ButtonFeedback : Component, IPointerDownHandler, IPointerUpHandler
{
    const float PressedScale = 0.9f;

    public Image? buttonImage;

    /// <summary>Scaled in place of the button's own transform, when set.</summary>
    public Transform? customTransform;
    public EasingUtils.CurveParams quickPressCurve = DefaultCurve();
    public bool enableHapticsForQuickPress = true;
    public HapticPreset quickPressHapticsType = HapticPreset.Light;
    public EasingUtils.CurveParams releaseCurve = DefaultCurve();
    public bool animateWhenDisabled;
    public float disabledScale = 0.9f;
    public EasingUtils.CurveParams disabledCurve = DefaultCurve();
    public Colour disabledTint;

    /// <summary>Shown only while the button is interactable.</summary>
    public Image? disableImageWhenDisabled;

    readonly LatestRun scaling = new();
    Button? button;
    Colour originalTint = Colour.White;
    IncrementalTransform.Entry? incrementalTransform;

    /// <summary>
    /// An object without a Button, or whose Button has been destroyed, still takes presses.
    /// </summary>
    bool AcceptsPress => !button.Exists() || button.Interactable;

    [CheatGUI("Haptics")]
    public static void CheatGUI()
    {
        foreach (var preset in Enum.GetValues<HapticPreset>())
        {
            if (Gui.Button(preset.ToString()))
                Haptics.Current.Play(preset);
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!AcceptsPress)
            return;
        if (enableHapticsForQuickPress)
            Haptics.Current.Play(quickPressHapticsType);
        AnimateButtonScale(PressedScale, quickPressCurve);
    }

    /// <summary>
    /// The entry is null until a first animation, so a release with nothing to undo does nothing.
    /// With animateWhenDisabled, a button switched off mid-press is left to ShowInteractable, or
    /// the release would grow it back to 1.
    /// </summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        // Only what has given way grows back, even if it was switched off meanwhile.
        if (incrementalTransform is not null && (AcceptsPress || !animateWhenDisabled))
            AnimateButtonScale(1, releaseCurve);
    }

    protected override void OnStart()
    {
        button = this.GetComponent<Button>();
        if (button is null)
            return;

        // Remembered before the watch can tint the image, so that ShowInteractable can restore it.
        originalTint = buttonImage?.Colour ?? originalTint;
        if (animateWhenDisabled || disableImageWhenDisabled is not null)
            Streams.Watch(() => button.Exists() && button.Interactable).Subscribe(ShowInteractable).AddTo(this);
    }

    protected override void OnDisabled()
    {
        // Cancelled first, or a running ease could write over the reset.
        scaling.Cancel();
        incrementalTransform?.LocalScale = Vector3.One;
    }

    static EasingUtils.CurveParams DefaultCurve() => new(0.3f, Curves.Type.Linear, Curves.Direction.In);

    void ShowInteractable(bool interactable)
    {
        disableImageWhenDisabled?.Enabled = interactable;
        if (!animateWhenDisabled)
            return;

        AnimateButtonScale(interactable ? 1 : disabledScale, disabledCurve);
        // The tint takes only the time of the curve, not its easing.
        buttonImage?.TweenTo(Animate.Tint, interactable ? originalTint : disabledTint, disabledCurve.Time);
    }

    void AnimateButtonScale(float scale, EasingUtils.CurveParams curve)
    {
        var entry = incrementalTransform = IncrementalTransform.Get(
            customTransform ?? Transform,
            this,
            nameof(AnimateButtonScale)
        );
        // Starts from the entry's present scale, so a release at 0.95, midway through a press,
        // grows from there without a jump.
        var (start, target) = (entry.LocalScale ?? Vector3.One, new Vector3(scale));
        EasingUtils
            .Ease(
                curve,
                t => entry.LocalScale = Maths.Lerp(start, target, t),
                scaling.Begin(),
                () => entry.LocalScale = target
            )
            .Forget();
    }
}
