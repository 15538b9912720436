using QuillmoorGames.Velk.Desktop;
using QuillmoorGames.Velk.LocalServer.Content.Assets;
using SDL;
using SkiaSharp;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>A new player's game in the hub, stepped by hand and drawn by the program's own presenter on software OpenGL.</summary>
sealed unsafe class DrawnGame : IDisposable
{
    const int SecondsToSettle = 10;
    const int IdleFrames = 1200;

    /// <summary>No display, no sound, and no graphics processor even where there is one.</summary>
    public static readonly Dictionary<string, string> Variables = new()
    {
        ["SDL_VIDEO_DRIVER"] = "offscreen",
        ["SDL_AUDIO_DRIVER"] = "dummy",
        ["LIBGL_ALWAYS_SOFTWARE"] = "1",
    };

    public static readonly Vector2Int Tall = new(540, 960);
    public static readonly Vector2Int Wide = new(1600, 900);

    readonly float[] heard = new float[(int)(TestEngine.FrameTime * IAudioStream.SampleRate) * IAudioStream.Channels];
    readonly GlPresenter presenter;
    readonly SKSurface surface;
    readonly SKRectI area;

    public DrawnGame(Vector2Int? size = null)
    {
        var window = size ?? Tall;
        area = new(0, 0, window.X, window.Y);
        NativeHeap.ReturnLargeBlocks(hasStarted: false);
        Asset.KeepsPictures = false;
        foreach (var (name, value) in Variables)
            SDL3.SDL_setenv_unsafe(name, value, overwrite: 1);
        SDL3.SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        GlPresenter.RequestFormat();
        var handle = SDL3.SDL_CreateWindow("", window.X, window.Y, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        presenter =
            GlPresenter.TryCreate(handle) ?? throw new InvalidOperationException($"No OpenGL: {SDL3.SDL_GetError()}");
        surface = presenter.BeginFrame(area.Size)!;
        Game = new TestGame(new() { Seed = 1 });
        Game.Platform.Size = window;
        Housekeeping.Attend(Game.Application);
        Game.Stepped += _ => Hear();
        Game.ReachHub();

        // The cards and faces of the tutorial are now fetched ahead, which takes the processor from the frames. A player has them.
        Settle();
    }

    public TestGame Game { get; }

    public void Draw()
    {
        RenderSystem.Current.DrawWindow(surface, area);
        Finish();
    }

    /// <summary>Makes every call, as a recording does, where the window would draw only what has changed.</summary>
    public void DrawAfresh()
    {
        RenderSystem.Current.DrawScreen(surface, area);
        Finish();
    }

    public SKPicture Record() => RenderSystem.Current.RecordScreen(surface, area);

    public void Replay(SKPicture calls)
    {
        surface.Canvas.ResetMatrix();
        calls.Playback(surface.Canvas);
        Finish();
    }

    /// <summary>Draws and times every frame that the play takes, into a new log or the one given.</summary>
    public FrameLog Watch(Action play, FrameLog? frames = null)
    {
        frames ??= new FrameLog();
        EachFrame(update => frames.Add(update, Draw), play);
        return frames;
    }

    public void EachFrame(Action<TimeSpan> afterUpdate, Action play)
    {
        Game.Stepped += afterUpdate;
        play();
        Game.Stepped -= afterUpdate;
    }

    /// <summary>What each of a run of frames allocates, drawing included, once the screen has been left alone for a while.</summary>
    public List<IdleFrameCost> IdleAllocation()
    {
        Settle();
        return [.. Enumerable.Range(0, IdleFrames).Select(_ => IdleFrame())];
    }

    public void Dispose()
    {
        Game.Dispose();
        presenter.Dispose();
        SDL3.SDL_Quit();
    }

    void Settle() => Watch(() => Game.Advance(SecondsToSettle));

    IdleFrameCost IdleFrame()
    {
        var requests = Worker.Started;
        var wasAnswered = false;
        var bytes = Measure.Bytes(
            1,
            () =>
            {
                wasAnswered = Game.Application.RunPosted() || Worker.IsBusy;
                Game.Clock.Advance(TimeSpan.FromSeconds(TestEngine.FrameTime));
                Game.Application.Tick(TestEngine.FrameTime);
                Draw();
            }
        );
        Hear();
        return new(bytes, wasAnswered || Worker.Started != requests);
    }

    /// <summary>Reads a frame's sound, as the device does beside the main thread.</summary>
    void Hear() => Game.Platform.AudioSource?.Read(heard);

    /// <summary>Waits for the last pixel, which presenting off screen does not.</summary>
    void Finish()
    {
        presenter.Present();
        Graphics.Device!.Submit(synchronous: true);
    }
}
