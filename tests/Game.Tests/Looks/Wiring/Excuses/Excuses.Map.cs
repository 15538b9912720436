/*
 * Holds the excuses for the map, its pins and drawer, the leaderboard and the news, without
 * places. Excuse.Covers therefore accepts them in whatever scene or template the component stands.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// The drawer, camera, sliding and news entries repeat fields that Hub excuses in named scenes;
    /// here they hold everywhere. Adding In to one would demand that every place named be met, or
    /// Idle would report it. An empty menuScrollRTPC is excused here, while Progression lists only
    /// templateLandscape for the same component.
    /// </summary>
    public static readonly Excuse[] Map =
    [
        Excuse.For<FrontendLocationsViewModel>(
            "The hub's controls stay when the map is clicked.",
            "topArea",
            "bottomArea"
        ),
        Excuse.For<LocationDrawerViewModel>(
            "A pin opens it, it moves by growing, and the map stays in use beside it.",
            "blocker",
            "containerToHide",
            "expandButton",
            "layoutElement",
            "positionTweenDictionary"
        ),
        Excuse.For<LocationSelectorViewModel>("Places are chosen on the map.", "previousButton", "nextButton"),
        Excuse.For<LocationLookAtCamera>("The list of pins hands it the camera.", "viewCamera"),
        Excuse.For<SlideWithMouse>("The camera hands it what it follows.", "followTransform"),
        Excuse.For<LeaderboardEntryContainerViewModel>(
            "It is silent, and always upright.",
            "menuScrollRTPC",
            "templateLandscape"
        ),
        Excuse.For<NewsScreenViewModel>(
            "The inbox can never be opened, so there are no tabs.",
            "newsButton",
            "inboxButton"
        ),
    ];
}
