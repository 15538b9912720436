using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The best players of the ladder's season.</summary>
public static class LeaderboardScreen
{
    const float RowHeight = 132;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Leaderboard,
            scene => scene.Add(Screen.Build().LoadedBy(new LeaderboardLocationLoader { navigateBackOnError = true }))
        );

    static Template<LeaderboardEntryViewModel> Entry => new(Dress);

    /// <summary>Its heading keeps it from looking like the list's next row.</summary>
    static Template<LeaderboardEntryViewModel> OwnEntry =>
        new(view => Column(Caption(Strings.LeaderboardYourPlace), Dress(view)).Spaced(Space.Tiny));

    static SceneObject Dress(LeaderboardEntryViewModel view)
    {
        (view.playerColour, view.oddColour, view.evenColour) = (
            Palette.Player.Darker(0.55f),
            Palette.Raised,
            Palette.Panel
        );
        var row = Row(
                view.positionText = Figure().Tint(Palette.BrassLight).Width(Sizes.Touch),
                Widgets.Avatar(view.avatar = Picture().Downloaded()).Size(96),
                view.nameText = Heading().Plain().Width(0).Grow(),
                Amount(Icon(Icons.Medal, 48).Tint(Palette.Brass), view.scoreText = Figure())
            )
            .Pad(Space.Medium, 0, Space.Large, 0);
        return Box(view.background = Shape(Shapes.Rounded, Palette.Panel).Solid(), row).Height(RowHeight);
    }

    static Template<LeaderboardScreenViewModel> Screen =>
        new(view =>
        {
            view.entries = ProgressWidgets.Track<
                LeaderboardEntryContainerViewModel,
                LeaderboardEntryViewModel,
                LeaderboardEntryContainerModel,
                LeaderboardEntryModel
            >(new() { spacing = Space.Small }, Entry, RowHeight);
            return Page(
                Header(Strings.LeaderboardTitle, view.closeButton = BackButton()),
                ListRow(
                        Icon(Icons.Trophy, 84).Tint(Palette.BrassLight),
                        view.eventName = Heading().Width(0).Grow().FromServer(),
                        Column(
                                Caption(Strings.LeaderboardResetsIn).OneLine(),
                                view.timeRemaining = Widgets.Countdown.Build()
                            )
                            .Spaced(0)
                            .Align(Anchor.Right)
                            .Hug()
                    )
                    .On(Surfaces.Featured),
                view.emptyNotice = EmptyState(Icons.Podium, Strings.LeaderboardEmpty, Strings.LeaderboardEmptyHint)
                    .Hidden(),
                view.entries,
                view.playerEntry = OwnEntry.Build().Hidden()
            );
        });
}
