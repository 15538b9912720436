using System.Text.Json.Serialization;
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>One layer of a picture, as the client's layer views read it: a material and the values of its inputs.</summary>
public sealed record ArtLayer(
    [property: JsonPropertyName("Name")] string Name,
    [property: JsonPropertyName("MaterialSettings")] MaterialSetting[] Settings
)
{
    public const string Sky = "background";
    public const string Figure = "name_main";
    public const string Foreground = "foreground";
    public const string LocationTexture = "backdrop";
    public const string ShopTexture = "background";

    [JsonPropertyName("MaterialId")]
    public string MaterialId { get; init; } = "StandardV2";

    /// <summary>A layer of a card, which shifts by its depth as the card tilts: the sky one way and the foreground the other.</summary>
    public static ArtLayer OfCard(CardVariant card, string name, float depth) =>
        Textured(
            name,
            new()
            {
                ["CardID"] = card.CardId,
                ["VariantID"] = card.VariantId,
                ["TextureID"] = name,
            },
            MaterialSetting.Number("_Parallax", depth)
        );

    /// <summary>What an edition changes in the layers that a card has.</summary>
    public static ArtLayer InMetal(string layer, params MaterialSetting[] settings) =>
        new(layer, settings) { MaterialId = "Metal" };

    public static ArtLayer LocationBackground(string id) =>
        Textured("Background", new() { ["BackgroundID"] = id, ["TextureID"] = LocationTexture });

    public static ArtLayer ShopBackground(string id) =>
        Textured("Background", new() { ["ShopBackgroundID"] = id, ["TextureID"] = ShopTexture });

    static ArtLayer Textured(string name, OrderedDictionary<string, string> path, params MaterialSetting[] others) =>
        new(
            name,
            [
                new("_Image", "Texture") { TexturePath = path },
                new("_MaskRect", "Vector") { Vector = new(0, 0, 1, 1) },
                .. others,
            ]
        );
}

/// <summary>The value of one material input; its type says which of the values counts.</summary>
public sealed record MaterialSetting(
    [property: JsonPropertyName("Name")] string Name,
    [property: JsonPropertyName("Type")] string Type
)
{
    [JsonPropertyName("ColorValue")]
    public Rgba? Colour { get; init; }

    [JsonPropertyName("VectorValue")]
    public Xyzw? Vector { get; init; }

    [JsonPropertyName("FloatValue")]
    public float Float { get; init; }

    [JsonPropertyName("TexturePath")]
    public OrderedDictionary<string, string>? TexturePath { get; init; }

    public static MaterialSetting Number(string name, float value) => new(name, "Float") { Float = value };

    public static MaterialSetting Tint(string name, string hex)
    {
        SKColorF colour = SKColor.Parse(hex);
        return new(name, "Color") { Colour = new(colour.Red, colour.Green, colour.Blue, colour.Alpha) };
    }

    /// <summary>A colour, with channels from 0 to 1.</summary>
    public readonly record struct Rgba(float R, float G, float B, float A);

    /// <summary>A vector of four numbers.</summary>
    public readonly record struct Xyzw(float X, float Y, float Z, float W);
}
