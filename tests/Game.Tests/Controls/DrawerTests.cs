/*
 * Checks that a drawer and an accordion reach the state asked for by a model or a button, also
 * when requests overlap. The fields build the blocker and the button, then the constructor adds
 * the panel, joins them under one root and steps once, so the drawer has started before a test
 * sets a model. Tests then start a transition, let engine time pass, and read the visibility, the
 * sizes and which objects are active.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.UI.Controls.DrawerVisibility;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public sealed class DrawerTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly PlainDrawer drawer = new()
    {
        blocker = new("Blocker"),
        expandButton = SceneObject.CreateRect("Button").Add(new Button()),
        verticalExpandValues = new() { UsedToExpand = true, UseDynamicItemExpansion = true },
    };

    public DrawerTests()
    {
        drawer.containerToHide = SceneObject.CreateRect("Panel");
        drawer.drawerRectTransform = (RectTransform)drawer.containerToHide.Transform;
        engine.Add(
            SceneObject
                .CreateRect("Drawer")
                .WithChildren(drawer.containerToHide, drawer.blocker, drawer.expandButton)
                .Add(drawer)
        );
        engine.Step();
    }

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// Null keeps the state the drawer was in, so the row (true, null, false) goes from expanded to
    /// visible. Hiding wins over expanding, as the third row shows. The expanded height depends on
    /// the item count: one item gives 900, none or five give 1080.
    /// </summary>
    [Theory]
    [InlineData(false, null, null, null, Hidden, 600)]
    [InlineData(false, true, null, null, Visible, 600)]
    [InlineData(false, false, true, null, Hidden, 600)]
    [InlineData(true, true, null, 1, Expanded, 900)]
    [InlineData(true, null, false, 1, Visible, 600)]
    [InlineData(false, true, true, 0, Expanded, 1080)]
    [InlineData(false, true, true, 5, Expanded, 1080)]
    public void ItComesToRestWhereTheModelAsks(
        bool wasExpanded,
        bool? show,
        bool? expanded,
        int? items,
        DrawerVisibility visibility,
        float height
    )
    {
        drawer.Model = new()
        {
            Show = wasExpanded,
            Expanded = wasExpanded,
            ItemCount = items,
        };

        engine.Run(
            drawer.TransitionToModel(
                new()
                {
                    Show = show,
                    Expanded = expanded,
                    ItemCount = items,
                }
            )
        );

        Assert.Equal(visibility, drawer.CurrentVisibility);
        Assert.Equal(new Vector2(1080, height), drawer.drawerRectTransform!.Rect.Size);
        Assert.Equal(visibility != Hidden, drawer.containerToHide!.ActiveSelf);
        Assert.Equal(visibility == Expanded, drawer.blocker!.ActiveSelf);
    }

    [Fact]
    public void TheLatestTransitionWins()
    {
        // Forget leaves this transition running, and three steps later it is overtaken midway. The
        // extra second after the closing one would let it reopen the panel if it were still alive.
        drawer.TransitionToModel(new() { Show = true, Expanded = true }).Forget();
        engine.Step(3);
        var closed = new DrawerContainerModel { Show = false };

        engine.Run(drawer.TransitionToModel(closed));
        engine.Advance(1);

        Assert.Same(closed, drawer.Model);
        Assert.Equal(Hidden, drawer.CurrentVisibility);
        Assert.False(drawer.containerToHide!.ActiveSelf);
    }

    [Fact]
    public void ASecondPressDuringTheMovementIsIgnored()
    {
        List<DrawerVisibility> seen = [];
        // Setting the model reports Visible and the first press Expanded. Had the second press
        // been queued or obeyed, a third entry would follow.
        drawer.Model = new() { Show = true, OnVisibilityChanged = seen.Add };

        drawer.expandButton!.RaiseClick();
        engine.Step(3);
        drawer.expandButton.RaiseClick();
        engine.Advance(2);

        Assert.Equal([Visible, Expanded], seen);
    }

    [Fact]
    public void AnAccordionOpensAsAskedAndThenFollowsItsButton()
    {
        var body = new LayoutElement { PreferredHeight = 300 };
        var opening = new TweenLayoutElementMinToPreferred { useHeight = true };
        var accordion = new AccordionDrawerViewModel { expandButton = drawer.expandButton, tweens = [opening] };
        var section = SceneObject.CreateRect("Section", body, opening, accordion);
        accordion.Model = new(InitiallyExpanded: true);
        engine.Add(section);
        engine.Step();
        // A later model without InitiallyExpanded must not fold a section that is already open.
        accordion.Model = new();
        Assert.Equal(300, body.MinHeight);

        // The first round closes from 300 to 0 and the second opens again. The second press of a
        // round falls mid-movement and, if obeyed, would send the section back to the height it
        // came from.
        foreach (var height in new[] { 0, 300 })
        {
            accordion.expandButton!.RaiseClick();
            engine.Step(5);
            Assert.InRange(body.MinHeight, 1, 299);
            accordion.expandButton.RaiseClick();
            engine.Advance(1);
            Assert.Equal(height, body.MinHeight);
        }
    }

    sealed class PlainDrawer : DrawerContainerViewModel<DrawerContainerModel>
    {
        public override DrawerContainerModel CopyModel(DrawerContainerModel model) => new();
    }
}
