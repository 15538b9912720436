using static Games.Quillmoor.Engine.Tests.UI.Stage;

namespace Games.Quillmoor.Engine.Tests.UI;

public sealed class PointerTests : IDisposable
{
    static readonly Vector2 Middle = new(270, 480);

    readonly TestEngine engine = new();
    readonly List<string> log = [];

    public void Dispose() => engine.Dispose();

    [Fact]
    public void ADragFromACanvasOntoAColliderKeepsItsOrder()
    {
        var slot = AddCollider(new BoxCollider(), "slot", z: 5);
        var card = Node(new Recorder(log, "card")).WithChildren(Node(new Image()));
        card.RectTransform.AnchoredPosition = new Vector2(0, -300);
        engine.Add(Overlay(card));

        engine.Drag(card, slot);

        Assert.Equal(
            [
                "card enter",
                "card down",
                "card begin",
                "card drag",
                "card exit",
                "card drag",
                "slot enter",
                "card drag",
                "card up",
                "slot drop",
                "card end",
            ],
            log
        );
    }

    [Fact]
    public void AShortMoveIsStillAClickAndClearingTheDragObjectStopsADrag()
    {
        var button = Node(new Button(), new Image(), new Recorder(log, "it")).Sized(300, 300);
        engine.Add(Overlay(button));

        engine.DragBy(button, new Vector2(9, 0));
        engine.Press();
        engine.Lift();
        PointerEvent? kept = null;
        button.Pressed.Subscribe(pointer => kept = pointer);
        engine.Press();
        kept!.DragObject = null;
        engine.Glide(Middle + new Vector2(80, 0));

        Assert.Equal(2, log.Count(entry => entry == "it click"));
        Assert.DoesNotContain("it begin", log);
    }

    [Fact]
    public void WhoClicksOnMissesWhatHasOnlyJustComeUnderThePointer()
    {
        var beneath = Node(new Button(), new Image(), new Recorder(log, "beneath")).Sized(300, 300);
        var cover = Node(new Button(), new Image(), new Recorder(log, "cover")).Sized(300, 300);
        engine.Add(Overlay(beneath, cover));

        engine.Click(cover);
        engine.Advance(2);
        cover.SetActive(false);
        ClickOn();
        for (var click = 0; click < 3; click++)
        {
            engine.Advance(0.2);
            ClickOn();
        }
        Assert.DoesNotContain("beneath click", log);

        engine.Advance(0.5);
        ClickOn();
        Assert.Contains("beneath click", log);

        void ClickOn()
        {
            engine.Press();
            engine.Lift();
        }
    }

    [Fact]
    public void WhoStepsThroughPagesBrisklyLosesOneClickAtMost()
    {
        var next = Node(new Button(), new Image(), new Recorder(log, "next")).Sized(300, 300);
        var page = Node(new Button(), new Image()).Sized(300, 300);
        page.Clicked.Subscribe(_ => page.SetActive(false));
        engine.Add(Overlay(next, page));

        engine.Click(page);
        for (var click = 0; click < 2; click++)
        {
            engine.Advance(0.3);
            engine.Press();
            engine.Lift();
        }
        Assert.Contains("next click", log);
    }

    [Fact]
    public void WhoClicksOnAtAButtonThatIsOffMustPauseOnceItIsOn()
    {
        var button = Node(new Button { Interactable = false }, new Image()).Sized(300, 300);
        button.Clicked.Subscribe(_ => log.Add("clicked"));
        engine.Add(Overlay(button));
        engine.Hover(button);
        for (var click = 0; click < 10; click++)
        {
            engine.Press();
            engine.Lift();
            engine.Advance(0.2);
            button.Interactable = click > 3;
        }
        Assert.Empty(log);

        // What is clicked while a frame stalls arrives at its end.
        engine.Application.Tick(2);
        engine.Press();
        engine.Lift();
        Assert.Empty(log);

        engine.Advance(0.6);
        engine.Press();
        engine.Lift();
        Assert.Equal(["clicked"], log);
    }

