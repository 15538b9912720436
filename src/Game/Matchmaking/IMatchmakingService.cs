using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Keeps what a search for an opponent needs, and remembers the last search so that it can be repeated.</summary>
public interface IMatchmakingService
{
    /// <summary>Whether the player searches. Replays the current value.</summary>
    IObservable<bool> Matchmaking { get; }

    /// <summary>
    /// Cancelled once the search is called off, or its screen has closed. Whatever a search asks the server for carries it, so
    /// that nothing comes of a late answer.
    /// </summary>
    CancellationToken Search { get; }
    MatchmakingStats? MatchmakingStats { get; }
    MatchmakingConfig MatchmakingConfig { get; }

    /// <summary>Reads <see cref="MatchmakingConfig"/> from the server.</summary>
    Task GetMatchmakingConfig();

    /// <summary>Reads <see cref="MatchmakingStats"/> from the server.</summary>
    Task GetMatchmakingStats();

    Task<MatchData> GetNextMatchData();

    /// <summary>Begins a search, or ends it.</summary>
    void SetMatchmaking(bool isSearching);

    /// <summary>Repeats the last search, as after a lost connection.</summary>
    void RestartMatchmakingFlow();
    void SetLastMatchmakingTicket(MatchMakingOptions? options, CreateTrainingGameRequest? request);
}
