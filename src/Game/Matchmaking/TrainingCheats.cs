/*
 * Draws the panel and keeps its inputs in static fields, so they outlast a single drawing pass.
 * The button starts Play without waiting for it. Play creates the game, joins it by its id,
 * pauses, and only then opens the match screen. If any of these steps throws, ShowError logs the
 * exception and stores its message, which the panel draws on a later pass.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>The developer panel that starts a match against the computer at a chosen location, from a chosen seed.</summary>
static class TrainingCheats
{
    /// <summary>
    /// Nine digits fit an int, as 999999999 is below 2147483647. A tenth could overflow, and the
    /// seed would then be read as 0.
    /// </summary>
    const int LongestSeed = 9;
    const float SeedFieldWidth = 200;
    const double JoinSeconds = 2.5;

    static string? selectedLocation;
    static string seed = "";
    static string postTutorialMatchId = "";
    static string search = "";
    static string errorText = "";
    static bool showUnplayable;

    [CheatGUI("Play Against AI")]
    static void CheatGUI(
        ITrainingService training,
        INakamaConnection connection,
        INavigationService navigation,
        IGameLocationService locations,
        IDeckService decks
    )
    {
        DrawLocations(locations);
        seed = string.Concat(
            CheatControls.LabelledField("Numerical Match Seed:", seed, SeedFieldWidth).Take(LongestSeed)
        );
        postTutorialMatchId = CheatControls.LabelledField("Post FTUE Match ID:", postTutorialMatchId);
        Gui.Label("Selected Location: " + selectedLocation);
        if (Gui.Button("Play Against AI Match"))
            Play(training, connection, navigation, decks).Forget(ShowError);
        CheatControls.ErrorLabel(errorText);
    }

    static void DrawLocations(IGameLocationService locations)
    {
        showUnplayable = Gui.Toggle(showUnplayable, "Show Unplayable");
        if (showUnplayable)
        {
            Gui.Label("Search");
            search = Gui.TextField(search);
        }

        // The search text filters by id, ignoring case, only while unplayable locations are shown.
        // Otherwise it has no effect, and the list holds just the playable ones.
        foreach (
            var location in locations
                .GetLocations()
                .Where(location =>
                    showUnplayable
                        ? location.Id.Contains(search, StringComparison.OrdinalIgnoreCase)
                        : location.IsPlayable()
                )
        )
        {
            // Only a true result is stored, so switching off the selected location leaves it
            // selected. Picking another one replaces it.
            if (Gui.Toggle(location.Id == selectedLocation, location.Id))
                selectedLocation = location.Id;
        }
    }

    static async Task Play(
        ITrainingService training,
        INakamaConnection connection,
        INavigationService navigation,
        IDeckService decks
    )
    {
        // An earlier failure is cleared first, so its message does not linger over a new attempt.
        errorText = "";
        // The seed "42" is sent as 42, while "", "abc" and "-5" all become 0. An empty match id is
        // sent as null, and a missing deck selection as an empty string.
        var game = await training.CreateTrainingGame(
            new("ranked", decks.GetSelectedDeckId() ?? "", MatchMakingOptions.HostileTakeover)
            {
                ForcedSeed = int.TryParse(seed, out var number) ? Math.Max(number, 0) : 0,
                ForcedLocation = selectedLocation,
                ForcedMatchId = postTutorialMatchId == "" ? null : postTutorialMatchId,
            }
        );
        await connection.JoinMatchWithId(game.MatchId);
        await Wait.Seconds(JoinSeconds);
        navigation.PushState(Routes.Match);
    }

    static void ShowError(Exception error)
    {
        errorText = error.Message;
        GameLogger.Exception(error);
    }
}
