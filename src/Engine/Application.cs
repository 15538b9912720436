using System.Diagnostics;

namespace Games.Quillmoor.Engine;

/// <summary>One run of the game. It owns the clock, the frame loop and the scenes; a restart makes a new one.</summary>
public sealed class Application : IDisposable
{
    static Application? current;

    readonly Dictionary<Type, EngineSystem> systemsByType = [];
    readonly List<EngineSystem>[] phases = [.. Enum.GetValues<FramePhase>().Select(_ => new List<EngineSystem>())];
    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    readonly ReactiveProperty<bool> paused = new(false);
    readonly ReactiveProperty<bool> focused = new(true);
    readonly Subject<Unit> quitting = new();
    readonly Subject<Unit> lulls = new();
    readonly TaskCompletionSource ended = new();

    /// <summary>Makes the calling thread the main thread. No scene is loaded yet.</summary>
    public Application(IPlatform platform, IEnumerable<SceneTemplate> scenes)
    {
        if (current is not null)
            throw new EngineException("An application is already running.");

        current = this;
        Platform = platform;
        TrueTime = new TrueTime(platform.Clock);
        SynchronizationContext.SetSynchronizationContext(Context);
        Preferences = new Preferences(platform.DataPath);
        Waits = Register(new FrameWaits(FramePhase.Tasks));
        EndOfFrameWaits = Register(new FrameWaits(FramePhase.EndOfFrame));
        Components = new ComponentLoop(this);
        Scenes = new SceneLoader(scenes);
    }

    public static Application Current => current ?? throw new EngineException("No application is running.");
    public static bool IsRunning => current is not null;

    public IPlatform Platform { get; }
    public SceneLoader Scenes { get; }
    public Preferences Preferences { get; }
    public Localiser Localiser { get; } = new();
    public QualitySettings Quality { get; } = new();

    /// <summary>Disposed last, when this run ends: the place to reset statics.</summary>
    public CompositeDisposable Lifetime { get; } = [];

    /// <summary>Publishes on each change, and not on subscription.</summary>
    public IObservable<bool> Paused => paused.Skip(1);

    /// <summary>Publishes on each change, and not on subscription.</summary>
    public IObservable<bool> Focused => focused.Skip(1);

    /// <summary>Publishes when this run ends, while its scenes and services are still whole.</summary>
    public IObservable<Unit> Quitting => quitting;

    /// <summary>Publishes when a pause of a few frames would go unnoticed, as behind a loading screen.</summary>
    public IObservable<Unit> Lulls => lulls;

    /// <summary>Completes when the application has shut down.</summary>
    public Task Ended => ended.Task;

    public bool IsPaused
    {
        get => paused.Value;
        set => EngineLog.Guard(() => paused.Value = value);
    }

    public bool IsFocused
    {
        get => focused.Value;
        set => EngineLog.Guard(() => focused.Value = value);
    }

    public bool IsQuitting { get; private set; }

    /// <summary>How long the main thread worked on the last frame, drawing apart.</summary>
    public TimeSpan LastFrameWork { get; private set; }

    /// <summary>What the host should do once the frame is over.</summary>
    public ExitRequest ExitRequest { get; private set; }

    internal static Application? Running => current;
    internal FrameClock Clock { get; } = new();
    internal TrueTime TrueTime { get; }
    internal MainThreadContext Context { get; } = new();
    internal FrameWaits Waits { get; }
    internal FrameWaits EndOfFrameWaits { get; }
    internal ComponentLoop Components { get; }

    public void Quit() => ExitRequest = ExitRequest.Quit;

    public void Restart() => ExitRequest = ExitRequest.Restart;

    public void AnnounceLull() => lulls.OnNext(Unit.Default);

    public T GetSystem<T>()
        where T : EngineSystem, new()
    {
        if (!systemsByType.TryGetValue(typeof(T), out var system))
            systemsByType[typeof(T)] = system = Register(new T());
        return (T)system;
    }

    /// <summary>Runs one frame, <paramref name="seconds"/> of real time after the last.</summary>
    public void Tick(float seconds)
    {
        var started = Stopwatch.GetTimestamp();
        Clock.Advance(seconds);
        RunPosted();
        foreach (var systems in phases)
        {
            for (var i = 0; i < systems.Count; i++)
                EngineLog.Guard(systems[i], static system => system.Tick());
        }

        Preferences.Save();
        LastFrameWork = Stopwatch.GetElapsedTime(started);
    }

    /// <summary>Runs what other threads have handed to the main thread, without starting a frame. False if there was nothing.</summary>
    public bool RunPosted() => Context.RunPosted();

    public void Dispose()
    {
        if (IsQuitting)
            return;

        IsQuitting = true;
        EngineLog.Guard(() => quitting.OnNext(Unit.Default));
        Scenes.Close();
        foreach (var system in phases.SelectMany(systems => systems).Reverse().ToList())
            EngineLog.Guard(system.Dispose);
        EngineLog.Guard(Lifetime.Dispose);
        Preferences.Flush();

        Context.Close();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = null;
        ended.SetResult();
    }

    internal T Register<T>(T system)
        where T : EngineSystem
    {
        phases[(int)system.Phase].Add(system);
        return system;
    }
}

public enum ExitRequest
{
    None,
    Quit,
    Restart,
}
