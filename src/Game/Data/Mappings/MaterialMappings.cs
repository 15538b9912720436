using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A material by id, such as a clan's frame or an art layer's look.</summary>
public sealed class IdToMaterialMapping : BaseMapping<string, Material>;

/// <summary>A card's frame at each upgrade level.</summary>
public sealed class CardLevelToMaterialMapping : BaseMapping<int, Material>;

/// <summary>The style in which each card level is written.</summary>
public sealed class CardLevelToFontMaterialMapping : BaseMapping<int, FontStyle>;

/// <summary>The style of a rarity's label.</summary>
public sealed class CardRarityToMaterialMapping : BaseMapping<CardRarity, FontStyle>;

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

/// <summary>The lettering for an id, such as a clan's.</summary>
public sealed class IdToFontMaterialMapping : BaseMapping<string, FontStyle>;
