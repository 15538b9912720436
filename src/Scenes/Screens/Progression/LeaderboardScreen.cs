/*
 * Builds the season ranking: a heading block with the event and its countdown, and beside or above
 * it the scrolling list with the player's own entry. Entry and OwnEntry both go through Dress, so
 * a change there reaches the list's rows and the separate entry alike. The player's entry and the
 * empty notice are built hidden and handed to the screen's view model. Column callbacks adapt row
 * width, notice and countdown to the window.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The best players of the ladder's season.</summary>
public static class LeaderboardScreen
{
    const float RowHeight = 132;

    /// <summary>It leaves room for a long name in a list that is one column wide.</summary>
    const float NarrowPrint = 1.2f;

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
        // The name starts from a width of 0 and grows, so it gets only what the position, avatar
        // and score leave over, and a long name can't push the score out of the row.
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
                    // Row width is divided by the same print sizes that Spread is given below, so
                    // change them together. With two columns, a content width of 960 would give
                    // rows of 800, which come to 960 again at a print of 1.2. One column uses the
                    // content width as it is.
                    list.templateSizeVertical.X =
                        columns > 2 ? WidthOf(2) / LargePrint : Sizes.ContentWidth / (columns > 1 ? NarrowPrint : 1);
                    list.contentBufferBefore = columns > 1 ? 0 : Space.Small;
                }
            );

            // In a wide window it takes all the room of the list.
            var notice = EmptyState(Icons.Podium, Strings.LeaderboardEmpty, Strings.LeaderboardEmptyHint).Hidden();
            // With more than one column the notice leaves the column's flow, so it can stretch
            // over its parent without pushing the list down. With one column it takes its place in
            // the flow, ahead of the list.
            notice.ByColumns((_, columns) => notice.Fill().GetComponent<LayoutElement>()!.IgnoreLayout = columns > 1);
            view.emptyNotice = notice;
            return WidePage(
                PageHeader(Title(Strings.LeaderboardTitle), view.closeButton = BackButton()),
                Spread(
                    Ranking(view),
                    Column(Column(notice, view.entries).Grow(), view.playerEntry = OwnEntry.Build().Hidden()),
                    NarrowPrint,
                    LargePrint
                )
            );
        });

    /// <summary>What is ranked, and when it begins anew.</summary>
    static SceneObject Ranking(LeaderboardScreenViewModel view)
    {
        // Held in a local so that the callback below can align the same column again when the
        // number of columns changes.
        var reset = Column(
            Caption(Strings.LeaderboardResetsIn).OneLine(),
            view.timeRemaining = Widgets.Countdown.Build()
        );
        return Showpiece(
                Icon(Emblems.Cup),
                84,
                (view.eventName = Heading().FromServer()).Grow(),
                reset.Spaced(0).Hug().ByColumns((_, columns) => reset.Align(columns > 1 ? Anchor.Centre : Anchor.Right))
            )
            .Pad(Space.Large, Space.Medium)
            .MinHeight(Sizes.Button);
    }
}
