/*
 * Sets up the bolts of light for abilities: how each kind of effect looks and sounds, which mesh
 * flares up on its target, and the templates for the line and the flare. Builder gathers all of
 * these into one view model, which is what a scene adds to its board.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The lines that an ability draws from the card that acts to the cards it affects.</summary>
public static class BoardLines
{
    /// <summary>
    /// Nerf, Steal and Terror share a sound and differ only in colour.
    /// </summary>
    public static LineEffectTypeToLineEffectDefinitionMapping Definitions { get; } =
        new()
        {
            [LineEffectType.Buff] = Bolt(Palette.Good, Sounds.Buff),
            [LineEffectType.Nerf] = Bolt(Palette.Ember, Sounds.Nerf),
            [LineEffectType.Steal] = Bolt(Palette.Veil, Sounds.Nerf),
            [LineEffectType.Terror] = Bolt(Palette.Blood, Sounds.Nerf),
            [LineEffectType.BackUp] = Bolt(Palette.Lamp, Sounds.Buff),
        };

    public static LineEffectTargetToMeshMapping Targets { get; } =
        new() { [LineEffectTarget.Card] = MatchCards.BoardSheet, [LineEffectTarget.Player] = Mesh.Ground(10, 10) };

    static Template<LineEffectViewModel> Line =>
        new(view => Node("Line", view.lineRenderer = Node(new LineRenderer()).Hidden()));

    /// <summary>
    /// Made without a mesh or material, as these depend on the target and the effect.
    /// </summary>
    static Template<LineEffectOverlayViewModel> Flare =>
        new(view =>
        {
            // Counted from the same start, the flare begins halfway through the bolt's 0.5 seconds
            // and ends at 0.65. Its material fades in and out again by a sine, so it is invisible
            // at both ends of the curve.
            view.affectMaterialCurve = new(0.4f, Curves.Type.Linear) { Delay = 0.25f };
            return view.meshRenderer = Drawn(null, null);
        });

    public static LineEffectBuilderViewModel Builder() =>
        Node(
                new LineEffectBuilderViewModel
                {
                    lineTemplate = Line,
                    overlay = Flare,
                    LineEffectTypeToLineEffectDefinitionMapping = Definitions,
                    LineEffectTargetToMeshMapping = Targets,
                }
            )
            .Also(builder => builder.container = builder.Transform)
            .InStratum(Strata.Abilities);

    /// <summary>
    /// The line bows sideways like 4t(1 - t): nothing at either card and the full 2.4 midway, hence
    /// the slopes of 4 and -4.
    /// </summary>
    static LineEffectDefinition Bolt(Colour colour, SoundEvent sound) =>
        new()
        {
            LineResolution = 20,
            LineShape = new([new(0, 0, OutSlope: 4), new(0.5f, 1), new(1, 0, InSlope: -4)]),
            MaxOffset = 2.4f,
            LineMaxWidth = 0.9f,
            AnimationCurve = new(0.5f, Curves.Type.Linear),
            LineMaterial = BoardMaterials.Bolt(colour.Lighter(0.25f)),
            FollowEffect = Template.From(() => Decal(Shapes.Sparkle, colour.Lighter(0.6f), 2)),
            TargetEffectMaterial = BoardMaterials.Flaring(CardPictures.Silhouette, colour.WithAlpha(0.6f)),
            AudioEvent = sound,
        };
}
