using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>The mesh and materials that an effect takes on each slot, by the slot's display id.</summary>
public sealed class IdToMeshVisualPropertiesMapping : BaseMapping<string, MeshVisualProperties>;

/// <summary>A mesh with the materials to draw it in.</summary>
public sealed class MeshVisualProperties
{
    public Mesh? Mesh { get; init; }
    public Material[] Materials { get; init; } = [];

    /// <summary>Gives a renderer whichever of the two is set, and leaves the other as it is.</summary>
    public void ApplyTo(MeshRenderer? renderer)
    {
        if (!renderer.Exists())
            return;

        // The engine's meshes have a single material slot.
        if (Materials is [var first, ..])
            renderer.SharedMaterial = first;
        if (Mesh is not null)
            renderer.Mesh = Mesh;
    }
}

/// <summary>The icon of a kind of board slot.</summary>
public sealed class SlotTypeToSpriteMapping : BaseMapping<SlotType, Sprite>;
