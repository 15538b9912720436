using System.Reflection;
using QuillmoorGames.Velk.Game.Entry;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Every scene of the game. Apart from the two that start it, each is a public static <see cref="SceneTemplate"/> property in this assembly.</summary>
public static class SceneCatalogue
{
    /// <summary>The scenes as they are shipped. The boot scene comes first.</summary>
    public static IReadOnlyList<SceneTemplate> All => With(new LaunchOptions());

    static IEnumerable<SceneTemplate> Screens =>
        typeof(SceneCatalogue)
            .Assembly.GetExportedTypes()
            .SelectMany(type => type.GetProperties(BindingFlags.Public | BindingFlags.Static))
            .Where(property => property.PropertyType == typeof(SceneTemplate))
            .Select(property => (SceneTemplate)property.GetValue(null)!)
            .OrderBy(scene => scene.Name, StringComparer.Ordinal);

    /// <summary>The scenes, with the host's options laid over the configuration. The boot scene comes first.</summary>
    public static IReadOnlyList<SceneTemplate> With(LaunchOptions options) =>
        [StartUp.Boot(), StartUp.Entry(options), .. Screens];
}
