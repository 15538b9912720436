/*
 * Reports how a search for a match ended. MatchmakingFinished adds the figures of both players to
 * a success, and SendOutcome adds what all outcomes share: the result, the kind of opponent and
 * the time taken. The start time and matchingAi must be set before an event is sent, since both
 * are read at that moment.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.Loaders;

// Every search ends in one event, by which the quality of the server's pairings is measured.
public sealed partial class MatchmakingLocationLoader
{
    /// <summary>
    /// Sent as the match quality when the opponent is an AI, for which no score is calculated.
    /// </summary>
    const float NoScore = -1;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    IRankedService rankedService = null!;

    /// <summary>
    /// While this is null, the time is reported as -1.
    /// </summary>
    DateTime? matchmakingStartTime;

    /// <summary>
    /// The names are sent as text, so renaming a member changes the event's data.
    /// </summary>
    enum MatchmakingOutcome
    {
        None,
        Success,
        Cancelled,
    }

    /// <summary>
    /// Fractions of a millisecond are cut off: 12.3456 seconds gives 12345.
    /// </summary>
    int GetMatchmakingTime() => matchmakingStartTime is { } start ? (int)(Time.UtcNow - start).TotalMilliseconds : -1;

    MatchmakingFigures PlayerFigures() =>
        new(
            matchmakingService.MatchmakingStats?.Mmr ?? MatchmakingFigures.Unknown,
            collectionLevelService.CollectionLevelScore,
            rankedService.RankLevel
        );

    Task MatchmakingFinished(MatchmakingFigures player, MatchmakingFigures rival, string? matchId) =>
        SendOutcome(
            MatchmakingOutcome.Success,
            new()
            {
                ["player_mmr"] = player.Mmr,
                ["player_collection_level"] = player.CollectionLevel,
                ["opp_mmr"] = rival.Mmr,
                ["opp_collection_level"] = rival.CollectionLevel,
                ["match_quality_score"] = matchingAi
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
            ["human_opponent"] = !matchingAi,
            ["matchmaking_time_ms"] = GetMatchmakingTime(),
        };
        // ToDictionary throws on a duplicate key, so the details must not repeat a key of the
        // payload.
        return analyticService.SendAnalyticEvent("matchmaking_outcome", payload.Concat(details ?? []).ToDictionary());
    }
}
