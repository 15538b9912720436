using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Scenes;
using static Games.Quillmoor.UIFramework.StateButtonHandler;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class SpareWidgetTests
{
    [Fact]
    public void TheCoinEndsOnTheLastPromptThatItWasGiven()
    {
        using var hud = new HudRig();
        var button = MatchWidgets.PhaseButton.Instantiate(hud.Screen.Transform);

        button.TransitionToModelNonBlocking(new() { PlayerTurn = true });
        hud.Engine.Step(2);
        button.TransitionToModelNonBlocking(new() { OpponentTurn = true });
        button.TransitionToModelNonBlocking(new() { IsInBattle = true });
        hud.Engine.Advance(2);

        Assert.Equal("Battle", button.turnCoin!.buttonText!.Text);
        Assert.Equal(1, button.turnCoin.buttonText.Colour.A);
    }

    [Fact]
    public void TheStateButtonCountsDownAndReturnsFromWaiting()
    {
        using var engine = Studio.Open();
        var button = new StateButtonHandler { currentState = ButtonState.RunningOutOfTime };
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

        engine.Advance(4.5);
        Assert.Equal("1", button.timerText.Text);
        engine.Advance(1);
        Assert.Equal("Memento Mori", button.buttonText.Text);

        var rest = button.parentObject.Transform.LocalPosition;
        button.SetButtonState(ButtonState.DuringResolution);
        engine.Advance(0.3);
        Assert.StartsWith("Resolving.", button.buttonText.Text);
        Assert.NotEqual(rest, button.parentObject.Transform.LocalPosition);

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
