using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Hub =
    [
        Excuse.For<ILocationLoader>("A loader shows and hides its view's own object.", "canvas"),
        Excuse.For<DeckSelectionDrawerViewModel>(
            "It is in no layout, and the current deck opens it.",
            "expandButton",
            "layoutElement"
        ),
        Excuse.For<MatchBackgroundViewModel>(
            "The map is the hub's picture.",
            "imageLayerContainerViewModel",
            "backgroundTween"
        ),
        Excuse.For<GeneralSettingsViewModel>("An account cannot be given an e-mail address.", "emailConnectionButton"),
    ];
}
