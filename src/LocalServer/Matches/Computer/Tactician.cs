using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Computer;

/// <summary>
/// The computer opponent. It builds a turn card by card, keeping the few most promising beginnings, and judges each by
/// playing the round out. It looks at neither the other hand nor the other turn, nor behind a mask.
/// </summary>
/// <param name="seed">Decides its luck and its slips.</param>
/// <param name="carelessness">
/// How many in a hundred slots it overlooks for a turn, and how far it may misjudge a position, in about the worth of one
/// influence.
/// </param>
public sealed class Tactician(int seed, int carelessness = 0) : IComputerPlayer
{
    /// <summary>It overlooks every slot but one.</summary>
    public const int MostCareless = 100;

    const int BeamWidth = 3;

    /// <summary>Bounds the time for one answer, whatever the hand holds.</summary>
    const int MaxPlansJudged = 320;

    /// <summary>What unspent blood promises, so that a cheap first card can compete with a dear one.</summary>
    const double WorthOfBlood = 2.2;
    const int DearestOpeningCard = 3;
    const int FirstRoundToRaise = 4;
    const int LeadToRaise = 5;

    Dice dice = new(seed);

    public Answer Answer(MatchState state, int team) => Decide(state.SeenBy(team), team);

    public bool WantsToRaise(MatchState state, int team) =>
        state.Round >= FirstRoundToRaise
        && Outlook(state, team) - Outlook(state, 1 - team) >= LeadToRaise
        && dice.Roll(2) == 0;

    Answer Decide(MatchState state, int team) =>
        state.Prompt switch
        {
            MulliganPrompt => new CardPick([
                .. state
                    .Teams[team]
                    .In(Zone.Hand)
                    .Where(card => card.Cost > DearestOpeningCard)
                    .Select(card => card.Ref),
            ]),
            PickPrompt pick => MatchRules.Picking(state, pick, pick.Options.MaxBy(card => Appraisal.Of(state[card]))),
            _ => PlanTurn(state, team),
        };

    static int Outlook(MatchState state, int team) =>
        state.Teams[team].Score + state.Income(team).Sum(scoring => scoring.Points);

    Turn PlanTurn(MatchState state, int team)
    {
        var luck = dice.Roll(int.MaxValue);

        // However careless, nobody overlooks the Prince's seat.
        var overlooked = SlotSet.Of(Slot.All.Where(slot => dice.Roll(100) < carelessness)).Without(Slot.Prince);
        List<Idea> ideas = [Judge(new(state, team))];
        var beam = ideas.ToList();
        while (beam.Count > 0 && ideas.Count < MaxPlansJudged)
        {
            var longer = beam.SelectMany(idea => Continuations(idea.Plan))
                .Take(MaxPlansJudged - ideas.Count)
                .Select(Judge)
                .ToList();
            ideas.AddRange(longer);
            beam =
            [
                .. longer
                    .Where(idea => idea.Plan.Playable.Any())
                    .OrderByDescending(idea => idea.Worth + WorthOfBlood * idea.Plan.Blood)
                    .Take(BeamWidth),
            ];
        }

        return new(ideas.MaxBy(idea => idea.Worth)!.Plan.Placements);

        Idea Judge(TurnPlan plan)
        {
            // However careless, nobody forgets to play, or gives up a card of their own by mistake.
            var isDeliberate = plan.Placements.IsEmpty || plan.Placements.Exists(GivesUpStronger);
            var slip = carelessness * dice.Roll(100) / 100.0;
            return new(
                plan,
                Appraisal.Of(MatchRules.Imagine(state, team, new(plan.Placements), luck), team)
                    + (isDeliberate ? 0 : slip)
            );
        }

        IEnumerable<TurnPlan> Continuations(TurnPlan plan)
        {
            // Replacing a card of one's own is worth a thought only where the points are.
            var options = plan
                .Options.Where(option => option.Slot.IsInMiddleRow || !plan.Held.Contains(option.Slot))
                .ToList();
            var noticed = options.FindAll(option => !overlooked.Contains(option.Slot));

            // Whoever sees nothing else to do stays at home.
            if (plan.Placements.IsEmpty && noticed.TrueForAll(GivesUpStronger))
                noticed = options.GroupBy(option => option.Slot.Depth(team)).MinBy(row => row.Key)?.ToList() ?? [];
            return noticed.Select(option => plan.Then(option)!);
        }

        bool GivesUpStronger(Placement placed) =>
            state.Teams[team][placed.Slot] is { } own && own.Influence > state.Teams[team].Cards[placed.Card].Influence;
    }

    sealed record Idea(TurnPlan Plan, double Worth);
}
