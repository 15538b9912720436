using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>Names one texture of a location's layered background.</summary>
public sealed class BackgroundTexturePath(string? backgroundId, string? textureId)
    : TexturePath(AssetType.BackgroundLayer)
{
    public string? BackgroundID { get; } = backgroundId;
    public string? TextureID { get; } = textureId;

    [JsonIgnore]
    public override string?[] Args => [BackgroundID, TextureID];
}

/// <summary>Names one texture of a shop tile's layered background.</summary>
public sealed class ShopBackgroundTexturePath(string? shopBackgroundId, string? textureId)
    : TexturePath(AssetType.ShopBackground)
{
    public string? ShopBackgroundID { get; } = shopBackgroundId;
    public string? TextureID { get; } = textureId;

    [JsonIgnore]
    public override string?[] Args => [ShopBackgroundID, TextureID];
}

/// <summary>Names the picture of a pack.</summary>
public sealed class PackTexturePath(string? packId) : TexturePath(AssetType.Pack)
{
    public string? PackID { get; } = packId;

    [JsonIgnore]
    public override string?[] Args => [PackID];
}
