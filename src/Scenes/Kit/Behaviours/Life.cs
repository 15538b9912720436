namespace QuillmoorGames.Velk.Scenes;

/// <summary>Loops for ever what only makes a picture live. At the lowest quality it stands still.</summary>
public sealed class Life(params Channel[] channels) : Component
{
    /// <summary>What lives is slow or small, and all of it moves in the same few frames. The others have nothing to draw.</summary>
    const float StepsPerSecond = 12;

    readonly float duration = channels.Max(channel => channel.Duration);
    Action<float>[] samplers = [];
    float shown;

    /// <summary>How far into its loop it begins, in seconds, and where it stands if it may not move.</summary>
    public float Start { get; init; }

    static float Now =>
        Application.Current.Quality.Level > 0 ? MathF.Floor(Time.Now * StepsPerSecond) / StepsPerSecond : 0;

    protected override void OnCreated() => samplers = Array.ConvertAll(channels, channel => channel.Bind(SceneObject));

    protected override void OnEnabled() => Show(Now);

    protected override void OnUpdate()
    {
        if (Now != shown)
            Show(Now);
    }

    void Show(float now)
    {
        shown = now;
        foreach (var sample in samplers)
            sample(Maths.Repeat(Start + now, duration));
    }
}
