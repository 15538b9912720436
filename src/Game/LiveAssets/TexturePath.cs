using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>An asset path of a fixed kind, equal to another of its class with the same parts.</summary>
public abstract class TexturePath(AssetType assetType) : IAssetPath
{
    [JsonIgnore]
    public abstract string?[] Args { get; }

    public AssetType GetAssetType() => assetType;

    public bool Equals(IAssetPath? other) => other?.GetType() == GetType() && Args.SequenceEqual(other.Args);

    public override bool Equals(object? obj) => Equals(obj as IAssetPath);

    public override int GetHashCode() => Args.Aggregate((int)assetType, HashCode.Combine);

    public object Clone() => MemberwiseClone();
}
