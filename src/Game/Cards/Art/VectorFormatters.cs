/*
 * Vector4Formatter holds the shared layout in its static Read and Write, and ColourFormatter goes
 * through them, so a change there alters how both vectors and colours are stored. Writing gives
 * four floats, while reading accepts an array of another length.
 */
using MessagePack;
using MessagePack.Formatters;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A vector as an array of floats; missing ones are zero and extra ones are skipped.</summary>
public sealed class Vector4Formatter : IMessagePackFormatter<Vector4>
{
    const int Components = 4;

    public static Vector4 Read(ref MessagePackReader reader)
    {
        var vector = Vector4.Zero;
        var count = reader.ReadArrayHeader();
        // The loop runs over the stored count, not over Components, so that the reader ends just
        // past the array even when it is longer.
        for (var i = 0; i < count; i++)
        {
            if (i < Components)
                vector[i] = reader.ReadSingle();
            else
                reader.Skip();
        }

        return vector;
    }

    public static void Write(ref MessagePackWriter writer, Vector4 vector)
    {
        writer.WriteArrayHeader(Components);
        for (var i = 0; i < Components; i++)
            writer.Write(vector[i]);
    }

    public Vector4 Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options) => Read(ref reader);

    public void Serialize(ref MessagePackWriter writer, Vector4 value, MessagePackSerializerOptions options) =>
        Write(ref writer, value);
}

/// <summary>A colour as the array [r, g, b, a].</summary>
public sealed class ColourFormatter : IMessagePackFormatter<Colour>
{
    public Colour Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        // An array of three, such as [1, 0, 0], gives an alpha of 0, because Read starts from a
        // zero vector.
        var vector = Vector4Formatter.Read(ref reader);
        return new(vector.X, vector.Y, vector.Z, vector.W);
    }

    public void Serialize(ref MessagePackWriter writer, Colour value, MessagePackSerializerOptions options) =>
        Vector4Formatter.Write(ref writer, value.ToVector4());
}
