/*
 * Pairs each trigger type with the templates that play for it, and builds the object under which a
 * match's effects live. Both Stage overloads hand the same Assigned table to the installer. The
 * one that takes a camera also makes a second camera, which takes over one layer from the first,
 * and gives each cover a component that switches this second camera off while the cover is
 * enabled.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Which effect plays for what. The ids are those that the server gives its abilities.</summary>
public static class MatchEffects
{
    /// <summary>What is on this object layer is drawn over the interface.</summary>
    public const int OverlayLayer = 17;

    /// <summary>
    /// The initializer runs once, so the templates and the colours and icons passed to them are
    /// shared by every stage. SummonToken and Buff add entries under string ids beside their
    /// fallback; the other triggers have the fallback alone.
    /// </summary>
    public static AssignedMatchVfxData Assigned { get; } =
        new()
        {
            [VFXTriggerTypes.Invalid] = Only(Template.From(() => new SceneObject("Blank").Add<VfxBlank>())),
            [VFXTriggerTypes.Reveal] = Only(CardEffects.Reveal),
            [VFXTriggerTypes.ReturnToHand] = Only(CardEffects.Journey(Palette.Tide)),
            [VFXTriggerTypes.SeduceAndMoveCard] = Only(CardEffects.Journey(Palette.Veil)),
            [VFXTriggerTypes.MoveFromAbility] = Only(CardEffects.Journey(Palette.Tide)),
            [VFXTriggerTypes.SummonToken] = new()
            {
                FallbackData = CardEffects.Summon,
                ["summon"] = CardEffects.SummonSeveral,
            },
            [VFXTriggerTypes.Transform] = Only(CardEffects.Transformation),
            [VFXTriggerTypes.Destroy] = Only(CardEffects.Destruction),
            [VFXTriggerTypes.Defeat] = Only(CardEffects.Defeat),
            [VFXTriggerTypes.ConflictResult] = Only(ConflictEffects.Result),
            [VFXTriggerTypes.Buff] = new()
            {
                FallbackData = AbilityEffects.Boon(Icons.Upgrade, Palette.Good),
                ["double"] = AbilityEffects.Boon(Icons.Sparkles, Palette.Lamp),
                ["guard"] = AbilityEffects.Boon(Icons.Shield, Palette.BrassLight),
                ["discount"] = AbilityEffects.Boon(Icons.Drop, Palette.Blood),
            },
            [VFXTriggerTypes.BackUp] = Only(AbilityEffects.Backing),
            [VFXTriggerTypes.Nerf] = Only(AbilityEffects.Bane(Icons.ArrowDown, Palette.Bad)),
            [VFXTriggerTypes.Terror] = Only(AbilityEffects.Bane(Icons.Eye, Palette.Ash)),
            [VFXTriggerTypes.MarkCardForDeath] = Only(AbilityEffects.Bane(Icons.Dagger, Palette.Blood)),
            [VFXTriggerTypes.Steal] = Only(AbilityEffects.Theft),
            [VFXTriggerTypes.TriggerSuccess] = Only(AbilityEffects.Triggered),
            [VFXTriggerTypes.TriggerFailed] = Only(AbilityEffects.Fizzled),
            [VFXTriggerTypes.StatsProtected] = Only(AbilityEffects.Protected),
            [VFXTriggerTypes.Channelling] = Only(LastingEffects.Channel),
            [VFXTriggerTypes.Dragging] = Only(LastingEffects.Drag),
            [VFXTriggerTypes.PlacedAndPending] = Only(LastingEffects.Pending),
            [VFXTriggerTypes.HasSeducedFlag] = Only(LastingEffects.Beguiled),
            [VFXTriggerTypes.BlockingPlacement] = Only(LastingEffects.Blocked),
            [VFXTriggerTypes.ScorePointsPrinceSlot] = Only(ScoreEffects.Gathering(ScoreEffects.PrincePoints)),
            [VFXTriggerTypes.ScorePointsAbilityCombo] = Only(ScoreEffects.Gathering(ScoreEffects.OtherPoints)),
            [VFXTriggerTypes.ScorePointsOtherSlot] = Only(ScoreEffects.Single(midRound: false)),
            [VFXTriggerTypes.ScorePointsAbilitySingle] = Only(ScoreEffects.Single(midRound: true)),
        };

    /// <summary>The object under which a match's effects live. It binds the effect service and the timeline queue.</summary>
    public static SceneObject Stage() => new("Effects", new MatchVfxInstaller(Assigned));

    /// <inheritdoc cref="Stage()"/>
    /// <param name="tableCamera">Sees the match.</param>
    /// <param name="covers">What no effect is to be seen over while it is shown.</param>
    public static SceneObject Stage(Camera tableCamera, params IEnumerable<SceneObject> covers)
    {
        // Comes first because the covers and the installer both need the finished camera.
        var overlay = OverlayCamera(tableCamera);
        // Without covers the loop does nothing, and the overlay stays as it was made.
        foreach (var cover in covers)
            cover.With(new CoversEffects(overlay));
        return new("Effects", new MatchVfxInstaller(Assigned, overlay));
    }

    /// <summary>Takes the overlay layer from the table's camera, and sees it from the same place.</summary>
    static Camera OverlayCamera(Camera tableCamera)
    {
        // The shift sets bit 17 alone, so this camera draws that layer and nothing else.
        var camera = new Camera { IsOverlay = true, CullingMask = 1 << OverlayLayer };
        // Clears just that bit and leaves the table camera's other layers as they were. Otherwise
        // both cameras would draw the same objects. This changes the camera that the caller passed
        // in.
        tableCamera.CullingMask &= ~camera.CullingMask;
        // As a child of the table's camera, the overlay moves along with it.
        tableCamera.WithChildren(
            new SceneObject(
                "Effect overlay camera",
                camera,
                new CopyCamera { otherCamera = tableCamera },
                new AddOverlayCamera { priority = 1 }
            ).Hidden()
        );
        return camera;
    }

    /// <summary>
    /// Sits on the cover itself, so that the cover's own enabling and disabling drive the overlay,
    /// and whoever shows a cover need not know about effects.
    /// </summary>
    sealed class CoversEffects(Camera overlay) : Component
    {
        /// <summary>
        /// Only the camera is switched, not the effects. As the table's camera has given up the
        /// layer, neither of the two then draws what is on it.
        /// </summary>
        protected override void OnEnabled() => overlay.Enabled = false;

        protected override void OnDisabled() => overlay.Enabled = true;
    }

    /// <summary>
    /// Taking the interface lets templates for different views share one table, as long as each
    /// view derives from BaseMatchVfx.
    /// </summary>
    static MatchVfxMapping Only(ITemplate<BaseMatchVfx> effect) => new() { FallbackData = effect };
}
