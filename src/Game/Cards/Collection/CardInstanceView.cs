/*
 * Models one owned copy as exchanged with the server in JSON, together with the dictionary that
 * groups the copies of a card. Clone gives a copy whose upgrade state can be changed separately.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>One owned copy of a card.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardInstanceView
{
    /// <summary>
    /// Json.NET picks this constructor, so a field missing from the payload keeps its initial
    /// value: UpgradeView and ChronicleUpgradeState may be null here, unlike after the other
    /// constructor.
    /// </summary>
    public CardInstanceView() { }

    /// <summary>A fresh level-1 copy of "card" or "card:variant".</summary>
    public CardInstanceView(string id)
    {
        (CardID, VariantId) = CardDataExtensions.SplitVariant(id);
        VariantId ??= VariantData.None;
        UpgradeView = CardUpgradeView.Default;
        ChronicleUpgradeState = new();
    }

    [JsonProperty("card_id")]
    public string CardID { get; set; } = "";

    [JsonProperty("variant_id")]
    public string? VariantId { get; set; }

    [JsonProperty("base_id")]
    public string? BaseId { get; set; }

    [JsonProperty("is_viewed")]
    public bool IsViewed { get; set; }

    [JsonProperty("chronicle_upgrade_state")]
    public ChronicleUpgradeState? ChronicleUpgradeState { get; set; }

    [JsonProperty("upgrade_view")]
    public CardUpgradeView? UpgradeView { get; set; }

    public CardInstanceView Clone()
    {
        // MemberwiseClone copies references only, so the two nested states are cloned as well;
        // otherwise a change to the copy would alter the source.
        var copy = (CardInstanceView)MemberwiseClone();
        copy.ChronicleUpgradeState = ChronicleUpgradeState?.Clone();
        copy.UpgradeView = UpgradeView?.Clone();
        return copy;
    }
}

/// <summary>The owned copies of one card, by instance id.</summary>
public sealed class CardIDData : Dictionary<string, CardInstanceView>;
