/*
 * Drives one level button from an empty model to a record with score 12 and checks that the new
 * press action is in place.
 */
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class ChronicleLevelButtonTests
{
    [Fact]
    public void TheButtonCountsUpToTheLevelsPassedAndTakesTheNewAction()
    {
        using var engine = Studio.Open();
        var view = SpareWidgets.ChronicleLevelButton.Build().At(Anchor.Centre);
        engine.Add(Kit.Layer(Layers.Screen, Kit.Backdrop(), view));
        // The empty model gives the count a visible start at 0.
        view.Model = new();
        engine.UntilShown("0");
        var record = Stub.Of<Nakama.IApiLeaderboardRecord>();
        Stub.For(record).Answer(nameof(record.Score), _ => "12");
        var presses = 0;

        engine.Run(view.TransitionToModel(new(record) { OnPressed = () => presses++ }));
        engine.Screenshot("progression/chronicle-level-button");
        // Finding "12" to click also proves that the count arrived.
        engine.Click("12");

        Assert.Equal(1, presses);
    }
}
