/*
 * Moves a bound transform from one named point to another along a randomly bent curve. Creating
 * the behaviour picks the waypoints and samples a spline through them into a fixed array; starting
 * the graph measures the running length at each sample. Each frame then turns eased progress into
 * a distance, places the transform there and eases its rotation towards the path ahead.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Moves the bound transform along wandering paths.</summary>
public sealed class MoveTrack : Track;

/// <summary>One journey at an even pace along a smooth curve through random points.</summary>
public sealed class MoveClip : TurningClip
{
    const int SamplesPerSegment = 10;

    public NamedReference<Transform> startPoint;
    public NamedReference<Transform> endPoint;

    /// <summary>How far the path may stray sideways, upwards and lengthways, as shares of its length.</summary>
    public Vector3 offsetPercent;
    public bool randomSeed = true;
    public int seed = 12345;
    public int pointsCount = 3;
    public float rotationSmoothSpeed = 5;
    public Ease ease = Ease.Linear;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        startPoint.Resolve(player) is { } start && endPoint.Resolve(player) is { } end
            ? new MoveBehaviour(
                this,
                [.. Smooth([start.Position, .. Waypoints(start.Position, end.Position), end.Position])]
            )
            : new ClipBehaviour();

    /// <summary>Samples the Catmull-Rom spline through the points.</summary>
    static IEnumerable<Vector3> Smooth(Vector3[] points)
    {
        // Each pass covers the stretch from b to c, with a and d as outer neighbours that shape
        // the bend. At either end the missing neighbour is replaced by the end point itself.
        for (var i = 0; i < points.Length - 1; i++)
        {
            var (a, b, c, d) = (
                points[Math.Max(i - 1, 0)],
                points[i],
                points[i + 1],
                points[Math.Min(i + 2, points.Length - 1)]
            );
            for (var sample = 0; sample < SamplesPerSegment; sample++)
            {
                // Runs from 0 to 0.9, as the next segment supplies its own start. Three waypoints
                // make four segments, hence 40 samples plus the final point.
                var t = (float)sample / SamplesPerSegment;
                yield return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
            }
        }

        yield return points[^1];
    }

    IEnumerable<Vector3> Waypoints(Vector3 start, Vector3 end)
    {
        // With randomSeed off, the same seed and end points give the same path again.
        var random = randomSeed ? Random.Shared : new(seed);
        var forward = (end - start).Normalised;
        var right = Vector3.Cross(Vector3.Up, forward).Normalised;
        for (var i = 1; i <= pointsCount; i++)
        {
            var stray =
                right * Within(offsetPercent.X)
                + Vector3.Up * Within(offsetPercent.Y)
                + forward * Within(offsetPercent.Z);
            // Three waypoints sit at 1/4, 1/2 and 3/4 of the way before straying. The stray scales
            // with the distance, so a limit of 0.1 on a journey of 10 allows 1 unit either way.
            yield return Vector3.Lerp(start, end, i / (pointsCount + 1f)) + Vector3.Distance(start, end) * stray;
        }

        float Within(float limit) => new FloatRange(-limit, limit).Pick(random);
    }

    sealed class MoveBehaviour(MoveClip clip, Vector3[] points) : ClipBehaviour
    {
        /// <summary>
        /// Path length from the start to each point. The first entry stays 0, and the last is the
        /// whole length.
        /// </summary>
        readonly float[] distances = new float[points.Length];

        public override void OnGraphStart()
        {
            for (var i = 1; i < points.Length; i++)
                distances[i] = distances[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        }

        public override void ProcessFrame()
        {
            if (Binding<Transform>() is not { } transform)
                return;

            // Clamping holds an ease that overshoots to the ends of the path.
            var distance = Maths.Clamp01(clip.ease.Evaluate(Progress)) * distances[^1];
            // Finds the segment that holds the distance. With distances 0, 2 and 6, a distance of
            // 3 stops at index 2, a quarter of the way from point 1 to point 2. The bound keeps
            // the index valid at the end.
            var next = 1;
            while (next < points.Length - 1 && distances[next] < distance)
                next++;
            transform.Position = Vector3.Lerp(
                points[next - 1],
                points[next],
                Maths.InverseLerp(distances[next - 1], distances[next], distance)
            );

            // Looks one segment beyond the current one, or along the last one at the end, so that
            // the turn leads the movement.
            var ahead = Math.Min(next + 1, points.Length - 1);
            var heading = (points[ahead] - points[ahead - 1]).Normalised;
            // Coinciding points give no heading, so the rotation stays. Otherwise each frame
            // covers a share of the remaining turn: speed 5 with a delta of 0.02 covers a tenth.
            if (heading != Vector3.Zero)
                clip.Turn(
                    transform,
                    Maths.Slerp(
                        transform.Rotation,
                        Quaternion.LookRotation(heading),
                        clip.rotationSmoothSpeed * Games.Quillmoor.Engine.Time.Delta
                    )
                );
        }
    }
}
