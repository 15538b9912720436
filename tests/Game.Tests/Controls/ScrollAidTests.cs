/*
 * Checks helpers for a sideways scroll view: zooming by wheel and pinch, scrolling by itself, and
 * asking for layout room. Show puts the content in a view of 600 by 300 mid-screen and steps until
 * it is laid out; helpers fitted to the view afterwards need engine time of their own.
 */
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public sealed class ScrollAidTests : IDisposable
{
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AZoomerTakesTheWheelAndThePinchAndPassesADragOn()
    {
        var zoomer = new ContentZoomer();
        var view = Show(Box().Size(3000, 300).Solid().With(zoomer));
        var centre = Screen.Size / 2;

        engine.Wheel(centre, 1);
        Assert.Equal(1.2f, zoomer.Transform.LocalScale.X, 0.001f);

        Touch(InputEventKind.PointerDown, 0, -20);
        Touch(InputEventKind.PointerDown, 1, 0);
        // The fingers start 20 apart and spread to 40, then 80. The view must still be at 0
        // afterwards, so the pinch may not leak into scrolling.
        Touch(InputEventKind.PointerMove, 1, 20);
        Touch(InputEventKind.PointerMove, 1, 60);
        Touch(InputEventKind.PointerUp, 1, 60);
        Touch(InputEventKind.PointerUp, 0, -20);
        Assert.Equal(0.4f, zoomer.ZoomValue, 0.001f);
        Assert.Equal(0, view.HorizontalNormalisedPosition, 0.001f);

        engine.DragBy(centre, new(-100, 0));
        // Unzoomed, the view has 3000 - 600 = 2400 to travel, so 100 is about 0.04; the lower
        // bound leaves room for the zoom.
        Assert.True(view.HorizontalNormalisedPosition > 0.02f);

        void Touch(InputEventKind kind, int finger, float x) => engine.Touch(kind, finger, centre + new Vector2(x, 0));
    }

    [Fact]
    public void AMarqueeRunsToTheEndAndBack()
    {
        var view = Show(Box().Size(3000, 300)).With(new MarqueeScrollRect { moveCurve = new(1) });

        engine.Until(() => view.HorizontalNormalisedPosition > 0.999f, seconds: 1.2);
        engine.Until(() => view.HorizontalNormalisedPosition < 0.001f, seconds: 1.2);
        // A third leg shows that it sets off again after returning.
        engine.Until(() => view.HorizontalNormalisedPosition > 0.5f, seconds: 1.2);
    }

    [Theory]
    [InlineData(300, 300)]
    [InlineData(3000, 500)]
    public void AViewAsksForTheRoomOfItsContentUpToALimit(float content, float asked)
    {
        var element = Show(Box().Size(content, 300))
            .With(new ScrollRectLayoutElement { maxSize = new(500) })
            .As<LayoutElement>();
        engine.Step(3);

        Assert.Equal(asked, element.MinWidth);
    }

    ScrollView Show(SceneObject content)
    {
        var view = ScrollSideways(Row(content));
        engine.Add(Layer(Layers.Screen, Box(view).Size(600, 300).At(Anchor.Centre)));
        engine.Step(3);
        return view;
    }
}
