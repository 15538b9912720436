/*
 * Builds the options that tell the asset loader where pictures and data files lie, and what stands
 * in for a picture by default. Options runs through Pictures three times, giving each kind a
 * sprite, a texture and a material entry, and Format works out the location pattern for each. The
 * numbered placeholders are left in the pattern, to be filled for a particular asset.
 */
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes.Tables;

/// <summary>Where each kind of live asset lies on the asset host. A picture is in the folder named after its kind.</summary>
public static class AssetLocations
{
    // Nothing shows until the picture has arrived; an image without one would be a plain box.
    static readonly Texture Blank = Texture.Paint(1, 1, _ => { });
    /// <summary>
    /// Must stay below Blank: static fields are set in the order in which they are written, and
    /// above it this would be given null.
    /// </summary>
    static readonly Sprite BlankSprite = new(Blank);

    /// <summary>
    /// Each read builds new lists and new materials, but the blank texture and sprite are shared by
    /// them all.
    /// </summary>
    public static AssetLoaderOptions Options =>
        new()
        {
            SpriteConfigs =
            [
                .. Pictures.Select(type => new SpriteConfig<AssetType>
                {
                    Type = type,
                    LocationFormat = Format(type),
                    DefaultValue = BlankSprite,
                    TextureWrapMode = TextureWrap.Clamp,
                }),
            ],
            TextureConfigs =
            [
                .. Pictures.Select(type => new TextureConfig<AssetType>
                {
                    Type = type,
                    LocationFormat = Format(type),
                    DefaultValue = Blank,
                    TextureWrapMode = TextureWrap.Clamp,
                }),
            ],
            TextureMaterialAssetConfigs =
            [
                .. Pictures.Select(type => new TextureMaterialAssetConfig<AssetType>
                {
                    Type = type,
                    LocationFormat = Format(type),
                    DefaultValue = new Material { MainTexture = Blank },
                    TextureWrapMode = TextureWrap.Clamp,
                }),
            ],
            TextAssetConfigs = [new() { Type = AssetType.DataFile, LocationFormat = "{0}" }],
            BinaryAssetFileConfigs = [new() { Type = AssetType.DataFile, LocationFormat = "{0}" }],
        };

    /// <summary>
    /// A kind added to AssetType counts as a picture unless it is excluded here.
    /// </summary>
    static IEnumerable<AssetType> Pictures => Enum.GetValues<AssetType>().Where(type => type != AssetType.DataFile);

    static string Format(AssetType type)
    {
        var parts = type switch
        {
            AssetType.CardTexture => "{0}/{1}/{2}",
            AssetType.BackgroundLayer or AssetType.ShopBackground => "{0}/{1}",
            _ => "{0}",
        };
        // The braces in parts are inserted as plain text and survive: a card picture gives its
        // folder and then "/{0}/{1}/{2}.png". The folder is the kind's JSON form, so changing how
        // the enum is serialised changes the location.
        return $"{JToken.FromObject(type)}/{parts}.png";
    }
}
