/*
 * Checks the match rules without a server, by playing short scripted rounds on a Table and reading
 * the state that results. The table's cards are given in order, and a turn is a list of slots that
 * takes the next cards in that order, so the position of a name in the deck decides where it
 * stands. Round and Do move the table on to a new state and can be chained, while a direct call of
 * MatchRules only returns the states that would follow and leaves the table as it was. An empty
 * result means that the rules refuse the move.
 */
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.Tests;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

public sealed class RulesTests
{
    /// <summary>
    /// Cards with an influence of 2 and 4 and no part in the abilities under test, so that the sums
    /// of a conflict can be done in the head.
    /// </summary>
    const string Two = "Assayer";
    const string Four = "Nailmaker";
    /// <summary>
    /// The shortest way to the Prince's seat. The order matters, as a slot opens only once the one
    /// before it is taken.
    /// </summary>
    const string ToThePrince = "GruntMid OfficerMid Prince";

    /// <summary>
    /// Slots are opened in the order in which they are named: the same two on the left pass
    /// forwards and fail backwards. The way also leads on past the Prince into the rival's
    /// officers, but does not start at the rival's grunts, and no slot can be used twice in a turn.
    /// </summary>
    [Theory]
    [InlineData("GruntLeft OfficerLeft LieutenantLeft", true)]
    [InlineData("GruntLeft OfficerLeft Prince opponent_OfficerRight", true)]
    [InlineData("OfficerLeft GruntLeft", false)]
    [InlineData("GruntLeft OfficerMid", false)]
    [InlineData("GruntMid OfficerMid LieutenantLeft", false)]
    [InlineData("GruntMid GruntMid", false)]
    [InlineData("opponent_GruntMid", false)]
    public void ATurnMayUseTheSlotsThatItOpensItself(string slots, bool isLegal)
    {
        var table = new Table([Two, Two, Two, Two], []);

        Assert.Equal(isLegal, MatchRules.Answer(table.State, 0, table.TurnOf(0, slots)).Count > 0);
    }

    [Fact]
    public void CardsMustBeInTheHandAndPaidFor()
    {
        var table = new Table(
            [],
            [],
            setup =>
                setup with
                {
                    Decks =
                    [
                        [Table.Named(Two), Table.Named(Two), Table.Named(Four)],
                        [],
                    ],
                }
        );
        var (left, right) = (Table.SlotOf(0, "GruntLeft"), Table.SlotOf(0, "GruntRight"));
        // Cards 0 and 1 cost too much together, though one of them alone goes through below. Card
        // 0 cannot stand in two slots, and 9 and -1 lie outside the deck of three: they must be
        // refused, not throw.
        Placement[][] illegal =
        [
            [new(2, left)],
            [new(0, left), new(1, right)],
            [new(0, left), new(0, right)],
            [new(9, left)],
            [new(-1, left)],
        ];

        Assert.All(illegal, placements => Assert.Empty(MatchRules.Answer(table.State, 0, new Turn(placements))));
        Assert.Equal(2, table.Round("GruntLeft").State.Teams[0].Blood);
    }

    [Fact]
    public void WhatWouldComeToAFullHandIsTheNextCardDrawn()
    {
        // Of nine cards one is on the board, seven fill the hand and one, the Four with index 8,
        // is left in the deck.
        var table = new Table([Two, Two, Two, Two, Two, Two, Two, Two, Four], ["Duchess of Mirrors"])
            .Round("GruntMid")
            .Round();
        Assert.Equal((7, 1), (table.State.Teams[0].Count(Zone.Hand), table.State.Teams[0].Count(Zone.Deck)));

        // The Duchess sends card 0 back while the hand is full, so it goes on top of the deck,
        // before card 8. Playing a card then makes room for one draw, which must bring card 0 and
        // leave card 8.
        table.Round(theirs: "GruntMid").Round("GruntLeft");

        Assert.Contains(table.State.Teams[0].In(Zone.Hand), card => card.Ref.Index == 0);
        Assert.Equal([8], table.State.Teams[0].In(Zone.Deck).Select(card => card.Ref.Index));
    }

    [Theory]
    [InlineData(Four, Two, Two, Two, true, false)]
    [InlineData(Two, Four, Two, Two, true, false)]
    [InlineData(Two, Two, Four, Two, false, true)]
    [InlineData(Four, Two, Two, Four, false, false)]
    public void AConflictCountsBackUpAndATieDefeatsBoth(
        string myOfficer,
        string myFighter,
        string theirOfficer,
        string theirFighter,
        bool iHold,
        bool theyHold
    )
    {
        // The officer's figure is added to the fighter's. In the first case 4 + 2 beats 2 + 2; in
        // the last, 4 + 2 meets 2 + 4 and both fall. The grunts are a Two against a Four and do
        // not change the outcome, as they are not next to the seat.
        var table = new Table([Two, myOfficer, myFighter], [Four, theirOfficer, theirFighter]).Round(
            ToThePrince,
            ToThePrince
        );

        Assert.Equal((iHold, theyHold), (table.At(0, "Prince") is not null, table.At(1, "Prince") is not null));
        Assert.Equal((iHold ? 3 : 0, theyHold ? 3 : 0), table.Score);
    }

