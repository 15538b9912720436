/*
 * Draws a curved line between two transforms and moves an object along it while a clip plays. When
 * the graph starts, the behaviour asks the clip for the points, gives them to the bound line and
 * hides both line and follower. Each frame then turns the clip's progress into one eased share,
 * which sets both the shader value and the follower's place. The points are worked out only at the
 * start, so transforms that move later do not bend the line again.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Bends the bound line between two transforms and runs a shader value along it.</summary>
public sealed class LineRendererTrack : Track;

/// <summary>One line, whose shader value falls from 1 to 0 over the clip.</summary>
public sealed class LineRendererPlayableAsset : TimelineClip
{
    public NamedReference<Transform> startTransform;
    public NamedReference<Transform> endTransform;
    public string animationPropertyId = "_Factor";
    public Vector3 offset = Vector3.Up;
    public int lineResolution = 24;

    /// <summary>The sideways bulge along the line, as a share of <see cref="maxOffset"/>.</summary>
    public Curve lineShape = Curve.Constant(1);
    public float maxOffset = 1;

    /// <summary>An object that travels along the line.</summary>
    public NamedReference<SceneObject> followEffect;
    public EasingUtils.CurveTypeParams curve = new();

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new LineRendererPlayableBehaviour(this, followEffect.Resolve(player));

    internal Vector3[] PointsIn(IReferenceTable table)
    {
        if (startTransform.Resolve(table) is not { } start || endTransform.Resolve(table) is not { } end)
            return [];

        var (from, to) = (start.Position + offset, end.Position + offset);
        var side = Vector3.Cross((to - from).Normalised, Vector3.Up).Normalised;
        // At least two points, a start and an end; with none, setting the last one below would
        // throw.
        var points = new Vector3[Math.Max(lineResolution, 2)];
        for (var i = 0; i < points.Length - 1; i++)
        {
            var along = i / (points.Length - 1f);
            points[i] = Vector3.Lerp(from, to, along) + side * (maxOffset * lineShape.Evaluate(along));
        }

        // The loop stops one short so that the last point is the end itself, with no bulge,
        // whatever the shape.
        points[^1] = to;
        return points;
    }
}

sealed class LineRendererPlayableBehaviour(LineRendererPlayableAsset clip, SceneObject? follower) : ClipBehaviour
{
    readonly PropertyBlock block = new();
    Vector3[] points = [];
    LineRenderer? line;

    public override void OnGraphStart()
    {
        points = clip.PointsIn(Player);
        line = Binding<LineRenderer>();
        line?.SetPositions(points);
        Hide();
    }

    public override void ProcessFrame()
    {
        // At exactly 0 or 1 the line is off, so it shows only strictly inside the clip.
        var isDrawn = Progress is > 0 and < 1 && points.Length > 0;
        line?.SetActive(isDrawn);
        if (!isDrawn)
            return;

        var travelled = clip.curve.Evaluate(Progress);
        block.SetFloat(clip.animationPropertyId, 1 - travelled);
        line?.SetPropertyBlock(block);
        // Moved before it is activated, so that it does not appear at its old place.
        follower?.Transform.Position = PointAt(points.Length * travelled);
        follower?.SetActive(true);
    }

    public override void OnGraphDestroyed() => Hide();

    /// <summary>
    /// Blends the two points around a fractional place: 11.4 is four tenths of the way from point
    /// 11 to point 12.
    /// </summary>
    Vector3 PointAt(float place) =>
        Maths.Lerp(Point(Maths.FloorToInt(place)), Point(Maths.CeilToInt(place)), place % 1);

    /// <summary>
    /// The clamp is needed because a full share of 24 points gives place 24, while the last index
    /// is 23.
    /// </summary>
    Vector3 Point(int index) => points[Math.Clamp(index, 0, points.Length - 1)];

    void Hide()
    {
        line?.SetActive(false);
        follower?.SetActive(false);
    }
}
