/*
 * Lists the scene-wired fields that the match table's components may leave empty: hands, slots,
 * cards, line effects and the backdrop. Excuse.All finds the array by reflecting over the static
 * fields of this class, so an entry takes effect just by standing in it. Excuse.Covers then
 * matches a component by type, field name and place, and notes what it used. Names left unused
 * come out of Excuse.Idle, so an entry has to shrink when a field gets wired or a place goes.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// Each entry carries a single reason, so one component has several entries when its fields are
    /// empty for different causes or in different places. Take a HandCardsContainerViewModel under
    /// an object named "OpponentHand" with dragTarget empty: the type fits, the field is listed,
    /// and the walk up the parents finds that name, so the first entry covers it and marks
    /// "dragTarget" and "OpponentHand" as needed. With no such parent or place, the same empty
    /// field is not covered here.
    /// </summary>
    public static readonly Excuse[] Board =
    [
        Excuse
            .For<HandCardsContainerViewModel>(
                "Nothing is dropped on the opponent's hand, and only the player's is asked for stand-ins.",
                "dragTarget",
                "dragTargetCollider",
                "dummyCardObject",
                "handAreaCollider",
                "mulliganBackdrop",
                "mulliganHint",
                "dummyOpponentCards",
                "offscreenDummyCards"
            )
            .In("OpponentHand"),
        Excuse
            .For<HandCardsContainerViewModel>(
                "The player's cards are held above the table, and lie in no tray.",
                "tray"
            )
            .In("Match"),
        Excuse
            .For<HandCardsContainerViewModel>(
                "The opponent's hand keeps its width in every window.",
                "playerHandCardsPositioner"
            )
            .In("OpponentHand"),
        Excuse
            .For<MatchBackgroundMeshViewModel>(
                "The location's picture is drawn once, flat behind the table.",
                "imageLayers"
            )
            .In("Match"),
        Excuse
            .For<BoardSlotViewModel>(
                "Lines also come and go as cards are turned over, which is no news; the cards tell of their support.",
                "onOtherLineBreakAudio",
                "onOtherLineCreateAudio"
            )
            .In("Match", "TraitTest"),
        Excuse
            .For<BoardCardViewModel>(
                "A card turned face down would sound as if it lost its support.",
                "supportLostAudio"
            )
            .In("Match", "TraitTest"),
        Excuse
            .For<BoardCardViewModel>(
                "The blow is heard when it falls, which its effect knows.",
                "deathAudio",
                "replacedAudio"
            )
            .In("Match", "TraitTest"),
        Excuse.For<EnvironmentCentre>("It stands on the Prince's seat.", "meshRenderer").In("Match"),
        Excuse
            .For<LineEffectViewModel>("The builder hands its table over.", "mapping")
            .In("LineEffectTest", "Match", "TraitTest"),
        Excuse
            .For<LineEffectOverlayViewModel>("The builder hands its tables over.", "targetMapping", "typeMapping")
            .In("LineEffectTest", "Match", "TraitTest"),
        Excuse
            .For<FtuePopupViewModel>(
                "It is a line in the panel that describes the location, and goes with it.",
                "closeButton",
                "locString",
                "locText",
                "popupTransform",
                "raycastBlocker",
                "tapToContinue"
            )
            .In("BoardRevealViewModel"),
    ];
}
