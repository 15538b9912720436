/*
 * Opens the settings and the retreat question over ordinary matches and repeated tutorials, and
 * checks when a retreat is offered, what it costs and what closes each panel. Escape and clicks
 * move between the match, the settings and the question, with pauses so that one panel has gone
 * before the next check. In the tutorial tests a Pupil follows the lesson to the wanted moment,
 * after which game.Match stands for the lesson's match. One test slows the line to observe a start
 * that is still pending.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class MatchSettingsTests
{
    [Fact]
    public void TheSettingsOpenOverAMatchThatGoesOn()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();

        game.Click("Settings");
        game.Click("Audio");
        game.Screenshot("match/settings");
        AssertNoStill();
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.False(game.Shows("Audio"));

        // Escape works both ways: it closed the settings above, and with nothing open it brings
        // them up.
        game.PressKey(Key.Escape);
        game.UntilShown("Audio", seconds: 1);
        Assert.Equal(Routes.Match, game.Route);
        game.Click("Match");
        game.Click("Retreat");
        game.UntilShown("Retreat?");
        game.Advance(1);
        game.Screenshot("match/settings-retreat");
        AssertNoStill();
        // A click near the left edge, outside the question, must dismiss it without retreating.
        game.Click(Screen.Size * new Vector2(0.01f, 0.5f));
        game.Advance(1);
        Assert.False(game.Shows("Retreat?"));

        game.PressKey(Key.Escape);
        game.UntilShown("Audio", seconds: 1);
        game.Click("Retreat");
        game.UntilShown("Retreat?");
        game.Advance(1);
        // The first click on this text opened the question and this one answers it, so the match
        // really ends here.
        game.Click("Retreat");
        game.Until(() => match.IsOver);
        // Looks for a label reading exactly "Audio", because the settings from which the retreat
        // was made must not stay over the result.
        Assert.Null(Sight.VisibleTexts().FirstOrDefault(text => text == "Audio"));

        game.Until(() => game.CanClick("Continue"));
        game.Advance(1);
        game.PressKey(Key.Escape);
        game.UntilShown("Audio", seconds: 1);
        // The settings still open once the match is over, but there is nothing left to retreat
        // from.
        Assert.False(game.View<MatchSettingsViewModel>().surrenderGameButton!.Interactable);

        // Searches the loaded scenes for blur sources. One that exists but is switched off is
        // accepted, so only a blur in use counts as a failure.
        void AssertNoStill() =>
            Assert.DoesNotContain(Application.Current.Scenes.FindAll<BlurSource>(), still => still.IsActiveAndEnabled);
    }

    [Fact]
    public void NoRetreatIsOfferedWhileTheRivalMayStillAnswerARaise()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        game.Click(match.Screen.stakeButton!.button!);
        game.Advance(3);

        // A retreat can be reached from the board and from the settings, so both buttons have to
        // be disabled while the raise is unanswered.
        Assert.False(match.Screen.phaseControls!.resignButton!.Interactable);

        game.Click("Settings");
        game.Click("Match");
        game.Screenshot("match/no-retreat");
        Assert.False(game.View<MatchSettingsViewModel>().surrenderGameButton!.Interactable);
    }

    [Fact]
    public void TheEndOfAMatchTakesTheQuestionAboutItAway()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        game.Click("Retreat");
        game.UntilShown("Retreat?");

        // The match is ended from outside while the question is still open. Waiting for "Victory"
        // makes sure that the end has been shown before the question is looked for.
        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        game.UntilShown("Victory");
        Assert.False(game.Shows("Retreat?"));
    }

    [Fact]
    public void ARepeatedLessonCanBeLeftAtAnyTimeForNothing()
    {
        using var game = TestGame.AtHub();
        // Taken before the lesson starts, so that the wallet and the rank can be compared once the
        // player has retreated and is back at the hub.
        var before = game.Profile;
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
        game.Click("Replay the tutorial");
        game.UntilRoute(Routes.Match);
        new Pupil(game).FollowUntil(() => game.Shows("Your blood is spent"));
        game.Advance(1);
        game.Screenshot("tutorial/repeated");

        game.Click("Settings");
        game.Click("Audio");
        game.Advance(1);
        game.Screenshot("tutorial/settings");
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.False(game.Shows("Audio"));

        game.Match.Retreat();
        game.Advance(2);
        game.Screenshot("tutorial/retreated");
        game.Match.Leave();
        game.UntilShown("You retreated");
        game.Advance(1);
        game.Screenshot("tutorial/left");
        game.ContinueToHub();
        Assert.Equal(before.Wallet, game.Profile.Wallet);
        Assert.Equal(before.Ranked.Rank, game.Profile.Ranked.Rank);

        // A defeat that waited to be shown would pass for the next match's result.
        game.StartMatch();
        game.Get<IPostMatchService>().CheckForPostMatches(out var result);
        Assert.Null(result);
    }

    [Fact]
    public void ALessonThatIsGivenUpInTheDarkCanBeLeft()
    {
        using var game = TestGame.AtHub();
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
        game.Click("Replay the tutorial");
        game.UntilShown("Click to continue", seconds: 60);

        // A slow line brings the end that late.
        game.Run(game.Get<IMatchService>().ConcedeGame(() => { }));
        game.Advance(2);
        // Whatever the lesson still asks for after the concession is followed first, and only then
        // is the way out taken.
        new Pupil(game).Follow();
        game.Match.Leave();
        game.UntilShown("You retreated");
    }

    [Fact]
    public void ARepeatedLessonIsSeenToBeOnItsWay()
    {
        using var game = TestGame.AtHub(new() { Line = true });
        // The delay keeps the start pending long enough for the notice to be seen and the settings
        // to be opened a second time. It needs Line in the setup above, which provides the line to
        // slow down.
        game.Line!.Delay = TimeSpan.FromSeconds(1.5);
        OpenSettings();
        game.Click("Replay the tutorial");
        game.UntilRoute(Routes.Frontend);
        game.UntilShown("Starting…", seconds: 1);
        game.Screenshot("tutorial/starting");
        OpenSettings();
        game.Advance(0.5);
        game.Screenshot("tutorial/starting-settings");
        // While one start is pending the offer must be gone, so that there is nothing to click for
        // a second one.
        Assert.Equal((true, false), (game.Shows("Starting…"), game.Shows("Replay the tutorial")));

        game.UntilRoute(Routes.Match);
        new Pupil(game).FollowUntil(() => game.Shows("Your blood is spent"));

        void OpenSettings()
        {
            game.Click(game.View<TopBarViewModel>().settingsButton!);
            game.UntilRoute(Routes.Settings);
        }
    }
}
