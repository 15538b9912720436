namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>
/// The game, as pure functions: each takes a state and gives the states that follow, one for every step that a
/// player should see. A move that is not allowed gives none.
/// </summary>
public static class MatchRules
{
    public static IReadOnlyList<MatchState> Start(MatchSetup setup) => Run(new(setup), referee => referee.Open());

    public static IReadOnlyList<MatchState> Answer(MatchState state, int team, Answer answer) =>
        Allows(state, team, answer) ? Run(state, referee => referee.Take(team, answer)) : [];

    /// <summary>Answers for a team whose time is up: with its planned turn if that is legal, and otherwise with as little as possible.</summary>
    public static IReadOnlyList<MatchState> TimeOut(MatchState state, int team, Turn? planned)
    {
        if (!state.WaitsFor(team))
            return [];

        var answer = planned is not null && Allows(state, team, planned) ? planned : LeastAnswer(state);
        return Run(state, referee => referee.Take(team, answer, timedOut: true));
    }

    public static IReadOnlyList<MatchState> RaiseStake(MatchState state, int team) =>
        state is { Setup.Stakes: true, Ending: null } && state.Teams[team].Raise == Raise.None
            ? Run(state, referee => referee.RaiseStake(team))
            : [];

    /// <summary>Gives up at the present stake. A team cannot run from its own raise.</summary>
    public static IReadOnlyList<MatchState> Surrender(MatchState state, int team) =>
        state.Teams[team].RaiseIsOpen ? [] : End(state, new(1 - team, WinReason.Surrender));

    public static IReadOnlyList<MatchState> End(MatchState state, Ending ending) =>
        state.Ending is null ? Run(state, referee => referee.End(ending)) : [];

    /// <summary>Changes the match as a developer asks, while the teams plan their turns.</summary>
    public static IReadOnlyList<MatchState> Intervene(MatchState state, Intervention intervention) =>
        state.Prompt is TurnPrompt && intervention.Fits(state)
            ? Run(state, referee => referee.Intervene(intervention))
            : [];

    /// <summary>How the round would end after a team's turn if the other team passed, and chance fell as the seed says.</summary>
    public static MatchState Imagine(MatchState state, int team, Turn turn, int seed) =>
        new Referee(state.Copy(), shown: null).Imagine(team, turn, seed);

    public static bool Allows(MatchState state, int team, Answer answer) =>
        state.WaitsFor(team)
        && (state.Prompt, answer) switch
        {
            (TurnPrompt, Turn turn) => new TurnPlan(state, team).Then(turn.Placements) is not null,
            (MulliganPrompt, CardPick pick) => state
                .Teams[team]
                .In(Zone.Hand)
                .Count(card => pick.Cards.Contains(card.Ref)) == pick.Cards.Count,
            (PickPrompt { BySlot: false } prompt, CardPick { Cards: [var card] }) => prompt.Options.Contains(card),
            (PickPrompt { BySlot: true } prompt, SlotPick { Slots: [var slot] }) => prompt.Options.Any(card =>
                state[card].Slot == slot
            ),
            _ => false,
        };

    /// <summary>The answer that picks one of a prompt's options.</summary>
    public static Answer Picking(MatchState state, PickPrompt prompt, CardRef option) =>
        prompt.BySlot ? new SlotPick([state[option].Slot!]) : new CardPick([option]);

    static Answer LeastAnswer(MatchState state) =>
        state.Prompt switch
        {
            PickPrompt prompt => Picking(state, prompt, prompt.Options[0]),
            MulliganPrompt => new CardPick([]),
            _ => new Turn([]),
        };

    static List<MatchState> Run(MatchState state, Action<Referee> act)
    {
        List<MatchState> shown = [];
        act(new(state.Copy(), shown));
        return shown;
    }
}
