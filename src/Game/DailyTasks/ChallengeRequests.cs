using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.DailyTasks;

// Unlike the server's other records, these go on the wire under their member names.

/// <summary>The payload of "get_user_challenge_event".</summary>
public sealed record GetUserChallengeEventRequest(string Id);

/// <summary>The payload of "claim_user_challenge". The service decides Notify.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record ClaimUserChallengeRequest(string[] Ids, bool Notify = false, string? MetricId = null);

/// <summary>The payload of "claim_user_challenge_event".</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record ClaimUserChallengeRewardsRequest(string Id, string? MetricId = null);
