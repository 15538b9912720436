/*
 * Animates a line between two transforms and hides it again when the animation ends. Transition
 * looks up the definition for the model's type and hands it to TriggerLine, which sets up the
 * renderer and runs the ease. PointAt moves an optional follower over the same points. The
 * transforms' positions are read once, so the line does not bend after them if they move during
 * the ease.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One line from an acting card to an affected one.</summary>
public sealed record LineEffectModel(
    Transform StartTransform,
    Transform EndTransform,
    LineEffectType LineEffectType,
    float Speed
);

/// <summary>Draws one ability line. Only a transition shows it.</summary>
public sealed class LineEffectViewModel : AnimatedViewModel<LineEffectModel>
{
    public LineEffectTypeToLineEffectDefinitionMapping? mapping;
    public LineRenderer? lineRenderer;

    public bool IsPlaying { get; private set; }

    protected override async Task Transition(LineEffectModel newModel)
    {
        // If the renderer or the definition is missing, nothing is drawn, but the model is still
        // stored.
        if (lineRenderer is not null && mapping?.GetDataForId(newModel.LineEffectType) is { } definition)
        {
            lineRenderer.SetActive(IsPlaying = true);
            await TriggerLine(lineRenderer, definition, newModel);
        }
        lineRenderer?.SetActive(IsPlaying = false);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(LineEffectModel model) { }

    static Vector3 PointAt(Vector3[] points, float progress)
    {
        var place = Math.Clamp(points.Length * progress, 0, points.Length - 1);
        // The whole part of place picks the point and the fraction blends towards the next: 2.25
        // lies a quarter of the way from points[2] to points[3].
        return Vector3.Lerp(points[(int)place], points[(int)MathF.Ceiling(place)], place % 1);
    }

    async Task TriggerLine(LineRenderer line, LineEffectDefinition definition, LineEffectModel model)
    {
        var points = definition.CreateLinePoints(model.StartTransform.Position, model.EndTransform.Position);
        line.SetPositions(points);
        line.WidthCurve = definition.LineWidth;
        line.WidthMultiplier = definition.LineMaxWidth;
        line.SharedMaterial = definition.LineMaterial;
        line.Gradient = definition.LineGradient;
        definition.AudioEvent?.Post(model.StartTransform);

        var follower = definition.FollowEffect?.Instantiate(this).SceneObject;
        await EasingUtils.Ease(
            definition.AnimationCurve.WithMultipliedSpeed(model.Speed),
            progress =>
            {
                // Runs against progress: at 0.25 the material gets 0.75.
                line.Override("_Factor", 1 - progress);
                follower?.Transform.Position = PointAt(points, progress);
            },
            DestroyToken
        );
        follower?.Destroy();
    }
}
