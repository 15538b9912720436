using System.Collections.Immutable;

namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>The parts of a round, under the names that the client knows.</summary>
public enum Phase
{
    None,
    Mulligan,
    Turns,
    Resolution,
    EndOfTurn,
    Scoring,
}

/// <summary>Why a match ended, under the names that the client knows.</summary>
public enum WinReason
{
    Strength,
    Surrender,

    /// <summary>A player never came.</summary>
    Idle,

    /// <summary>A player stayed away too long.</summary>
    Terminated,
    Forced,
}

/// <summary>The end of a match; a draw has no winner.</summary>
public sealed record Ending(int? Winner, WinReason Reason);

/// <summary>Keeps one team's support from leaving some slots.</summary>
public sealed record Block(int Id, int Team, SlotSet Slots, int LastRound, CardRef Source, bool IsFromLocation);

/// <summary>Two cards that fight for a slot, and once it is decided, those that lost.</summary>
public sealed record Conflict(
    int Id,
    Slot Slot,
    IReadOnlyList<CardRef> Fighters,
    IReadOnlyList<CardRef> Backers,
    IReadOnlyList<CardRef>? Defeated = null
);

/// <summary>An ability, or back-up when it has no index, on its way from some cards to others.</summary>
public sealed record Activation(int Id, IReadOnlyList<CardRef> From, IReadOnlyList<CardRef> To, int? Ability);

/// <summary>One moment of a match. Only the rules change a state, and only their own copy of it.</summary>
public sealed class MatchState
{
    internal Dice Dice;

    int lastId;

    internal MatchState(MatchSetup setup)
    {
        Setup = setup;
        Dice = new(setup.Seed);
    }

    public MatchSetup Setup { get; }
    public IReadOnlyList<Team> Teams { get; private set; } = [new(0), new(1)];
    public bool SetupFinished { get; internal set; }

    /// <summary>From 0, and on through the extra rounds; -1 before the first.</summary>
    public int Round { get; internal set; } = -1;
    public Phase Phase { get; internal set; }

    /// <summary>The team that reveals first.</summary>
    public int Initiative { get; internal set; }
    public Prompt? Prompt { get; internal set; }

    /// <summary>The cards placed this round, in the order of their reveals.</summary>
    public ImmutableList<CardRef> RevealOrder { get; internal set; } = [];
    public ImmutableList<Block> Blocks { get; internal set; } = [];
    public Conflict? Conflict { get; internal set; }

    /// <summary>Who backs up each of the round's conflicts. It is settled before the first, and stands until the last.</summary>
    public IReadOnlyDictionary<Slot, CardRef[]>? Backers { get; internal set; }
    public Activation? Activation { get; internal set; }

    /// <summary>How many steps of this round's resolution came before this one. The client quickens as it grows.</summary>
    public int StepsShown { get; internal set; }

    /// <summary>How often the location's ability has acted.</summary>
    public int LocationActs { get; internal set; }
    public int Stake { get; internal set; } = 1;
    public Ending? Ending { get; internal set; }

    /// <summary>The abilities of the card just revealed that have yet to act.</summary>
    internal ImmutableQueue<(CardRef Card, int Ability)> Agenda { get; set; } = [];

    public int NextStake => Stake << Teams.Count(team => team.RaiseIsOpen);

    public Card this[CardRef card] => Teams[card.Team].Cards[card.Index];

    /// <summary>Whether the open prompt concerns a team, answered or not.</summary>
    public bool Asks(int team) => Prompt is not null && (Prompt is not PickPrompt pick || pick.Source.Team == team);

    public bool WaitsFor(int team) => Asks(team) && Teams[team].Answer is null;

    public bool IsContested(Slot slot) => Teams[0][slot] is not null && Teams[1][slot] is not null;

    public bool IsEmpty(Slot slot) => Teams[0][slot] is null && Teams[1][slot] is null;

    public bool IsBanned(Card card) => card.BannedUntil >= Round;

    public bool IsAttacking(Card card) => card.Slot is { } slot && card.EnteredRound == Round && IsContested(slot);

    /// <summary>Every card on the board, those of the team with the initiative first.</summary>
    public List<Card> OnBoard() => [.. Teams[Initiative].OnBoard(), .. Teams[1 - Initiative].OnBoard()];

    /// <summary>Whether the location works in a way on a card where it stands.</summary>
    public bool LocationGives(Effect effect, Card card) =>
        Setup.LocationAbility is { } ability && ability.Effect == effect && ability.WorksAt(card.Slot);

    /// <summary>The match as one team knows it, with a guess in place of each masked enemy.</summary>
    public MatchState SeenBy(int team)
    {
        if (!Teams[1 - team].Cards.Any(card => card.Masked))
            return this;

        var seen = Copy();
        foreach (var card in seen.Teams[1 - team].Cards.Where(card => card.Masked))
            card.Mistake();
        return seen;
    }

    internal int NextId() => ++lastId;

    internal MatchState Copy()
    {
        var copy = (MatchState)MemberwiseClone();
        copy.Teams = [Teams[0].Copy(), Teams[1].Copy()];
        return copy;
    }
}
