namespace Games.Quillmoor.Engine.UI;

/// <summary>A component whose presence and settings affect layout, and which asks for a rebuild when they change.</summary>
public abstract class LayoutComponent : Component
{
    protected void MarkDirty()
    {
        if (IsActiveAndEnabled)
            Layout.MarkDirty(Transform as RectTransform);
    }

    protected void SetAndMarkDirty<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        MarkDirty();
    }

    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => Layout.MarkDirty(Transform as RectTransform);

    protected override void OnParentChanged() => MarkDirty();
}
