/*
 * Names the tutorial fields that may stay empty without WiringInspector reporting them, each with
 * a reason. Each entry is narrowed by In to certain places, so the same field left empty elsewhere
 * is still a problem.
 */
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// FtuePopupViewModel has two entries because the fields it may lack differ by place: these
    /// entries let locText be missing in TutorialOverlays.Popup but not in MatchHud.
    /// </summary>
    public static readonly Excuse[] Tutorial =
    [
        Excuse
            .For<FtuePopupViewModel>("The server words the popups over every screen.", "locString", "locText")
            .In("TutorialOverlays.Popup"),
        Excuse
            .For<FtuePopupViewModel>(
                "The match's own popup has words and a place of its own, and goes when the turn is ended.",
                "closeButton",
                "popupTransform",
                "raycastBlocker",
                "serverLocaliseText",
                "tapToContinue"
            )
            .In("MatchHud"),
        Excuse
            .For<FtueButtonRootCanvas>("A screen without a tag is locked by its canvas group.", "uiTagHolder")
            .In("CardCollection", "NavigationBar"),
        Excuse.For<FullscreenControlViewModel>("The guide comes in person, where a card would be.").In("Visit"),
        Excuse.For<FullCardViewModel>("The guide comes in person, where a card would be.").In("Visit"),
    ];
}
