using System.Collections.Immutable;

namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>How far a team's one raise of the stake has come.</summary>
public enum Raise
{
    None,

    /// <summary>Made after the other team had moved, so it waits a round for them to see it.</summary>
    Announced,

    /// <summary>Takes effect when the round resolves.</summary>
    Pending,
    Settled,
}

/// <summary>One side of a match.</summary>
public sealed class Team
{
    List<Card> cards = [];
    Card?[] board = new Card?[Slot.All.Count];
    int arrivals;

    internal Team(int index) => Index = index;

    public static ImmutableArray<int> Both { get; } = [0, 1];

    public int Index { get; }

    /// <summary>Every card that the team has had; a card keeps its index for the whole match.</summary>
    public IReadOnlyList<Card> Cards => cards;
    public int Blood { get; internal set; }

    /// <summary>Blood added to the next round's.</summary>
    public int BloodOwed { get; internal set; }

    /// <summary>Taken off the cost of the next card placed.</summary>
    public int Discount { get; internal set; }
    public ImmutableList<Scoring> Scorings { get; private set; } = [];
    public int Score { get; private set; }
    public int Placements { get; internal set; }
    public int ConflictsWon { get; internal set; }
    public int EmptyDraws { get; internal set; }

    /// <summary>The last draw left a card in the deck, because the hand was full.</summary>
    public bool HasDrawnToFullHand { get; internal set; }
    public Raise Raise { get; internal set; }
    public bool TimedOut { get; internal set; }

    /// <summary>The answer to the open prompt, kept secret until both teams have given theirs.</summary>
    internal Answer? Answer { get; set; }

    public bool RaiseIsOpen => Raise is Raise.Announced or Raise.Pending;

    public Card? this[Slot slot] => board[slot.Index];

    /// <summary>The cards of a zone, in the order in which they came there. A deck is drawn from its start.</summary>
    public List<Card> In(Zone zone)
    {
        var found = cards.FindAll(card => card.Zone == zone);
        found.Sort((first, second) => first.Arrival - second.Arrival);
        return found;
    }

    /// <summary>The cards on the board, from the team's own edge forwards.</summary>
    public List<Card> OnBoard()
    {
        List<Card> found = [];
        foreach (var slot in Slot.FromEdgeOf(Index))
        {
            if (board[slot.Index] is { } card)
                found.Add(card);
        }

        return found;
    }

    public int Count(Zone zone) => cards.Count(card => card.Zone == zone);

    internal Card Add(DeckCard card)
    {
        cards.Add(new(new(Index, cards.Count), card) { Arrival = arrivals++ });
        return cards[^1];
    }

    /// <summary>Moves a card to a zone, or onto a slot, where it replaces the team's card that was there.</summary>
    internal void Move(Card card, Zone zone, Slot? slot = null)
    {
        if (card.Slot is { } left)
            board[left.Index] = null;
        if (slot is not null)
        {
            if (board[slot.Index] is { } replaced)
            {
                replaced.Transit = new(Zone.Active, slot, card.Ref);
                Move(replaced, Zone.Discard);
            }

            board[slot.Index] = card;
        }

        if (zone is Zone.Hand or Zone.Deck)
            card.Refresh();

        (card.Zone, card.Slot, card.Arrival) = (zone, slot, arrivals++);
    }

    internal void PutOnDeck(Card card)
    {
        Move(card, Zone.Deck);
        card.Arrival = cards.Min(other => other.Arrival) - 1;
    }

    internal void Add(Scoring scoring)
    {
        Scorings = Scorings.Add(scoring);
        Score += scoring.Points;
    }

    internal Team Copy()
    {
        var copy = (Team)MemberwiseClone();
        copy.cards = cards.ConvertAll(card => card.Copy());
        copy.board = Array.ConvertAll(board, card => card is null ? null : copy.cards[card.Ref.Index]);
        return copy;
    }
}
