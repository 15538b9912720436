namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A member of a target group, taken as a ball. A weight of zero leaves it out.</summary>
public readonly record struct GroupTarget(Transform Object, float Weight = 1, float Radius = 1)
{
    internal bool Counts => Weight > 0 && Object.Exists();
}

/// <summary>Several things that a rig tracks as one, when this object is its tracking target.</summary>
public sealed class TargetGroup : Component
{
    public List<GroupTarget> Targets { get; set; } = [];

    /// <summary>The middle of the box around the members; the object's own position when there are none.</summary>
    public Vector3 Centre
    {
        get
        {
            var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (var target in Targets)
            {
                if (!target.Counts)
                    continue;

                min = Vector3.Min(min, target.Object.Position - new Vector3(target.Radius));
                max = Vector3.Max(max, target.Object.Position + new Vector3(target.Radius));
            }
            return min.X <= max.X ? (min + max) / 2 : Transform.Position;
        }
    }

    internal static Vector3 CentreOf(Transform target) => target.GetComponent<TargetGroup>()?.Centre ?? target.Position;

    protected override void OnLateUpdate()
    {
        var centre = Centre;
        if (Transform.Position != centre)
            Transform.Position = centre;
    }
}