    /// <summary>My officer wins its own fight, beside the one for the Prince's seat that it would turn if it could help.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WhoeverHoldsTheInitiativeTheSameTurnsEndTheSame(int quietRounds)
    {
        // In the last round my officer of 4 is attacked by a Two, and so cannot help at the
        // Prince's seat. There my 2 loses to 2 + 2; with the officer's help it would have won by 6
        // to 4. A quiet round beforehand shifts the initiative, which must not alter this.
        var table = new Table([Two, Four, Two, Two], [Two, Two, Two, Two]);
        for (var round = 0; round < quietRounds; round++)
            table.Round();

        table.Round("GruntLeft OfficerLeft", ToThePrince).Round("Prince", "player_OfficerLeft");

        Assert.NotNull(table.At(0, "OfficerLeft"));
        Assert.NotNull(table.At(1, "Prince"));
    }

    [Fact]
    public void ACardThatIsCutOffKeepsItsLieutenantButAddsNothingToThePrince()
    {
        // The lieutenant is worth 2, and the Prince one for each of the six connected cards.
        var table = new Table([Two, Two, Four, Four, Four, Four], []).Round(
            "GruntLeft OfficerLeft LieutenantLeft GruntRight OfficerRight Prince"
        );
        Assert.Equal((2 + 6, 0), table.Score);

        // Card 1 is the left officer. Without it the lieutenant still scores its 2 but is cut off,
        // so the Prince counts only both grunts, the right officer and himself: 4. The score adds
        // up over the rounds, from 8 to 14.
        table.Do(state => MatchRules.Intervene(state, new(InterventionKind.Kill, 0, 1))).Round();
        Assert.Equal((8 + 2 + 4, 0), table.Score);
    }

    [Fact]
    public void TheRequiredScoreWinsEarlyAndALevelMatchRunsOutAsADraw()
    {
        // The Prince with a grunt and an officer behind him brings 3 a round, so the second round
        // reaches the 6.
        var won = new Table([Two, Two, Two], [], setup => setup with { RequiredScore = 6 }).Round(ToThePrince).Round();
        // A level score does not end the match when its one set round is over: it is still open
        // after three rounds, and only the fourth makes it a draw, with no winner named.
        var level = new Table([], [], setup => setup with { Rounds = 1 }).Round().Round().Round();

        Assert.Equal(new Ending(0, WinReason.Strength), won.State.Ending);
        Assert.Null(level.State.Ending);
        Assert.Equal(new Ending(null, WinReason.Strength), level.Round().State.Ending);
    }

    [Fact]
    public void ARaiseCountsOnlyOnceTheOtherTeamCouldHaveRetreated()
    {
        // Team 1 has already answered when team 0 raises, so it had no chance to retreat from that
        // raise in this round.
        var table = new Table([], [])
            .Do(state => MatchRules.Answer(state, 1, new Turn([])))
            .Do(state => MatchRules.RaiseStake(state, 0));
        Assert.Empty(MatchRules.RaiseStake(table.State, 0));
        Assert.Empty(MatchRules.Surrender(table.State, 0));

        table.Do(state => MatchRules.Answer(state, 0, new Turn([])));
        // Team 1 can still leave for the old stake of 1, although the next stake is 2. These
        // surrenders are only looked at and not played, as they do not go through Do.
        Assert.Equal((1, 2), (MatchRules.Surrender(table.State, 1)[^1].Stake, table.State.NextStake));

        // By raising in turn, team 1 accepts the first raise: a retreat now costs team 0 the 2,
        // and the stake becomes 4 once the round is played without one.
        table.Do(state => MatchRules.RaiseStake(state, 1));
        Assert.Empty(MatchRules.Surrender(table.State, 1));
        Assert.Equal((2, 4), (MatchRules.Surrender(table.State, 0)[^1].Stake, table.State.NextStake));
        Assert.Equal(4, table.Round().State.Stake);
    }

