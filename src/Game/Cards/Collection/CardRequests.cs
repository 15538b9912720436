using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The payload of "upgrade_card". The server refuses a level or a price that is out of date.</summary>
public sealed record UpgradeCardRequest(
    [property: JsonProperty("card_instance_id")] string CardInstanceId,
    [property: JsonProperty("level")] int Level,
    [property: JsonProperty("required_currency_cost")] int? RequiredCurrencyCost
);

/// <summary>The payload of "purchase_chronicle_upgrade".</summary>
public sealed record ChronicleUpgradeRequest(
    [property: JsonProperty("card_instance_id")] string CardInstanceId,
    [property: JsonProperty("chronicle_upgrade_id")] string ChronicleUpgradeId
);

/// <summary>The payload of "select_chronicle_upgrade".</summary>
public sealed record ChronicleUpgradeSelectRequest(
    [property: JsonProperty("card_instance_id")] string CardInstanceId,
    [property: JsonProperty("chronicle_upgrade_ids")] string[] ChronicleUpgradeIds
);

/// <summary>The payload of "view_card_instances".</summary>
public sealed record ViewCardInstancesRequest([property: JsonProperty("instance_ids")] string[] InstanceIds);
