using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The additional data of the reply to "get_ranked_config_and_state".</summary>
public sealed class GetRankedConfigAndStateResponse
{
    [JsonProperty("config")]
    public RankedConfig? Config { get; set; }

    [JsonProperty("state")]
    public RankedState? State { get; set; }
}

/// <summary>The payload of "get_rank_of_users".</summary>
public sealed record GetRankOfUsersRequest([property: JsonProperty("user_ids")] string[] UserIds);

/// <summary>The reply of "get_rank_of_users".</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class GetRankOfUsersResponse
{
    [JsonProperty("user_ranks")]
    public Dictionary<string, int> UserRanks { get; set; } = [];
}
