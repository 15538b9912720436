namespace Games.Quillmoor.UIFramework;

/// <summary>Tweens the object's local Euler angles, each on its own and without wrapping.</summary>
public sealed class TweenLocalRotation() : PropertyTween<Vector3>(Animate.Angles, Maths.Lerp);

/// <summary>Tweens the rectangle's upper right anchor.</summary>
public sealed class TweenRectAnchorMax() : PropertyTween<Vector2>(Animate.AnchorMax, Maths.Lerp);

/// <summary>Tweens the rectangle's lower left anchor.</summary>
public sealed class TweenRectAnchorMin() : PropertyTween<Vector2>(Animate.AnchorMin, Maths.Lerp);

/// <summary>Tweens the rectangle's anchored position.</summary>
public sealed class TweenRectPosition() : PropertyTween<Vector2>(Animate.AnchoredPosition, Maths.Lerp);

/// <summary>Tweens the rectangle's size delta.</summary>
public sealed class TweenRectSize() : PropertyTween<Vector2>(Animate.SizeDelta, Maths.Lerp);

/// <summary>Tweens the anchored position between values that may follow the rectangle's size.</summary>
public sealed class TweenRectPositionFromValues : TypedTween<RectRelativeValueVector2>
{
    protected override void SetValue(RectRelativeValueVector2 value) =>
        RectTransform.AnchoredPosition = value.ToVector2(RectTransform);

    protected override RectRelativeValueVector2 GetValue() =>
        RectRelativeValueVector2.FromVector(RectTransform.AnchoredPosition);

    protected override RectRelativeValueVector2 Lerp(RectRelativeValueVector2 a, RectRelativeValueVector2 b, float t) =>
        RectRelativeValueVector2.Lerp(a, b, t, RectTransform);
}

/// <summary>Tweens the height of the rectangle's size delta, and has its layout follow.</summary>
public sealed class TweenRectHeight : TypedTween<float>
{
    protected override void SetValue(float value)
    {
        RectTransform.SizeDelta = RectTransform.SizeDelta with { Y = value };
        Layout.MarkDirty(RectTransform);
    }

    protected override float GetValue() => RectTransform.SizeDelta.Y;

    protected override float Lerp(float a, float b, float t) => Maths.Lerp(a, b, t);
}
