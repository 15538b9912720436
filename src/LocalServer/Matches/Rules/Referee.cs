/*
 * Drives a match from the deal to its ending by way of prompts. Ask leaves a prompt in the state
 * and control returns to the caller; Take stores an answer and, once no other is awaited, closes
 * the prompt and plays on until the next one. Moves between zones go through the small helpers at
 * the end, and Show refreshes the auras before it keeps a copy. Two flags make Show hold back one
 * or the other, and whoever sets them must clear them and catch up.
 */
namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>Moves one state forwards, and keeps a copy at every step worth seeing. Without a list to keep them in, it only imagines a round.</summary>
sealed partial class Referee(MatchState state, List<MatchState>? shown)
{
    /// <summary>
    /// While set, Show still refreshes auras but keeps no copy, so EndRound calls it once more
    /// after clearing this.
    /// </summary>
    bool isMergingSteps;
    /// <summary>
    /// While set, auras stay as they were before the first conflict, even when their sources fall.
    /// </summary>
    bool areAurasHeld;

    bool IsImagining => shown is null;

    public void Open()
    {
        foreach (var team in state.Teams)
        {
            foreach (var card in state.Setup.Decks[team.Index])
                team.Add(card);
            ShuffleDeck(team);
        }

        // Without shuffling, team 0 has the initiative, so the opening is the same each time.
        state.Initiative = state.Setup.Shuffle ? state.Dice.Roll(2) : 0;
        Show();

        if (state.Setup.Mulligan)
        {
            (state.SetupFinished, state.Phase) = (true, Phase.Mulligan);
            Show();
        }

        foreach (var team in state.Teams)
            Draw(team, state.Setup.StartingHandSize);

        if (state.Setup.Mulligan)
            Ask(new MulliganPrompt(state.NextId()));
        else
            BeginRound();
    }

    public void Take(int team, Answer answer, bool timedOut = false)
    {
        state.Teams[team].Answer = answer;
        state.Teams[team].TimedOut |= timedOut;
        // The first of two answers is only stored and shown; the second carries the match on.
        if (state.WaitsFor(1 - team))
        {
            Show();
            return;
        }

        // Read before ClosePrompt, which sets it to null.
        var prompt = state.Prompt;
        var answers = ClosePrompt();
        switch (prompt)
        {
            case MulliganPrompt:
                Mulligan([.. answers.Cast<CardPick>()]);
                break;
            case TurnPrompt:
                PlayRound([.. answers.Cast<Turn>()]);
                break;
            case PickPrompt pick:
                ActOnPick(pick, answer);
                break;
        }
    }

    public MatchState Imagine(int team, Turn turn, int seed)
    {
        // Plays on the referee's own state and returns that same object, so a caller that still
        // needs the position must pass in a copy. The other team plays an empty turn.
        ClosePrompt();
        state.Dice = new(seed);
        PlayRound([.. Team.Both.Select(side => side == team ? turn : new([]))]);
        return state;
    }

    public void RaiseStake(int team)
    {
        // Doubling it again accepts the other team's raise, so that they may retreat from this one.
        if (state.Teams[1 - team] is { RaiseIsOpen: true } other)
            Settle(other);

        // A raise made while the other team still plans is pending and doubles the stake when this
        // round is played. If that team has already answered, the raise is only announced:
        // BeginRound makes it pending, and it counts a round later.
        state.Teams[team].Raise =
            state.Prompt is TurnPrompt && state.WaitsFor(1 - team) ? Raise.Pending : Raise.Announced;
        Show();
    }

    void Settle(Team raiser) => (raiser.Raise, state.Stake) = (Raise.Settled, state.Stake * 2);

    public void End(Ending ending)
    {
        ClosePrompt();
        (state.SetupFinished, state.Ending) = (true, ending);
        Show();
    }

    void Mulligan(CardPick[] picks)
    {
        foreach (var card in picks.SelectMany(pick => pick.Cards))
            Move(state[card], Zone.Deck);
        Show();

        // The cards went under the deck and are shuffled in afterwards, so none of them comes straight back.
        foreach (var team in state.Teams)
        {
            // Picks are in team order, as ClosePrompt gathers them, and each team draws as many
            // cards as it gave back.
            Draw(team, picks[team.Index].Cards.Count);
            ShuffleDeck(team);
        }

        Show();
        BeginRound();
    }

