/*
 * Counts a text from its current number to each model's number, with sounds, a clip, a swelling
 * text and a moving icon at each step. SetValue shows a model outright, while TransitionToModel
 * loops over Step, which runs the animations of one step together. The two share currentNumber,
 * the last number fully reached, and nextNumber, the target that others can observe. A cancelled
 * count leaves currentNumber at its last finished step, from where the next count goes on.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Counts from number to number with a pulse for each step. Numbers that arrive meanwhile wait their turn.</summary>
public sealed class NumberChangeViewModel : BaseModelQueueViewModel<NumberChangeModel>
{
    public Label? text;
    public LocaliseText? locText;
    public LocalisedString? locString;
    public Image? image;
    public Image? highlight;
    public SceneObject? shine;
    public bool clampToZero;

    /// <summary>How far one step counts; below 1, one step covers the whole change.</summary>
    public int numberInterval = 1;
    public float maxAnimTime = float.PositiveInfinity;
    public EasingUtils.CurveParams pulseInCurve = new();
    public EasingUtils.CurveParams imageCurve = new();
    public EasingUtils.CurveParams pulseOutCurve = new();
    public Vector3 textAnimScale = new(1.5f);
    public float imageMovement = -100;
    public ClipPlayer? animationComponent;
    public AnimationClip? increaseAnimationClip;
    public AnimationClip? decreaseAnimationClip;
    public SoundEvent? onIncreaseAudio;
    public SoundEvent? onDecreaseAudio;
    public Action? onIncrease;
    public Action? onDecrease;

    /// <summary>Counts from the number that the text starts with, instead of showing the first model at once.</summary>
    public bool initialiseCurrentNumber;

    readonly ReactiveProperty<int> nextNumber = new();
    int? currentNumber;

    public static IReadOnlyDictionary<string, NumberChangeModel> StaticTestData =>
        new Dictionary<string, NumberChangeModel> { ["Example"] = new(5) };

    public override IReadOnlyDictionary<string, NumberChangeModel> TestData => StaticTestData;

    /// <summary>The number that the counter is heading for.</summary>
    public IReadOnlyReactiveProperty<int> NextNumber => nextNumber;

    protected override void OnStart()
    {
        // A known number makes ShouldSnap false, so the first model is counted to. The text "12"
        // gives 12; text that is not a plain integer, such as "1,000", gives 0.
        if (initialiseCurrentNumber && text is not null)
            currentNumber = int.TryParse(text.Text, out var shown) ? shown : 0;
    }

    protected override void OnModelChanged()
    {
        // A null model ends here, with the text and the current number left as they were.
        base.OnModelChanged();
        if (Model is null)
            return;

        nextNumber.Value = Model.Number;
        SetValue(Model);
    }

    protected override void SetValue(NumberChangeModel nextModel)
    {
        // The end colour applies without a look at its threshold, because the number is already
        // final.
        Show(nextModel.Number, nextModel, nextModel.ColourChange?.EndColour);
        currentNumber = nextModel.Number;
    }

    /// <summary>
    /// Only number and threshold count: two models that differ in speed, format or sounds are
    /// equivalent. Two nulls are too.
    /// </summary>
    protected override bool ModelsAreEquivalent(NumberChangeModel a, NumberChangeModel b) =>
        (a?.Number, a?.ShineThreshold) == (b?.Number, b?.ShineThreshold);

    /// <summary>
    /// The last condition rules out a count in progress. On the way from 3 to 8, currentNumber may
    /// be 5 while nextNumber is 8, so a model of 5 is not yet set.
    /// </summary>
    protected override bool ModelIsAlreadySet(NumberChangeModel newModel) =>
        Model is not null
        && currentNumber is not null
        && currentNumber == newModel?.Number
        && Model.ShineThreshold == newModel.ShineThreshold
        && nextNumber.Value == currentNumber;

    protected override bool ShouldSnap() => currentNumber is null;

    protected override async Task TransitionToModel(NumberChangeModel newModel, CancellationToken token)
    {
        // The rest touches the UI, so it has to run on the main thread. The token is checked again
        // because it may have been cancelled during the switch.
        await MainThread.Switch();
        if (newModel is null || token.IsCancellationRequested)
            return;

        var number = currentNumber ??= 0;
        // Published before the first step, so observers learn the target while the text still
        // counts.
        nextNumber.Value = newModel.Number;
        if (number == newModel.Number)
            return;

        var rising = number < newModel.Number;
        // Equal numbers have returned above, so the change passed here is not zero and can be
        // divided by.
        LimitStepTime(Math.Abs(newModel.Number - number));
        Announce(newModel, rising);
        while (number != newModel.Number)
        {
            // The last step is cut to what is left: an interval of 5 from 3 to 15 gives 8, 13 and
            // 15.
            var step = Math.Min(numberInterval < 1 ? int.MaxValue : numberInterval, Math.Abs(newModel.Number - number));
            number += rising ? step : -step;
            // Cancellation is held back for one line, so that the text returns to its normal scale
            // before the throw. currentNumber is written only after a step that ran to its end.
            await Step(number, newModel, rising, token).SuppressCancellation();
            text?.Transform.LocalScale = Vector3.One;
            token.ThrowIfCancellationRequested();
            currentNumber = number;
        }
        if (rising)
            newModel.OnCountedUpAudio?.PostWhileActive(this);
    }

    void LimitStepTime(int change)
    {
        // With a maximum of 2 seconds and a change of 10, a step gets 0.2 seconds: at most 0.1 for
        // each half of the pulse and 0.2 for the icon. The floor of one fixed tick means that a
        // very large change can exceed the maximum. These times are before the model's speed is
        // applied.
        var limit = MathF.Max(maxAnimTime / change, Time.FixedDelta);
        pulseInCurve.Time = MathF.Min(pulseInCurve.Time, limit / 2);
        pulseOutCurve.Time = MathF.Min(pulseOutCurve.Time, limit / 2);
        imageCurve.Time = MathF.Min(imageCurve.Time, limit);
    }

    void Announce(NumberChangeModel model, bool rising)
    {
        // Runs once for a whole count, unlike the tick sounds in Step. The model's sound is
        // preferred, and the counter's own is used if that one is not valid.
        var (callback, preferred, own) = rising
            ? (onIncrease, model.OnIncreaseAudio, onIncreaseAudio)
            : (onDecrease, model.OnDecreaseAudio, onDecreaseAudio);
        callback?.Invoke();
        (preferred.IsValid() ? preferred : own)?.PostWhileActive(this);
    }

    Task Step(int number, NumberChangeModel model, bool rising, CancellationToken token)
    {
        (rising ? model.OnTickUpAudio : model.OnTickDownAudio)?.PostWhileActive(this);
        // A fall without a clip of its own plays the clip for a rise.
        var clip = UiUtils.PlayAnimation(
            animationComponent,
            (rising ? null : decreaseAnimationClip) ?? increaseAnimationClip,
            token
        );
        // The step ends when the slowest of the three does. Pulse is what writes the number, so
        // without a text only the clip plays.
        return text is null
            ? clip
            : Wait.All(clip, Pulse(number, model, rising, token), MoveIcon(model, rising, token));
    }

    async Task Pulse(int number, NumberChangeModel model, bool rising, CancellationToken token)
    {
        await EasingUtils.Ease(pulseInCurve.WithMultipliedSpeed(model.Speed), Swell, token);
        // Stops a cancelled step from showing its number after the swelling has ended.
        token.ThrowIfCancellationRequested();
        // With a threshold of 10, a rise takes the colour from 10 upwards and a fall from 10
        // downwards. Without colour options the comparison with null is false.
        var reached = rising
            ? number >= model.ColourChange?.ValueThreshold
            : number <= model.ColourChange?.ValueThreshold;
        Show(number, model, reached ? model.ColourChange?.EndColour : null);
        await EasingUtils.Ease(pulseOutCurve.WithMultipliedSpeed(model.Speed), progress => Swell(1 - progress), token);
    }

    void Swell(float amount)
    {
        text?.Transform.LocalScale = Maths.Lerp(Vector3.One, textAnimScale, amount);
        highlight?.Alpha = amount;
    }

    Task MoveIcon(NumberChangeModel model, bool rising, CancellationToken token) =>
        image is null
            ? Task.CompletedTask
            : EasingUtils.Ease(
                imageCurve.WithMultipliedSpeed(model.Speed),
                progress =>
                {
                    // 1 means in place and opaque, 0 means displaced and transparent. At a
                    // movement of -100, a quarter of the way through a rise puts the icon at -75
                    // with an alpha of 0.25; a fall runs the other way. Clamping holds both in
                    // range if the curve overshoots.
                    var arrived = Maths.Clamp01(rising ? progress : 1 - progress);
                    image.Transform.LocalPosition = new(
                        image.Transform.LocalPosition.X,
                        imageMovement * (1 - arrived),
                        0
                    );
                    image.Colour = Colour.White.WithAlpha(arrived);
                },
                token
            );

    void Show(int number, NumberChangeModel model, Colour? colour)
    {
        if (text is null)
            return;

        var figure = NumberText.Format(number, model.FormatString, clampToZero);
        if (locText is not null)
            locText.Set(locString, figure);
        else
            text.Text = figure;

        // No colour means that the text keeps the one it has, so a colour taken earlier stays.
        if (colour is not null)
            (text.Colour, text.OverrideColours) = (colour.Value, true);
        // Compares the number itself, not its clamped figure. Without a threshold the result is
        // false and the shine is off.
        shine?.SetActive(number > model.ShineThreshold);
    }
}
