using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>The match on screen.</summary>
    public MatchDriver Match => new(this);

    /// <summary>Presses Play in the hub, and waits for the match against the computer to ask for its first move.</summary>
    public MatchDriver StartMatch()
    {
        Click("Play");
        UntilRoute(Routes.Match, seconds: 60);
        return Match.UntilAsked();
    }

    /// <summary>Goes straight into a match that is set up by hand: one of the server's mock matches, or a script in JSON.</summary>
    public MatchDriver StartMatch(string script)
    {
        var connection = Get<INakamaConnection>();
        if (!script.StartsWith('{'))
            script = Run(connection.GetStorageObject("mock_match_configs", script, isUser: false))!.Value;

        var match = Run(connection.Call<TrainingGameInfo>("start_mock_match", new { config = script }));
        Run(connection.JoinMatchWithId(match.MatchId));
        Open(Routes.Match);
        return Match.UntilAsked();
    }

    /// <summary>Clicks on from the screen after a match, past a new rank if there is one, until the hub is back.</summary>
    public void ContinueToHub()
    {
        UntilRoute(Routes.PostMatch);
        while (Route == Routes.PostMatch)
        {
            Click("Continue");
            Advance(0.5);
            Until(() => Route != Routes.PostMatch || CanClick("Continue"));
        }
        UntilRoute(Routes.Frontend);
    }
}
