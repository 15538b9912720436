using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Effects =
    [
        Excuse.For<VfxActiveAbilityContainer>(
            "Each line has its own opening and ending.",
            "beforeVfx",
            "afterVfx",
            "onBeforeStartAudio",
            "onAfterStartAudio"
        ),
        Excuse.For<VfxCard>("A card that is only watched goes nowhere.", "initialTransform", "targetTransform"),
        Excuse.For<VfxCardDragging>(
            "The board lights the slots that a card may go to.",
            "multiVfxValidPlacementSlot",
            "multiVfxValidPlacementSlotsContainer"
        ),
        Excuse.For<VfxChannellingContainer>("A lasting ability shows only its links.", "singleVfx"),
        Excuse.For<VfxConflictResult>("The timeline marks the winner and the losers.", "winningVFX"),
        Excuse.For<ConflictResultVfxCardController>("A tie has no winner.", "winningCard"),
        Excuse.For<VfxGameAction>("The card's handler marks its target.", "moveToTargetTransform"),
    ];
}
