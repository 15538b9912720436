/*
 * Generates whole matches for tests by letting two players answer the rules until the match has an
 * ending. Play collects each state the rules return, from the start to the last. Setup and
 * RandomPlayer draw their choices from dice made from the seed.
 */
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.Tests;

/// <summary>Whole matches, generated from a seed.</summary>
static class RandomMatches
{
    /// <summary>
    /// The dice are passed by reference, so the second deck continues the sequence where the first
    /// one stopped.
    /// </summary>
    public static MatchSetup Setup(int seed)
    {
        var dice = new Dice(seed);
        return new(
            seed,
            dice.Pick([.. Rulebook.Locations.Keys]),
            [Fixtures.ClanDeck(ref dice), Fixtures.ClanDeck(ref dice)]
        )
        {
            Stakes = true,
        };
    }

    /// <summary>
    /// The complement gives the second player other dice: seed 1 becomes -2.
    /// </summary>
    public static List<MatchState> Play(int seed) => Play(Setup(seed), new RandomPlayer(seed), new RandomPlayer(~seed));

    public static List<MatchState> Play(MatchSetup setup, params IComputerPlayer[] players)
    {
        List<MatchState> states = [.. MatchRules.Start(setup)];
        while (states[^1] is { Ending: null } state)
        {
            // First throws if the state waits for neither team. A raise is offered only while that
            // team has none.
            var team = Team.Both.First(state.WaitsFor);
            var next =
                setup.Stakes && state.Teams[team].Raise == Raise.None && players[team].WantsToRaise(state, team)
                    ? MatchRules.RaiseStake(state, team)
                    : MatchRules.Answer(state, team, players[team].Answer(state, team));
            // Without a new state the loop would ask the same question forever.
            Assert.NotEmpty(next);
            states.AddRange(next);
        }

        return states;
    }
}

/// <summary>Makes legal moves at random, and goes on placing cards for as long as it can pay.</summary>
sealed class RandomPlayer(int seed) : IComputerPlayer
{
    Dice dice = new(seed);

    public bool WantsToRaise(MatchState state, int team) => dice.Roll(10) == 0;

    public Answer Answer(MatchState state, int team)
    {
        if (state.Prompt is PickPrompt pick)
            return MatchRules.Picking(state, pick, dice.Pick(pick.Options));
        if (state.Prompt is MulliganPrompt)
            return new CardPick([
                .. state.Teams[team].In(Zone.Hand).Where(_ => dice.Roll(2) == 0).Select(card => card.Ref),
            ]);

        var plan = new TurnPlan(state, team);
        // Adds placements until no option is left, so the turn ends only when nothing more can be
        // placed.
        while (plan.Options.ToList() is [_, ..] options)
            plan = plan.Then(dice.Pick(options))!;
        return new Turn(plan.Placements);
    }
}
