using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

/// <summary>Runs inside the real program, says when its hub is usable, and quits it. The runtime looks for this very name.</summary>
static class StartupHook
{
    public const string HubIsUsable = "The hub is usable.";

    const float PatienceSeconds = 60;

    public static void Initialize() =>
        new Thread(() =>
        {
            while (!Application.IsRunning)
                Thread.Sleep(50);
            MainThread.Post(() => Watch().Forget());
        })
        {
            IsBackground = true,
        }.Start();

    static async Task Watch()
    {
        await Wait.Until(() => IsAtHub() || Time.RealNow > PatienceSeconds);

        // The frame in which it arrived has yet to be drawn.
        await Wait.NextFrame();
        if (IsAtHub())
            Console.WriteLine(HubIsUsable);
        Application.Current.Quit();
    }

    static bool IsAtHub() =>
        Application.Current.Scenes.Services is { } services
        && services.Resolve<INavigationService>().GetHistory(out var index).ElementAtOrDefault(index)?.AbsolutePath
            == Routes.Frontend
        && !services.Resolve<ISceneNavigator>().IsBusy;
}
