using System.Diagnostics;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Runs the application in the window, frame after frame, and starts it afresh when it asks for that.</summary>
sealed class GameLoop(SdlPlatform platform, IReadOnlyList<SceneTemplate> scenes)
{
    /// <summary>Waking a little early leaves the last of the wait to vertical sync, where there is one.</summary>
    const double EarlyWake = 0.95;

    static readonly TimeSpan Glance = TimeSpan.FromMilliseconds(1);

    /// <summary>Returns once the player has quit. The first of the scenes is the one to start in.</summary>
    /// <param name="atSplash">Called once, when the game's services have been made.</param>
    public void Run(Action atSplash)
    {
        var request = RunApplication(atSplash);
        while (request == ExitRequest.Restart)
        {
            EngineLog.Log("Restarting");
            request = RunApplication(atSplash: null);
        }
    }

    ExitRequest RunApplication(Action? atSplash)
    {
        using var application = new Application(platform, scenes);
        application
            .Scenes.SceneLoaded.Where(_ => application.Scenes.Services is not null)
            .Take(1)
            .Subscribe(_ => atSplash?.Invoke());
        Housekeeping.Attend(application);
        application.Scenes.Load(scenes[0]);

        var frameStart = Stopwatch.GetTimestamp();
        Action runFrame = RunFrame;
        while (application.ExitRequest == ExitRequest.None)
        {
            platform.PumpEvents(application, runFrame);
            RunFrame();
            WaitOutFrame(application, frameStart);
        }
        return application.ExitRequest;

        void RunFrame()
        {
            // A restart may be asked for while the player still holds the window.
            if (application.ExitRequest != ExitRequest.None)
                return;

            var previous = frameStart;
            frameStart = Stopwatch.GetTimestamp();
            platform.Window.Measure();
            application.Tick((float)Stopwatch.GetElapsedTime(previous, frameStart).TotalSeconds);
            if (!application.IsPaused)
                platform.Window.Draw();
        }
    }

    void WaitOutFrame(Application application, long frameStart)
    {
        var frame = TimeSpan.FromSeconds(EarlyWake / platform.Window.FrameRate);

        Housekeeping.UseSpareTime(Left());

        // Answers are taken in as they come, or each request in a chain of them would cost a whole frame.
        while (Left() > Glance && application.ExitRequest == ExitRequest.None)
        {
            if (application.RunPosted())
                continue;
            if (!Worker.IsBusy)
                break;
            Sleep(Glance);
        }
        Sleep(Left());

        TimeSpan Left() => frame - Stopwatch.GetElapsedTime(frameStart);
    }

    static void Sleep(TimeSpan time)
    {
        if (time > TimeSpan.Zero)
            SDL.SDL3.SDL_DelayNS((ulong)time.TotalNanoseconds);
    }
}
