/*
 * Drives matches by pointer and key and checks what surrounds the board: the panels that open over
 * it, the layout of its controls in windows of several shapes, and the marks on the slots open to
 * the rival. Each test starts its own game; the match driver takes the turns, while the game
 * object supplies clicks, waits and screenshots. Expected values are read from the match state and
 * compared with what the views show, so the checks depend on the match having come to rest first.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Match.Screens;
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

        // A card is placed and then killed so that the piles have something to count. The wait
        // between the two commands matters, because the card has to be on the board before it can
        // be killed there.
        var commands = (MatchDebugService)game.Get<IMatchDebugService>();
        var (player, card) = (match.Model.PlayerIndex, match.Player.Hand[0]);
        game.Run(commands.PlaceCard(player, card));
        game.Until(() => match.Player.ActiveCardList.Contains(card));
        game.Run(commands.KillCard(player, card));
        game.Until(() => match.Player.DeadPile.Contains(card));
        match.UntilAsked();

        game.Click(match.Screen.playerStatus);
        game.UntilShown("Good game");
        game.Advance(0.5);
        game.Screenshot("match/piles");
        // One card was killed and none was defeated, so the counts differ, and a screen that
        // swapped the two piles would fail here.
        Assert.Equal(("0", "1"), (Sight.TextWith("Defeated"), Sight.TextWith("Destroyed")));

        game.Click("Good game");
        var bubble = match.Loader.emotes!.playerEmote!;
        game.Until(
            () => bubble.GetComponentsInChildren<Label>().Exists(label => label.Text == "Good game"),
            seconds: 1
        );
        // The bubble must also empty itself again, without any input, within three seconds.
        game.Until(() => bubble.Transform.Children.Count == 0, seconds: 3);

        game.Click(match.Screen.opponentStatus);
        game.Click("Mute emotes");
        // Muting changes the button's own label, so the new label is the text whose disappearance
        // shows that the panel has closed.
        Escape(from: "Unmute emotes");

        game.Click("Retreat");
        Escape(from: "Retreat?");

        game.Click("Location");
        Escape(from: "Click anywhere to continue");

        // None of the Escapes above may have reached past its panel to the match itself.
        Assert.False(match.IsOver);
        Assert.Equal(Routes.Match, game.Route);

        // Waits for the text before pressing the key. Otherwise the check that it is gone could
        // pass before the panel had ever opened.
        void Escape(string from)
        {
            game.UntilShown(from);
            game.Advance(0.3);
            game.PressKey(Key.Escape);
            game.Until(() => !game.Shows(from), seconds: 1);
        }
    }

    [Fact]
    public void AMatchGoesOnWhateverShapeItsWindowTakes()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();
        match.TakeTurn();
        // The shapes run from very wide, 2560 by 1080, to upright, 540 by 960. One match lives
        // through all of them, so each change of size meets a layout that is already in use.
        foreach (var (width, height) in new[] { (1600, 900), (1000, 960), (1280, 1024), (2560, 1080), (540, 960) })
        {
            game.Platform.Size = new(width, height);
            game.Advance(0.2);
            game.Screenshot($"match/{width}x{height}");

            var (screen, hud) = (match.Screen, Controls(match.Screen));
            var camera = screen.playerHand!.worldCamera!;
            // Hand cards and board slots are projected through the hand's camera into screen
            // pixels, the same space as the rectangles of the controls, so that the two can be
            // compared.
            var played = screen
                .playerHand.SpawnedCards.Select(card => card.Transform)
                .Concat(match.State.BoardState.Slots.Keys.Select(slot => match.Slot(slot).Transform))
                .Select(place => camera.WorldToScreenPoint(place.Position).XY)
                .ToList();
            Assert.All(played, place => Assert.DoesNotContain(hud, control => control.Contains(place)));
            // A rectangle overlaps itself, so exactly one hit for each control means that no two
            // controls touch each other's area.
            Assert.All(hud, control => Assert.Single(hud, control.Overlaps));
            Assert.All(
                hud,
                control =>
                    Assert.True(control is { X: >= 0, Y: >= 0 } && control.XMax <= width && control.YMax <= height)
            );
            // A turn between sizes changes the hand and the board that the next shape has to fit.
            // The match may end before the sizes run out, and then only the layout is checked.
            if (!match.IsOver)
                match.TakeTurn();
        }

        static List<Rect> Controls(MatchScreenViewModel screen) =>
            [
                .. new ISceneNode[]
                {
                    screen.opponentStatus!,
                    screen.scoringViewModel!,
                    screen.phaseProgress!,
                    screen.locationNameplate!,
                    screen.stakeButton!.button!,
                    screen.phaseControls!.resignButton!,
                    screen.playerStatus!,
                    screen.playerBlood!,
                    screen.phaseControls.endTurnButton!.buttonVisual!,
                }.Select(control => control.SceneObject.RectTransform.ScreenRect()),
            ];
    }

    [Fact]
    public void TheEyeMarksWhereTheRivalCouldPlaceCardsForAsLongAsItIsHeld()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch();

        // A rival who can afford no card yet has nowhere to place one.
        HashSet<string> open;
        do
        {
            match.TakeTurn();
            open = OpenToRival();
        } while (open.Count == 0);

        game.Hover(match.Screen.opponentPreVis!);
        game.Press();
        // The sets must be equal, so a slot marked in error fails the wait just as a missing mark
        // does.
        game.Until(() => open.SetEquals(Marked()), seconds: 2);
        game.Advance(0.5);
        game.Screenshot("match/rival-slots");
        game.Lift();
        game.Hover(match.Screen.playerStatus!);
        game.Until(() => !Marked().Any(), seconds: 2);

        // There are two players, so 1 minus the player's index is the rival's. The options of all
        // the rival's cards are flattened into one set, where a slot open to two cards counts
        // once. If the rival has no action to choose, the set is empty.
        HashSet<string> OpenToRival() =>
            [
                .. match
                    .State.InputRequired!.Payloads[1 - match.Model.PlayerIndex]
                    .ChooseAction?.PossibleDeployment.Values.SelectMany(options => options)
                    .Select(option => option.SlotId)
                    ?? [],
            ];

        IEnumerable<string> Marked() =>
            match.State.BoardState.Slots.Keys.Where(slot => match.Slot(slot).slotHighlight!.IsActiveAndEnabled);
    }
}
