using System.Text.Json.Serialization;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

/// <summary>The op codes of the messages that the server sends in a match.</summary>
public enum ServerOp
{
    Emote = 4,
    TeamDeclaration = 9,
    SurrenderResponse = 10,
    StatePatch = 11,
    InputAck = 12,
}

/// <summary>The op codes of the messages that a client sends in a match.</summary>
public enum ClientOp : long
{
    Input = 1,
    Surrender = 2,
    Debug = 3,
    Backup = 4,
    Resend = 5,
    Emote = 6,
    Mute = 7,
    Stake = 8,
    RequestTime = 10,
}

/// <summary>A card of a match, as the client names it.</summary>
public sealed record CharacterRef(
    [property: JsonPropertyName("TeamId")] int Team,
    [property: JsonPropertyName("CardId")] int Card
)
{
    public static CharacterRef Of(CardRef card) => new(card.Team, card.Index);
}

/// <summary>A client's answer to a prompt. It also names a team, which is not to be trusted: the sender's seat decides.</summary>
public sealed record InputMessage(
    string? AckId = null,
    string? Id = null,
    InputMessage.WholeTurn? FullTurn = null,
    InputMessage.PickedCards? PickCards = null,
    InputMessage.PickedSlots? PickSlots = null
)
{
    /// <summary>The answer in the terms of the rules; null when a part is missing or names no slot of the board.</summary>
    public Answer? ToAnswer() =>
        this switch
        {
            { FullTurn.Actions: { } actions } when actions.All(action => Slot.Find(action?.Place.SlotId) is not null) =>
                new Turn([
                    .. actions.Select(action => new Placement(action!.Place.CardId, Slot.Find(action.Place.SlotId)!)),
                ]),
            { PickCards.Cards: { } cards } when !cards.Contains(null) => new CardPick([
                .. cards.Select(card => new CardRef(card!.Team, card.Card)),
            ]),
            { PickSlots.Slots: { } slots } when slots.All(id => Slot.Find(id) is not null) => new SlotPick([
                .. slots.Select(id => Slot.Find(id)!),
            ]),
            _ => null,
        };

    public sealed record WholeTurn(Action?[] Actions);

    public sealed record Action([property: JsonPropertyName("place_Card")] Place Place);

    public sealed record Place(int CardId, string SlotId);

    public sealed record PickedCards(CharacterRef?[] Cards);

    public sealed record PickedSlots(string?[] Slots);
}

/// <summary>The cards that a player has placed for a prompt.</summary>
public sealed record PlannedTurn(string Id, IEnumerable<InputMessage.Place> Cards)
{
    public static PlannedTurn Of(string promptId, Turn turn) =>
        new(promptId, turn.Placements.Select(placed => new InputMessage.Place(placed.Card, placed.Slot.Id)));
}

/// <summary>Tells a client whether its input was taken.</summary>
public sealed record InputAck(string AckId, string? Id, bool Valid, string? Error);

/// <summary>An emote, on its way in or out.</summary>
public sealed record EmoteMessage(int EmoteId, int RoundNumber = 0);

/// <summary>Asks for the patches from an index on.</summary>
public sealed record ResendMessage(int StartIndex);

/// <summary>Asks for the time that the client spent showing a card for the first time.</summary>
public sealed record TimeMessage(float AmountSeconds);

/// <summary>A developer's command; the member that is set says which.</summary>
public sealed record DebugCommand
{
    public int TeamId { get; init; }
    public int CardId { get; init; }
    public bool IgnoreSideEffects { get; init; }
    public bool SetWinner { get; init; }
    public bool? CpuActive { get; init; }
    public bool SwitchSides { get; init; }
    public int? IncreaseBlood { get; init; }
    public bool PlaceCard { get; init; }
    public bool DiscardCard { get; init; }
    public bool DrawCard { get; init; }
    public bool KillCard { get; init; }
    public bool DefeatCard { get; init; }
    public bool ReturnToHand { get; init; }
    public bool RefreshDeck { get; init; }
    public bool Revive { get; init; }

    public Intervention? ToIntervention()
    {
        InterventionKind? kind = this switch
        {
            { IncreaseBlood: not null } => InterventionKind.AddBlood,
            { PlaceCard: true } => InterventionKind.Place,
            { DiscardCard: true } => InterventionKind.Discard,
            { DrawCard: true } => InterventionKind.Draw,
            { KillCard: true } => InterventionKind.Kill,
            { DefeatCard: true } => InterventionKind.Defeat,
            { ReturnToHand: true } => InterventionKind.Recall,
            { RefreshDeck: true } => InterventionKind.RefreshDeck,
            { Revive: true } => InterventionKind.ReviveDead,
            _ => null,
        };
        return kind is null ? null : new(kind.Value, TeamId, IncreaseBlood ?? CardId, IgnoreSideEffects);
    }
}
