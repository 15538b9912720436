namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>What a match waits for. No two prompts of a match share an id.</summary>
public abstract record Prompt(int Id);

/// <summary>Both teams choose the cards of their opening hand to redraw.</summary>
public sealed record MulliganPrompt(int Id) : Prompt(Id);

/// <summary>Both teams plan their placements.</summary>
public sealed record TurnPrompt(int Id) : Prompt(Id);

/// <summary>One team chooses the target of an ability, as a card or by its slot.</summary>
public sealed record PickPrompt(int Id, CardRef Source, int Ability, IReadOnlyList<CardRef> Options, bool BySlot)
    : Prompt(Id);

/// <summary>A team's answer to a prompt.</summary>
public abstract record Answer;

/// <summary>The placements of a turn, in order.</summary>
public sealed record Turn(IReadOnlyList<Placement> Placements) : Answer;

/// <summary>The cards picked for a mulligan or an ability.</summary>
public sealed record CardPick(IReadOnlyList<CardRef> Cards) : Answer;

/// <summary>The slots picked for an ability.</summary>
public sealed record SlotPick(IReadOnlyList<Slot> Slots) : Answer;

/// <summary>One card of the team's hand, by its index, put on a slot.</summary>
public readonly record struct Placement(int Card, Slot Slot);
