using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class MatchControlsTests
{
    [Fact]
    public void WhatOpensOverAMatchWorksByPointerAndClosesOnEscape()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        Assert.False(game.Shows("Offline"));

        game.Click(match.Screen.playerStatus);
        game.Click("Good game");
        var bubble = match.Loader.emotes!.playerEmote!;
        game.Until(
            () => bubble.GetComponentsInChildren<Label>().Exists(label => label.Text == "Good game"),
            seconds: 1
        );
        game.Until(() => bubble.Transform.Children.Count == 0, seconds: 3);

        game.Click(match.Screen.opponentStatus);
        game.Click("Mute emotes");
        Escape(from: "Unmute emotes");

        game.Click("Retreat");
        Escape(from: "Retreat?");

        game.Click("Location");
        game.Click(match.Screen.matchOverlay!.matchIdViewModel!.copyButton);
        Assert.Equal(match.Model.MatchId, game.Platform.Clipboard);
        Escape(from: match.Screen.matchOverlay.Model!.MatchIdModel.MatchIdNumber!);

        Assert.False(match.IsOver);
        Assert.Equal(Routes.Match, game.Route);

        void Escape(string from)
        {
            game.UntilShown(from);
            game.PressKey(Key.Escape);
            game.Until(() => !game.Shows(from), seconds: 1);
        }
    }
}
