/*
 * Checks how mouse, touch and keys reach buttons, colliders and drag handlers, and when a click is
 * refused because its target has only just appeared. The tests build canvases with Stage, drive
 * input through TestEngine and mostly compare the shared log, which Recorder objects and click
 * subscriptions fill in the order of events. Time matters in many of them: the pauses between
 * presses decide whether a press is taken, so an extra step or delay can change a result.
 */
using static Games.Quillmoor.Engine.Tests.UI.Stage;

namespace Games.Quillmoor.Engine.Tests.UI;

public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// Objects built without an anchored position lie here, so a press at this point hits them.
    /// </summary>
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

        // Recorder drops repeats, so one drag entry may stand for many moves. The card goes on
        // getting drag after the pointer has left it, and the slot gets its drop between the
        // card's up and end.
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

        // Nine pixels stay below what starts a drag, so this counts as the first of the two
        // clicks.
        engine.DragBy(button, new Vector2(9, 0));
        engine.Press();
        engine.Lift();
        PointerEvent? kept = null;
        // Subscribed only now, so kept is the event of the press that follows. That press is never
        // lifted and so adds no click.
        button.Pressed.Subscribe(pointer => kept = pointer);
        engine.Press();
        kept!.DragObject = null;
        engine.Glide(Middle + new Vector2(80, 0));

        Assert.Equal(2, log.Count(entry => entry == "it click"));
        Assert.DoesNotContain("it begin", log);
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.2)]
    [InlineData(0.36)]
    [InlineData(0.5)]
    public void WhatComesUnderAPointerThatClicksOnTakesTheFirstClickAfterHalfASecond(double gap)
    {
        var button = Node(new Button(), new Image()).Sized(300, 300);
        var cover = Node(new Button(), new Image()).Sized(300, 300);
        button.Clicked.Subscribe(_ => log.Add("clicked"));
        engine.Add(Overlay(button, cover));
        engine.Hover(cover);

        // With a gap of 0.36 the first click may come between 0.5 and 1.22 seconds after the
        // change: the two gaps allow for where the rhythm of the clicks falls.
        Assert.InRange(SecondsUntilAClickAfter(() => cover.SetActive(false)), 0.5, 0.5 + 2 * gap);
        button.Interactable = false;
        Assert.InRange(SecondsUntilAClickAfter(() => button.Interactable = true), 0.5, 0.5 + 2 * gap);

        double SecondsUntilAClickAfter(Action change)
        {
            // Clicks for over a second first, so that the pointer is in the middle of a run of
            // clicks when the change comes.
            var start = Time.Now;
            engine.ClickOn(gap, () => Time.Now > start + 1);
            // Without this, the click logged by the first measurement would end the second one at
            // once.
            log.Clear();
            change();
            start = Time.Now;
            engine.ClickOn(gap, () => log.Count > 0, seconds: 2);
            return Time.Now - start;
        }
    }

    /// <summary>
    /// Presses 0.1 or 0.5 seconds apart count as hurried and get through only about every three
    /// seconds, while presses 0.7 apart are taken without that wait.
    /// </summary>
    [Theory]
    [InlineData(false, 0.1, 3)]
    [InlineData(false, 0.5, 3)]
    [InlineData(false, 0.7, 0.5)]
    [InlineData(true, 0.1, 3)]
    [InlineData(true, 0.5, 3)]
    [InlineData(true, 0.7, 0.5)]
    public void AFinalButtonTakesTheFirstPressAndThenOnlyWhatIsMeant(bool byKey, double gap, double wait)
    {
        var clicks = new List<double>();
        var button = Node(new Button(), new Image(), new FinalPress()).Sized(300, 300);
        button.Clicked.Subscribe(_ => clicks.Add(Time.Now));
        engine.Add(Overlay(button));
        engine.Hover(button);
        engine.Advance(1);
        engine.Press();
        engine.Lift();
        Assert.Single(clicks);

        for (var presses = 0; presses * gap < 9; presses++)
        {
            // A hand that moves now and then hurries no less.
            engine.Advance(gap - 3 * TestEngine.FrameTime);
            engine.MovePointer(Middle + new Vector2(presses / 2 % 2 * 40, 0));
            if (byKey)
                engine.PressKey(Key.Enter);
            else
            {
                engine.Press();
                engine.Lift();
            }
        }

        // A click can only happen when a press comes, so an interval may exceed the wait by up to
        // two gaps.
        Assert.All(
            clicks.Zip(clicks.Skip(1), (earlier, later) => later - earlier),
            seconds => Assert.InRange(seconds, wait - 0.05, wait + 2 * gap)
        );
        Assert.True(clicks.Count > 2);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFinalButtonTakesNoPressBeforeItCanHaveBeenSeen(bool byKey)
    {
        var button = Node(new Button(), new Image(), new FinalPress()).Sized(300, 300);
        var (page, cover) = (Node(new CanvasGroup()), Node(new Image()).Sized(300, 300));
        button.Clicked.Subscribe(_ => log.Add("clicked"));
        engine.Add(Overlay(page.WithChildren(button), cover));
        // Three ways to come into sight: switched on, uncovered, or faded in from nothing, where
        // an alpha of 0.1 is already enough. Each ends with the button visible before the next
        // begins, so just one of them hides it at a time.
        Action<bool>[] waysToCome =
        [
            button.SetActive,
            isSeen => cover.SetActive(!isSeen),
            isSeen => page.Alpha = isSeen ? 0.1f : 0,
        ];
        cover.SetActive(false);
        foreach (var show in waysToCome)
        {
            show(false);
            engine.Click(new Vector2(20, 20));
            engine.Advance(1);
            Press();
            show(true);
            // Being seen for 0.4 seconds is too short. The 0.7 below make it 1.1 since the button
            // appeared, and the refused press does not spoil the later one.
            engine.Advance(0.4);
            Press();
            Assert.Empty(log);

            engine.Advance(0.7);
            Press();
            Assert.Single(log);
            log.Clear();
        }

        // It is in sight also while it cannot be used.
        button.Interactable = false;
        engine.Click(new Vector2(20, 20));
        engine.Advance(1);
        // No wait is needed after this: the second that the button spent disabled has already
        // counted.
        button.Interactable = true;
        Press();
        Assert.Single(log);

        void Press()
        {
            engine.MovePointer(Middle);
            if (byKey)
            {
                // Enter goes to the selected object, so the button is selected first.
                button.Select();
                engine.PressKey(Key.Enter);
                return;
            }

            engine.Press();
            engine.Lift();
        }
    }

    [Fact]
    public void AHandThatDriftsOrSlipsAsItClicksOnHasSeenNothingNew()
    {
        var button = Node(new Button(), new Image()).Sized(300, 300);
        var cover = Node(new Button(), new Image()).Sized(300, 300);
        button.Clicked.Subscribe(_ => log.Add("clicked"));
        engine.Add(Overlay(button, cover));
        for (var click = 0; click < 5; click++)
        {
            engine.MovePointer(Middle + new Vector2(4 * click, 0));
            engine.Press();
            engine.Lift();
            engine.Advance(0.1);
            // The cover goes after the third click. The remaining presses fall on the button well
            // within half a second, and neither the drift of 4 pixels a click nor the slip back by
            // 16 makes the pointer count as new.
            cover.SetActive(click < 2);
        }

        engine.Press();
        engine.MovePointer(Middle);
        engine.Lift();
        Assert.Empty(log);
    }

    [Fact]
    public void OnlyWhatNobodyCanHaveSeenMissesAClick()
    {
        var panel = Node(new Image()).Sized(300, 300);
        var other = Node(new Button(), new Image()).Sized(90, 90);
        other.RectTransform.AnchoredPosition = new(0, 300);
        other.Clicked.Subscribe(_ => log.Add("other"));
        engine.Add(Overlay(panel, other));
        var button = Node(new Button(), new Image()).Sized(200, 200);
        button.Clicked.Subscribe(_ => log.Add("button"));
        panel.WithChildren(button);
        engine.Hover(panel);
        ClickAtOnce();
        ClickAtOnce();
        Assert.Equal(2, log.Count);

        // What is clicked while a frame stalls arrives at its end, and a press may begin before the button works.
        button.Interactable = false;
        engine.Step();
        engine.Press();
        button.Interactable = true;
        // Two seconds pass within one frame, in which nothing new could be seen, so they do not
        // count as time with the working button.
        engine.Application.Tick(2);
        engine.Lift();
        ClickAtOnce();
        Assert.Equal(2, log.Count);

        // A pointer that has been elsewhere is free at once.
        button.SetActive(false);
        engine.Step();
        engine.MovePointer(other.RectTransform.ScreenRect().Centre);
        ClickAtOnce();
        button.SetActive(true);
        engine.MovePointer(Middle);
        ClickAtOnce();
        Assert.Equal(["other", "button"], log.Skip(2));

        // A finger that taps on has left no pointer behind.
        Tap();
        button.SetActive(false);
        engine.Step();
        button.SetActive(true);
        Tap();
        // Four entries were there before. The first tap adds one, and the tap right after the
        // button came back is lost.
        Assert.Equal(5, log.Count);
        engine.Advance(0.5);
        Tap();
        Assert.Equal(6, log.Count);

        void ClickAtOnce()
        {
            engine.Press();
            engine.Lift();
        }

        void Tap()
        {
            engine.Touch(InputEventKind.PointerDown, 1, Middle);
            engine.Touch(InputEventKind.PointerUp, 1, Middle);
        }
    }

    [Fact]
    public void AWindowThatIsPutAwayLetsGoOfWhatWasHeld()
    {
        var card = Node(new Image(), new Recorder(log, "card")).Sized(300, 300);
        engine.Add(Overlay(card));
        engine.Hover(card);
        engine.Press();
        engine.Glide(Middle + new Vector2(80, 0));

        // Pausing ends the press at once, without a step, and the up is followed by end and not by
        // a click.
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
        // This and the next are drawn last yet never hit: a mask of no size cuts its image away,
        // and the other group lets rays through.
        var masked = Node(new RectMask()).Sized(0, 0).WithChildren(Node(new Image()));
        var transparent = Node(new CanvasGroup { BlocksRaycasts = false }).WithChildren(Node(new Image()));
        engine.Add(Overlay(raised, earlier, later, masked, transparent));
        engine.Step();

        // Goes from front to back, removing each hit to reveal the next. The raised canvas wins by
        // its sorting order though it comes first among its siblings, and the world canvas at 6
        // lies between the colliders at 4 and 9.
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
        // The click has left the button selected, so Enter works it, but not while a cover lies
        // over it.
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
        // Scaled by 4 the box reaches 2 to each side, so a ray at 1.5 hits its front at 10 - 2 =
        // 8; unscaled, it would be missed. The same 8 lies between the two sphere radii.
        var ray = new Ray(new Vector3(1.5f, 0, 0), Vector3.Forward);

        Assert.True(Physics.Raycast(ray, out var hit, layerMask: 1 << 4));
        Assert.Equal((8, Vector3.Back), (hit.Distance, hit.Normal));
        Assert.False(Physics.Raycast(ray, out _, layerMask: 1));
        Assert.Equal(1, Physics.OverlapSphere(Vector3.Zero, 8.1f, new Collider?[2]));
        Assert.Equal(0, Physics.OverlapSphere(Vector3.Zero, 7.9f, new Collider?[2]));
    }

    Collider AddCollider(Collider collider, string name, float z)
    {
        // The first collider brings a camera whose raycaster lets pointers reach colliders; later
        // ones share it.
        if (Camera.All.Count == 0)
            engine.Add(new SceneObject("Camera", new Camera(), new PhysicsRaycaster()));

        engine.Add(new SceneObject(name, collider, new Recorder(log, name))).Transform.Position = new Vector3(0, 0, z);
        return collider;
    }
}
