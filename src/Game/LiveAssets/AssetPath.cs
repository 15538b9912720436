using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Names an asset by a single id. It does not know its kind: whoever loads it says.</summary>
public class AssetPath(string? assetId) : IAssetPath
{
    public string? AssetID { get; } = assetId;

    [JsonIgnore]
    public string?[] Args => [AssetID];

    public AssetType GetAssetType() => throw new NotSupportedException("A plain asset path has no kind of its own.");

    public bool Equals(IAssetPath? other) => other is AssetPath path && path.AssetID == AssetID;

    public override bool Equals(object? obj) => Equals(obj as IAssetPath);

    public override int GetHashCode() => HashCode.Combine(AssetID);

    public object Clone() => new AssetPath(AssetID);
}
