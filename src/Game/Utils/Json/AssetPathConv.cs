/*
 * Loads the whole object, then lets the same serializer build the concrete type chosen by the
 * first listed member name that the object contains.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Reads an asset path as the kind whose id member it holds.</summary>
public sealed class AssetPathConv : JsonConverter
{
    /// <summary>
    /// Order matters when an object holds several of these members: the first entry wins.
    /// </summary>
    static readonly (string Member, Type Kind)[] Kinds =
    [
        (nameof(CardTexturePath.CardID), typeof(CardTexturePath)),
        (nameof(BackgroundTexturePath.BackgroundID), typeof(BackgroundTexturePath)),
        (nameof(ShopBackgroundTexturePath.ShopBackgroundID), typeof(ShopBackgroundTexturePath)),
        (nameof(PackTexturePath.PackID), typeof(PackTexturePath)),
    ];

    public override bool CanWrite => false;

    /// <summary>
    /// Accepts the interface alone. Claiming the concrete kinds too would send ReadJson's own
    /// ToObject call back here without end.
    /// </summary>
    public override bool CanConvert(Type objectType) => objectType == typeof(IAssetPath);

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        if (reader.TokenType == JsonToken.Null)
            return null;

        var json = JObject.Load(reader);
        // When no member matches, Find gives a default tuple whose Kind is null, and the plain
        // AssetPath is used.
        return json.ToObject(
            Array.Find(Kinds, kind => json.ContainsKey(kind.Member)).Kind ?? typeof(AssetPath),
            serializer
        );
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException("This converter only reads");
}
