using System.Runtime;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Has the runtime note the code that a start needs, and prepare it on another core the next time.</summary>
/// <remarks>A start runs more methods than one profile can hold, so each of its stages has its own.</remarks>
static class CodeProfile
{
    public static void KeepIn(string dataFolder) =>
        ProfileOptimization.SetProfileRoot(Directory.CreateDirectory(Path.Combine(dataFolder, "start-up")).FullName);

    /// <summary>Ends the stage before. Writing that one out takes a few frames' time.</summary>
    public static void BeginStage(string name) => ProfileOptimization.StartProfile($"{name}.profile");
}
