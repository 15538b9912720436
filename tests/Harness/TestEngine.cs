using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Xunit;

namespace QuillmoorGames.Velk.Harness;

/// <summary>A headless application whose frames a test steps by hand. It fails the test on an error that was logged but not expected.</summary>
public partial class TestEngine : IDisposable
{
    public const float FrameTime = 1f / 60f;

    static readonly TimeSpan LongestRequest = TimeSpan.FromSeconds(20);
    static readonly TimeSpan LongestDelivery = TimeSpan.FromMilliseconds(2);

    readonly ConcurrentQueue<LogEntry> log = new();
    readonly List<string> expectedErrors = [];
    readonly TextWriter formerOutput = EngineLog.Output;
    readonly TempFolder? ownFolder;

    /// <summary>Starts with one empty scene, whose container holds what <paramref name="install"/> binds.</summary>
    public TestEngine(Action<Bindings>? install = null, params IEnumerable<SceneTemplate> scenes)
        : this(scenes, dataPath: null)
    {
        var stage = new SceneTemplate("Test", scene => install?.Invoke(scene.Bindings)) { SharesServices = true };
        OrDispose(() => Application.Scenes.Load(stage));
    }

    protected TestEngine(IEnumerable<SceneTemplate> scenes, string? dataPath)
    {
        // Left by a test whose own constructor failed, it would have every later test fail, too.
        if (Application.IsRunning)
            Application.Current.Dispose();

        Scenes = [.. scenes];
        DeviceClock = new(Clock);
        Platform = new HeadlessPlatform(dataPath ?? (ownFolder = new TempFolder()).Path) { Clock = DeviceClock };
        EngineLog.Output = TextWriter.Null;
        EngineLog.Written += log.Enqueue;
        GameLogger.Logger = new EngineLogSink();
        GameLogger.LogLevel = LogLevel.Debug;
        Application = new Application(Platform, Scenes);
    }

    /// <summary>Raised after each frame, with the time that the main thread worked on it.</summary>
    public event Action<TimeSpan>? Stepped;

    public HeadlessPlatform Platform { get; }
    public Application Application { get; private set; }

    /// <summary>The true time, which moves with the frames.</summary>
    public ManualClock Clock { get; } = new();

    public DeviceClock DeviceClock { get; }

    /// <summary>What its requests go over, where a test has put one in place. Time goes on while it keeps them waiting.</summary>
    public Line? Line { get; set; }

    public Container Services =>
        Application.Scenes.Services ?? throw new InvalidOperationException("No scene shares its services yet.");
    public IEnumerable<LogEntry> Log => log;

    /// <summary>The scenes of the next start.</summary>
    protected IReadOnlyList<SceneTemplate> Scenes { get; set; }

    IEnumerable<LogEntry> Errors =>
        log.Where(entry => entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception);
    public List<LogEntry> UnexpectedErrors =>
        [.. Errors.Where(entry => !expectedErrors.Exists(entry.ToString().Contains))];

    public T Get<T>() => Services.Resolve<T>();

    /// <summary>Puts the hierarchy that the node belongs to into the active scene.</summary>
    public T Add<T>(T node)
        where T : ISceneNode
    {
        var placed = node is Component { IsAttached: false } loose
            ? new SceneObject(loose.GetType().Name, loose)
            : node.SceneObject;
        Application.Scenes.Active.Add(placed.Transform.Root);
        return node;
    }

    /// <summary>Allows logged errors that contain the text.</summary>
    public void ExpectError(string text) => expectedErrors.Add(text);

    /// <summary>Drops all of the log but its errors, for a long run whose memory is being measured.</summary>
    public void ForgetLog()
    {
        List<LogEntry> errors = [.. Errors];
        log.Clear();
        errors.ForEach(log.Enqueue);
    }

