namespace Games.Quillmoor.Engine.Animation;

/// <summary>A value of a scene object that can be animated. Its methods begin a <see cref="Channel{T}"/>.</summary>
public sealed record AnimatedProperty<T>(Func<SceneObject, T> Get, Action<SceneObject, T> Set)
    where T : struct
{
    public Channel<T> Of(ISceneNode target) => new Channel<T>(this).Of(target);

    public Channel<T> Of(string descendant) => new Channel<T>(this).Of(descendant);

    public Channel<T> From(T value) => new Channel<T>(this).From(value);

    public Channel<T> To(T value, float seconds, Ease? ease = null) => new Channel<T>(this).To(value, seconds, ease);
}

/// <summary>The properties that tweens, clips and timelines animate.</summary>
public static partial class Animate
{
    public static AnimatedProperty<bool> Active { get; } = new(o => o.ActiveSelf, (o, value) => o.SetActive(value));

    public static AnimatedProperty<Vector3> Position { get; } =
        new(o => o.Transform.Position, (o, value) => o.Transform.Position = value);

    public static AnimatedProperty<Vector3> LocalPosition { get; } =
        new(o => o.Transform.LocalPosition, (o, value) => o.Transform.LocalPosition = value);

    public static AnimatedProperty<Quaternion> Rotation { get; } =
        new(o => o.Transform.Rotation, (o, value) => o.Transform.Rotation = value);

    /// <summary>Local Euler angles in degrees.</summary>
    public static AnimatedProperty<Vector3> Angles { get; } =
        new(o => o.Transform.LocalEulerAngles, (o, value) => o.Transform.LocalEulerAngles = value);

    /// <summary>The local turn about z in degrees, anticlockwise on a canvas.</summary>
    public static AnimatedProperty<float> Spin { get; } = AxisOf(Angles, 2);

    public static AnimatedProperty<Vector3> LocalScale { get; } =
        new(o => o.Transform.LocalScale, (o, value) => o.Transform.LocalScale = value);

    /// <summary>The same local scale on every axis.</summary>
    public static AnimatedProperty<float> Scale { get; } =
        new(o => o.Transform.LocalScale.X, (o, value) => o.Transform.LocalScale = new Vector3(value));

    public static AnimatedProperty<float> ScaleX { get; } = AxisOf(LocalScale, 0);
    public static AnimatedProperty<float> ScaleY { get; } = AxisOf(LocalScale, 1);

    public static AnimatedProperty<Vector2> AnchoredPosition { get; } =
        Property<RectTransform, Vector2>(rect => rect.AnchoredPosition, (rect, value) => rect.AnchoredPosition = value);

    public static AnimatedProperty<Vector2> SizeDelta { get; } =
        Property<RectTransform, Vector2>(rect => rect.SizeDelta, (rect, value) => rect.SizeDelta = value);

    public static AnimatedProperty<Vector2> AnchorMin { get; } =
        Property<RectTransform, Vector2>(rect => rect.AnchorMin, (rect, value) => rect.AnchorMin = value);

    public static AnimatedProperty<Vector2> AnchorMax { get; } =
        Property<RectTransform, Vector2>(rect => rect.AnchorMax, (rect, value) => rect.AnchorMax = value);

    /// <summary>The anchored x of a rectangle, or the local x of any other object.</summary>
    public static AnimatedProperty<float> X { get; } = Offset(0);

    /// <summary>The anchored y of a rectangle, or the local y of any other object.</summary>
    public static AnimatedProperty<float> Y { get; } = Offset(1);

    /// <summary>A value of a component; an object without that component is left alone.</summary>
    public static AnimatedProperty<T> Property<TComponent, T>(Func<TComponent, T> get, Action<TComponent, T> set)
        where TComponent : class
        where T : struct =>
        new(
            o => o.GetComponent<TComponent>() is { } component ? get(component) : default,
            (o, value) =>
            {
                if (o.GetComponent<TComponent>() is { } component)
                    set(component, value);
            }
        );

    /// <summary>A number that starts at 0 and is handed to a callback.</summary>
    public static AnimatedProperty<float> Value(Action<float> set) => new(_ => 0, (_, value) => set(value));

    static AnimatedProperty<float> AxisOf(AnimatedProperty<Vector3> vector, int axis) =>
        new(o => vector.Get(o)[axis], (o, value) => vector.Set(o, vector.Get(o).WithElement(axis, value)));

    static AnimatedProperty<float> Offset(int axis)
    {
        var local = AxisOf(LocalPosition, axis);
        return new(
            o => o.Transform is RectTransform rect ? rect.AnchoredPosition[axis] : local.Get(o),
            (o, value) =>
            {
                if (o.Transform is RectTransform rect)
                    rect.AnchoredPosition = rect.AnchoredPosition.WithElement(axis, value);
                else
                    local.Set(o, value);
            }
        );
    }
}
