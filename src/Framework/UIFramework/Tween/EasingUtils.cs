namespace Games.Quillmoor.UIFramework;

/// <summary>Drives a callback along an easing curve, one step a frame.</summary>
public static class EasingUtils
{
    /// <summary>
    /// Takes its first step inside the call. A cancelled wait ends the task as cancelled; a failing callback is
    /// logged and ends it normally.
    /// </summary>
    public static async Task Ease(
        CurveParams curveParams,
        Action<float> f,
        CancellationToken cancellationToken = default,
        Action? onComplete = null,
        Action<Exception>? onError = null
    )
    {
        if (curveParams.Delay > 0)
        {
            if (!TryStep(0))
                return;
            await Wait.Seconds(curveParams.Delay, cancellationToken);
        }

        var timer = 0f;
        for (var isFirstStep = true; !cancellationToken.IsCancellationRequested; isFirstStep = false)
        {
            timer += Time.Delta;
            if (!TryStep(curveParams.ProgressAt(timer)))
                return;

            var isOver = curveParams.Type == CurveParams.TweenType.PlayOnce && timer > curveParams.Time;
            if (!isOver || isFirstStep)
                await Wait.NextFrame(cancellationToken);
            if (isOver)
            {
                onComplete?.Invoke();
                return;
            }
        }

        bool TryStep(float progress)
        {
            try
            {
                f(Curves.Ease(progress, curveParams.Curve, curveParams.Direction, curveParams.CustomCurve));
                return true;
            }
            catch (Exception exception)
            {
                EngineLog.Exception(new EasingException(exception));
                onError?.Invoke(exception);
                return false;
            }
        }
    }

    /// <summary>The length, repetition and curve of a run. A run in progress sees changes to it.</summary>
    public sealed class CurveParams(
        float time = 0.5f,
        Curves.Type curve = Curves.Type.Quadratic,
        Curves.Direction direction = Curves.Direction.Out
    )
    {
        public enum TweenType
        {
            PlayOnce,
            PingPong,
            Loop,
        }

        /// <summary>Seconds that one pass takes.</summary>
        public float Time { get; set; } = time;
        public TweenType Type { get; set; }
        public Curves.Type Curve { get; set; } = curve;
        public Curves.Direction Direction { get; set; } = direction;
        public Curve? CustomCurve { get; set; }
        public float Delay { get; set; }

        public static CurveParams FromDuration(TimeSpan duration) =>
            new((float)duration.TotalSeconds, Curves.Type.Linear);

        public static CurveParams FromDuration(float seconds) =>
            FromDuration(TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0)));

        public CurveParams Clone() => (CurveParams)MemberwiseClone();

        public CurveParams WithMultipliedSpeed(float speed)
        {
            var copy = Clone();
            copy.Time *= 1 / speed;
            copy.Delay *= 1 / speed;
            return copy;
        }

        internal float ProgressAt(float timer) =>
            Time <= 0
                ? 1
                : Type switch
                {
                    TweenType.Loop => Maths.Repeat(timer, Time) / Time,
                    TweenType.PingPong => Maths.PingPong(timer, Time) / Time,
                    _ => Math.Min(timer / Time, 1),
                };
    }

    /// <summary>A choice of curve without a length.</summary>
    public sealed class CurveTypeParams
    {
        public Curves.Type Curve { get; set; } = Curves.Type.Quadratic;
        public Curves.Direction Direction { get; set; } = Curves.Direction.Out;
        public Curve? CustomCurve { get; set; }

        public float Evaluate(float t) => Curves.Ease(t, Curve, Direction, CustomCurve);
    }
}

/// <summary>Wraps a failure of an easing run's curve or callback.</summary>
public sealed class EasingException(Exception inner)
    : Exception("An exception occured during the easing function", inner);
