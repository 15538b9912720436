using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What an ability's line does to its target.</summary>
public enum LineEffectType
{
    Buff,
    Nerf,
    Steal,
    Terror,
    BackUp,
}

/// <summary>What an ability's line ends on.</summary>
public enum LineEffectTarget
{
    Card,
    Player,
}

/// <summary>The look of one kind of ability line.</summary>
public sealed class LineEffectDefinition
{
    /// <summary>The number of points; at least two.</summary>
    public int LineResolution { get; init; } = 2;

    /// <summary>How far the line bows sideways along its length, as a share of <see cref="MaxOffset"/>.</summary>
    public Curve LineShape { get; init; } = Curve.Constant(0);
    public float MaxOffset { get; init; }
    public Curve? LineWidth { get; init; }
    public float LineMaxWidth { get; init; } = 1;
    public EasingUtils.CurveParams AnimationCurve { get; init; } = new();
    public Material LineMaterial { get; init; } = new();
    public Gradient? LineGradient { get; init; }

    /// <summary>Travels along the line.</summary>
    public ITemplate<ISceneNode>? FollowEffect { get; init; }
    public Material TargetEffectMaterial { get; init; } = new();
    public SoundEvent? AudioEvent { get; init; }

    public Vector3[] CreateLinePoints(Vector3 start, Vector3 end)
    {
        var side = Vector3.Cross((end - start).Normalised, Vector3.Up).Normalised;
        var points = new Vector3[Math.Max(LineResolution, 2)];
        for (var i = 0; i < points.Length - 1; i++)
        {
            var along = i / (points.Length - 1f);
            points[i] = Vector3.Lerp(start, end, along) + side * MaxOffset * LineShape.Evaluate(along);
        }
        points[^1] = end;
        return points;
    }
}
