using System.Runtime;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Has the runtime note the code that a start needs, and prepare it on another core the next time.</summary>
static class CodeProfile
{
    public static void Begin(string dataFolder)
    {
        ProfileOptimization.SetProfileRoot(dataFolder);
        ProfileOptimization.StartProfile("start-up.profile");
    }

    /// <summary>A profile is full by the time that the splash shows, so what follows has one of its own, played during the splash.</summary>
    public static void Continue() => Task.Run(() => ProfileOptimization.StartProfile("sign-in.profile"));
}
