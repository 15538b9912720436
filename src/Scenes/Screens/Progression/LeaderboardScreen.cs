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
            view.entries.ByColumns(
                (list, columns) =>
                {
                    list.templateSizeVertical.X = columns > 2 ? WidthOf(2) / LargePrint : Sizes.ContentWidth;
                    list.contentBufferBefore = columns > 1 ? 0 : Space.Small;
                }
            );
            return WidePage(
                PageHeader(Title(Strings.LeaderboardTitle), view.closeButton = BackButton()),
                Spread(
                    Ranking(view),
                    Column(
                        view.emptyNotice = EmptyState(
                                Icons.Podium,
                                Strings.LeaderboardEmpty,
                                Strings.LeaderboardEmptyHint
                            )
                            .Hidden(),
                        view.entries,
                        view.playerEntry = OwnEntry.Build().Hidden()
                    )
                )
            );
        });

    /// <summary>What is ranked, and when it begins anew.</summary>
    static SceneObject Ranking(LeaderboardScreenViewModel view)
    {
        var (trophy, name) = (Icon(Icons.Trophy, 84).Tint(Palette.BrassLight), Heading());
        var resetsIn = Caption(Strings.LeaderboardResetsIn).OneLine();
        var reset = Column(resetsIn, view.timeRemaining = Widgets.Countdown.Build());
        view.eventName = name.Grow().FromServer();
        return Turning(Axis.Horizontal, trophy, Row(name), reset.Spaced(0).Hug())
            .Pad(Space.Large, Space.Medium)
            .MinHeight(Sizes.Button)
            .On(Surfaces.Featured)
            .ByColumns(
                (panel, columns) =>
                {
                    var (isWide, alignment) = (columns > 1, columns > 1 ? TextAlignment.Centre : TextAlignment.Left);
                    panel.Align(isWide ? Anchor.Centre : Anchor.Left);
                    trophy.Size(isWide ? 360 : 84);
                    name.FontSized(isWide ? TypeSize.Title : TypeSize.Heading).AlignText(alignment);
                    resetsIn.AlignText(alignment);
                    reset.Align(isWide ? Anchor.Centre : Anchor.Right);
                }
            );
    }
}
