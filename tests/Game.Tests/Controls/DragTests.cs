/*
 * Drives drags, hovers and holds through a simulated pointer on one canvas and checks what the
 * drag service and the controls report. xUnit makes a new instance for each test, so engine,
 * canvas and service start afresh. Place adds a node to the canvas, the engine moves pointer and
 * time, and subscriptions made beforehand record the order of events.
 */
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public sealed class DragTests : IDisposable
{
    readonly TestEngine engine = new(bindings => bindings.Single<ItemDragService>());
    readonly SceneObject canvas = SceneObject.CreateRect("Canvas", new Canvas(), new GraphicRaycaster());

    public DragTests() => engine.Add(canvas);

    IItemDragService Service => engine.Get<IItemDragService>();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void ADropIsReportedWhileTheItemIsStillDragged()
    {
        var card = Place("Card", -200, new DraggableElement());
        var slot = Place("Slot", 200, new DragTarget());
        engine.Step();
        List<string> events = [];
        // Skip(1) drops the value replayed on subscribing. The closing "dragged " is the null that
        // ends the drag, and it must follow the drop.
        Service.DraggedItem.Skip(1).Subscribe(item => events.Add($"dragged {item?.Name}"));
        Service.HoveredItem.WhereNotNull().Subscribe(item => events.Add($"hovered {item.Name}"));
        Service.DroppedOnItem.WhereNotNull().Subscribe(item => events.Add($"dropped on {item.Name}"));

        engine.Drag(card, slot);

        Assert.Equal(["dragged Card", "hovered Slot", "dropped on Slot", "dragged "], events);
    }

    [Fact]
    public void ASidewaysDragScrollsTheListInsteadOfPickingTheCardUp()
    {
        var element = new DraggableElement { passThroughAngle = 90, passThroughAngleMaxDelta = 45 };
        var card = Place("Card", 0, element);
        var content = SceneObject.CreateRect("Content").WithChildren(card).RectTransform;
        canvas.WithChildren(
            SceneObject
                .CreateRect(
                    "List",
                    new ScrollView
                    {
                        Content = content,
                        MovementType = MovementType.Unrestricted,
                        Inertia = false,
                    }
                )
                .WithChildren(content)
        );
        var pickUps = 0;
        element.Dragging.Where(dragging => dragging).Subscribe(_ => pickUps++);

        // (100, 10) lies about 84 degrees from the vertical, within 45 of 90, so the list gets it;
        // (10, 100) lies about 6 degrees from it and picks the card up.
        engine.DragBy(card, new(100, 10));
        Assert.Equal(0, pickUps);
        Assert.True(content.AnchoredPosition.X > 50);

        engine.DragBy(card, new(10, 100));
        Assert.Equal(1, pickUps);
    }

    [Fact]
    public void LeavingATargetTwiceDoesNotClearTheHoverOfTheNext()
    {
        var (first, second) = (new SceneObject("First"), new SceneObject("Second"));
        SceneObject? hovered = null;
        Service.HoveredItem.Subscribe(item => hovered = item);
        Service.DragStarted(canvas);

        Service.HoverStarted(first);
        Service.HoverEndedAsync(first);
        // This repeated end isn't awaited, so the engine runs on for a second below: a late end
        // that ignored its item would clear the hover of Second.
        Service.HoverEndedAsync(first);
        Service.HoverStarted(second);
        engine.Advance(1);

        Assert.Same(second, hovered);
    }

    [Fact]
    public void AHoldReplacesTheClickOnceHoldsAreAllowed()
    {
        var handler = new UIInputHandler();
        var card = Place("Card", 0, handler);
        List<string> events = [];
        handler.ClickAction.Select(_ => "click").Merge(handler.HoldAction.Select(_ => "hold")).Subscribe(events.Add);

        engine.Hold(card, 1);
        // Before this call a long press counts as a click; after it, as a hold without a click.
        handler.SetPreventNoneClickInputs(false);
        engine.Hold(card, 1);

        Assert.Equal(["click", "hold"], events);
    }

    [Fact]
    public void ADraggedFaceEasesToItsSizeWhateverItsCardsScaleAndSnapsBack()
    {
        var element = new DraggableElement();
        var card = Place("Card", 0, element);
        card.Transform.LocalScale = new(0.5f);
        var face = SceneObject.CreateRect(
            "Face",
            new DragScaler
            {
                parentObject = card,
                draggableElement = element,
                dragScale = 2,
            }
        );
        card.WithChildren(face);
        engine.Step();

        engine.Hover(Screen.Size / 2);
        engine.Press();
        engine.Glide(engine.PointerPosition + new Vector2(0, 200));
        engine.Advance(1);
        // The card is scaled by 0.5, so the face needs 2 / 0.5 = 4. The pointer is still down,
        // which keeps the drag alive.
        Assert.Equal(4, face.Transform.LocalScale.X, 0.01f);

        engine.Lift();
        // Two steps leave little time to ease, so an exact match needs an immediate reset.
        engine.Step(2);
        Assert.Equal(Vector3.One, face.Transform.LocalScale);
    }

    SceneObject Place(string name, float y, Component behaviour)
    {
        // The Image gives the raycaster a graphic to hit.
        var node = SceneObject.CreateRect(name, new Image(), behaviour);
        node.RectTransform.AnchoredPosition = new(0, y);
        canvas.WithChildren(node);
        return node;
    }
}
