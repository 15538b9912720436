using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>A value as a JSON object of up to four numbers with one-letter names. A missing number reads as 0.</summary>
public abstract class ComponentsConverter<T>(
    string names,
    Func<T, Vector4> toComponents,
    Func<Vector4, T> fromComponents
) : JsonConverter
    where T : struct
{
    public override bool CanConvert(Type objectType) => objectType == typeof(T) || objectType == typeof(T?);

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        if (reader.TokenType == JsonToken.Null)
            return objectType == typeof(T) ? default(T) : null;

        var members = JObject.Load(reader);
        var components = Vector4.Zero;
        foreach (var (i, name) in names.Index())
            components[i] = (float?)members.GetValue(name.ToString(), StringComparison.OrdinalIgnoreCase) ?? 0;
        return fromComponents(components);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var components = toComponents((T)value!);
        writer.WriteStartObject();
        foreach (var (i, name) in names.Index())
        {
            writer.WritePropertyName(name.ToString());
            writer.WriteValue(components[i]);
        }
        writer.WriteEndObject();
    }
}

/// <summary>A 2D vector as {"x", "y"}.</summary>
public sealed class Vec2Conv()
    : ComponentsConverter<Vector2>("xy", vector => new(vector, 0, 0), parts => parts.AsVector2());

/// <summary>A 3D vector as {"x", "y", "z"}.</summary>
public sealed class Vec3Conv()
    : ComponentsConverter<Vector3>("xyz", vector => new(vector, 0), parts => parts.AsVector3());

/// <summary>A 4D vector as {"x", "y", "z", "w"}.</summary>
public sealed class Vec4Conv() : ComponentsConverter<Vector4>("xyzw", vector => vector, parts => parts);

/// <summary>A colour as {"r", "g", "b", "a"}.</summary>
public sealed class ColorConv()
    : ComponentsConverter<Colour>(
        "rgba",
        colour => new(colour.R, colour.G, colour.B, colour.A),
        parts => new(parts.X, parts.Y, parts.Z, parts.W)
    );
