/*
 * Supplies the steps that the base class calls: SetState starts from GetValue, and a run writes
 * the result of Lerp through SetValue.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>Moves the rectangle between named anchored positions.</summary>
public sealed class TweenRectPositionDictionary : TypedDictionaryTween<Vector2>
{
    protected override void SetValue(Vector2 value) => RectTransform.AnchoredPosition = value;

    protected override Vector2 GetValue() => RectTransform.AnchoredPosition;

    protected override Vector2 Lerp(Vector2 a, Vector2 b, float t) => Maths.Lerp(a, b, t);
}
