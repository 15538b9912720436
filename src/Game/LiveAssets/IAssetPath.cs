namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Names one downloaded asset by the parts that its kind's location format turns into a file name.</summary>
public interface IAssetPath : IEquatable<IAssetPath>, ICloneable
{
    string?[] Args { get; }

    AssetType GetAssetType();

    bool IsValid() => !Args.Any(string.IsNullOrEmpty);
}
