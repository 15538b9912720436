using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>
/// The payload of "buy_shop_items". With Notify, the server announces the rewards itself. It refuses a price that is out of
/// date, and an offer whose time is over: the next season's pass has the id of this one.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record BuyItemPayload(
    string Id,
    bool Notify,
    string MetricId,
    string? TransactionId,
    int? Price,
    DateTime? EndTime
);