    public bool HasLogged(string text) => log.Any(entry => entry.ToString().Contains(text));

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            var answering = FinishRequests();
            Clock.Advance(TimeSpan.FromSeconds(FrameTime));
            Application.Tick(FrameTime);
            Stepped?.Invoke(answering + Application.LastFrameWork);
            if (Application.ExitRequest == ExitRequest.Restart)
                Restart();
        }
    }

    public void Advance(double seconds) => Step((int)Math.Ceiling(seconds / FrameTime - 1e-3));

    /// <summary>Steps until the condition holds, and fails if that takes longer than so many game seconds.</summary>
    public void Until(
        Func<bool> condition,
        double seconds = 30,
        [CallerArgumentExpression(nameof(condition))] string what = ""
    )
    {
        for (var frames = 0; !condition(); frames++)
        {
            if (frames * FrameTime > seconds)
                Assert.Fail($"Waited {seconds} s for {what}{Describe()}");

            StepPatiently(frames);
        }
    }

    public void Run(Task task, double seconds = 30, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        Until(() => task.IsCompleted, seconds, what);
        task.GetAwaiter().GetResult();
    }

    public T Run<T>(Task<T> task, double seconds = 30, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        Run((Task)task, seconds, what);
        return task.Result;
    }

    /// <summary>Ends the application and starts another on the same data, from the first scene.</summary>
    public void Restart() => Restart(whileDown: null);

    /// <summary>Starts again on the files as they are in this frame, as if the process had been killed with no chance to save.</summary>
    public void Kill()
    {
        var folder = new DirectoryInfo(Platform.DataPath);
        FinishRequests();
        var files = folder
            .GetFiles("*", SearchOption.AllDirectories)
            .ToDictionary(file => file.FullName, file => File.ReadAllBytes(file.FullName));
        Restart(whileDown: () =>
        {
            Array.ForEach(folder.GetFiles("*", SearchOption.AllDirectories), file => file.Delete());
            foreach (var (path, bytes) in files)
                File.WriteAllBytes(path, bytes);
        });
    }

    void Restart(Action? whileDown)
    {
        Application.Dispose();
        FinishRequests();
        whileDown?.Invoke();
        Application = new Application(Platform, Scenes);
        if (Scenes.Count > 0)
            Application.Scenes.Load(Scenes[0]);
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Release();
        if (UnexpectedErrors.Count > 0)
            Assert.Fail($"Errors were logged:{DescribeErrors()}");
    }

    /// <summary>What a failed wait reports about the state of things. An error that was expected may have led there.</summary>
    protected virtual string Describe() =>
        DescribeErrors()
        + string.Concat(
            Errors
                .Except(UnexpectedErrors)
                .Select(entry => $"\nExpected: {entry.ToString().Split('\n')[0]}")
                .Distinct()
                .TakeLast(20)
        );

    protected virtual void Release()
    {
        Application.Dispose();
        Line?.Dispose();
        FinishRequests();
        EngineLog.Written -= log.Enqueue;
        EngineLog.Output = formerOutput;
        GameLogger.Logger = null;
        ownFolder?.Dispose();
    }

    /// <summary>A constructor that throws is never disposed, and its application would block every later test.</summary>
    protected void OrDispose(Action start)
    {
        try
        {
            start();
        }
        catch
        {
            Release();
            throw;
        }
    }

    void StepPatiently(int framesWaited)
    {
        // Other threads that nobody tracks, such as a socket's, need real time to get anywhere.
        if (framesWaited > 30 && framesWaited % 4 == 0)
            Thread.Sleep(1);
        Step();
    }

    string DescribeErrors() =>
        string.Concat(UnexpectedErrors.DistinctBy(entry => entry.Message).Take(5).Select(entry => $"\n{entry}"));

    /// <summary>Returns how long the main thread worked meanwhile.</summary>
    TimeSpan FinishRequests()
    {
        var work = TimeSpan.Zero;
        if (!Worker.IsBusy)
            return work;

        var waited = Stopwatch.StartNew();
        var spinner = new SpinWait();
        while (
            Worker.IsBusy
            && waited.Elapsed
                < (Line is { KeepsSomebodyWaiting: true, IsServerAnswering: false } ? LongestDelivery : LongestRequest)
        )
        {
            var before = waited.Elapsed;
            if (Application.RunPosted())
                work += waited.Elapsed - before;
            else
                spinner.SpinOnce();
        }
        return work;
    }
}
