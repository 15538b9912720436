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
        game.PressKey(Key.Escape);
        game.PressKey(Key.Escape);
        game.Advance(1);
        Assert.False(game.Shows("Audio"));

        game.PressKey(Key.Escape);
        game.UntilShown("Audio", seconds: 1);
        Assert.Equal(Routes.Match, game.Route);
        game.Click("Match");
        game.Click("Retreat");
        game.UntilShown("Retreat?");
        game.Advance(1);
        game.Screenshot("match/settings-retreat");
        game.Click("Retreat");
        game.Until(() => match.IsOver);
        Assert.Null(Sight.VisibleTexts().FirstOrDefault(text => text == "Audio"));

        game.Advance(5);
        game.PressKey(Key.Escape);
        game.UntilShown("Audio", seconds: 1);
        Assert.False(game.View<MatchSettingsViewModel>().surrenderGameButton!.Interactable);
    }

    [Fact]
    public void NoRetreatIsOfferedWhileTheRivalMayStillAnswerARaise()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        game.Click(match.Screen.stakeButton!.button!);
        game.Advance(3);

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

        game.Run(game.Get<IMatchDebugService>().SetWinner(match.Model.PlayerIndex));
        game.UntilShown("Victory");
        Assert.False(game.Shows("Retreat?"));
    }

    [Fact]
    public void ARepeatedLessonCanBeLeftAtAnyTimeForNothing()
    {
        using var game = TestGame.AtHub();
        var before = game.Profile;
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
        game.Click("Replay the tutorial");
        game.UntilRoute(Routes.Match);
        game.UntilShown("Click to continue");
        game.Screenshot("tutorial/repeated");
        game.PressKey(Key.Escape);
        game.UntilShown("Leave the lesson?");
        game.Advance(0.5);
        game.Screenshot("tutorial/leave");
        game.PressKey(Key.Escape);
        game.Until(() => !game.Shows("Leave the lesson?"));

        new Pupil(game).FollowUntil(() => Pupil.Shown<DragPromptController>() is not null);

        // The way out would cover the cross of an open card.
        var card = game.Match.Loader.detailCardScreen!;
        var wayOut = game.Match.Screen.phaseControls!.leaveLessonButton!;
        game.Click(game.Match.HandCard(game.Match.Player.Hand[0]));
        game.Until(() => card is { Model.Show: true, Animating: false });
        Assert.False(wayOut.IsActiveAndEnabled);
        game.PressKey(Key.Escape);
        game.Until(() => card is { Model.Show: false, Animating: false } && wayOut.IsActiveAndEnabled);

        game.Click(game.Find("Leave lesson"));
        game.Click("Leave");
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("tutorial/left");
        Assert.Equal(before.Wallet, game.Profile.Wallet);
        Assert.Equal(before.Ranked.Rank, game.Profile.Ranked.Rank);

        // A defeat that waited to be shown would pass for the next match's result.
        game.StartMatch();
        game.Get<IPostMatchService>().CheckForPostMatches(out var result);
        Assert.Null(result);
    }
}
