/*
 * Keeps the state of the opponent search: whether one runs, the token that ends it, and the
 * request a restart would repeat. SetMatchmaking opens or closes a search and clears the
 * remembered request, so SetLastMatchmakingTicket has to be called after it.
 * RestartMatchmakingFlow then sends that request again under the current token. The config and the
 * stats keep their initial values until their Get methods have run.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <inheritdoc cref="IMatchmakingService"/>
public sealed class MatchmakingService : IMatchmakingService
{
    readonly BehaviorSubject<bool> matchmaking = new(false);
    CancellationTokenSource search = new();

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ITrainingService trainingService = null!;

    MatchMakingOptions? lastMatchmaking;
    CreateTrainingGameRequest? lastTrainingGame;

    public IObservable<bool> Matchmaking => matchmaking;
    public CancellationToken Search => search.Token;
    public MatchmakingStats? MatchmakingStats { get; private set; }
    public MatchmakingConfig MatchmakingConfig { get; private set; } = new();

    /// <summary>
    /// When nothing is stored, a default config takes its place, so the property does not become
    /// null.
    /// </summary>
    public async Task GetMatchmakingConfig() =>
        MatchmakingConfig =
            await nakamaConnection.GetStorageObject<MatchmakingConfig>(
                Consts.StorageCollections.StaticData,
                "matchmaking_config",
                isUser: false
            ) ?? new();

    public async Task GetMatchmakingStats() =>
        MatchmakingStats = await nakamaConnection.GetStorageObject<MatchmakingStats>(
            Consts.StorageCollections.PlayerData,
            "matchmaking_stats",
            isUser: true
        );

    public Task<MatchData> GetNextMatchData() => nakamaConnection.Call<MatchData>("get_next_match_data");

    public void SetMatchmaking(bool isSearching)
    {
        // Or a reconnection early in the next search would repeat this one, with its old deck and mode.
        SetLastMatchmakingTicket(null, null);
        // Cancelled before it is replaced, so work that holds the old token stops. When a search
        // ends, the cancelled source stays, and Search reads as cancelled until the next one
        // starts.
        search.Cancel();
        if (isSearching)
            search = new();
        matchmaking.OnNext(isSearching);
    }

    public void SetLastMatchmakingTicket(MatchMakingOptions? options, CreateTrainingGameRequest? request) =>
        (lastMatchmaking, lastTrainingGame) = (options, request);

    public void RestartMatchmakingFlow()
    {
        // At most one request is repeated, and the one for the matchmaker wins. With neither
        // remembered, nothing happens.
        if (lastMatchmaking is not null)
            nakamaConnection.FindMatch(lastMatchmaking, Search).Forget();
        else if (lastTrainingGame is not null)
            trainingService.CreateTrainingGame(lastTrainingGame, Search).Forget();
    }

    [CheatGUI("Matchmaking Stats")]
    static void CheatGUIStats(IMatchmakingService service)
    {
        if (service.MatchmakingStats is { } stats)
            Gui.Label($"Current MMR: {stats.Mmr}");
    }
}
