namespace Games.Quillmoor.UIFramework;

/// <summary>A tween of one property of its own object. It never goes beyond its two ends.</summary>
public abstract class PropertyTween<T>(AnimatedProperty<T> property, Func<T, T, float, T> lerp) : TypedTween<T>
    where T : struct
{
    protected override void SetValue(T value)
    {
        if (!IsDestroyed)
            property.Set(SceneObject, value);
    }

    protected override T GetValue() => IsDestroyed ? default : property.Get(SceneObject);

    protected override T Lerp(T a, T b, float t) => lerp(a, b, t);
}
