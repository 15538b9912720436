using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>A desktop computer, reached through SDL.</summary>
sealed unsafe class SdlPlatform : IPlatform, IDisposable
{
    /// <summary>Only there while this thread asks for an event, so that no frame runs inside another, or on another thread.</summary>
    [ThreadStatic]
    static Action? frameMeanwhile;

    readonly SdlInput input;
    readonly SdlAudio audio;
    readonly QuitSignals signals;

    public SdlPlatform(string dataPath, Vector2Int? size)
    {
        DataPath = dataPath;
        StartVideo();
        Window = new GameWindow(size);
        input = new SdlInput(Window);
        audio = new SdlAudio();
        signals = new QuitSignals(AskToQuit);
    }

    public GameWindow Window { get; }
    public IDisplay Display => Window;
    public string ShippedPath => AppContext.BaseDirectory;
    public string DataPath { get; }
    public TimeProvider Clock { get; } = new SleeplessClock();
    public Vector3? Gyroscope => null;

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool TextEntry
    {
        get => SDL_TextInputActive(Window.Handle);
        set => _ = value ? SDL_StartTextInput(Window.Handle) : SDL_StopTextInput(Window.Handle);
    }

    public bool TryDequeueInput(out InputEvent next) => input.TryDequeue(out next);

    public void SetAudioSource(IAudioStream? source) => audio.Source = source;

    public bool OpenUrl(string url) => Urls.IsOpenable(url) && SDL_OpenURL(new Uri(url).AbsoluteUri);

    public Task<string?> PickFile(params string[] extensions) => FileDialog.Open(Window, extensions);

    public Task<string?> PickDestination(string suggestedName) => FileDialog.Save(Window, suggestedName);

    /// <summary>Takes in everything that has happened to the window since the last frame.</summary>
    /// <param name="application">Learns of it.</param>
    /// <param name="runFrame">Called again and again while the system holds the events back.</param>
    public void PumpEvents(Application application, Action runFrame)
    {
        SDL_Event next;
        var isPlacedAnew = false;
        while (TryPoll(&next, runFrame))
        {
            switch (next.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    application.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    application.IsFocused = next.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MOVED or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    isPlacedAnew = true;
                    break;
                case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !next.adevice.recording:
                    audio.Lose(next.adevice.which);
                    break;
                default:
                    input.Handle(next);
                    break;
            }
        }

        if (isPlacedAnew)
        {
            Window.Measure();
            input.FindMouse();
        }
        if (application.IsPaused != Window.IsMinimised)
            application.IsPaused = Window.IsMinimised;
    }

    public void Dispose()
    {
        signals.Dispose();
        Window.Dispose();
        audio.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Acts as closing the window does, from any thread.</summary>
    public static void AskToQuit()
    {
        var quit = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&quit);
    }

    /// <summary>Shows a message and waits until it is closed. Works without a window, and does nothing without a display.</summary>
    public static void ShowError(string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, GameWindow.Title, message, null);

    bool TryPoll(SDL_Event* next, Action runFrame)
    {
        frameMeanwhile = runFrame;
        var isThere = audio.TryPoll(next);
        frameMeanwhile = null;
        return isThere;
    }

    /// <summary>
    /// Windows answers no call for events while the player moves or resizes the window. Until then, SDL tells those who watch
    /// its events, again and again, that the window is to be redrawn.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool RunFrameMeanwhile(nint data, SDL_Event* next)
    {
        // The first of its data tells this from a window that merely came into view, which the next frame redraws anyway.
        var isHeldBack = next->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && next->window.data1 != 0;
        if (isHeldBack && frameMeanwhile is { } runFrame)
        {
            frameMeanwhile = null;
            runFrame();
            frameMeanwhile = runFrame;
        }
        return true;
    }

    static void StartVideo()
    {
        SDL_SetHint(SDL_HINT_APP_NAME, GameWindow.Title);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartupException($"cannot open a display: {SDL_GetError()}");

        // With no display SDL falls back on a driver that shows nothing, which is of use only when it was asked for.
        if (
            SDL_GetCurrentVideoDriver() is "offscreen" or "dummy"
            && string.IsNullOrEmpty(SDL_GetHint(SDL_HINT_VIDEO_DRIVER))
        )
            throw new StartupException("cannot open a display: none was found");

        SDL_AddEventWatch(&RunFrameMeanwhile, 0);
    }
}
