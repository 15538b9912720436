/*
 * Lists the references that match effects may leave empty, with places that are mostly the
 * triggers the effects answer to. Excuse.Covers accepts types derived from the named component as
 * well, so an entry for a base class reaches its subclasses. The same trigger may stand under
 * several components, and each entry keeps its own record of what it was needed for.
 */
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>The references that may be left empty, and why: a file for each feature.</summary>
static partial class Excuses
{
    /// <summary>
    /// Fields and places are matched independently: the first entry allows any of its four fields
    /// in any of its seven triggers. Idle checks names, not pairs, so it falls silent once each of
    /// those eleven names has been used at least once. A trigger is compared whole, so "Transform"
    /// or "Reveal" does not take in a longer name that begins with it; a new effect needs its own
    /// name in the list.
    /// </summary>
    public static readonly Excuse[] Effects =
    [
        Excuse
            .For<VfxActiveAbilityContainer>(
                "Each line has its own opening and ending.",
                "beforeVfx",
                "afterVfx",
                "onBeforeStartAudio",
                "onAfterStartAudio"
            )
            .In("BackUp", "Buff", "MarkCardForDeath", "Nerf", "Steal", "SummonToken", "Terror"),
        Excuse
            .For<VfxCard>("A card that is only watched goes nowhere.", "initialTransform", "targetTransform")
            .In("Dragging", "HasSeducedFlag", "PlacedAndPending", "StatsProtected", "TriggerFailed", "TriggerSuccess"),
        Excuse
            .For<VfxCardDragging>(
                "The board lights the slots that a card may go to, and over one of them what the card would do there.",
                "multiVfxValidPlacementSlot",
                "multiVfxValidPlacementSlotsContainer",
                "multiVfxSlot",
                "multiVfxSlotsContainer",
                "multiVfxCharacter",
                "multiVfxCharactersContainer"
            )
            .In("Dragging"),
        Excuse.For<VfxChannellingContainer>("A lasting ability shows only its links.", "singleVfx").In("Channelling"),
        Excuse
            .For<VfxConflictResult>("The timeline marks the winner and the losers.", "winningVFX")
            .In("ConflictResult"),
        Excuse.For<ConflictResultVfxCardController>("A tie has no winner.", "winningCard").In("ConflictResult"),
        Excuse
            .For<VfxGameAction>("The card's handler marks its target.", "moveToTargetTransform")
            .In(
                "Defeat",
                "Destroy",
                "MoveFromAbility",
                "ReturnToHand",
                "Reveal",
                "SeduceAndMoveCard",
                "StatsProtected",
                "SummonToken",
                "Transform",
                "TriggerFailed",
                "TriggerSuccess"
            ),
    ];
}
