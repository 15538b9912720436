using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The client's answer to a required input. Every member is written, filled or not.</summary>
public sealed class InputPayload
{
    /// <summary>Set on a message that waits for the server's acknowledgement.</summary>
    [JsonProperty("ack_id")]
    public string? AckId { get; set; }

    /// <summary>The id of the required input being answered.</summary>
    [JsonProperty("id")]
    public string? Id { get; set; }

    [JsonProperty("input_type")]
    public string? Type { get; set; }

    [JsonProperty("team_index")]
    public int TeamIndex { get; set; }

    [JsonProperty("place_card")]
    public PlaceCardParams? PlaceCardAction { get; set; }

    [JsonProperty("yield_turn")]
    public YieldActionParams? YieldTurnAction { get; set; }

    [JsonProperty("concede_game")]
    public ConcedeGameParams? ConcedeGameAction { get; set; }

    [JsonProperty("pick_cards")]
    public PickCardsParams? PickCardsAction { get; set; }

    [JsonProperty("pick_slots")]
    public PickSlotsParams? PickSlotsAction { get; set; }

    [JsonProperty("full_turn")]
    public FullTurnParams? FullTurnAction { get; set; }
}

/// <summary>The actions of a whole turn, in order.</summary>
public sealed class FullTurnParams(IEnumerable<SingleActionParams?> actions)
{
    [JsonProperty("actions")]
    public List<SingleActionParams> Actions { get; } = [.. actions.OfType<SingleActionParams>()];
}

/// <summary>One action of a turn.</summary>
public sealed class SingleActionParams(PlaceCardParams placeCard)
{
    [JsonProperty("input_type")]
    public string Type { get; } = "place_card";

    // The capital letter is what the server expects.
    [JsonProperty("place_Card")]
    public PlaceCardParams PlaceCard { get; } = placeCard;
}

/// <summary>Puts one of the player's cards on a slot.</summary>
public sealed class PlaceCardParams(int card, string? slotId)
{
    [JsonProperty("card_id")]
    public int Card { get; } = card;

    [JsonProperty("slot_id")]
    public string? SlotId { get; } = slotId;
}

/// <summary>Passes the turn.</summary>
public sealed class YieldActionParams;

/// <summary>Gives up the match.</summary>
public sealed class ConcedeGameParams;

/// <summary>The cards that the player picked.</summary>
[method: JsonConstructor]
public sealed class PickCardsParams(List<CharacterRef> cards)
{
    public PickCardsParams(IEnumerable<CardReference> cards)
        : this(cards.Select(card => new CharacterRef(card.Team, card.Card)).ToList()) { }

    [JsonProperty("cards")]
    public List<CharacterRef> Cards { get; } = cards;
}

/// <summary>The slots that the player picked.</summary>
public sealed class PickSlotsParams(IEnumerable<string> slots)
{
    [JsonProperty("slots")]
    public List<string> Slots { get; } = slots as List<string> ?? [.. slots];
}