    void BeginRound()
    {
        // The initiative changes hands every round except round 0, which keeps the one that Open
        // set.
        if (++state.Round > 0)
            state.Initiative = 1 - state.Initiative;
        (state.SetupFinished, state.Phase) = (true, Phase.Turns);
        state.RevealOrder = [];
        state.Blocks = state.Blocks.RemoveAll(block => block.LastRound < state.Round);

        foreach (var team in state.Teams)
        {
            // Blood left over is lost. Round 3 gives 4 unless the maximum is lower, and owed blood
            // comes on top, even beyond that maximum.
            team.Blood = Math.Min(state.Round + 1, MatchSetup.MaxBlood) + team.BloodOwed;
            team.BloodOwed = 0;
            team.TimedOut = false;
            if (team.Raise == Raise.Announced)
                team.Raise = Raise.Pending;
            Draw(team, 1);
        }

        Ask(new TurnPrompt(state.NextId()));
    }

    void Ask(Prompt prompt)
    {
        state.Prompt = prompt;
        Show();
    }

    Answer?[] ClosePrompt()
    {
        // Copied out before the loop clears them; a team that has not answered leaves null at its
        // index.
        Answer?[] answers = [.. state.Teams.Select(team => team.Answer)];
        state.Prompt = null;
        foreach (var team in state.Teams)
            team.Answer = null;
        return answers;
    }

    void ShuffleDeck(Team team)
    {
        if (!state.Setup.Shuffle)
            return;

        // Putting every deck card back in random order makes that order the deck's.
        foreach (var card in state.Dice.Shuffled(team.In(Zone.Deck)))
            Move(card, Zone.Deck);
    }

    void Draw(Team team, int count)
    {
        var deck = team.In(Zone.Deck);
        var room = MatchSetup.MaxHandSize - team.Count(Zone.Hand);
        // A short deck counts once per draw, however many cards are missing.
        if (deck.Count < count)
            team.EmptyDraws++;
        // Tells only of the latest draw. With 5 cards in the deck, room for 1 and a count of 2,
        // one card is drawn and this is true.
        team.HasDrawnToFullHand = deck.Count >= count && room < count;
        foreach (var card in deck.Take(Math.Min(room, count)))
            Move(card, Zone.Hand);
    }

    /// <summary>A card that finds the hand full is the next to be drawn.</summary>
    void MoveToHand(Card card)
    {
        if (HasRoomInHand(card.Team))
            Move(card, Zone.Hand);
        else
            state.Teams[card.Team].PutOnDeck(card);
    }

    bool HasRoomInHand(int team) => state.Teams[team].Count(Zone.Hand) < MatchSetup.MaxHandSize;

    void Move(Card card, Zone zone) => state.Teams[card.Team].Move(card, zone);

    void MoveTo(Card card, Slot slot)
    {
        state.Teams[card.Team].Move(card, Zone.Active, slot);
        // Also set for a move within the board, so a shoved card counts as newly entered and a
        // standoff waits for the next round.
        card.EnteredRound = state.Round;
    }

    /// <summary>Ends a step. The client animates the difference between two states, so whatever shares a step is seen at once.</summary>
    void Show()
    {
        // Done even when no copy is kept, because an imagined round reckons with auras too.
        if (!areAurasHeld)
            RefreshAuras();
        if (shown is null || isMergingSteps)
            return;

        // Steps are counted across resolution and end of turn together; any other phase starts
        // again from 0.
        if (state.Phase is not (Phase.Resolution or Phase.EndOfTurn))
            state.StepsShown = 0;
        shown.Add(state.Copy());
        state.StepsShown++;
        // Cleared only after the copy, so an activation or a transit appears in one kept state.
        // WasOpen then tells the next state whether the card was face up in this one.
        state.Activation = null;
        foreach (var card in state.Teams.SelectMany(team => team.Cards))
            (card.Transit, card.WasOpen) = (null, card is { Revealed: true, Masked: false });
    }
}
