/*
 * Checks two matchmaking widgets by setting models and reading the result. A dialogue line plays
 * its entrance when its text differs from the last one, and a location panel is active only while
 * its model holds a location.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class MatchmakingWidgetTests
{
    [Fact]
    public void OnlyANewLineMakesAnEntrance()
    {
        using var engine = new TestEngine();
        var entrance = new TweenLocalScale
        {
            Start = Vector3.Zero,
            End = Vector3.One,
            curve = new(1),
        };
        var view = new MatchmakingDialogueViewModel { text = Caption(), enterTween = entrance };
        engine.Add(view.text.With(view, entrance));

        Assert.Equal([true, false, true], new[] { "Who is there?", "Who is there?", "A rival." }.Select(Enters));
        Assert.Equal("A rival.", view.text.Text);

        bool Enters(string line)
        {
            view.Model = new(line);
            // After 0.2 seconds an entrance is still below full scale; the further second lets it
            // end, so the next line starts from rest.
            engine.Advance(0.2);
            var isGrowing = view.Transform.LocalScale.X < 1;
            engine.Advance(1);
            return isGrowing;
        }
    }

    [Fact]
    public void TheLocationPanelShowsOnlyWithALocation()
    {
        using var engine = new TestEngine();
        var view = new MatchmakingLocationViewModel { container = Box() };
        engine.Add(Box(view.container).With(view));
        // The model with a location comes before null, so clearing the model must hide a panel
        // that was showing.
        MatchmakingLocationModel?[] models = [new(), new(new()), null];

        Assert.Equal(
            [false, true, false],
            models.Select(model =>
            {
                view.Model = model;
                return view.container!.ActiveSelf;
            })
        );
    }
}
