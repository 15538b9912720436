/*
 * Copies position, rotation and scale, each if switched on, from a transform in the play's table.
 * Apply finds the source and copies it once. With updateEveryFrame the copy is repeated in either
 * OnUpdate or OnLateUpdate, never both, until Dispose drops the source.
 */
using QuillmoorGames.Velk.Game.Utils;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Puts its object where one of the play's transforms is.</summary>
public sealed class VfxCopyTransform : IndexedPropertyTableHandler
{
    public bool updateEveryFrame;
    public bool useLateUpdate = true;
    public TransformProperty property;
    public bool usePosition = true;
    public bool useRotation = true;
    public bool useScale = true;

    Transform? source;

    /// <summary>Whether there is a transform to copy.</summary>
    public bool IsValid => source.Exists() && source.SceneObject.ActiveInHierarchy;

    public override void Dispose()
    {
        source = null;
        base.Dispose();
    }

    protected override void Apply(IReferenceTable table)
    {
        source = table.GetTransform(property, index);
        // An inactive source is logged as a failure just like a missing one; only the None
        // property, which names no source, stays silent.
        if (IsValid)
            Copy();
        else if (property != TransformProperty.None)
            GameLogger.Warning(
                $"({(this.GetComponentInParent<IPropertyTableSetter>() as Component)?.SceneObject.Name}) => Failed to get transform property {property.ToPropertyName(index)}",
                this
            );
    }

    protected override void OnUpdate()
    {
        if (updateEveryFrame && !useLateUpdate)
            Copy();
    }

    protected override void OnLateUpdate()
    {
        if (updateEveryFrame && useLateUpdate)
            Copy();
    }

    void Copy()
    {
        // Checked at each copy because the source can be hidden after Apply; the object then keeps
        // its last pose until the source is shown again.
        if (source is null || !IsValid)
            return;

        if (usePosition)
            Transform.Position = source.Position;
        if (useRotation)
            Transform.Rotation = source.Rotation;
        if (useScale)
            Transform.SetWorldScale(source.WorldScale);
    }
}