    [Fact]
    public void AWindowThatIsPutAwayLetsGoOfWhatWasHeld()
    {
        var card = Node(new Image(), new Recorder(log, "card")).Sized(300, 300);
        engine.Add(Overlay(card));
        engine.Hover(card);
        engine.Press();
        engine.Glide(Middle + new Vector2(80, 0));

        engine.Application.IsPaused = true;

        Assert.Equal(["card drag", "card up", "card end"], log.TakeLast(3));
        Assert.False(Pointers.IsPressed);
    }

    [Fact]
    public void WhatIsDrawnInFrontIsHitFirst()
    {
        var far = AddCollider(new MeshCollider { Mesh = Mesh.Quad }, "far", z: 9);
        var near = AddCollider(new SphereCollider(), "near", z: 4);
        var world = engine.Add(Node(new Canvas { Mode = RenderMode.World }, new GraphicRaycaster(), new Image()));
        world.Transform.Position = new Vector3(0, 0, 6);
        var raised = Node(new Image(), new Canvas { OverrideSorting = true, SortingOrder = 1 });
        var (earlier, later) = (Node(new Image()), Node(new Image()));
        var masked = Node(new RectMask()).Sized(0, 0).WithChildren(Node(new Image()));
        var transparent = Node(new CanvasGroup { BlocksRaycasts = false }).WithChildren(Node(new Image()));
        engine.Add(Overlay(raised, earlier, later, masked, transparent));
        engine.Step();

        foreach (var expected in new Component[] { raised, later, earlier, near, world, far })
        {
            Assert.Same(expected.SceneObject, EventSystem.Current.Raycast(Middle).Object);
            expected.SetActive(false);
        }

        Assert.Null(EventSystem.Current.Raycast(Middle).Object);
    }

    [Fact]
    public void ACoveredOrBlockedButtonCannotBeWorked()
    {
        var (button, cover, group) = (Node(new Button(), new Image()), Node(new Image()), new CanvasGroup());
        button.Clicked.Subscribe(_ => log.Add("clicked"));
        engine.Add(Overlay(Node(group).WithChildren(button.WithChildren(Node(new Label { Text = "Play" }))), cover));
        engine.Patience = 0.1;

        Assert.Contains("covered by Canvas/Image", Assert.ThrowsAny<Exception>(() => engine.Click("Play")).Message);
        cover.SetActive(false);
        engine.Click("Play");
        engine.PressKey(Key.Enter);
        cover.SetActive(true);
        engine.PressKey(Key.Enter);
        cover.SetActive(false);
        group.Interactable = false;
        engine.Click(Middle);

        Assert.Equal(["clicked", "clicked"], log);
    }

    [Fact]
    public void QueriesKeepToTheirLayersAndFollowScale()
    {
        var box = AddCollider(new BoxCollider(), "box", z: 10);
        box.SceneObject.Layer = 4;
        box.Transform.LocalScale = new Vector3(4);
        var ray = new Ray(new Vector3(1.5f, 0, 0), Vector3.Forward);

        Assert.True(Physics.Raycast(ray, out var hit, layerMask: 1 << 4));
        Assert.Equal((8, Vector3.Back), (hit.Distance, hit.Normal));
        Assert.False(Physics.Raycast(ray, out _, layerMask: 1));
        Assert.Equal(1, Physics.OverlapSphere(Vector3.Zero, 8.1f, new Collider?[2]));
        Assert.Equal(0, Physics.OverlapSphere(Vector3.Zero, 7.9f, new Collider?[2]));
    }

    Collider AddCollider(Collider collider, string name, float z)
    {
        if (Camera.All.Count == 0)
            engine.Add(new SceneObject("Camera", new Camera(), new PhysicsRaycaster()));

        engine.Add(new SceneObject(name, collider, new Recorder(log, name))).Transform.Position = new Vector3(0, 0, z);
        return collider;
    }
}
