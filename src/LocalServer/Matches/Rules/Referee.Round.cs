namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

sealed partial class Referee
{
    void PlayRound(Turn[] turns)
    {
        state.Phase = Phase.Resolution;
        foreach (var raiser in state.Teams.Where(team => team.Raise == Raise.Pending))
            Settle(raiser);

        Place(state.Teams[state.Initiative], turns[state.Initiative]);
        Place(state.Teams[1 - state.Initiative], turns[1 - state.Initiative]);
        state.RevealOrder =
        [
            .. state.RevealOrder.OrderByDescending(card => state.LocationGives(Effect.Hasten, state[card])),
        ];
        Show();
        Resolve();
    }

    void Place(Team team, Turn turn)
    {
        team.Placements += turn.Placements.Count;
        foreach (var (index, slot) in turn.Placements)
        {
            var card = team.Cards[index];
            team.Blood -= Math.Max(0, card.Cost - team.Discount);
            team.Discount = 0;

            MoveTo(card, slot);
            card.Transit = new(Zone.Hand, null);
            card.WasPlayed = true;
            state.RevealOrder = state.RevealOrder.Add(card.Ref);
        }
    }

    /// <summary>Plays the round on from where it stands, until it ends or an ability needs a pick.</summary>
    void Resolve()
    {
        RevealCards();
        if (state.Prompt is not null)
            return;

        FightConflicts();
        EndRound();
        ScoreRound();

        if (Verdict() is { } ending)
            End(ending);
        else if (!IsImagining)
            BeginRound();
    }

    void RevealCards()
    {
        while (state.Prompt is null)
        {
            if (!state.Agenda.IsEmpty)
            {
                state.Agenda = state.Agenda.Dequeue(out var next);
                ActOnReveal(state[next.Card], next.Ability);
            }
            else if (
                state
                    .RevealOrder.Select(card => state[card])
                    .FirstOrDefault(card => card is { Zone: Zone.Active, Revealed: false }) is
                { } card
            )
                Reveal(card);
            else
                return;
        }
    }

    void Reveal(Card card)
    {
        card.Revealed = true;
        Show();
        OnRevealed(card);
    }

    /// <summary>Sets off what waits for a card to turn up: the place, its team's promises and its own abilities.</summary>
    void OnRevealed(Card card)
    {
        FireLocation(card, Trigger.OnReveal);
        foreach (var waiting in state.Teams[card.Team].Cards.Where(ally => ally.Primed).ToList())
        {
            waiting.Primed = false;
            Fire(waiting, Trigger.ForNextReveal, revealed: card);
        }

        foreach (var (index, ability) in card.Rules.Abilities.Index())
        {
            card.Primed |= ability.Trigger == Trigger.ForNextReveal;
            if (ability.Trigger == Trigger.OnReveal)
                state.Agenda = state.Agenda.Enqueue((card.Ref, index));
        }
    }

    // One after another for the players to follow, and yet at once: every conflict counts the backers and ongoing
    // abilities that were there before the first, so that the order decides none of them.
    void FightConflicts()
    {
        RefreshAuras();
        List<(Card Fighter, List<Card> Backers)[]> fights = [];
        foreach (var slot in Slot.FromEdgeOf(state.Initiative))
        {
            if (state.IsContested(slot))
                fights.Add([SideOf(state.Initiative, slot), SideOf(1 - state.Initiative, slot)]);
        }

        state.Backers = fights.ToDictionary(
            sides => sides[0].Fighter.Slot!,
            sides => RefsOf(sides.SelectMany(side => side.Backers))
        );
        areAurasHeld = true;
        var fallen = fights.ConvertAll(Fight);
        areAurasHeld = false;
        state.Backers = null;

        RefreshAuras();
        foreach (var card in fallen.SelectMany(losers => losers))
            Mourn(card);

        (Card, List<Card>) SideOf(int team, Slot slot) => (state.Teams[team][slot]!, state.Backers(team, slot));
    }

