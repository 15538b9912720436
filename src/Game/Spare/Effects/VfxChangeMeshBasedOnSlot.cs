/*
 * Looks up the slot's display ID in the mapping and applies the entry found to the renderer.
 * Without a mapping or a matching entry the chain ends and the renderer keeps what it has.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Gives a renderer the mesh and material that suit the slot.</summary>
public sealed class VfxChangeMeshBasedOnSlot : BaseSlotHandler
{
    public IdToMeshVisualPropertiesMapping? slotDisplayIDToMeshProperties;
    public MeshRenderer? meshRenderer;

    protected override void Apply(CardSlotViewModel slot) =>
        slotDisplayIDToMeshProperties?.GetDataForId(slot.Model?.DisplayID)?.ApplyTo(meshRenderer);
}
