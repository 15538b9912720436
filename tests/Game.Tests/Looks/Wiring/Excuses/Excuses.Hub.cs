/*
 * Lists what the hub's screens may leave empty: drawers, map, settings, news and the entry scene.
 * Each entry is tied to places, so the same component used elsewhere still has to be wired unless
 * another entry covers it. Several of these components also stand in Map without places, and both
 * arrays reach Excuse.All, so a change here does not alter what the entries there allow.
 */
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// A template and a scene that contains it are named separately, since "Settings" matches the
    /// place "Settings" or one beginning with "Settings &gt; ", but not "SettingsScreen.Screen".
    /// Scope can differ between related components: the e-mail button may be missing in "Match" as
    /// well, while matchControls is excused for "Settings" only, so a loader in the match that
    /// lacks it is not covered by that entry.
    /// </summary>
    public static readonly Excuse[] Hub =
    [
        Excuse
            .For<DeckSelectionDrawerViewModel>(
                "It is in no layout, and the current deck opens it.",
                "expandButton",
                "layoutElement"
            )
            .In("DeckChoice.Decks", "DeckChoice.DecksToEdit", "CardCollection", "Chronicles", "Frontend"),
        Excuse
            .For<MatchBackgroundViewModel>(
                "The map is the hub's picture.",
                "imageLayerContainerViewModel",
                "backgroundTween"
            )
            .In("Frontend"),
        Excuse
            .For<LocationDrawerViewModel>(
                "A pin opens it, it moves by growing, and the map stays in use beside it.",
                "blocker",
                "containerToHide",
                "expandButton",
                "layoutElement",
                "positionTweenDictionary"
            )
            .In("Frontend"),
        Excuse.For<LocationLookAtCamera>("The list of pins hands it the camera.", "viewCamera").In("Map"),
        Excuse.For<SlideWithMouse>("The camera hands it what it follows.", "followTransform").In("Map"),
        Excuse
            .For<GeneralSettingsViewModel>("An account cannot be given an e-mail address.", "emailConnectionButton")
            .In("SettingsScreen.Screen", "Settings", "Match"),
        Excuse.For<SettingsLocationLoader>("No match lies beneath.", "matchControls").In("Settings"),
        Excuse
            .For<NewsScreenViewModel>(
                "The inbox can never be opened, so there are no tabs.",
                "newsButton",
                "inboxButton"
            )
            .In("News"),
        Excuse
            .For<Bootstrap>(
                "The splash shares the backdrop of every screen, so it has no picture to let go of.",
                "background"
            )
            .In("Entry"),
    ];
}
