using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One team's side of a match. Its piles hold indexes into <see cref="Cards"/>.</summary>
public sealed class TeamState : StateRecord<TeamState>
{
    public int TotalScore { get; set; }
    public List<ScoreIncrement> ScoreIncrements { get; set; } = [];
    public int LastRecordedInfluence { get; set; }
    public int Blood { get; set; }

    [JsonProperty(ItemConverterType = typeof(ConvertedOnce))]
    public List<CharacterState> Cards { get; set; } = [];
    public List<int> Deck { get; set; } = [];
    public List<int> Hand { get; set; } = [];

    [JsonProperty("discard")]
    public List<int> DiscardPile { get; set; } = [];

    [JsonProperty("dead")]
    public List<int> DeadPile { get; set; } = [];

    [JsonProperty("seduced")]
    public List<int> SeducedPile { get; set; } = [];
    public ActiveCards ActiveCards { get; set; } = [];

    /// <summary>The move that a card makes in this state, by card index.</summary>
    public Dictionary<int, CardTransition> TransitioningCards { get; set; } = [];
    public OutOfCardsState? OutOfCards { get; set; }
    public bool Burned { get; set; }
    public bool ForcedDiscard { get; set; }
    public TeamTimer? Timer { get; set; }
    public bool TimedOut { get; set; }

    /// <summary>Set while the player is away and their rival waits: they lose at this time, in Unix seconds on the server's clock.</summary>
    public long? ReturnBy { get; set; }

    /// <summary>The cards that the server holds for the open turn. Only a player who comes to the match is told.</summary>
    public HeldTurn? PlannedTurn { get; set; }
    public bool IsComputer { get; set; }

    /// <summary>The experience that each card gained, by card id.</summary>
    public Dictionary<string, CardXpGain>? CardXpGainResult { get; set; }
    public List<int> PlacementOrder { get; set; } = [];
    public bool HasStaked { get; set; }
    public Dictionary<string, CardCostReductionState> CardCostReductions { get; set; } = [];

    /// <summary>The team's raise is still pending.</summary>
    public bool JustStaked { get; set; }
    public ServerResponse? ServerResponse { get; set; }

    [JsonIgnore]
    public List<int> ActiveCardList => [.. ActiveCards.Values.Where(card => card >= 0)];

    [JsonIgnore]
    public List<int> AllDiscard => [.. DiscardPile];

    [JsonIgnore]
    public List<int> AllDead => [.. DeadPile];

    public static TeamState TestData =>
        new()
        {
            ActiveCards = new(BoardTemplate.TestData.Slots.ToDictionary(slot => slot.ID, _ => ActiveCards.Empty)),
            JustStaked = true,
        };

    /// <summary>The blood that the payload's cost reductions take off one card.</summary>
    public int GetCostReductionsForCard(int teamIndex, int cardIndex, InputRequiredPayload? payload) =>
        payload?.ChooseAction?.CostReductionKeys.Sum(key =>
            CardCostReductions.GetValueOrDefault(key)?.AmountFor(teamIndex, cardIndex) ?? 0
        )
        ?? 0;

    protected override void Detach()
    {
        ScoreIncrements = ScoreIncrements.CloneEach();
        Cards = Cards.CloneEach();
        Deck = [.. Deck];
        Hand = [.. Hand];
        DiscardPile = [.. DiscardPile];
        DeadPile = [.. DeadPile];
        SeducedPile = [.. SeducedPile];
        ActiveCards = new(ActiveCards);
        TransitioningCards = new(TransitioningCards);
        PlacementOrder = [.. PlacementOrder];
        CardCostReductions = CardCostReductions.CloneEach();
        ServerResponse = SystemExtension.Clone(ServerResponse);
    }
}

/// <summary>The card that a team has in each slot.</summary>
public sealed class ActiveCards : Dictionary<string, int>
{
    /// <summary>The card index of a slot that holds nothing.</summary>
    public const int Empty = -1;

    public ActiveCards() { }

    public ActiveCards(IDictionary<string, int> cards)
        : base(cards) { }
}

/// <summary>A card's move from one place to another.</summary>
public sealed class CardTransition : StateRecord
{
    public CardLocation FromLocation { get; set; }
    public string? FromSlot { get; set; }
    public CardLocation ToLocation { get; set; }
    public string? ToSlot { get; set; }
}

/// <summary>A team's turn timer. Durations are in seconds.</summary>
public sealed class TeamTimer : StateRecord
{
    public int VisibleDuration { get; set; }
    public int TotalDuration { get; set; }
    public int RemainingDuration { get; set; }

    /// <summary>Unix seconds on the server's clock; the timer runs while this is above 0.</summary>
    public long Deadline { get; set; }

    [JsonProperty("pause_time")]
    public long PausedLength { get; set; }
}

/// <summary>The cards that a player has placed for a request, as the server will play them.</summary>
public sealed class HeldTurn : StateRecord
{
    public string? Id { get; set; }
    public List<HeldCard> Cards { get; set; } = [];

    /// <summary>The cards as the match screen plans them; null for another request.</summary>
    public SingleAction[]? For(string? requestId) =>
        Id == requestId ? [.. Cards.Select(card => new SingleAction(card.CardId, card.SlotId))] : null;
}

/// <summary>One of those cards.</summary>
public sealed class HeldCard : StateRecord
{
    public int CardId { get; set; }
    public string? SlotId { get; set; }
}

/// <summary>An attempt to draw from an empty deck.</summary>
public sealed class OutOfCardsState : StateRecord
{
    public string? Id { get; set; }
}

/// <summary>A discount on some cards, good for a number of uses.</summary>
public sealed class CardCostReductionState : StateRecord<CardCostReductionState>
{
    public List<CharacterRef> AffectedCharacters { get; set; } = [];
    public int ReductionAmount { get; set; }
    public int Charges { get; set; }

    /// <summary>The blood taken off a card: nothing when it is not listed or the charges are spent.</summary>
    public int AmountFor(int teamIndex, int cardIndex) =>
        Charges > 0 && AffectedCharacters.Contains(new(teamIndex, cardIndex)) ? ReductionAmount : 0;

    protected override void Detach() => AffectedCharacters = [.. AffectedCharacters];
}
