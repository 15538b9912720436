using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>Plays as people do who have yet to learn the cards: one after the other, for as long as they can pay.</summary>
abstract class Person(int seed) : IComputerPlayer
{
    const int DearestOpeningCard = 3;

    Dice dice = new(seed);

    public bool WantsToRaise(MatchState state, int team) => false;

    public Answer Answer(MatchState state, int team)
    {
        if (state.Prompt is PickPrompt pick)
            return MatchRules.Picking(state, pick, dice.Pick(pick.Options));
        if (state.Prompt is MulliganPrompt)
            return new CardPick([
                .. state
                    .Teams[team]
                    .In(Zone.Hand)
                    .Where(card => card.Cost > DearestOpeningCard)
                    .Select(card => card.Ref),
            ]);

        var plan = new TurnPlan(state, team);
        while (Choose(plan) is { } placement)
            plan = plan.Then(placement)!;
        return new Turn(plan.Placements);

        Placement? Choose(TurnPlan plan) =>
            plan
                .Options.Where(option => !plan.Held.Contains(option.Slot))
                .Select(option => (option, Appeal: Appeal(state, state.Teams[team].Cards[option.Card], option.Slot)))
                .Where(choice => choice.Appeal >= 0)
                .OrderByDescending(choice => choice.Appeal)
                .ThenBy(_ => dice.Roll(100))
                .Select(choice => (Placement?)choice.option)
                .FirstOrDefault();
    }

    /// <summary>How much a card tempts them to play it there; below zero, they don't.</summary>
    protected abstract int Appeal(MatchState state, Card card, Slot slot);
}

/// <summary>
/// Has just finished the tutorial: plays the dearest cards first, towards the seats, and into a fight only where their figure
/// is the higher with its back-up. What the cards can do escapes them.
/// </summary>
sealed class Newcomer(int seed) : Person(seed)
{
    protected override int Appeal(MatchState state, Card card, Slot slot)
    {
        if (state.Teams[card.Enemy][slot] is { } enemy && enemy.Influence >= card.Influence + BackUp())
            return -1;

        return card.Cost
            + slot.Kind switch
            {
                SlotKind.Lieutenant => 4,
                SlotKind.Prince => 3,
                SlotKind.Officer => 2,
                _ => 1,
            };

        int BackUp() =>
            state
                .Teams[card.Team]
                .OnBoard()
                .Where(other => other.Slot!.LeadsTo(card.Team).Contains(slot))
                .Sum(other => other.Influence);
    }
}

/// <summary>Plays the dearest card anywhere in the foremost row, whatever stands there.</summary>
sealed class Dabbler(int seed) : Person(seed)
{
    protected override int Appeal(MatchState state, Card card, Slot slot) => 10 * card.Cost + slot.Depth(card.Team);
}

/// <summary>Hurries to a seat as a newcomer does, and then plays well.</summary>
sealed class Climber(int seed) : IComputerPlayer
{
    const int RoundsInHaste = 2;

    readonly Newcomer hasty = new(seed);
    readonly Tactician calm = new(seed);

    public bool WantsToRaise(MatchState state, int team) => calm.WantsToRaise(state, team);

    public Answer Answer(MatchState state, int team) =>
        state.Round >= RoundsInHaste ? calm.Answer(state, team) : hasty.Answer(state, team);
}