    [Fact]
    public void AMulliganRedrawsOtherCards()
    {
        var state = MatchRules.Start(RandomMatches.Setup(1))[^1];
        CardRef[] returned = [.. state.Teams[0].In(Zone.Hand).Select(card => card.Ref)];
        // A card named twice is refused, and so are cards that belong to the other team.
        Assert.Empty(MatchRules.Answer(state, 0, new CardPick([returned[0], returned[0]])));
        Assert.Empty(MatchRules.Answer(state, 1, new CardPick(returned)));

        // Both teams must answer before play goes on; an empty pick keeps the whole hand. The new
        // hand is counted one state before the last.
        var states = MatchRules.Answer(MatchRules.Answer(state, 0, new CardPick(returned))[^1], 1, new CardPick([]));

        Assert.Equal(4, states[^2].Teams[0].In(Zone.Hand).Count(card => !returned.Contains(card.Ref)));
    }

    /// <summary>The card takes the Prince's seat behind an officer of 2, against an enemy officer of 4 who stays put.</summary>
    [Theory]
    [InlineData("Lamplighter", 3, 4, 4)]
    [InlineData("Powder Mistress", 6, 2, 1)]
    [InlineData("Fan Dancer", 5, 2, 2)]
    [InlineData("Maskmaker", 6, 2, 2)]
    [InlineData("Apothecary", 3, 2, 2)]
    [InlineData("Briar Queen", 7, 4, 4)]
    [InlineData("Hanging Judge", 6, 2, null)]
    [InlineData("Duchess of Mirrors", 7, 2, null)]
    [InlineData("Old Man Undertow", 13, 2, null)]
    public void AbilitiesReachTheCardsThatTheyName(string card, int itself, int myOfficer, int? theirOfficer)
    {
        // The card comes a round after the officers, so that both already stand there when its
        // ability works. A missing figure for the enemy officer means that it has left its slot.
        var table = new Table([Two, Two, card], [Two, Four])
            .Round("GruntMid OfficerMid", "GruntMid OfficerMid")
            .Round("Prince");

        Assert.Equal(
            (itself, myOfficer, theirOfficer),
            (
                table.At(0, "Prince")!.Influence,
                table.At(0, "OfficerMid")!.Influence,
                table.At(1, "OfficerMid")?.Influence
            )
        );
    }

    [Fact]
    public void AGuardKeepsHarmOffItsNeighbours()
    {
        // Unguarded, the Hanging Judge on the Prince's seat removes an officer of 4, as the cases
        // above show. The Notary behind it keeps it at 4, and the guard is counted once.
        var table = new Table([Two, "Apothecary", "Hanging Judge"], ["Notary", Four])
            .Round("GruntMid OfficerMid", "GruntMid OfficerMid")
            .Round("Prince");

        Assert.Equal((4, 1), (table.At(1, "OfficerMid")!.Influence, table.At(1, "OfficerMid")!.TimesGuarded));
    }

    [Fact]
    public void ABlockClosesTheWayForOneRound()
    {
        var table = new Table([Two, Two, "Net Mender"], [Two, Two, Four]).Round(ToThePrince, "GruntMid OfficerMid");

        // Supported tells where a team's way is open, whoever stands there: the seat returns to
        // the list a round later although my card still holds it.
        Assert.False(table.State.Supported(1).Contains(Slot.Prince));
        Assert.True(table.Round().State.Supported(1).Contains(Slot.Prince));
    }

    [Fact]
    public void OnlyAFreshCardGetsPastAStandOff()
    {
        var table = new Table([Two, "Hedge Archer", Two, Two], [Two, Two, Two]).Round(
            "GruntMid OfficerMid",
            ToThePrince
        );

        // The stand-off shuts the way in both directions, for their Prince towards my officer and
        // for me through the Hedge Archer to the Prince. A new card laid over the archer opens it
        // again within the same turn.
        Assert.False(table.State.Supported(1).Contains(Table.SlotOf(0, "OfficerMid")));
        Assert.False(MatchRules.Allows(table.State, 0, table.TurnOf(0, "Prince")));
        Assert.True(MatchRules.Allows(table.State, 0, table.TurnOf(0, "OfficerMid Prince")));
    }

    [Fact]
    public void AStandOffCanBeShownWhileOneOfTheTwoFalls()
    {
        var table = new Table([Two, "Hedge Archer", Two, Two, Four], [Two, Two, Two])
            .Round("GruntMid OfficerMid", ToThePrince)
            .Do(state => MatchRules.Answer(state, 1, new Turn([])));
        var terms = new MatchTerms(
            table.State.Setup,
            [.. Team.Both.Select(team => new Contestant($"{team}", "Ann", 1, new Dictionary<string, string>()))]
        );

        // The Four with an officer's 2 beats their 2 + 2 on the seat, so one side of the stand-off
        // disappears partway through these states.
        var states = MatchRules.Answer(table.State, 0, table.TurnOf(0, "GruntLeft OfficerLeft Prince"));

        Assert.Null(states[^1].Teams[1][Slot.Prince]);
        // Nothing is compared here: the check is that a document can be made of each step, as an
        // exception would fail it.
        Assert.All(states, state => StateDocument.Of(terms, state));
    }

