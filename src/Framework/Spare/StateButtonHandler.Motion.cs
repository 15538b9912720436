/*
 * Animates the button with tasks that share one cancellation token per state. Pulse, TrailDots and
 * Rotate loop until it is cancelled, while Shrink and SlideUp run once. They start from the
 * position and scale that ResetLook has restored.
 */
namespace Games.Quillmoor.UIFramework;

public sealed partial class StateButtonHandler
{
    const float WaitingScale = 0.9f;
    const float ShrinkSeconds = 0.5f;
    const float DotSeconds = 0.5f;
    const float HalfTurn = 180;

    public float scaleAmount = 0.1f;
    public float pulseDuration = 0.5f;
    public float pulsePauseDuration = 0.5f;
    public float tweenYOffset = 200;
    public EasingUtils.CurveParams slideCurve = new(1, Curves.Type.Sine, Curves.Direction.InOut);

    /// <summary>The course of each half turn of a waiting state's sign.</summary>
    public EasingUtils.CurveParams rotationCurve = new(1, Curves.Type.Linear, Curves.Direction.InOut);

    readonly LatestRun routines = new();

    /// <summary>
    /// By default the scale goes from 1 to 1.1 and back in half a second each way, then rests for
    /// another half, a cycle of 1.5 seconds.
    /// </summary>
    async Task Pulse(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            await Scale(1, 1 + scaleAmount, pulseDuration, token);
            await Scale(1 + scaleAmount, 1, pulseDuration, token);
            await Wait.Seconds(pulsePauseDuration, token);
        }
    }

    Task Shrink(CancellationToken token) => Scale(1, WaitingScale, ShrinkSeconds, token);

    async Task Scale(float from, float to, float seconds, CancellationToken token)
    {
        await EasingUtils.Ease(
            new(seconds, Curves.Type.Linear),
            t => parentObject.Transform.LocalScale = new(Maths.Lerp(from, to, t)),
            token
        );
        // Makes cancellation end Pulse here, even if Ease returns normally, so that it does not go
        // on to its next step.
        token.ThrowIfCancellationRequested();
    }

    Task SlideUp(CancellationToken token)
    {
        // Read once, so each step is measured from the same start and the offsets do not add up.
        var start = parentObject.Transform.LocalPosition;
        return EasingUtils.Ease(
            slideCurve,
            t => parentObject.Transform.LocalPosition = start + Vector3.Up * tweenYOffset * Maths.Clamp01(t),
            token
        );
    }

    async Task TrailDots(string caption, CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            // The clock picks one to three dots: at 7.4 the whole part 7 leaves 1, which gives
            // two.
            buttonText.Text = caption + new string('.', (int)Time.Now % 3 + 1);
            await Wait.Seconds(DotSeconds, token);
        }
    }

    async Task Rotate(Transform sign, CancellationToken token)
    {
        var angles = sign.LocalRotation.EulerAngles;
        // From an angle of 30 the turns run 30 to 210, then 210 to 390, and the remainder brings
        // the start back to 30.
        for (var start = angles.Z; !token.IsCancellationRequested; start = (start + HalfTurn) % (2 * HalfTurn))
            await EasingUtils.Ease(
                rotationCurve,
                t => sign.LocalRotation = Quaternion.Euler(angles.X, angles.Y, start + HalfTurn * Maths.Clamp01(t)),
                token
            );
    }
}
