namespace QuillmoorGames.Velk.Game.Match.VFX.Scripts;

/// <summary>Tilts its object by where it stands across the board.</summary>
public sealed class TiltBasedOnX : Component
{
    public Vector2 minMaxX;
    public Vector3 minRotation;
    public Vector3 maxRotation;

    protected override void OnUpdate() =>
        Transform.LocalRotation = Maths.Lerp(
            Quaternion.Euler(minRotation),
            Quaternion.Euler(maxRotation),
            Maths.InverseLerp(minMaxX.X, minMaxX.Y, Transform.Position.X)
        );
}

/// <summary>Gives its object a new heading each time that it is shown.</summary>
public sealed class BatRotationController : Component
{
    protected override void OnEnabled() => Transform.LocalEulerAngles = new(0, Random.Shared.Next(360), 0);
}

/// <summary>Turns its object at random for as long as it is shown.</summary>
public sealed class RandomRotateOnEnable : Component
{
    /// <summary>The width of the range on each axis, in degrees.</summary>
    public Vector3 spread = new(0, 360, 0);

    Vector3 initialRotation;

    protected override void OnEnabled()
    {
        initialRotation = Transform.EulerAngles;
        var roll = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle());
        Transform.EulerAngles = initialRotation + spread * (roll - new Vector3(0.5f));
    }

    protected override void OnDisabled() => Transform.EulerAngles = initialRotation;
}
