using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Computer;

/// <summary>Plays a team for the server.</summary>
public interface IComputerPlayer
{
    /// <summary>A legal answer to the prompt that waits for the team.</summary>
    Answer Answer(MatchState state, int team);

    /// <summary>Whether to double the stake as a round begins.</summary>
    bool WantsToRaise(MatchState state, int team);
}
