using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Keeps what a search for an opponent needs, and remembers the last search so that it can be repeated.</summary>
public interface IMatchmakingService
{
    /// <summary>Whether a search screen is open. Replays the current value.</summary>
    IObservable<bool> Matchmaking { get; }
    MatchmakingStats? MatchmakingStats { get; }
    MatchmakingConfig MatchmakingConfig { get; }

    /// <summary>Reads <see cref="MatchmakingConfig"/> from the server.</summary>
    Task GetMatchmakingConfig();

    /// <summary>Reads <see cref="MatchmakingStats"/> from the server.</summary>
    Task GetMatchmakingStats();

    Task<MatchData> GetNextMatchData();
    void SetMatchmaking(bool matchmaking);

    /// <summary>Repeats the last search, as after a lost connection.</summary>
    void RestartMatchmakingFlow();
    void SetLastMatchmakingTicket(MatchMakingOptions? options, CreateTrainingGameRequest? request);
}
