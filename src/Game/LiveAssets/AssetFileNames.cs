namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The names by which manifests list files: paths below the asset folder, separated by slashes.</summary>
public static class AssetFileNames
{
    public const string Manifest = "Manifest.json";

    /// <summary>Whether a name from outside may be joined to a cache's folder. One that may not is logged.</summary>
    public static bool Accept(string name)
    {
        var segments = name.Split('/');
        if (segments.All(IsPlain) && !segments[0].Equals(Manifest, StringComparison.OrdinalIgnoreCase))
            return true;

        GameLogger.Error($"Skipping asset '{name}': the name is not that of a file inside the cache");
        return false;
    }

    /// <summary>The path on disk of a location that may be a file URL.</summary>
    public static string ToLocalPath(string location) =>
        location.StartsWith("file:", StringComparison.Ordinal) ? new Uri(location).LocalPath : location;

    // Windows drops a trailing dot or blank, so the test that rules out ".." rules those out too.
    static bool IsPlain(string segment) => segment is [.., not ('.' or ' ')] && !segment.AsSpan().ContainsAny("\\:\0");
}
