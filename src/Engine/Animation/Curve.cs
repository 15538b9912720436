namespace Games.Quillmoor.Engine.Animation;

/// <summary>A point of a <see cref="Curve"/>, with the slopes at which the curve arrives and leaves.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A keyframed function of time that holds its first and last values beyond its keys.</summary>
public sealed class Curve
{
    readonly CurveKey[] keys;

    /// <summary>A curve through keys with slopes of their own.</summary>
    public Curve(IEnumerable<CurveKey> keys) => this.keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => keys;
    public float EndTime => keys.Length > 0 ? keys[^1].Time : 0;

    /// <summary>The straight line from (0, 0) to (1, 1).</summary>
    public static Curve Identity { get; } = Linear((0, 0), (1, 1));

    /// <summary>From (0, 0) to (1, 1), flat at both ends.</summary>
    public static Curve EaseInOut { get; } = Smooth((0, 0), (1, 1));

    /// <summary>From (0, 0) to (1, 1), starting flat.</summary>
    public static Curve EaseIn { get; } = new([new(0, 0), new(1, 1, InSlope: 2)]);

    /// <summary>From (0, 0) to (1, 1), ending flat.</summary>
    public static Curve EaseOut { get; } = new([new(0, 0, OutSlope: 2), new(1, 1)]);

    public static Curve Constant(float value, float from = 0, float to = 1) => Linear((from, value), (to, value));

    /// <summary>Straight lines between points given in order of time.</summary>
    public static Curve Linear(params (float Time, float Value)[] points) =>
        new(points.Select((p, i) => new CurveKey(p.Time, p.Value, Slope(points, i - 1), Slope(points, i))));

    /// <summary>A smooth line through points given in order of time. It never overshoots them.</summary>
    public static Curve Smooth(params (float Time, float Value)[] points) =>
        new(
            points.Select(
                (p, i) =>
                {
                    var (before, after) = (Slope(points, i - 1), Slope(points, i));
                    var slope = before * after > 0 ? 2 * before * after / (before + after) : 0;
                    return new CurveKey(p.Time, p.Value, slope, slope);
                }
            )
        );

    public float Evaluate(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;

        for (var i = 1; i < keys.Length; i++)
        {
            if (time < keys[i].Time)
                return Between(keys[i - 1], keys[i], time);
        }
        return keys[^1].Value;
    }

    static float Between(CurveKey a, CurveKey b, float time)
    {
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        var rest = 1 - t;
        var bend = span * t * rest * (a.OutSlope * rest - b.InSlope * t);
        return a.Value + (b.Value - a.Value) * t * t * (3 - 2 * t) + bend;
    }

    static float Slope((float Time, float Value)[] points, int segment)
    {
        if (segment < 0 || segment + 1 >= points.Length)
            return 0;
        var (a, b) = (points[segment], points[segment + 1]);
        return b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;
    }
}
