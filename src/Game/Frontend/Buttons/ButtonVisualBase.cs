/*
 * Holds the material, state colours and press animation that button visuals build on. A caller
 * sets IsHolding and then calls DoPress, which picks a plain squash or a hold that fills the
 * button and raises its click. ShowState applies a state at once, while TweenState starts tweens
 * and hands them to the subclass to keep. Subclasses supply the resting and pressed scales, and
 * can widen the set of coloured graphics.
 */
namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The three looks of a button.</summary>
public enum ButtonState
{
    Active,
    Default,
    Inactive,
}

/// <summary>What a button visual shares with its nested parts: a private material, colours for each state, and the press.</summary>
public abstract class ButtonVisualBase : Component
{
    /// <summary>
    /// These names must match the inputs of the base material.
    /// </summary>
    public const string IsActiveInput = "_IsActive";
    public const string ColourInput = "_DefaultColour";
    public const string FillInput = "_FillAmount";
    public const string HighlightInput = "_HighlightAmount";

    public Colour defaultTextColor = Colour.White;
    public Colour activeTextColor = Colour.White;
    public Colour disabledTextColor = Colour.Grey;
    public float fillAmount = 0.5f;
    public float longPressTimer = 1;
    public float shortPressTimer = 0.1f;
    public float releasePressTimer = 0.5f;
    public float tweenStateTimer = 0.5f;
    public bool useHoldTap;
    public Material? baseButtonMaterial;
    public Button? button;
    public List<Label> childText = [];
    public List<Image> childImages = [];

    /// <summary>
    /// Tweens of the current press only; each new press or release replaces them.
    /// </summary>
    readonly List<Tween> tapTweens = [];
    Material? mat;

    /// <summary>Whether the pointer is down on the button.</summary>
    public bool IsHolding { get; set; }

    public float FillAmount => fillAmount;

    /// <summary>This button's own copy of the base material; none without one.</summary>
    public Material? Material
    {
        get
        {
            // Made on first use, so that setting inputs on this button does not alter the base
            // material that others may use. Without a base material the property stays null, and
            // the callers skip their material work.
            if (mat is null && baseButtonMaterial is not null)
            {
                mat = new Material(baseButtonMaterial);
                ImageRenderer?.Material = mat;
            }

            return mat;
        }
    }

    /// <summary>
    /// Cached once found; while there is no image, each access looks again.
    /// </summary>
    protected Image? ImageRenderer => field ??= this.GetComponent<Image>();

    protected virtual IEnumerable<Graphic> Coloured =>
        childText.Concat<Graphic>(childImages).Where(graphic => graphic.Exists());

    protected abstract Vector3 RestScale { get; }
    protected abstract Vector3 PressedScale { get; }

    public virtual void DoPress()
    {
        if (useHoldTap)
            DoHoldTap();
        else
            DoTap();
    }

    public void DoTap()
    {
        // Stopped without completing, so the next tween carries on from the present scale instead
        // of jumping to the end of the old one.
        Kill(tapTweens, complete: false);
        tapTweens.Add(IsHolding ? Squash() : Unsquash());
    }

    /// <summary>While held, fills the button and then clicks it. Letting go early kills the fill, and with it the click.</summary>
    public void DoHoldTap()
    {
        Kill(tapTweens, complete: false);
        Material?.SetFloat(FillInput, 0);
        if (!IsHolding)
        {
            tapTweens.Add(Unsquash());
            return;
        }

        // With the default longPressTimer of 1, letting go after 0.6 seconds kills the sequence
        // before its callback, so no click is raised and the fill returns to 0. After a full
        // second the click comes first and the squash follows it.
        var fill = Tween.Progress(longPressTimer, amount => Material?.SetFloat(FillInput, amount));
        tapTweens.Add(
            Tween
                .Sequence()
                .Append(fill)
                .AppendCallback(() => button.OrNull()?.RaiseClick())
                .Append(Squash())
                .Append(Unsquash())
                .WithTarget(SceneObject)
        );
    }

    public void DoRelease() => ImageRenderer?.Material = Material;

    /// <summary>
    /// Empties the list and stops its tweens. With complete set, those still playing jump to their
    /// end values.
    /// </summary>
    protected static void Kill(List<Tween> tweens, bool complete)
    {
        // Works on a copy, because completing a tween can run code that changes the list during
        // the loop.
        Tween[] running = [.. tweens];
        tweens.Clear();
        foreach (var tween in running)
            tween.Kill(complete && tween.IsPlaying);
    }

    protected Colour ColourOf(ButtonState state) =>
        state switch
        {
            ButtonState.Active => activeTextColor,
            ButtonState.Default => defaultTextColor,
            _ => disabledTextColor,
        };

    /// <summary>
    /// The material gets the state's own colour, alpha included, while the graphics get the colour
    /// passed in, which may differ in alpha.
    /// </summary>
    protected void ShowState(ButtonState state, Colour graphicColour)
    {
        Material?.SetFloat(IsActiveInput, state == ButtonState.Active ? 1 : 0);
        Material?.SetColour(ColourInput, ColourOf(state));
        Material?.SetFloat(FillInput, 0);
        Recolour(graphicColour);
    }

    /// <summary>
    /// Starts the tweens without recording them: the caller must keep the returned list to be able
    /// to stop them at the next change. Without a material only the graphics are tweened.
    /// </summary>
    protected List<Tween> TweenState(ButtonState state, Colour graphicColour)
    {
        List<Tween> started =
        [
            .. Coloured.Select(graphic =>
                Start(() => graphic.Colour, colour => graphic.Colour = colour, graphicColour, tweenStateTimer)
            ),
        ];
        if (Material is { } material)
        {
            started.Add(TweenInput(IsActiveInput, state == ButtonState.Active ? 1 : 0, tweenStateTimer));
            started.Add(TweenInput(FillInput, 0, tweenStateTimer));
            started.Add(
                Start(
                    () => material.GetColour(ColourInput),
                    colour => material.SetColour(ColourInput, colour),
                    ColourOf(state),
                    tweenStateTimer
                )
            );
        }

        return started;
    }

    protected void Recolour(Colour colour)
    {
        foreach (var graphic in Coloured)
            graphic.Colour = colour;
    }

    /// <summary>
    /// Without a material this still runs for its full time, reading 0 and writing nothing.
    /// </summary>
    protected Tween TweenInput(string input, float end, float seconds) =>
        Start(() => Material?.GetFloat(input) ?? 0, value => Material?.SetFloat(input, value), end, seconds);

    protected Tween Start<T>(Func<T> get, Action<T> set, T end, float seconds)
        where T : struct => Tween.To(get, set, end, seconds).WithTarget(SceneObject);

    /// <summary>
    /// Reads the field and not the property, which would create a copy just to destroy it.
    /// </summary>
    protected override void OnDestroyed() => mat?.Destroy();

    Tween Squash()
    {
        ImageRenderer?.RestingScale = RestScale;
        return this.TweenTo(Animate.LocalScale, PressedScale, shortPressTimer);
    }

    Tween Unsquash() => this.TweenTo(Animate.LocalScale, RestScale, releasePressTimer);
}
