/*
 * Measures a search from Start to its end and sends the result as a "matchmaking_outcome" event.
 * Both public finish methods reduce their data to MatchmakingFigures and meet in the private
 * overload, while a cancellation goes straight to SendOutcome with no details. MatchingAi is read
 * while the payload is built, so it has to be set before the search is reported as finished or
 * cancelled.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Ends every search in one event, by which the quality of the server's pairings is measured.</summary>
sealed class SearchReport(
    IAnalyticService analyticService,
    IMatchmakingService matchmakingService,
    ICollectionLevelService collectionLevelService,
    IRankedService rankedService
)
{
    /// <summary>
    /// Takes the place of the computed quality when MatchingAi is set, so averages over the event
    /// have to leave it out.
    /// </summary>
    const float NoScore = -1;

    DateTime? matchmakingStartTime;

    /// <summary>
    /// The member names are sent as text through ToString, so renaming one changes the values in
    /// the event.
    /// </summary>
    enum MatchmakingOutcome
    {
        None,
        Success,
        Cancelled,
    }

    /// <summary>The opponent is the computer.</summary>
    public bool MatchingAi { get; set; }

    public void Start() => matchmakingStartTime = Time.UtcNow;

    public Task MatchmakingFinished(IMatchmakerUser player, IMatchmakerUser opponent, string? matchId) =>
        MatchmakingFinished(MatchmakingFigures.Of(player), MatchmakingFigures.Of(opponent), matchId);

    /// <summary>
    /// The player's figures come from the services here, as a training game brings none for them.
    /// The opponent's collection level is sent as Unknown, and so is the player's MMR while no
    /// stats are present.
    /// </summary>
    public Task MatchmakingFinished(TrainingGameInfo game) =>
        MatchmakingFinished(
            new MatchmakingFigures(
                matchmakingService.MatchmakingStats?.Mmr ?? MatchmakingFigures.Unknown,
                collectionLevelService.CollectionLevelScore,
                rankedService.RankLevel
            ),
            new(game.OpponentMmr, MatchmakingFigures.Unknown, game.OpponentRank),
            game.MatchId
        );

    public Task MatchmakingCancelled() => SendOutcome(MatchmakingOutcome.Cancelled);

    Task MatchmakingFinished(MatchmakingFigures player, MatchmakingFigures rival, string? matchId) =>
        SendOutcome(
            MatchmakingOutcome.Success,
            new()
            {
                ["player_mmr"] = player.Mmr,
                ["player_collection_level"] = player.CollectionLevel,
                ["opp_mmr"] = rival.Mmr,
                ["opp_collection_level"] = rival.CollectionLevel,
                ["match_quality_score"] = MatchingAi
                    ? NoScore
                    : player.QualityScore(rival, matchmakingService.MatchmakingConfig),
                ["player_rank"] = player.Rank,
                ["opp_rank"] = rival.Rank,
                ["match_id"] = matchId,
            }
        );

    Task SendOutcome(MatchmakingOutcome outcome, Dictionary<string, object?>? details = null)
    {
        Dictionary<string, object?> payload = new()
        {
            ["outcome"] = outcome.ToString(),
            ["human_opponent"] = !MatchingAi,
            ["matchmaking_time_ms"] = GetMatchmakingTime(),
        };
        // ToDictionary throws on a duplicate key, so details must not repeat one of the three keys
        // above.
        return analyticService.SendAnalyticEvent("matchmaking_outcome", payload.Concat(details ?? []).ToDictionary());
    }

    /// <summary>
    /// Gives -1 if Start was never called. Fractions are cut off, so 1234.9 ms is sent as 1234.
    /// </summary>
    int GetMatchmakingTime() => matchmakingStartTime is { } start ? (int)(Time.UtcNow - start).TotalMilliseconds : -1;
}
