/*
 * Puts a glowing mesh on whatever an ability line ends on. The model's target chooses the mesh and
 * its type chooses the material, while a transition eases the material's "_Factor" at the model's
 * speed.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The glow on the target of an ability line.</summary>
public sealed record LineEffectOverlayModel(LineEffectType Type, LineEffectTarget Target, float Speed);

/// <summary>Lights up the target of an ability line.</summary>
public sealed class LineEffectOverlayViewModel : AnimatedViewModel<LineEffectOverlayModel>
{
    public MeshRenderer? meshRenderer;
    public LineEffectTargetToMeshMapping? targetMapping;
    public LineEffectTypeToLineEffectDefinitionMapping? typeMapping;
    public EasingUtils.CurveParams affectMaterialCurve = new();

    protected override async Task Transition(LineEffectOverlayModel newModel)
    {
        Model = newModel;
        // Without a renderer the transition ends at once. The clamp holds "_Factor" within 0 to 1
        // where the curve overshoots, so 1.2 is written as 1.
        if (meshRenderer is { } glow)
            await EasingUtils.Ease(
                affectMaterialCurve.WithMultipliedSpeed(newModel.Speed),
                t => glow.Override("_Factor", Maths.Clamp01(t)),
                DestroyToken
            );
    }

    protected override void OnModelChanged(LineEffectOverlayModel model)
    {
        // Without this mapping the mesh stays as it was, whereas a missing type mapping or
        // definition sets the material to null.
        if (targetMapping is not null)
            meshRenderer?.Mesh = targetMapping.GetDataForId(model.Target);
        meshRenderer?.SharedMaterial = typeMapping?.GetDataForId(model.Type)?.TargetEffectMaterial;
    }
}