    /// <summary>Settles a conflict, and gives those that lost it.</summary>
    Card[] Fight((Card Fighter, List<Card> Backers)[] sides)
    {
        foreach (var (_, backers) in sides)
            backers.RemoveAll(backer => backer.Spent);
        var fighters = Array.ConvertAll(sides, side => side.Fighter);
        var conflict = new Conflict(
            state.NextId(),
            fighters[0].Slot!,
            RefsOf(fighters),
            RefsOf(sides.SelectMany(side => side.Backers))
        );
        state.Conflict = conflict;
        foreach (var fighter in fighters)
            (fighter.HasFought, fighter.Masked) = (true, false);
        Show();

        // Whoever strengthens itself does so before its foe weakens it, whatever the initiative.
        foreach (var fighter in fighters.OrderBy(WeakensItsFoe))
            Fire(fighter, Trigger.OnConflict);
        foreach (var (fighter, backers) in sides)
            BackUp(fighter, backers);

        var lowest = fighters.Min(fighter => fighter.Influence);
        var losers = Array.FindAll(fighters, fighter => fighter.Influence == lowest);
        state.Conflict = conflict with { Defeated = RefsOf(losers) };
        Show();

        // The client plays a result on its way to the next state, so the result stays while the losers leave.
        foreach (var fighter in fighters)
            fighter.Backing = 0;
        foreach (var loser in losers)
            Defeat(loser);
        Show();

        state.Conflict = null;
        foreach (var winner in fighters.Except(losers))
        {
            state.Teams[winner.Team].ConflictsWon++;
            Fire(winner, Trigger.OnConflictEnd);
        }

        return losers;

        static bool WeakensItsFoe(Card card) =>
            card.Rules.Abilities.Any(ability => ability is { Trigger: Trigger.OnConflict, IsHarmful: true });
    }

    void BackUp(Card fighter, List<Card> backers)
    {
        if (backers.Count == 0)
            return;

        fighter.Backing = backers.Sum(backer => backer.Influence);
        foreach (var backer in backers)
            backer.Spent = state.LocationGives(Effect.Tire, backer);
        state.Activation = new(state.NextId(), RefsOf(backers), [fighter.Ref], Ability: null);
        Show();
    }

    void Defeat(Card card)
    {
        card.Defeated = true;
        Move(card, Zone.Discard);
    }

    /// <summary>Sets off the abilities that wait for a card to fall.</summary>
    void Mourn(Card fallen)
    {
        Fire(fallen, Trigger.OnDeath);
        foreach (var ally in state.Teams[fallen.Team].OnBoard())
            Fire(ally, Trigger.Avenge);
    }

    void EndRound()
    {
        state.Phase = Phase.EndOfTurn;
        var cards = state.OnBoard();
        foreach (var card in cards)
            card.Spent = false;

        // The location acts on all its cards at once; one by one would try the players' patience.
        isMergingSteps = true;
        foreach (var card in cards)
            FireLocation(card, Trigger.EndOfRound);
        isMergingSteps = false;
        Show();

        foreach (var card in cards)
            Fire(card, Trigger.EndOfRound);
    }

    void ScoreRound()
    {
        state.Phase = Phase.Scoring;
        foreach (var team in state.Teams)
        {
            // The Prince's points take longest to show, and the score must count upwards.
            foreach (
                var scoring in state.Income(team.Index).OrderBy(scoring => scoring.Slot.Kind != SlotKind.Lieutenant)
            )
                team.Add(scoring);
        }

        Show();
    }

    Ending? Verdict()
    {
        var (first, second) = (state.Teams[0].Score, state.Teams[1].Score);
        var roundsOver = state.Round + 1 - state.Setup.Rounds;
        if (first == second)
            return roundsOver >= MatchSetup.MaxExtraRounds ? new(null, WinReason.Strength) : null;

        return roundsOver >= 0 || Math.Max(first, second) >= state.Setup.RequiredScore
            ? new(first > second ? 0 : 1, WinReason.Strength)
            : null;
    }

    static CardRef[] RefsOf(IEnumerable<Card> cards) => [.. cards.Select(card => card.Ref)];
}
