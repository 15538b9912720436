using System.Reflection;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Every scene of the game: each public static <see cref="SceneTemplate"/> property in this assembly is one.</summary>
public static class SceneCatalogue
{
    /// <summary>The entry scene, which shares its services with the others, comes first.</summary>
    public static IReadOnlyList<SceneTemplate> All { get; } =
    [
        .. typeof(SceneCatalogue)
            .Assembly.GetExportedTypes()
            .SelectMany(type => type.GetProperties(BindingFlags.Public | BindingFlags.Static))
            .Where(property => property.PropertyType == typeof(SceneTemplate))
            .Select(property => (SceneTemplate)property.GetValue(null)!)
            .OrderByDescending(scene => scene.SharesServices)
            .ThenBy(scene => scene.Name, StringComparer.Ordinal),
    ];
}
