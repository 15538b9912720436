using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Where the builders' pictures go. The ids come from the server, so none may lead out of its folder.</summary>
public static class ArtPaths
{
    /// <summary>A picture for review, in one folder with the others of its type.</summary>
    public static string BuildScreenshotPath(string type, params IEnumerable<object?> args) =>
        Resolve("Screenshots", Plain(type), string.Join('_', args.Select(Plain)) + ".png");

    /// <summary>A picture laid out like the downloaded assets: a folder for each part of its id.</summary>
    public static string BuildExportPath(string type, params IEnumerable<object?> args) =>
        Resolve(["art-depot", "data", Plain(type), .. args.Select(Plain), "image.png"]);

    static string Resolve(params string[] parts) =>
        Path.GetFullPath(Path.Join([PersistentStore.InternalStorage, .. parts]));

    static string Plain(object? part) =>
        $"{part}" is var text and not ("." or "..") && text.IndexOfAny(['/', '\\']) < 0
            ? text
            : throw new ArgumentException($"'{part}' cannot be part of a picture's path");
}
