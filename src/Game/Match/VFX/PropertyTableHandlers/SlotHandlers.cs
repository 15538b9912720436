/*
 * Prepares an object of an effect from one numbered slot of the play. The sealed Apply(table)
 * finds the slot by slotProperty and index and passes it to the subclass's Apply(slot). The mesh
 * handler looks up the slot's display id in its mapping and puts the mesh chosen by meshType on
 * the renderer.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>A handler that acts on one of the play's slots, if that slot is shown.</summary>
public abstract class BaseSlotHandler : IndexedPropertyTableHandler
{
    public SlotProperty slotProperty = SlotProperty.EndSlot;

    protected sealed override void Apply(IReferenceTable table)
    {
        // A missing reference, one of another type and a hidden slot all end here without a log,
        // and the object keeps what it had.
        if (table.GetSlot(slotProperty, index) is { SceneObject.ActiveInHierarchy: true } slot)
            Apply(slot);
    }

    protected abstract void Apply(CardSlotViewModel slot);
}

/// <summary>Gives a renderer one of the slot's own meshes.</summary>
public sealed class VfxUseSlotMeshListMapping : BaseSlotHandler
{
    public SlotIdToSlotMeshListMapping? slotDisplayIDToMeshListMapping;
    public MeshRenderer? meshRenderer;
    public MeshType meshType;

    public enum MeshType
    {
        FtueSlotHighlight,
        SlotHighlight,
        SlotCollision,
        OwnershipOverlay,
        FtueCardHighlight,
    }

    protected override void Apply(CardSlotViewModel slot)
    {
        if (meshRenderer is null)
        {
            GameLogger.Error("meshFilter is not assigned!", this);
            return;
        }

        var meshes = slotDisplayIDToMeshListMapping?.GetDataForId(slot.Model?.DisplayID);
        // Without mapping data meshes is null, so a named type clears the renderer's mesh; a value
        // outside the enum leaves it as it is.
        meshRenderer.Mesh = meshType switch
        {
            MeshType.FtueSlotHighlight => meshes?.FtueSlotHighlight,
            MeshType.SlotHighlight => meshes?.SlotHighlight,
            MeshType.SlotCollision => meshes?.SlotCollision,
            MeshType.OwnershipOverlay => meshes?.OwnershipOverlay,
            MeshType.FtueCardHighlight => meshes?.FtueCardHighlight,
            _ => meshRenderer.Mesh,
        };
    }
}
