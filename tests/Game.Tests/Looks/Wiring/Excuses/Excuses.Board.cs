using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Board =
    [
        Excuse.For<HandCardsContainerViewModel>(
            "Nothing is dropped on the opponent's hand, and only the player's is asked for stand-ins.",
            "dragTarget",
            "dragTargetCollider",
            "dummyCardObject",
            "handAreaCollider",
            "mulliganBackdrop",
            "dummyOpponentCards",
            "offscreenDummyCards"
        ),
        Excuse.For<HandCardsContainerViewModel>(
            "The camera frames the hands, whose ends are fixed in the world.",
            "playerHandCardsPositioner"
        ),
        Excuse.For<MatchBackgroundMeshViewModel>(
            "The location's picture is drawn once, flat behind the table.",
            "imageLayers"
        ),
        Excuse.For<EnvironmentCentre>("It stands on the Prince's seat.", "meshRenderer"),
        Excuse.For<LineEffectViewModel>("The builder hands its table over.", "mapping"),
        Excuse.For<LineEffectOverlayViewModel>("The builder hands its tables over.", "targetMapping", "typeMapping"),
        Excuse.For<FtuePopupViewModel>(
            "The prompt about a location is a line in that location's panel.",
            "animatedText",
            "closeButton",
            "locString",
            "locText",
            "popupTransform",
            "raycastBlocker",
            "tapToContinue"
        ),
    ];
}
