/*
 * Holds a colour as four floats and converts it to and from bytes and hex text. Hex wraps TryParse
 * and throws where that returns false. Arithmetic and LerpUnclamped do not clamp, so channels may
 * leave the range 0 to 1 on the way; ToArgb and ToHex bring them back through Byte, while
 * ToVector4 passes them on as they are.
 */
using System.Globalization;

namespace Games.Quillmoor.Engine.Mathematics;

/// <summary>An sRGB colour with straight alpha, each channel from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1f)
{
    public static readonly Colour Clear = new(0, 0, 0, 0);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Grey = new(0.5f, 0.5f, 0.5f);
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Red = new(1, 0, 0);
    public static readonly Colour Green = new(0, 1, 0);
    public static readonly Colour Blue = new(0, 0, 1);
    public static readonly Colour Yellow = new(1, 1, 0);

    /// <summary>The channels packed as 0xAARRGGBB.</summary>
    public uint ToArgb() => Byte(A) << 24 | Byte(R) << 16 | Byte(G) << 8 | Byte(B);

    public static Colour FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Colour Hex(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is not a colour.");

    /// <summary>Reads RGB, RGBA, RRGGBB or RRGGBBAA, with or without a leading '#'.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Colour colour)
    {
        // Every failure below returns this value, which equals Clear.
        colour = default;
        text = text.TrimStart('#');
        if (text.Length is not (3 or 4 or 6 or 8))
            return false;

        // Three or four digits mean one per channel, six or eight mean two.
        var width = text.Length > 4 ? 2 : 1;
        // Alpha starts opaque, for texts that give only three channels.
        Span<byte> channels = [0, 0, 0, 255];
        for (var i = 0; i < text.Length / width; i++)
        {
            if (!byte.TryParse(text.Slice(i * width, width), NumberStyles.AllowHexSpecifier, null, out var value))
                return false;
            // Times 17 repeats the digit: F is 15 and gives 255, 8 gives 136, which is 0x88.
            channels[i] = width == 2 ? value : (byte)(value * 17);
        }

        colour = FromBytes(channels[0], channels[1], channels[2], channels[3]);
        return true;
    }

    /// <summary>RRGGBBAA, without a leading '#'.</summary>
    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    public Vector4 ToVector4() => new(R, G, B, A);

    public static Colour Lerp(Colour from, Colour to, float t) => LerpUnclamped(from, to, Maths.Clamp01(t));

    public static Colour LerpUnclamped(Colour from, Colour to, float t) => from + (to - from) * t;

    public static Colour operator +(Colour a, Colour b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Colour operator -(Colour a, Colour b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Alpha is scaled along with the other channels.
    /// </summary>
    public static Colour operator *(Colour a, float by) => new(a.R * by, a.G * by, a.B * by, a.A * by);

    /// <summary>
    /// Adding a half before the cast rounds to the nearest: 0.5 gives 127.5, then 128.
    /// </summary>
    static uint Byte(float channel) => (uint)(Maths.Clamp01(channel) * 255f + 0.5f);
}
