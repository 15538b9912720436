using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Which team is whose.</summary>
public sealed record PlayerTeams(int PlayerIndex, int OpponentIndex);

/// <summary>A match, and the update to start showing it from.</summary>
public sealed record MatchStartOptions(string MatchId, int StartIndex);

/// <summary>One step of a turn as the match screen collects it. Without a card it is not sent.</summary>
public sealed record SingleAction(int? PlaceCardIndex, string? SlotId);

/// <summary>What matters to the client in a match's label.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Ignore)]
public sealed record MatchLabel(
    [property: JsonProperty("location_id")] string? LocationId,
    [property: JsonProperty("ftue_match_id")] string? FtueMatchId,
    [property: JsonProperty("ftue_step_id")] string? FtueStepId
);

/// <summary>An emote, sent or received.</summary>
public sealed record EmoteParams(
    [property: JsonProperty("emote_id")] int EmoteId,
    [property: JsonProperty("round_number")] int RoundNumber
);

/// <summary>The answer to an input that asked for one.</summary>
public sealed record InputAck(
    [property: JsonProperty("ack_id")] string? AckId,
    [property: JsonProperty("id")] string? Id,
    [property: JsonProperty("valid")] bool Valid,
    [property: JsonProperty("error")] string? Error
);

/// <summary>Asks for the state patches from this update index on.</summary>
public sealed record ForceDiffSendParams([property: JsonProperty("start_index")] int StartIndex);

/// <summary>Asks for more time on the turn's clock.</summary>
public sealed record RequestTimeAction([property: JsonProperty("amount_seconds")] float AmountSeconds);
