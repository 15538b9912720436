/*
 * Lets a dictionary-driven tween move a rectangle's anchored position by turning size-dependent
 * coordinates into plain ones at the moment they are written.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>Moves the rectangle between named anchored positions that may follow its size.</summary>
public sealed class TweenRectPositionFromValuesDictionary : TypedDictionaryTween<RectRelativeValueVector2>
{
    protected override void SetValue(RectRelativeValueVector2 value) =>
        RectTransform.AnchoredPosition = value.ToVector2(RectTransform);

    /// <summary>
    /// A position read back is held as fixed numbers and no longer follows the size.
    /// </summary>
    protected override RectRelativeValueVector2 GetValue() =>
        RectRelativeValueVector2.FromVector(RectTransform.AnchoredPosition);

    protected override RectRelativeValueVector2 Lerp(RectRelativeValueVector2 a, RectRelativeValueVector2 b, float t) =>
        RectRelativeValueVector2.Lerp(a, b, t, RectTransform);
}
