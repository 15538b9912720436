/*
 * Exercises HUD widgets that the tests create themselves: the phase button, the round's blood and
 * points with the score gauge, and the state button. The first two tests instantiate templates on
 * a HudRig screen, while the last assembles its button by hand on a bare engine. Each looks at a
 * widget partway through a change and again once it has settled, or interrupts one change with
 * another.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static Games.Quillmoor.UIFramework.StateButtonHandler;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class SpareWidgetTests
{
    [Fact]
    public void TheCoinEndsOnTheLastPromptThatItWasGiven()
    {
        using var hud = new HudRig();
        var button = SpareHud.PhaseButton.Instantiate(hud.Screen.Transform);

        button.TransitionToModelNonBlocking(new() { PlayerTurn = true });
        hud.Engine.Step(2);
        // After two frames of the first prompt, two more arrive with no frame between them. Only
        // the last may win, and full alpha shows that the text was not left half faded.
        button.TransitionToModelNonBlocking(new() { OpponentTurn = true });
        button.TransitionToModelNonBlocking(new() { IsInBattle = true });
        hud.Engine.Advance(2);

        Assert.Equal("Battle", button.turnCoin!.buttonText!.Text);
        Assert.Equal(1, button.turnCoin.buttonText.Colour.A);
    }

    [Fact]
    public void ANewRoundSendsItsBloodAndItsPointsFlying()
    {
        using var hud = new HudRig();
        var canvas = hud.Screen.Transform;
        var (blood, points, gauge) = (
            SpareHud.BloodGain.Instantiate(canvas),
            SpareHud.RoundPoints.Instantiate(canvas),
            SpareHud.ScoreGauge.Instantiate(canvas)
        );
        // The current state comes first and the previous one second. The new round already has a
        // score of 0, so the 3 points that fly are those of the round before.
        var game = HudRig.GameOf(
            HudRig.Turn(state => (state.RoundNumber, state.RoundScore, state.RoundWinners) = (2, 0, [0])),
            HudRig.Turn(state => (state.RoundNumber, state.RoundScore, state.RoundWinners) = (1, 3, []))
        );
        hud.Engine.Step();

        var flights = Wait.All(
            blood.TransitionToModel(new(game)),
            points.TransitionToModel(new(game)),
            gauge.TransitionToModel(new(3, 5, 10))
        );
        // Two frames put the check in mid-flight, when the blood is visible and each of the 3
        // points has its own reward view.
        hud.Engine.Step(2);
        Assert.True(blood.bloodObject!.SceneObject.ActiveSelf);
        Assert.Equal(3, points.GetComponentsInChildren<BasicRewardViewModel>().Count);

        hud.Engine.Run(flights);
        Assert.False(blood.bloodObject.SceneObject.ActiveSelf);
        // The gauge was given 3, 5 and 10, so the sliders settle at 3/10 and 5/10.
        Assert.Equal((0.3f, 0.5f), (gauge.takenSlider!.Value, gauge.potentialSlider!.Value));
    }

    [Fact]
    public void TheStateButtonCountsDownAndReturnsFromWaiting()
    {
        using var engine = Studio.Open();
        var button = new StateButtonHandler { currentState = ButtonState.RunningOutOfTime };
        // Each argument fills a field of the handler and also becomes a child of the box, so the
        // handler drives the very objects on show.
        button.parentObject = Kit.Box(
            button.buttonText = Kit.Figure(),
            button.timerText = Kit.Figure(),
            button.ctaObject = Kit.Box(),
            button.ctaParticles = Kit.Box(),
            button.progressBarObject = Kit.Box(),
            button.duringPlayPressedObject = Kit.Box(),
            button.duringResolutionObject = Kit.Box(),
            button.duringScoringObject = Kit.Box()
        );
        engine.Add(Kit.Layer(Layers.Screen, Kit.Part(button, button.parentObject)));

        // The timer still reads 1 after 4.5 s; by 5.5 s the countdown is over and the text has
        // changed.
        engine.Advance(4.5);
        Assert.Equal("1", button.timerText.Text);
        engine.Advance(1);
        Assert.Equal("Memento Mori", button.buttonText.Text);

        // Taken before the resolving state starts to move the button, as the position to which it
        // must return.
        var rest = button.parentObject.Transform.LocalPosition;
        button.SetButtonState(ButtonState.DuringResolution);
        engine.Advance(0.3);
        Assert.StartsWith("Resolving.", button.buttonText.Text);
        Assert.NotEqual(rest, button.parentObject.Transform.LocalPosition);

        // Leaving the resolving state must undo its motion completely: position and scale are
        // compared exactly, so a leftover offset would fail.
        button.SetButtonState(ButtonState.DuringPlay);
        engine.Advance(1);
        Assert.Equal(
            ("End Turn", rest, Vector3.One),
            (
                button.buttonText.Text,
                button.parentObject.Transform.LocalPosition,
                button.parentObject.Transform.LocalScale
            )
        );
    }
}
