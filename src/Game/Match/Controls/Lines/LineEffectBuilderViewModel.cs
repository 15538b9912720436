/*
 * DrawLineEffects starts a line for each pair and a glow for each target, and its task ends when
 * they have all finished. Lines are reused from the container's children and glows from
 * idleOverlays, and new ones are made only when none is free. Both mappings are handed over at
 * each use, so they should be set before drawing.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Draws the lines of an ability from the cards that act to those that it affects, and lights those up.</summary>
public sealed class LineEffectBuilderViewModel : Component
{
    public Transform container = null!;
    public ITemplate<LineEffectViewModel> lineTemplate = null!;
    public ITemplate<LineEffectOverlayViewModel> overlay = null!;

    readonly Queue<LineEffectOverlayViewModel> idleOverlays = new();

    public LineEffectTypeToLineEffectDefinitionMapping? LineEffectTypeToLineEffectDefinitionMapping { get; set; }
    public LineEffectTargetToMeshMapping? LineEffectTargetToMeshMapping { get; set; }

    /// <summary>Pairs sources with targets in order; the last of the shorter list serves for the rest of the longer.</summary>
    public Task DrawLineEffects(
        IReadOnlyList<Transform> sources,
        IReadOnlyList<Transform> targets,
        LineEffectType type,
        LineEffectTarget targetType,
        float speed
    )
    {
        // Without this check, At would ask an empty list for index -1.
        if (sources.Count == 0 || targets.Count == 0)
            return Task.CompletedTask;

        // One source and three targets give three lines from that source. Three sources and two
        // targets pair as 0-0, 1-1 and 2-1, with two glows.
        var lines = Enumerable
            .Range(0, Math.Max(sources.Count, targets.Count))
            .Select(i => DrawLine(new(At(sources, i), At(targets, i), type, speed)));
        var glows = targets.Select(target => TriggerTargetEffect(target, new(type, targetType, speed)));
        return Wait.All([.. lines, .. glows]);

        static Transform At(IReadOnlyList<Transform> ends, int index) => ends[Math.Min(index, ends.Count - 1)];
    }

    Task DrawLine(LineEffectModel model)
    {
        // Lines of one call start one after another, so a line must report IsPlaying as soon as
        // its transition begins, or the next pair would take it too.
        var line =
            container
                .Children.Select(child => child.GetComponent<LineEffectViewModel>())
                .FirstOrDefault(view => view is { IsPlaying: false })
            ?? lineTemplate.Instantiate(container);
        line.mapping = LineEffectTypeToLineEffectDefinitionMapping;
        line.SetActive(true);
        return line.TransitionToModel(model);
    }

    async Task TriggerTargetEffect(Transform target, LineEffectOverlayModel model)
    {
        var glow = idleOverlays.TryDequeue(out var idle) ? idle : overlay.Instantiate(this);
        // The pose is copied once, so the glow does not follow a target that moves.
        glow.Transform.SetPositionAndRotation(target.Position, target.Rotation);
        glow.typeMapping = LineEffectTypeToLineEffectDefinitionMapping;
        glow.targetMapping = LineEffectTargetToMeshMapping;
        glow.SetActive(true);
        await glow.TransitionToModel(model);
        glow.SetActive(false);
        // Queued only after it has played and been switched off, so a glow in use is not handed
        // out twice.
        idleOverlays.Enqueue(glow);
    }
}
