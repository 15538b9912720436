namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A knock that swings to and fro and dies away.</summary>
public readonly record struct Impulse(Vector3 Velocity, float Start, float Duration, float Swings, int Channels)
{
    public float Progress => Duration > 0 ? (Time.Now - Start) / Duration : 1;

    public Vector3 Offset =>
        Velocity * MathF.Sin(Progress * Swings * MathF.Tau) * MathF.Pow(MathF.Max(0, 1 - Progress), 2);
}

/// <summary>Shakes the rigs that listen on its channels.</summary>
public sealed class ImpulseSource : Component
{
    public float Duration { get; set; } = 0.3f;

    /// <summary>How many times the shake goes to and fro.</summary>
    public float Swings { get; set; } = 3;

    /// <summary>A bit for each channel.</summary>
    public int Channels { get; set; } = 1;

    /// <summary>Starts a shake along a vector in the camera's axes, whose length is about the farthest that it moves.</summary>
    public void GenerateImpulse(Vector3 velocity) =>
        RigSet.Current.Add(new Impulse(velocity, Time.Now, Duration, Swings, Channels));
}

/// <summary>Lets impulses shake a rig.</summary>
public sealed class ImpulseListener : RigExtension
{
    public float Gain { get; set; } = 1;
    public int Channels { get; set; } = 1;

    public override void AfterStage(CameraRig rig, RigStage stage, ref CameraState state, float deltaTime)
    {
        if (stage == RigStage.Noise)
            state.PositionCorrection += Vector3.Transform(RigSet.Current.Shake(Channels) * Gain, state.RawOrientation);
    }
}
