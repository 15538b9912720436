/*
 * Drives the match HUD through HudRig and checks what the player sees, can click and sets off.
 * Most tests snap to a starting state and then play or begin a second one, because many reactions
 * depend on the difference between the two. Where a moment inside a transition matters, the test
 * keeps the task from Begin, advances the engine by hand, and runs the task to its end afterwards.
 * Callbacks are wired to each model separately, since every state handed over gets a new one.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Tests.Match.HudRig;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class HudTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each starts with its own
    /// engine and with no previous state.
    /// </summary>
    readonly HudRig hud = new();

    TestEngine Engine => hud.Engine;

    public void Dispose() => hud.Dispose();

    [Fact]
    public void TheOpponentsPreviewIsShownWhileItsButtonIsHeld()
    {
        var previewing = new List<bool>();
        hud.Snap(
            Turn(),
            model =>
                (model.ShowOpponentPreVis, model.HideOpponentPreVis) = (
                    () => previewing.Add(true),
                    () => previewing.Add(false)
                )
        );

        // The first time it stays until the pointer has left, too.
        Engine.Hold(hud.Screen.opponentPreVis, 0.2);
        Assert.Equal([true], previewing);
        Engine.MovePointer(Vector2.Zero);
        Assert.Equal([true, false], previewing);

        // No pointer move follows this time, yet the hide callback has run by the next assertion.
        Engine.Hold(hud.Screen.opponentPreVis, 0.2);
        Assert.Equal([true, false, true, false], previewing);
    }

    [Fact]
    public void ATutorialsTimeScaleEndsWithTheScreen()
    {
        hud.Snap(Turn());
        hud.Play(Turn(state => state.FtueStage = [new() { StageId = "slowly", TimeScale = 0.5f }]));
        Assert.Equal(0.5f, Time.Scale);

        // Time.Scale is static and so does not vanish with the screen; the assertion after the
        // next step shows that destroying the screen puts it back to 1.
        hud.Screen.SceneObject.Destroy();
        Engine.Step();

        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void AQuipForOnceSendsItsCardBackOncePerTurn()
    {
        var returns = 0;
        // The planned action puts card 0 on "slot", the very pair that Place marks as OnlyOnce, so
        // the plan matches the quip.
        hud.Actions = [new(0, "slot")];

        Place();
        Place();
        Assert.Equal(1, returns);

        // A state without required input separates the turns. The two placements before it return
        // the card once between them; the one after it brings the count to 2.
        hud.Play(Turn(state => state.InputRequired = null));
        Place();
        Assert.Equal(2, returns);

        void Place() =>
            hud.Play(
                Turn(state =>
                    state.InputRequired!.Payloads[0].ChooseAction!.CardPlayedAsPawn = new()
                    {
                        [0] = new() { Slots = ["slot"], OnlyOnce = true },
                    }
                ),
                model => model.CardReturnedToHand = () => returns++
            );
    }

    [Fact]
    public void ALessonHidesOnlyWhatItNames()
    {
        hud.Snap(Turn());
        hud.Play(
            Turn(state =>
                state.FtueStage = [
                    new()
                    {
                        // HideBlood is the only flag set, so the end turn button must stay
                        // clickable while the blood disappears.
                        StageId = "bare",
                        HideUI = new() { HideBlood = true },
                    },
                ]
            )
        );

        Assert.False(Engine.Shows("Blood"));
        Assert.True(Engine.CanClick("End turn"));
    }

    [Fact]
    public void ARefusedEndOfTurnSaysWhyForAWhile()
    {
        // A text returned from YieldPressed is the reason for refusing; the countdown test returns
        // null to let the press through.
        hud.Snap(
            Turn(),
            model => model.PhaseControlsModel.EndTurnButtonModel.YieldPressed = () => Strings.MatchPlayOneCard
        );
        var reason = Strings.MatchPlayOneCard.GetText();

        Engine.Click("End turn");
        Engine.Advance(1);
        Assert.True(Engine.Shows(reason));
        Engine.Screenshot("hud-tooltip");

        // The reason is visible 1 s after the click and must be gone 4 s after it.
        Engine.Advance(3);
        Assert.False(Engine.Shows(reason));
    }

    [Fact]
    public void TheEndTurnButtonCountsDownAndLocksWhenTimeIsUp()
    {
        var presses = 0;
        hud.Snap(Turn(state => state.InputRequired = null));
        // The deadline is taken from the engine's network clock in whole Unix seconds, and before
        // Play, so the time the transition takes already counts against the 15 s.
        var deadline = new DateTimeOffset(Engine.Get<INetworkTimeService>().Date).AddSeconds(15).ToUnixTimeSeconds();
        hud.Play(
            Turn(state =>
                state.Teams[0].Timer = new()
                {
                    Deadline = deadline,
                    TotalDuration = 50,
                    VisibleDuration = 20,
                }
            ),
            model =>
                model.PhaseControlsModel.EndTurnButtonModel.YieldPressed = () =>
                {
                    presses++;
                    return null;
                }
        );

        Engine.Click("End turn");
        // At least 7 of the 15 s are now gone, which is low enough for the pulse but leaves the
        // button unlocked.
        Engine.Advance(7);
        Engine.Screenshot("hud-low-time");
        Assert.Equal(1, presses);
        Assert.True(hud.Screen.lowTimeScreenPulse!.animationContainer!.ActiveSelf);

        // 7 s and 9 s make 16 s, past the deadline, so the button locks by itself before any state
        // says that the team has timed out.
        Engine.Advance(9);
        Assert.Equal(EndTurnButtonState.OutOfTime, hud.Screen.phaseControls!.endTurnButton!.State);
        Assert.False(Engine.CanClick("End turn"));

        var timedOut = hud.Begin(Turn(state => (state.Teams[0].TimedOut, state.InputRequired) = (true, null)));
        Engine.Advance(0.6);
        Engine.Screenshot("hud-out-of-time");
        Assert.True(Engine.Shows("Out of time"));
        Engine.Run(timedOut);
    }

    [Fact]
    public void TheRoundOnTheButtonFollowsTheMatch()
    {
        hud.Snap(Turn(), model => model.TurnControlsModel.HasActionsToUndo = true);
        Engine.Screenshot("hud-turn");
        Assert.Contains("Round 1 of 7", Caption());

        // RoundNumber counts from zero while the caption counts from one: 1 reads "Round 2 of 7",
        // and 6 is the last of the seven rounds, so it reads "Final round".
        var nextRound = hud.Begin(Turn(state => state.RoundNumber = 1));
        Engine.Advance(0.5);
        Engine.Screenshot("hud-round");
        Engine.Run(nextRound);
        Assert.Contains("Round 2 of 7", Caption());

        hud.Play(Turn(state => state.RoundNumber = 6));
        Assert.Contains("Final round", Caption());

        string Caption() => hud.Screen.phaseControls!.endTurnButton!.buttonLocText!.TextComponent!.Text;
    }

    [Fact]
    public void AStakeIsPredictedBeforeTheServerAnswers()
    {
        using var sent = new Subject<Unit>();
        // The press is fed straight back through the subject, and no further state is handed over,
        // so the number checked at the end can only come from the client's own prediction.
        hud.Snap(
            Turn(state => (state.NextStake, state.Teams[1].HasStaked) = (2, true)),
            model =>
                (model.StakeButtonModel.PlayerStakedObservable, model.StakeButtonModel.OnPressed) = (
                    sent,
                    () => sent.OnNext(default)
                )
        );

        Engine.Click("Stake");
        Engine.Advance(0.5);
        Engine.Screenshot("hud-stake");
        // The second press comes before any answer. The next stake goes from 2 to 4 and must stay
        // there, not double again.
        Engine.Click("Stake");
        Engine.Advance(4);

        Assert.Equal(4, hud.Screen.stakeButton!.nextStakeNumber!.Model.Number);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARaiseOffersTheRetreatOnlyToWhoeverHasIt(bool bothRaise)
    {
        // The player's flags are the same here and in the next state, so the rival's raise is the
        // only new stake between the two.
        hud.Snap(Turn(state => (state.Teams[0].HasStaked, state.Teams[0].JustStaked) = (bothRaise, bothRaise)));

        var raise = hud.Begin(
            Turn(state =>
            {
                state.NextStake = 4;
                (state.Teams[0].HasStaked, state.Teams[0].JustStaked) = (bothRaise, bothRaise);
                (state.Teams[1].HasStaked, state.Teams[1].JustStaked) = (true, true);
            })
        );
        Engine.UntilShown("Your rival doubles the stake to 4");
        Engine.Advance(0.5);
        Engine.Screenshot($"hud-raise-{bothRaise}");

        // Turn allows resigning in both cases, so the stake flags alone decide: the retreat is
        // offered when only the rival has raised and withheld when both have.
        Assert.Equal(!bothRaise, Engine.Shows("Retreat now"));
        Assert.Equal(!bothRaise, hud.Screen.phaseControls!.resignButton!.Interactable);
        Engine.Run(raise);
    }

    [Fact]
    public void GainsFlyInBoardOrderWithTheRunningTotals()
    {
        var slots = BoardTemplate.TestData.Slots;
        hud.Snap(Turn());
        // The player's gains are listed with slot 2 before slot 0 on purpose, so that playing them
        // in list order would fail.
        hud.Play(
            Turn(state =>
            {
                (state.Teams[0].TotalScore, state.Teams[0].ScoreIncrements) = (5, [Gain(3, slot: 2), Gain(2, slot: 0)]);
                (state.Teams[1].TotalScore, state.Teams[1].ScoreIncrements) = (1, [Gain(1, slot: 0)]);
            })
        );

        // The third argument of each recorded call is the parameter bag, which carries both scores
        // as they stand after that gain.
        var totals = Stub.For(hud.Effects)
            .CallsTo(nameof(IMatchVfxService.PlayVFXFromAbility))
            .Select(call => (Game.Match.VFX.Parameters)call[2]!)
            .Select(bag => (bag.GetParam<int>("player_score"), bag.GetParam<int>("opponent_score")));
        // Slot 0 comes first, with the player's 2 and then the rival's 1, and slot 2 adds the
        // player's 3: (2, 0), (2, 1), (5, 1). The last pair equals the two TotalScore values.
        Assert.Equal([(2, 0), (2, 1), (5, 1)], totals);

        ScoreIncrement Gain(int amount, int slot) =>
            new() { Amount = amount, Sources = [new() { SourceSlots = [slots[slot].ID] }] };
    }

    [Fact]
    public void RefusalsPassButTheWordOfAnEmptyDeckStaysUntilTheMatchGoesOn()
    {
        const string notice = "You have no cards left to draw";
        hud.Snap(OutOfCards());
        Assert.True(Engine.Shows(notice));

        using var refusals = new Subject<InvalidInputBannerModel?>();
        hud.Snap(Turn(), model => model.InvalidInputBannerModelObservable = refusals);
        refusals.OnNext(new(InputError.NotEnoughMana));
        Engine.Advance(0.3);
        Assert.True(Engine.Shows("Not enough blood"));

        // The empty deck is announced while the refusal is still up, so the screenshot can catch
        // both notices together.
        var reading = hud.Begin(OutOfCards());
        Engine.Advance(0.5);
        Engine.Screenshot("hud-notices");
        // The refusal has now had 2.8 s and must be gone, whereas the deck's notice still shows
        // after its own transition has ended and 5 s more have passed.
        Engine.Advance(2);
        Assert.False(Engine.Shows("Not enough blood"));
        Engine.Run(reading, seconds: 1);
        Engine.Advance(5);
        Assert.True(Engine.Shows(notice));

        // This state repeats the OutOfCards id of the one before it; the notice goes away and is
        // not announced again.
        Engine.Run(hud.Begin(OutOfCards()), seconds: 0.5);
        Assert.False(Engine.Shows(notice));

        static GameState OutOfCards() => Turn(state => state.Teams[0].OutOfCards = new() { Id = "draw" });
    }

    [Fact]
    public void AGoalIsTickedOffOnceAndStaysAway()
    {
        hud.Snap(Turn());
        hud.Play(WithGoal());
        var goal = hud.Screen.matchGoal!;
        Assert.True(goal.rootDoTweenObject!.ActiveSelf);

        // Completion is recorded in the FTUE service under the goal's StageId. The states played
        // before and after are alike, so this record is what ticks the goal off.
        Engine.Get<IFtueService>().CompleteMatchStage(null, "seated", null);
        hud.Play(WithGoal());
        Engine.Screenshot("hud-goal");
        Assert.True(goal.isCompletedDoTweenSetActive!.ActiveSelf);

        Engine.Advance(2);
        // The tick was shown by the previous state, so playing the same goal again must leave its
        // root hidden.
        hud.Play(WithGoal());
        Assert.False(goal.rootDoTweenObject.ActiveSelf);

        static GameState WithGoal() =>
            Turn(state =>
            {
                state.MatchGoal = new() { LocId = "Take the Prince's seat", GoalImageId = "prince" };
                state.FtueStage = [new() { StageId = "seated", CompleteMatchGoal = true }];
            });
    }

    /// <summary>
    /// The player is team 0, so winner 1 is a loss, worded "Retreat" after a surrender and "Defeat"
    /// otherwise; -1 means that nobody won. The retreat case also covers a result left to finish
    /// without a skip.
    /// </summary>
    [Theory]
    [InlineData(0, WinReason.Surrender, "Victory", true)]
    [InlineData(1, WinReason.Surrender, "Retreat", false)]
    [InlineData(1, WinReason.Strength, "Defeat", true)]
    [InlineData(-1, WinReason.Terminated, "Draw", true)]
    public void TheResultIsAnnouncedOnceAndThenLetsThePlayerLeave(
        int winner,
        WinReason reason,
        string verdict,
        bool skip
    )
    {
        var (dismissals, openings) = (0, 0);
        // Subscribed before the ending begins, so that an opening sound during the transition
        // cannot be missed.
        using var listening = SoundEngine
            .Current.Posted.Where(sound => sound == Sounds.HallOpens)
            .Subscribe(_ => openings++);
        hud.Snap(Turn());

        var ending = hud.Begin(Ended(), CountDismissals);
        Engine.Advance(0.5);
        Engine.Until(() => Engine.CanClick("Skip result"));
        Engine.Advance(0.2);
        Engine.Screenshot($"hud-{verdict}");
        Assert.True(Engine.Shows(verdict));
        Assert.False(Engine.CanClick("Continue"));
        if (skip)
            Engine.Click("Skip result");
        // A skipped result has to finish almost at once, while an unskipped one gets 5 s to run
        // its course.
        Engine.Run(ending, seconds: skip ? 0.2 : 5);
        // The same ending is handed over a second time with the counter wired again; both counts
        // must stay at 1.
        hud.Play(Ended(), CountDismissals);
        Assert.Equal((1, 1), (dismissals, openings));

        // The hall opens onto the board, and the way on is there at once.
        hud.Play(Ended(dismissed: true));
        Engine.Advance(0.2);
        Assert.True(Engine.CanClick("Continue"));
        Engine.Advance(1);
        Assert.False(Engine.Shows(verdict));

        GameState Ended(bool dismissed = false) =>
            Turn(state =>
                state.EndState = new()
                {
                    WinningTeam = winner,
                    WinReason = reason,
                    Dismissed = dismissed,
                }
            );
        void CountDismissals(MatchScreenModel model) => model.MatchEndScreenModel.OnDismissPressed = () => dismissals++;
    }
}
