namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The enabled rigs, the cameras that they drive, and the impulses under way.</summary>
sealed class RigSet
{
    readonly List<Impulse> impulses = [];

    public static RigSet Current => RenderSystem.Current.Rigs;

    public List<CameraRig> Rigs { get; } = [];
    public List<RigDriver> Drivers { get; } = [];

    public void Add(Impulse impulse) => impulses.Add(impulse);

    /// <summary>The sum of the impulses under way on some channels.</summary>
    public Vector3 Shake(int channels)
    {
        var sum = Vector3.Zero;
        foreach (var impulse in impulses)
        {
            if ((impulse.Channels & channels) != 0)
                sum += impulse.Offset;
        }
        return sum;
    }

    public void Update()
    {
        impulses.RemoveAll(static impulse => impulse.Progress >= 1);
        foreach (var driver in Drivers)
            driver.Drive(Rigs, Time.Delta);
    }
}
