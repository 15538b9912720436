using System.Diagnostics;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Runs the application in the window, frame after frame, and starts it afresh when it asks for that.</summary>
sealed class GameLoop(SdlPlatform platform, IReadOnlyList<SceneTemplate> scenes)
{
    /// <summary>Waking a little early leaves the last of the wait to vertical sync, where there is one.</summary>
    const double EarlyWake = 0.95;

    /// <summary>Returns once the player has quit. The first of the scenes is the one to start in.</summary>
    public void Run()
    {
        while (RunApplication() == ExitRequest.Restart)
            EngineLog.Log("Restarting");
    }

    ExitRequest RunApplication()
    {
        using var application = new Application(platform, scenes);
        application.Scenes.Load(scenes[0]);

        var frameStart = Stopwatch.GetTimestamp();
        while (application.ExitRequest == ExitRequest.None)
        {
            var previous = frameStart;
            frameStart = Stopwatch.GetTimestamp();
            platform.PumpEvents(application);
            application.Tick((float)Stopwatch.GetElapsedTime(previous, frameStart).TotalSeconds);
            if (!application.IsPaused)
                platform.Window.Draw();
            WaitOutFrame(frameStart);
        }
        return application.ExitRequest;
    }

    void WaitOutFrame(long frameStart)
    {
        var left = TimeSpan.FromSeconds(EarlyWake / platform.Window.FrameRate) - Stopwatch.GetElapsedTime(frameStart);
        if (left > TimeSpan.Zero)
            SDL.SDL3.SDL_DelayNS((ulong)left.TotalNanoseconds);
    }
}