    [Theory]
    [InlineData("Hedge Archer")]
    [InlineData("Net Mender")]
    public void APadlockedCardBacksUpNoConflict(string keeper)
    {
        // Were both of their officers free to help, they would win by 2 + 2 + 2 to 5.
        var table = new Table([Two, Two, keeper], [Two, Two, Two, Two, Two])
            .Round(ToThePrince, "GruntLeft OfficerLeft GruntMid OfficerMid")
            .Round(theirs: "Prince");

        // 3 and an officer's 2 hold against 2 and the 2 of the one officer that is free to help.
        Assert.NotNull(table.At(0, "Prince"));
    }

    /// <summary>One officer backs up two fights, and wins the first. In the second it only reaches a tie.</summary>
    [Theory]
    [InlineData("masque_theatre", 2, 0)]
    [InlineData("exchange", 3, 0)]
    [InlineData("gallows_bridge", 2, 3)]
    public void APlaceChangesWhatTheSameTurnsScore(string place, int mine, int theirs)
    {
        const string Left = "GruntLeft OfficerLeft LieutenantLeft Prince";

        // My officer of 4 wins the lieutenant's fight by 6 to 4 and ties the Prince's at 6. On the
        // gallows bridge it does not help in the second, so their 4 beats my 2 and earns 3 for
        // grunt, officer and Prince.
        var table = At(place, [Two, Four, Two, Two], [Two, Two, Two, Four]).Round(Left, Left);

        Assert.Equal((mine, theirs), table.Score);
        // My only points come from the lieutenant's seat, so they equal its value, which the
        // exchange lifts to 3.
        Assert.Equal(mine, table.State.Setup.LieutenantValue);
    }

    [Fact]
    public void TheLampMarketRevealsTheMiddleRowFirst()
    {
        var table = At("lamp_market", [Two, Two, Two], [Two, Two, Two])
            .Do(state => MatchRules.Answer(state, 0, new Turn([])));

        var revealed = MatchRules.Answer(table.State, 1, table.TurnOf(1, ToThePrince))[0].RevealOrder;

        // Card 2 went to the Prince's seat, in the middle row; the other two keep the order in
        // which they were played.
        Assert.Equal([2, 0, 1], revealed.Select(card => card.Index));
    }

    [Fact]
    public void AMaskHidesAnOfficerFromTheRivalUntilItFights()
    {
        var table = At("masque_theatre", [Two, Two, Two, Two], [Two, "Corsair Captain"])
            .Round(ToThePrince, "GruntMid OfficerMid");
        var state = table.State;
        var officer = state.Teams[1][Table.SlotOf(1, "OfficerMid")]!;

        Assert.True(officer.Masked);
        // The Captain's true 10 is shown to its owner alone. The state is kept from before the
        // fight, and the card is found again by its Ref afterwards.
        Assert.Equal(10, state.SeenBy(1)[officer.Ref].Influence);
        Assert.NotEqual(10, state.SeenBy(0)[officer.Ref].Influence);
        Assert.False(table.Round("opponent_OfficerMid").State[officer.Ref].Masked);
    }

    [Fact]
    public void APickHoldsTheRoundUntilALegalTargetIsNamed()
    {
        var table = new Table(["Rooftop Shot"], ["Chimney Sweep", Two, Four])
            .Round(theirs: "GruntLeft GruntMid GruntRight")
            .Round("GruntMid");
        // The round stands still for team 0's pick, and the other team has nothing to answer. The
        // Four on the right is no legal target, and naming it changes nothing.
        Assert.False(table.State.WaitsFor(1));
        Assert.Empty(MatchRules.Answer(table.State, 0, new SlotPick([Table.SlotOf(1, "GruntRight")])));

        table.Do(state => MatchRules.Answer(state, 0, new SlotPick([Table.SlotOf(1, "GruntLeft")])));

        Assert.Equal(Zone.Dead, table.State.Teams[1].Cards[0].Zone);
        // All three of team 1's cards were played, so the Shadow that the fallen Chimney Sweep
        // leaves is the only card in its hand.
        Assert.Equal(Table.Named("Shadow").CardId, Assert.Single(table.State.Teams[1].In(Zone.Hand)).Rules.Id);
        Assert.Equal(2, table.State.Round);
    }

    static Table At(string place, string[] mine, string[] theirs) =>
        new(mine, theirs, setup => setup with { LocationAbility = Rulebook.Locations[place] });
}
