using System.Collections.Immutable;
using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>The places where a card can lie.</summary>
public enum Zone
{
    Deck,
    Hand,
    Active,
    Discard,
    Dead,
}

/// <summary>Names one card in every state of a match.</summary>
public readonly record struct CardRef(int Team, int Index);

/// <summary>A move that lasts for one state, so that it can be seen.</summary>
public sealed record Transit(Zone From, Slot? FromSlot, CardRef? ReplacedBy = null);

/// <summary>How often an ability has worked, and how often it found nothing to act on.</summary>
public readonly record struct Tally(int Successes, int Failures);

/// <summary>One card in a match.</summary>
public sealed class Card
{
    const int UsualInfluence = 4;

    internal Card(CardRef id, DeckCard card)
    {
        Ref = id;
        Become(card);
    }

    public CardRef Ref { get; }
    public int Team => Ref.Team;
    public int Enemy => 1 - Ref.Team;
    public CardRules Rules { get; private set; }
    public int Cost { get; private set; }
    public int BaseInfluence { get; private set; }

    /// <summary>By ability.</summary>
    public ImmutableArray<Tally> Tallies { get; internal set; }

    public Zone Zone { get; internal set; }

    /// <summary>Orders the cards of one zone: the later a card came, the higher.</summary>
    public int Arrival { get; internal set; }
    public Slot? Slot { get; internal set; }
    public Transit? Transit { get; internal set; }
    public bool Revealed { get; internal set; }
    public bool WasPlayed { get; internal set; }
    public bool Defeated { get; internal set; }

    /// <summary>The round in which the card entered its slot.</summary>
    public int EnteredRound { get; internal set; }

    /// <summary>The last round in which the card may not be played.</summary>
    public int? BannedUntil { get; internal set; }

    /// <summary>The card waits for its team's next reveal.</summary>
    public bool Primed { get; internal set; }
    public int FailedMoves { get; internal set; }

    /// <summary>Influence gained or lost for as long as the card stays on the board.</summary>
    public int Bonus { get; internal set; }

    /// <summary>Influence from ongoing abilities, worked out anew for each state.</summary>
    public int Aura { get; internal set; }

    /// <summary>Influence lent by back-up during a conflict.</summary>
    public int Backing { get; internal set; }
    public bool Guarded { get; internal set; }

    /// <summary>The enemy may see that the card is there, but not what it is.</summary>
    public bool Masked { get; internal set; }

    /// <summary>A fight takes the mask off for good.</summary>
    public bool HasFought { get; internal set; }

    /// <summary>The enemy can tell which card this is.</summary>
    public bool IsOpen => (Revealed && !Masked) || (WasOpen && Zone != Zone.Active);

    /// <summary>The enemy saw which card this was a step ago, and sees where it goes.</summary>
    public bool WasOpen { get; internal set; }

    /// <summary>The card and the enemy ahead keep each other from giving support.</summary>
    public bool AtStandOff { get; internal set; }

    /// <summary>The card has backed up a fight, and can back up no other this round.</summary>
    public bool Spent { get; internal set; }
    public int TimesGuarded { get; internal set; }

    public int Influence => Math.Max(0, Balance) + Backing;
    public bool HasFallen => Defeated || Zone == Zone.Dead;

    /// <summary>What ongoing abilities would take beyond the influence that the card has. A gain makes up for it first.</summary>
    public int Debt => Math.Max(0, -Balance);

    int Balance => BaseInfluence + Bonus + Aura;

    /// <summary>Changes the card's influence for good. A gain shows, if only by 1, whatever weighs on the card.</summary>
    internal void Change(int influence) => Bonus += influence > 0 ? Math.Max(influence, 1 - Balance) : influence;

    internal Card Copy() => (Card)MemberwiseClone();

    [MemberNotNull(nameof(Rules))]
    internal void Become(DeckCard card)
    {
        Rules = Rulebook.Cards[card.CardId];
        Cost = Math.Max(0, Rules.Blood + card.ExtraBlood);
        BaseInfluence = Math.Max(0, Rules.Influence + card.ExtraInfluence);
        Tallies = [.. new Tally[Rules.Abilities.Count]];
        Bonus = 0;
        Primed = false;
    }

    /// <summary>Forgets what the card is, but not what it can do, and takes it for one of the usual influence.</summary>
    internal void Mistake() => (BaseInfluence, Bonus, Aura) = (UsualInfluence, 0, 0);

    /// <summary>Takes off whatever the card picked up in play.</summary>
    internal void Refresh()
    {
        Bonus = Aura = Backing = 0;
        Revealed = Defeated = Primed = Guarded = Masked = HasFought = AtStandOff = Spent = false;
    }
}
