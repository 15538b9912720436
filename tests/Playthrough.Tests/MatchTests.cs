/*
 * Plays whole matches through the running client, mostly by pointer, and checks what the match
 * state and the screens show afterwards. Each test boots its own game at the hub, and StartMatch
 * returns a driver through which turns are taken until the match is over. Leaving comes only then,
 * followed by the post-match screen and the way back to the hub. A driver belongs to one match, so
 * it is fetched again after a new match, a replay or a restart.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MatchTests
{
    [Fact]
    public void ANewPlayerPlaysTwoWholeMatchesByPointer()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        game.Screenshot("match/mulligan");

        // The card is kept by reference because the hand changes: once the redraw has settled and
        // the turn has ended, exactly this card must be gone.
        var redrawn = match.Player.Hand[0];
        game.Click(match.HandCard(redrawn));
        match.Settle();
        match.EndTurn();
        Assert.DoesNotContain(redrawn, match.Player.Hand);
        game.Screenshot("match/first-round");

        // The first hand may hold nothing affordable, and the undo below needs a card that was
        // really placed.
        while (match.Playable.Count == 0)
            match.EndTurn();
        var (blood, hand) = (match.Player.Blood, match.Player.Hand);
        Assert.True(match.PlayACard());
        Assert.True(match.Player.Blood < blood);
        game.Screenshot("match/placed");
        game.Click(match.Screen.turnControls!.undoAllButton);
        match.Settle();
        Assert.Equal(blood, match.Player.Blood);
        Assert.Equal(hand, match.Player.Hand);

        game.Click("Stake");
        game.Until(() => match.Player.HasStaked);
        game.Click(match.Screen.playerStatus!.button);
        game.Advance(0.5);
        game.Screenshot("match/emotes");
        game.Click("Good game");
        game.UntilShown("Good game");

        while (!match.IsOver)
        {
            match.TakeTurn();
            game.Screenshot($"match/round-{match.Round}");
        }

        // Read before leaving, so that the number on the post-match screen can be compared with
        // it.
        var stake = match.State.CurrentStake;
        match.Leave();
        game.UntilRoute(Routes.PostMatch);
        game.Advance(3);
        game.Screenshot("match/post-match");
        Assert.True(game.Shows("XP") && game.Shows($"{stake}"));
        game.ContinueToHub();

        // The second match runs in the same session, so a phase or stake carried over from the
        // first would show here.
        match = game.StartMatch();
        Assert.Equal(GamePhase.Mulligan, match.State.Phase);
        Assert.False(match.Player.HasStaked);
        match.PlayToTheEnd();
        match.Leave();
        game.ContinueToHub();
    }

    [Fact]
    public void ARetreatEndsTheMatchWhichCanThenBeWatchedAgain()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        match.TakeTurn();
        match.TakeTurn();
        var matchId = match.Model.MatchId;
        match.Retreat();
        game.Advance(1.5);
        game.Screenshot("match/retreat");
        match.Leave();
        game.ContinueToHub();

        game.Run(game.Get<ReplayService>().StartReplay(matchId, perspective: 0));
        game.UntilRoute(Routes.Match);
        var replay = game.Match;
        var controls = replay.Screen.replayControls!;
        game.Click(controls.playReplayButton);
        game.Advance(6);
        // The first click on the play button pauses. One step followed by six seconds must then
        // add exactly one update; a replay still running would have added more. The next click on
        // the same button resumes.
        var paused = replay.State.UpdateIndex;
        game.Click(controls.nextActionButton);
        game.Advance(6);
        Assert.Equal(paused + 1, replay.State.UpdateIndex);
        game.Screenshot("match/replay");

        game.Click(controls.playReplayButton);
        game.Until(() => replay.State.EndState is { Dismissed: true }, seconds: 120);
        game.Click(controls.endReplayButton);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AMatchInWhichNobodyScoresIsADraw()
    {
        using var game = TestGame.AtHub();
        // The opponent's scripted turns are all empty and the player only confirms, so no card is
        // placed.
        var match = game.StartMatch("""{ "mulligan": false, "rounds": 1, "opponent_turns": [[], [], [], []] }""");
        while (!match.IsOver)
            match.Confirm();

        game.UntilShown("Draw");
        match.Leave();
        game.Until(() => game.Route != Routes.Match);
    }

    [Fact]
    public void AbilitiesThatAskForAChoiceAreAnsweredByPointer()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("picks_and_tricks");
        var asked = false;
        // A request is gone once answered, so it is noted with |= whenever the match comes to
        // rest. The hook must be set before play starts.
        match.AtRest = () => asked |= match.Request is { ChooseAction: null };
        match.PlayToTheEnd();
        Assert.True(asked);
    }

    [Fact]
    public void AMatchIsTakenUpAgainAfterARestart()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        match.TakeTurn();
        match.TakeTurn();
        var (round, hand) = (match.Round, match.Player.Hand);

        game.Restart();
        game.UntilRoute(Routes.Match, seconds: 60);
        match = game.Match.UntilAsked();
        Assert.Equal(round, match.Round);
        Assert.Equal(hand, match.Player.Hand);
        match.TakeTurn();
    }
}
