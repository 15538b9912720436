/*
 * Keeps a resting position, rotation and scale for a transform and writes them combined with the
 * entries' offsets on each update. A source obtains its entry through Get and sets or tweens its
 * channels; Apply then folds the entries together, adding positions and multiplying rotations and
 * scales. While a channel has an offset, its resting value stays fixed and outside writes are
 * overwritten; while it has none, the resting value follows the transform. Disposing an entry
 * removes it and applies the rest at once.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>
/// Combines the offsets that several sources keep on one transform. Other code may move the transform freely
/// on any channel that no entry uses.
/// </summary>
public sealed class IncrementalTransform : Component
{
    /// <summary>
    /// Order matters, since turns multiply in the order in which their entries were added.
    /// </summary>
    readonly OrderedDictionary<(Component Source, string Id), Entry> entries = [];
    Vector3 originalPosition;
    Quaternion originalRotation;
    Vector3 originalScale;
    Graphic? graphic;

    public static Entry Get(Transform target, Component source, string id) =>
        target.GetOrAdd<IncrementalTransform>().GetEntry(source, id);

    /// <summary>The source's entry under an id. It is disposed with the source.</summary>
    public Entry GetEntry(Component source, string id)
    {
        var key = (source, id);
        if (entries.TryGetValue(key, out var existing))
            return existing;

        // Updates skip an empty set, so the resting values may be stale and are taken afresh
        // before the first entry.
        if (entries.Count == 0)
            (originalPosition, originalRotation, originalScale) = (
                Transform.LocalPosition,
                Transform.LocalRotation,
                Transform.LocalScale
            );
        var entry = entries[key] = new(Transform, () => Remove(key));
        return entry.AddTo(source);
    }

    protected override void OnCreated() => graphic = this.GetComponent<Graphic>();

    protected override void OnUpdate()
    {
        if (entries.Count > 0)
            Apply(leaving: null);
    }

    /// <summary>
    /// Reached through the entry's Dispose. Nothing is written once this component is destroyed.
    /// </summary>
    void Remove((Component, string) key)
    {
        if (entries.Remove(key, out var entry) && !IsDestroyed)
            Apply(entry);
    }

    // The channels of an entry that is leaving are written once more, so that its offsets vanish at once.
    void Apply(Entry? leaving)
    {
        // A neutral start makes the channel count as used even when no remaining entry sets it.
        // With a resting scale of 2, an entry at 0.9 leaving and another at 0.5 staying, the scale
        // becomes 2 * 1 * 0.5 = 1.
        Vector3? position = leaving?.LocalPosition is null ? null : Vector3.Zero;
        Quaternion? rotation = leaving?.LocalRotation is null ? null : Quaternion.Identity;
        Vector3? scale = leaving?.LocalScale is null ? null : Vector3.One;
        foreach (var (_, entry) in entries)
        {
            // Arithmetic with null gives null, so each line takes the combination if both sides
            // are set, otherwise whichever one is, and stays null if neither is.
            position = position + entry.LocalPosition ?? position ?? entry.LocalPosition;
            rotation = rotation * entry.LocalRotation ?? rotation ?? entry.LocalRotation;
            scale = scale * entry.LocalScale ?? scale ?? entry.LocalScale;
        }

        if (position is { } offset)
            Transform.LocalPosition = originalPosition + offset;
        else
            originalPosition = Transform.LocalPosition;

        if (rotation is { } turn)
            Transform.LocalRotation = originalRotation * turn;
        else
            originalRotation = Transform.LocalRotation;

        if (scale is { } factor)
        {
            Transform.LocalScale = originalScale * factor;
            graphic?.RestingScale = originalScale;
        }
        else
            originalScale = Transform.LocalScale;
    }

    /// <summary>One source's offsets; an absent one contributes nothing.</summary>
    public sealed class Entry(Transform target, Action onDispose) : IDisposable
    {
        /// <summary>
        /// Exchanged for null on disposal, so that the removal runs once; a second run could remove
        /// a newer entry under the same key.
        /// </summary>
        Action? pendingDisposal = onDispose;

        public Vector3? LocalPosition { get; set; }
        public Quaternion? LocalRotation { get; set; }
        public Vector3? LocalScale { get; set; }

        /// <summary>
        /// The end value is an offset from the resting position, not a local position, and the move
        /// starts from the present offset.
        /// </summary>
        public ValueTween<Vector3> DOMove(Vector3 endValue, float duration, bool snapping = false) =>
            To(
                () => LocalPosition ?? Vector3.Zero,
                value => LocalPosition = snapping ? Vector3.Round(value) : value,
                endValue,
                duration
            );

        public ValueTween<Quaternion> DORotateQuaternion(Quaternion endValue, float duration) =>
            To(() => LocalRotation ?? Quaternion.Identity, value => LocalRotation = value, endValue, duration);

        public ValueTween<Vector3> DOScale(Vector3 endValue, float duration) =>
            To(() => LocalScale ?? Vector3.One, value => LocalScale = value, endValue, duration);

        public ValueTween<Vector3> DOScale(float endValue, float duration) => DOScale(new Vector3(endValue), duration);

        public void Dispose() => Interlocked.Exchange(ref pendingDisposal, null)?.Invoke();

        ValueTween<T> To<T>(Func<T> get, Action<T> set, T end, float duration)
            where T : struct => Tween.To(get, set, end, duration).WithTarget(target);
    }
}
