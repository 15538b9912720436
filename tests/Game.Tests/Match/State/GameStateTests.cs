/*
 * Checks the client's view of a match: reading states and tutorial stages from JSON, copying them,
 * looking up back-up slots, filtering placements, and building the display models from a state and
 * the player's input. Most tests start from Turn, which sets up a small position with team 0 as
 * the player, then change a few fields and compare the result. Model wraps such a state in a
 * GameModel. The local functions Marked and Doomed build their models anew on each call, so they
 * see changes made to the state in between.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Tests.Match.State;

public sealed class GameStateTests
{
    /// <summary>
    /// The phase may come as a snake-case name, a member name or a number, and anything unreadable
    /// becomes None. In the last case the whole object must be skipped: its inner round_number of
    /// [9] may not disturb the outer 3. A null team list has to end up empty after Clone.
    /// </summary>
    [Theory]
    [InlineData("\"end_of_turn\"", GamePhase.EndOfTurn)]
    [InlineData("\"Turns\"", GamePhase.Turns)]
    [InlineData("5", GamePhase.Scoring)]
    [InlineData("\"teatime\"", GamePhase.None)]
    [InlineData("null", GamePhase.None)]
    [InlineData("""{ "round_number": [9] }""", GamePhase.None)]
    public void AnEnumerationNeverSpoilsTheRecordAroundIt(string phase, GamePhase expected)
    {
        var state = JsonConvert
            .DeserializeObject<GameState>($$"""{ "phase": {{phase}}, "round_number": 3, "teams": null }""")!
            .Clone();

        Assert.Equal((expected, 3, 0), (state.Phase, state.RoundNumber, state.Teams.Count));
    }

    [Fact]
    public void TutorialStagesAreReadByTheirWireNames()
    {
        var stage = JsonConvert
            .DeserializeObject<FtueStage>(
                """
                { "id": "a", "force_position": ["Prince"], "delay_blood_animation": 2, "hide_ui": { "hide_blood": false },
                  "popup": { "content_string": "key", "placement": "centre", "position": { "x_pos": 1, "y_pos": 2 } },
                  "darken_screen": { "opponent_score": true, "player_avatar": true, "ignore_inspected_cards": true, "slots": ["Prince"],
                    "cards": [{ "TeamId": 0, "CardId": 2 }, { "TeamId": 1, "CardId": 5 }] } }
                """
            )!
            .Clone();

        // HideRound is missing from the JSON and stays null, which is distinct from the explicit
        // false of HideBlood.
        Assert.Equal(
            ("a", "Prince", 2f, false, null),
            (stage.StageId, stage.ForcedPositions[0], stage.DelayBlood, stage.HideUI!.HideBlood, stage.HideUI.HideRound)
        );
        Assert.Equal(
            ("key", new Vector2(1, 2)),
            (stage.FtuePopup!.ContentLocString, stage.FtuePopup.Position!.ToVector2())
        );
        // Card 2 of team 0 is passed in as inspected and ignore_inspected_cards is set, so of the
        // two listed cards only card_1_5 remains.
        Assert.Equal(
            ["opponent_score", "card_1_5", "slot_Prince", "player_avatar"],
            stage.DarkenScreen!.GenerateObjects([new(0, 2)])
        );
    }

    [Fact]
    public void ChangingACopyLeavesTheOriginalAlone()
    {
        var state = Turn();
        state.CurrentActions = [new(0, "Prince")];
        var before = JsonConvert.SerializeObject(state);

        var copy = state.Clone();
        // These edits reach into different branches and depths of the copy. A level that Clone
        // shared with the original would show up in the serialised comparison below.
        copy.Teams[0].Cards[0].Influence.Value = 9;
        copy.Teams[0].Hand.Clear();
        copy.Teams[0].ActiveCards["Prince"] = 1;
        copy.BoardState.Slots["Prince"].SupportState![0].Add(new());
        copy.InputRequired!.Payloads[0].ChooseAction!.PossibleDeployment[0][0].RemovedCards.Add(4);

        Assert.Equal(before, JsonConvert.SerializeObject(state));
        // Clone drops the player's pending actions, while the static state is deliberately the
        // same object in both.
        Assert.Null(copy.CurrentActions);
        Assert.Same(state.StaticGameState, copy.StaticGameState);
    }

    [Fact]
    public void BackUpComesFromAnUncontestedSupporter()
    {
        var state = Turn();
        // Puts the player's card 0 into the seat that enemy card 0 holds, so the officer has a
        // contested slot to back up.
        state.Teams[0].ActiveCards["Prince"] = 0;
        // The same link is looked up from both ends: which slots the officer backs up, and who
        // backs up the Prince's seat.
        Assert.Equal(["Prince"], GameStateUtils.GetBackupableSlots("player_OfficerMid", 0, state));
        Assert.Equal(["player_OfficerMid"], GameStateUtils.GetBackupSlots("Prince", 0, state));
        // Card 2 is the officer in that very slot, so once it is named as the moving card, nothing
        // can be supported from there.
        Assert.Empty(GameStateUtils.GetSupportableSlots("player_OfficerMid", 0, state, movingCard: 2));

        // An enemy in the officer's slot contests the supporter, which ends the back-up in both
        // directions.
        state.Teams[1].ActiveCards["player_OfficerMid"] = 1;
        Assert.Empty(GameStateUtils.GetBackupableSlots("player_OfficerMid", 0, state));
        Assert.Empty(GameStateUtils.GetBackupSlots("Prince", 0, state));
    }

    [Fact]
    public void ACardThatBacksUpOnceDoesSoOnTheLeft()
    {
        var state = Turn();
        state.GameTemplate.BoardLayout = BoardTemplate.TestData;
        var slots = state.BoardState.Slots;
        (state.Teams[0].ActiveCards["Prince"], state.Teams[0].ActiveCards["LieutenantLeft"]) = (0, 1);
        // With an enemy here too, both slots are contested. They share one support list, whose
        // source is the officer, so the officer backs up two slots until BacksUpOnce is set.
        state.Teams[1].ActiveCards["LieutenantLeft"] = 1;
        slots["LieutenantLeft"].SupportState = slots["Prince"].SupportState;
        Assert.Equal(2, GameStateUtils.GetBackupableSlots("player_OfficerMid", 0, state).Length);

        state.GameTemplate.BacksUpOnce = true;
        // Only the left slot remains, and the reverse lookups must agree: the officer is listed
        // for LieutenantLeft and no longer for the Prince.
        Assert.Equal(["LieutenantLeft"], GameStateUtils.GetBackupableSlots("player_OfficerMid", 0, state));
        Assert.Equal(["player_OfficerMid"], GameStateUtils.GetBackupSlots("LieutenantLeft", 0, state));
        Assert.Empty(GameStateUtils.GetBackupSlots("Prince", 0, state));
    }

    [Fact]
    public void ATutorialStageAndTheDeploymentOrderNarrowWhatCanBePlaced()
    {
        var state = Turn();
        var (team, choice) = (state.Teams[0], state.InputRequired!.Payloads[0].ChooseAction!);
        var stage = new FtueStage
        {
            ForceCardPlacement = true,
            ForcedCard = new(0, 0),
            ForcedPositions = ["Prince"],
        };

        // Turn offers both hand cards two slots. The stage cuts card 0 down to the Prince's seat
        // and refuses card 1 altogether, because it forces another card.
        Assert.True(choice.CanDeployNow(team, 0, out var options, stage));
        Assert.Equal("Prince", Assert.Single(options).SlotId);
        Assert.False(choice.CanDeployNow(team, 1, out _, stage));

        // Card 0 is not in the order and is refused. Card 1 is allowed although card 2 precedes
        // it, as card 2 is already on the board and not in the hand.
        choice.DeploymentOrder = [2, 1];
        Assert.Equal(
            (false, true),
            (choice.CanDeployNow(team, 0, out _, null), choice.CanDeployNow(team, 1, out _, null))
        );

        // After "a" has been filled, only the sequence a, b can continue, so "b" is next. The
        // sequence that starts with "c" does not match, and the entry without slots must cause no
        // trouble.
        choice.ValidSlotSequences = [new() { ["d"] = new JArray("a", "b") }, new() { ["d"] = new JArray("c") }, []];
        Assert.True(choice.IsPlacementRestricted(["a"], out var next));
        Assert.Equal(["b"], next);
    }

    [Fact]
    public void ADraggedCardMarksItsSlotsItsFoeAndItsPreview()
    {
        // Card 0 is dragged over the Prince's seat, and the marks below derive from its deployment
        // options and preview data in Turn.
        var game = Model(Turn(), new() { CardToPlace = 0, PlacingSlotID = "Prince" });
        var (dragged, other) = (game.PlayerTeam.Hand[0], game.PlayerTeam.Hand[1]);

        Assert.Equal(
            (true, true, "Prince", false),
            (dragged.Placing, dragged.CanPlace, dragged.HoveringSlot, other.CanPlace)
        );
        Assert.Equal(
            ["player_OfficerMid", "Prince"],
            game.Slots.Values.Where(slot => slot.CanPlace).Select(slot => slot.SlotID)
        );
        // Enemy card 0 is the conflicting card of the Prince option, the one being hovered.
        Assert.Equal([0], game.PlayerTeam.ConflictingOpponentCards);
        // Card 2 could be replaced, since the officer's option lists it as removed, but it is not
        // being removed while the card hovers over another slot.
        Assert.Equal((true, false), (game.PlayerTeam.Cards[2].ValidReplace, game.PlayerTeam.Cards[2].Removing));
        Assert.Equal(
            (true, false),
            (game.Slots["player_OfficerMid"].PreVis!.IsPositive, game.Slots["player_OfficerMid"].PreVis!.IsSelf)
        );
        // LieutenantLeft is not among the card's options, so hovering there counts as invalid.
        Assert.True(
            Model(Turn(), new() { CardToPlace = 0, PlacingSlotID = "LieutenantLeft" })
                .PlayerTeam.Hand[0]
                .HoveringInvalidSlot
        );
    }

    [Fact]
    public void OnlyTheCardThatHoldsASlotAloneIsMarkedForItsStandOff()
    {
        var state = Turn();
        // The stand-off is set on the Prince's support entry, but the mark belongs on the slot
        // that entry names as its source.
        state.BoardState.Slots["Prince"].SupportState![0][0].IsStandOff = true;
        Assert.Equal(["player_OfficerMid"], Marked());

        // A pending placement of card 2 in that slot takes the mark away.
        state.CurrentActions = [new(2, "player_OfficerMid")];
        Assert.Empty(Marked());

        IEnumerable<string> Marked()
        {
            var game = Model(state, new());
            return new CardGridModel(game, state.BoardState, game.Slots, null)
                .SlotDefinitions.Where(slot => slot.Value.SupportBlocked)
                .Select(slot => slot.Key);
        }
    }

    [Fact]
    public void OfTwoCardsInAPickedSlotOnlyTheRivalsIsMarkedForDeathAndOnlyWithoutAGuard()
    {
        var state = Turn();
        // The player's card 1 joins enemy card 0 in the picked slot, and only the enemy's Uid may
        // be reported.
        state.Teams[0].ActiveCards["Prince"] = 1;
        var input = new InputState { SelectedSlots = ["Prince"] };

        Assert.Equal([state.Teams[1].Cards[0].Uid], Doomed());
        // One protection is enough to save the card.
        state.Teams[1].Cards[0].Influence.Protections = [new()];
        Assert.Empty(Doomed());

        IEnumerable<string> Doomed() =>
            new BoardCardsModel(Model(state, input))
                .BoardCardModels.Where(card => card.Value.WillDie)
                .Select(card => card.Key);
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void TheLastPlacementCanBeUndoneUnlessForcedOrLocked(bool forced, bool locked, bool canUndo)
    {
        var state = Turn();
        state.CurrentActions = [new(2, "player_OfficerMid")];
        // Turn uses one dictionary for both Payloads and InitialPayloads, so this sets the flag in
        // both.
        state.InputRequired!.InitialPayloads![0].ChooseAction!.Forced = forced;

        var card = Model(state, new(), locked).Slots["player_OfficerMid"].Cards[0].Card;

        Assert.Equal((true, canUndo), (card.WasLastPlacedThisTurn, card.CanUndoPlacement));
    }

    /// <summary>
    /// Shows the state from team 0's side against team 1, with no previous state.
    /// </summary>
    static GameModel Model(GameState state, InputState input, bool locked = false) =>
        new(state, null, 0, 1, "match", input, null, null, locked, null);

    /// <summary>The player holds two cards and has an officer who supports the Prince's seat, where an enemy sits.</summary>
    static GameState Turn()
    {
        var state = GameState.TestData;
        // Three cards a team means that card indexes run from 0 to 2 throughout: for the player 0
        // and 1 are in hand and 2 is on the board.
        foreach (var team in state.Teams)
            team.Cards = [new(null), new(null), new(null)];
        state.Teams[0].Hand = [0, 1];
        state.Teams[0].ActiveCards["player_OfficerMid"] = 2;
        state.Teams[1].ActiveCards["Prince"] = 0;
        // Support is keyed by team, so these entries count for team 0 only.
        state.BoardState.Slots["player_OfficerMid"].SupportState = new()
        {
            [0] = [new() { SourceType = SupportSourceType.Slot, Source = "player_GruntMid" }],
        };
        state.BoardState.Slots["Prince"].SupportState = new()
        {
            [0] = [new() { SourceType = SupportSourceType.Slot, Source = "player_OfficerMid" }],
        };

        // Both hand cards share this list and its options, so a change made through one card's
        // entry also shows in the other's.
        List<DeploymentOption> options =
        [
            new("player_OfficerMid") { RemovedCards = [2] },
            new("Prince") { ConflictingCards = [0] },
        ];
        var choice = new ChooseActionInputPayload
        {
            PossibleDeployment = new() { [0] = options, [1] = options },
            FullPreVisData = new()
            {
                [0] = new()
                {
                    ["Prince"] = new()
                    {
                        TargetPositions = [new() { SlotId = "player_OfficerMid", IsPositive = true }],
                    },
                },
            },
        };
        Dictionary<int, InputRequiredPayload> payloads = new() { [0] = new() { ChooseAction = choice } };
        state.InputRequired = new()
        {
            Type = InputRequiredTypes.ChooseAction,
            Payloads = payloads,
            InitialPayloads = payloads,
        };
        return state;
    }
}
