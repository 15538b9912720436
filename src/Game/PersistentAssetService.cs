using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game;

/// <summary>Keeps sprites loaded between screens, one for each persist id, so that the next screen shows them at once.</summary>
public interface IPersistentAssetService<T>
    where T : struct, Enum
{
    /// <summary>Holds a sprite under the persist id, in place of whichever was held there.</summary>
    void LoadAsset(string? assetId, T assetType, string persistId);

    void UnloadAsset(string persistId);
    bool GetAsset(string persistId, out string? assetId, out T assetType);
}

/// <summary>Keeps a sprite loaded by being one more of its holders.</summary>
public sealed class PersistentAssetService<T>(IBaseAssetLoaderService<T> assetLoaderService)
    : IPersistentAssetService<T>,
        IDisposable
    where T : struct, Enum
{
    readonly record struct PersistentAssetReference(string? AssetId, T AssetType, IDisposable Disposable);

    readonly Dictionary<string, PersistentAssetReference> persistentAssets = [];

    public bool HasAsset(string? assetId, T assetType, string persistId) =>
        GetAsset(persistId, out var heldId, out var heldType) && heldId == assetId && heldType.Equals(assetType);

    public void LoadAsset(string? assetId, T assetType, string persistId)
    {
        if (HasAsset(assetId, assetType, persistId))
            return;

        UnloadAsset(persistId);
        var hold = assetLoaderService.GetSprite(new AssetPath(assetId), assetType, out _).Subscribe();
        persistentAssets[persistId] = new PersistentAssetReference(assetId, assetType, hold);
    }

    public void UnloadAsset(string persistId)
    {
        if (persistentAssets.Remove(persistId, out var held))
            held.Disposable.Dispose();
    }

    public bool GetAsset(string persistId, out string? assetId, out T assetType)
    {
        var found = persistentAssets.TryGetValue(persistId, out var held);
        (assetId, assetType) = (held.AssetId, held.AssetType);
        return found;
    }

    public void Dispose()
    {
        foreach (var held in persistentAssets.Values)
            held.Disposable.Dispose();
        persistentAssets.Clear();
    }
}
