namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>One feature's wishes: files to fetch soon, and files no longer worth keeping. No file is both.</summary>
public sealed class AssetPrioritisationDefinition(string source)
{
    readonly Dictionary<string, int> backgroundPriorities = [];
    readonly HashSet<string> assetsToDelete = [];

    public IReadOnlyDictionary<string, int> BackgroundPriorities => backgroundPriorities;
    public IReadOnlyList<string> AssetsToDelete => [.. assetsToDelete];

    /// <returns>Whether anything changed.</returns>
    public bool SetBackgroundPriority(string assetPath, int backgroundPriority)
    {
        var reprieved = assetsToDelete.Remove(assetPath);
        if (backgroundPriorities.TryGetValue(assetPath, out var current) && current == backgroundPriority)
            return reprieved;

        backgroundPriorities[assetPath] = backgroundPriority;
        return true;
    }

    /// <returns>Whether anything changed.</returns>
    public bool SetAssetToDelete(string assetPath) =>
        backgroundPriorities.Remove(assetPath) | assetsToDelete.Add(assetPath);

    /// <summary>Takes in another's wishes. The higher priority wins, and any priority beats a deletion.</summary>
    public void AddOther(AssetPrioritisationDefinition other)
    {
        foreach (var (assetPath, priority) in other.backgroundPriorities)
            SetBackgroundPriority(assetPath, Math.Max(priority, backgroundPriorities.GetValueOrDefault(assetPath)));
        assetsToDelete.UnionWith(other.assetsToDelete.Except(backgroundPriorities.Keys));
    }

    public override string ToString() => source;
}
