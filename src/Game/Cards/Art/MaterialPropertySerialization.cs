/*
 * Holds one named material input as a tagged value: Type says which of the four value members
 * counts. The constructors that take a value set Type to match, but assigning a value member later
 * does not, so a caller must then set Type too. Equals compares the selected value alone, and
 * RemoveUnusedProperties rebuilds the struct so that the others return to their defaults.
 */
using MessagePack;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Which value of a <see cref="MaterialPropertySerialization"/> applies.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), MaterialPropertyType.None)]
public enum MaterialPropertyType
{
    /// <summary>
    /// The name-only constructor leaves this type. It selects no value, so RemoveUnusedProperties
    /// throws on it, and so does Equals when both sides have it and share a name.
    /// </summary>
    None,
    Color,
    Vector,
    Float,
    Texture,
}

/// <summary>One input of an art layer's material.</summary>
[MessagePackObject]
public struct MaterialPropertySerialization : IEquatable<MaterialPropertySerialization>
{
    /// <summary>
    /// The square of a distance of about 0.00001, so that AreClose needs no square root.
    /// </summary>
    const float SquaredTolerance = 9.9999994e-11f;

    /// <summary>
    /// MessagePack creates the struct through this constructor and then sets the remaining keyed
    /// members.
    /// </summary>
    [SerializationConstructor]
    public MaterialPropertySerialization(string? name) => Name = name;

    public MaterialPropertySerialization(string? name, Colour colour)
        : this(name) => (Type, ColorValue) = (MaterialPropertyType.Color, colour);

    public MaterialPropertySerialization(string? name, Vector4 vector)
        : this(name) => (Type, VectorValue) = (MaterialPropertyType.Vector, vector);

    public MaterialPropertySerialization(string? name, float value)
        : this(name) => (Type, FloatValue) = (MaterialPropertyType.Float, value);

    public MaterialPropertySerialization(string? name, IAssetPath? texture)
        : this(name) => (Type, TexturePath) = (MaterialPropertyType.Texture, texture);

    [Key(0)]
    public string? Name { get; set; }

    [Key(1)]
    public MaterialPropertyType Type { get; set; }

    [MessagePackFormatter(typeof(ColourFormatter))]
    [JsonConverter(typeof(ColorConv))]
    [Key(2)]
    public Colour ColorValue { get; set; }

    [MessagePackFormatter(typeof(Vector4Formatter))]
    [JsonConverter(typeof(Vec4Conv))]
    [Key(3)]
    public Vector4 VectorValue { get; set; }

    [Key(4)]
    public float FloatValue { get; set; }

    [MessagePackFormatter(typeof(AssetPathFormatter))]
    [JsonConverter(typeof(AssetPathConv))]
    [Key(5)]
    public IAssetPath? TexturePath { get; set; }

    public static bool operator ==(MaterialPropertySerialization left, MaterialPropertySerialization right) =>
        left.Equals(right);

    public static bool operator !=(MaterialPropertySerialization left, MaterialPropertySerialization right) =>
        !left.Equals(right);

    /// <summary>
    /// A struct copy would share the path object, so it is cloned as well; a null path stays null.
    /// </summary>
    public readonly MaterialPropertySerialization Clone() =>
        this with
        {
            TexturePath = (IAssetPath?)TexturePath?.Clone(),
        };

    /// <summary>Resets every value but the one that <see cref="Type"/> selects.</summary>
    public void RemoveUnusedProperties() =>
        this = Type switch
        {
            MaterialPropertyType.Color => new(Name, ColorValue),
            MaterialPropertyType.Vector => new(Name, VectorValue),
            MaterialPropertyType.Float => new(Name, FloatValue),
            MaterialPropertyType.Texture => new(Name, TexturePath),
            _ => throw UnhandledType(),
        };

    /// <summary>
    /// Type and name are tested first, so inputs of different types are unequal without reaching
    /// the switch. Floats must match exactly, while colours and vectors have a tolerance; two
    /// missing textures are equal.
    /// </summary>
    public readonly bool Equals(MaterialPropertySerialization other) =>
        Type == other.Type
        && Name == other.Name
        && Type switch
        {
            MaterialPropertyType.Color => AreClose(ColorValue.ToVector4(), other.ColorValue.ToVector4()),
            MaterialPropertyType.Vector => AreClose(VectorValue, other.VectorValue),
            MaterialPropertyType.Float => FloatValue == other.FloatValue,
            MaterialPropertyType.Texture => TexturePath?.Equals(other.TexturePath) ?? other.TexturePath is null,
            _ => throw UnhandledType(),
        };

    public override readonly bool Equals(object? obj) => obj is MaterialPropertySerialization other && Equals(other);

    /// <summary>
    /// Values stay out of the hash, since two colours within the tolerance are equal yet would hash
    /// differently.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(Name, Type);

    /// <summary>
    /// Closeness does not carry over: in one component, 0 is close to 0.000006 and that to
    /// 0.000012, but 0 is not close to 0.000012.
    /// </summary>
    static bool AreClose(Vector4 left, Vector4 right) => Vector4.DistanceSquared(left, right) < SquaredTolerance;

    readonly NotImplementedException UnhandledType() => new($"Unhandled comparison type {Type} for property {Name}");
}
