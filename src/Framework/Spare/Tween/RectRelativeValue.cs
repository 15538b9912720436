/*
 * Describes lengths and positions that are resolved against a rectangle only when asked for, so
 * the same value can give a new result after a resize.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>A length given as a plain number, or in terms of a rectangle's width or height.</summary>
public readonly record struct RectRelativeValue(
    RectRelativeValue.ValueType Type,
    bool Negative = false,
    float Offset = 0,
    float SpecificValue = 0
)
{
    public enum ValueType
    {
        Specific,
        Width,
        Height,
    }

    public static RectRelativeValue FromNumber(float number) => new(ValueType.Specific, SpecificValue: number);

    /// <summary>
    /// With Width, Negative and an Offset of 20, a rectangle 300 wide gives 20 - 300 = -280.
    /// Specific ignores both Offset and Negative.
    /// </summary>
    public float ToFloat(RectTransform rect) =>
        Type switch
        {
            ValueType.Specific => SpecificValue,
            ValueType.Width => Offset + Signed(rect.Rect.Width),
            ValueType.Height => Offset + Signed(rect.Rect.Height),
            _ => throw new ArgumentOutOfRangeException(nameof(Type)),
        };

    public static implicit operator RectRelativeValue(float number) => FromNumber(number);

    float Signed(float length) => Negative ? -length : length;
}

/// <summary>A position whose coordinates may depend on a rectangle's size.</summary>
public readonly record struct RectRelativeValueVector2(RectRelativeValue X, RectRelativeValue Y)
{
    public static RectRelativeValueVector2 FromVector(Vector2 vector) => new(vector.X, vector.Y);

    public Vector2 ToVector2(RectTransform rect) => new(X.ToFloat(rect), Y.ToFloat(rect));

    /// <summary>
    /// Both ends are resolved against the rectangle's size at the time of the call, then blended as
    /// plain numbers, which lets a Width end mix with a Specific one.
    /// </summary>
    internal static RectRelativeValueVector2 Lerp(
        RectRelativeValueVector2 a,
        RectRelativeValueVector2 b,
        float t,
        RectTransform rect
    ) => FromVector(Maths.Lerp(a.ToVector2(rect), b.ToVector2(rect), t));
}
