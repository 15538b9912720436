/*
 * Draws a developer panel for finding stored matches and playing one. Each pass draws the fields
 * from static state and writes back what they return. Search runs asynchronously and reports only
 * through searchResults, searching and searchingError, which DrawResults reads on later passes.
 * Selecting a row stores its match id, and DrawChoice starts that match from the chosen
 * perspective. Without a session only a label is drawn.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Replay;

/// <summary>The developers' panel for finding stored matches and watching them. It remembers its search between openings.</summary>
static class ReplayPanel
{
    static readonly FindReplayRequest Request = new();
    static string? queryTimeString;
    static string replayMatchId = "";
    static int replayPerspective;
    static FindReplayResult[]? searchResults;
    static bool searching;
    static Exception? searchingError;

    [CheatGUI("Replay Match")]
    static void CheatGUI(ReplayService replayService, INakamaConnection connection)
    {
        if (connection.GetSession() is null)
        {
            Gui.Label("Not logged in!");
            return;
        }

        Request.QueryMatchId = Field("Match ID:", Request.QueryMatchId);
        DrawStartTime();
        Request.User = Field("User:", Request.User);
        // The search is not awaited, so drawing goes on meanwhile, and a failure reaches the panel
        // only through this callback.
        if (Gui.Button("Search"))
            Search(replayService).Forget(error => searchingError = error);
        DrawResults();
        DrawChoice(replayService);

        if (Gui.Button("Exit Replay"))
        {
            replayService.LeaveReplay();
            connection.LeaveMatch().Forget();
        }
    }

    static string Field(string label, string? text)
    {
        using var row = Gui.Row();
        Gui.Label(label);
        return Gui.TextField(text);
    }

    static void DrawStartTime()
    {
        using var row = Gui.Row();
        Gui.Label("Start Time:");
        queryTimeString = Gui.TextField(queryTimeString);
        var understood = DateTimeOffset.TryParse(queryTimeString, CultureInfo.CurrentCulture, out var time);
        // The time is read in the user's culture but sent in the round-trip format. Text that
        // cannot be parsed sends an empty start time, as an empty field does.
        Request.StartTime = understood ? time.ToString("O") : "";
        if (queryTimeString.Length > 0)
            Gui.Label(understood ? "OK" : "NG", understood ? Colour.Green : Colour.Red);
    }

    static async Task Search(ReplayService replayService)
    {
        (searchResults, searching, searchingError) = (null, true, null);
        try
        {
            searchResults = await replayService.FindReplays(Request);
        }
        finally
        {
            // Lowered on failure too, because DrawResults tests this flag first and would
            // otherwise show "Searching..." in place of the error.
            searching = false;
        }
    }

    static void DrawResults()
    {
        if (searching)
            Gui.Label("Searching...");
        else if (searchingError is not null)
            Gui.Label(searchingError.Message);
        else if (searchResults is [])
            Gui.Label("No Results");

        // Results are null before the first search, during one and after a failure, and then no
        // rows are drawn.
        foreach (var result in searchResults ?? [])
        {
            using var row = Gui.Row();
            if (Gui.Button(result.MatchId == replayMatchId ? "Selected" : "Select"))
                replayMatchId = result.MatchId;
            Gui.Label(result.CreateTime?.ToString("g", CultureInfo.CurrentCulture) ?? result.MatchId);
        }
    }

    static void DrawChoice(ReplayService replayService)
    {
        using (Gui.Row())
        {
            Gui.Label("Perspective:");
            // The perspective is a team index of 0 or 1, and subtracting it from 1 swaps the two.
            if (Gui.Button($"{replayPerspective}"))
                replayPerspective = 1 - replayPerspective;
        }

        // The chosen id outlives the results it came from, so it can still be watched after a new
        // search no longer lists it.
        var isChosen = !string.IsNullOrEmpty(replayMatchId);
        Gui.Label(isChosen ? replayMatchId : "No replay");
        if (isChosen && Gui.Button("Watch Replay"))
            replayService.StartReplay(replayMatchId, replayPerspective).Forget();
    }
}
