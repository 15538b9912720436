/*
 * Checks controls that size, place or scale themselves by their parent, another part, the window
 * or a camera. Sized makes a part with a given size and components, and Show puts it on the screen
 * layer and steps three times, so the layout has settled before it is read. Tests that then change
 * the window, a leader or a fill step the engine again, because the controls follow such changes
 * while it runs.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public sealed class FittingTests : IDisposable
{
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// Three columns share 600, so a cell is 200 wide even when two children fill only part of the
    /// row. Those two need one row, which takes the full height of 400.
    /// </summary>
    [Theory]
    [InlineData(7, 200)]
    [InlineData(2, 400)]
    public void AGridsCellsShareOutItsSizeHoweverFewTheyAre(int children, float height)
    {
        var grid = new GridLayoutGroup { Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 3 };
        Show(Sized(600, 400, grid, new GridLayoutGroupMaximiseCellSize()).WithChildren(Cells(children)));

        Assert.Equal(new(200, height), grid.CellSize);
    }

    [Fact]
    public void AResponsiveGridFollowsTheWindowRound()
    {
        // With usePercentageWidth the x of a cell size is a share of the grid's width, while the y
        // stays in units: 0.5 * 800 = 400 in portrait and 0.25 * 800 = 200 in landscape.
        var grid = new ResponsiveGridLayoutGroup
        {
            overridenCellSizePortrait = new(0.5f, 100),
            overridenCellSizeLandscape = new(0.25f, 100),
            usePercentageWidth = true,
        };
        Show(Sized(800, 400, grid).WithChildren(Cells(4)));
        Assert.Equal(new(400, 100), grid.Transform.Children[0].RectTransform.Rect.Size);

        engine.Platform.Size = new(960, 540);
        engine.Step(3);
        Assert.Equal(new(200, 100), grid.Transform.Children[0].RectTransform.Rect.Size);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 4)]
    public void APartIsScaledToFitOrToCoverItsParent(bool cover, float scale)
    {
        // The parent is 400 / 200 = 2 times as wide and 400 / 100 = 4 times as high. Fitting takes
        // the smaller factor, covering the larger.
        var part = Sized(200, 100, new ScaleTransformToFitParent { expandToFill = cover });
        Show(Sized(400, 400).WithChildren(part));

        Assert.Equal(scale, part.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void FollowersKeepUpWithWhatTheyFollow()
    {
        var leader = Sized(300, 50).RectTransform;
        var copy = Sized(10, 10, new CopyRectTransformSize { other = leader, copyWidth = true }).RectTransform;
        var filler = Sized(10, 10, new ExpandRectTransform { maxSize = new(350, float.PositiveInfinity) });
        var rest = Sized(0, 0, new MirrorRectTransformAnchor { other = leader }).RectTransform;
        Show(Sized(400, 400).WithChildren(leader, copy, filler, rest));

        (leader.SizeDelta, leader.AnchorMin) = (new(120, 50), new(0.3f, 0.5f));
        // The leader changed after the first layout, so values copied only at the start would
        // fail. The copy takes the width alone and keeps its height of 10; rest spans from the
        // parent's left edge, 0, to the leader's AnchorMin.X, 0.3.
        engine.Step(2);

        Assert.Equal(new(120, 10), copy.SizeDelta);
        Assert.Equal(new(350, 400), filler.RectTransform.Rect.Size);
        Assert.Equal((0, 0.3f), (rest.AnchorMin.X, rest.AnchorMax.X));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(130, 1)]
    [InlineData(260, 2)]
    public void ADraggedPagerComesToRestOnAPageThoughItsWindowChanges(float pixels, int page)
    {
        // ToList fixes the five boxes, so the row, the scroll and the assertions all mean the same
        // objects; a lazy query would build new ones at each reading.
        var pages = Enumerable.Range(0, 5).Select(_ => Box().Size(600, 300).Solid()).ToList();
        var row = Row(pages).Spaced(0);
        var pager = Scrolling(new PaginatedScroller(), row, Axis.Horizontal);
        var window = Sized(600, 300).WithChildren(pager);
        Show(window);
        pager.ScrollTo(pages[1], instant: true);
        engine.Step(2);

        engine.Hover(Screen.Size / 2 + new Vector2(140, 0));
        engine.Press();
        engine.Glide(engine.PointerPosition - new Vector2(pixels, 0));
        // Holding still for a second before lifting takes the speed out of the drag, so its
        // distance decides the page: 130 falls back to page 1, 260 moves on to page 2.
        engine.Advance(1);
        engine.Lift();
        engine.Advance(1);
        window.Size(900, 300);
        // The window is now 300 wider than a page, so 150 on each side lets the first and last
        // pages reach the middle too.
        row.Pad(150, 0);
        engine.Advance(5);

        Assert.Equal(pages[page], engine.Run(pager.FocusedChild.FirstValue()));
        Assert.Equal(Screen.Size.X / 2, pages[page].RectTransform.ScreenRect().Centre.X, 1f);
    }

    [Fact]
    public void MarksKeepToTheEdgeOfAFillAndASliderCarriesOnFromAnother()
    {
        var bar = new Image { FillMethod = FillMethod.LeftToRight };
        var ring = new Image { FillMethod = FillMethod.Clockwise };
        var mark = Sized(10, 10, new FollowFillAmount { imageToFollow = bar }).RectTransform;
        var hand = Sized(10, 10, new RotateToMatchImageFill { image = ring }).Transform;
        var twin = Sized(
            1,
            1,
            new CopyRectTransform
            {
                other = mark,
                copyAnchors = true,
                copySize = true,
            }
        ).RectTransform;
        var (first, second) = (new Slider { MaxValue = 10, Value = 4 }, new Slider());
        Show(
            Sized(400, 400, bar)
                .WithChildren(
                    mark,
                    hand,
                    twin,
                    Sized(9, 9, ring),
                    Sized(9, 9, second, new ContinueFromSlider { other = first })
                )
        );

        (bar.FillAmount, ring.FillAmount) = (0.75f, 0.25f);
        // The fill travels along a chain, from bar to mark to twin, and the steps give each link
        // time to follow.
        engine.Step(3);

        Assert.Equal((0.75f, new Vector2(10)), (twin.AnchorMin.X, twin.Rect.Size));
        // Compares the angle between the rotations, since one rotation can be written as two
        // quaternions of opposite sign.
        Assert.Equal(0, Quaternion.Angle(Quaternion.Euler(0, 0, -180), hand.LocalRotation), 0.1f);
        Assert.Equal((4, 10), (second.MinValue, second.MaxValue));
    }

    /// <summary>
    /// Content of 100 stays under the cap but is raised to the parent's 400; content of 500 is cut
    /// to 300 by the cap and may outgrow the parent.
    /// </summary>
    [Theory]
    [InlineData(100, 100, 400)]
    [InlineData(500, 300, 500)]
    public void ContentIsFittedUnderACapOrOverItsParentsSize(float content, float capped, float floored)
    {
        SceneObject[] parts =
        [
            Sized(1, 1, new ContentSizeFitterWithMaxSize { maxSize = new(300) }),
            Sized(1, 1, new ContentSizeFitterWithMinFromParent()),
        ];
        foreach (var part in parts)
            part.With(new LayoutElement { PreferredHeight = content }).FitContent(Axis.Vertical);
        Show(Sized(400, 400).WithChildren(parts));

        Assert.Equal([capped, floored], parts.Select(part => part.RectTransform.Rect.Height));
    }

    [Fact]
    public void ItemsGoRoundACircleInGroupsAsTheyAreAdded()
    {
        var circle = new CircularItemContainer
        {
            groupedSize = 3,
            angleBetweenItems = 10,
            angleBetweenGroups = 90,
            distance = 100,
        };
        Show(Sized(400, 400, circle));

        // No step follows, so the items must be in place without waiting for a frame. An angle is
        // the group's number times 90 plus the place in the group times 10: the fifth item is
        // second in group 1, so 90 + 10 = 100.
        circle.WithChildren(Cells(5));

        Assert.Equal(
            [0, 10, 20, 90, 100],
            circle.Transform.Children.Select(item =>
                (int)MathF.Round(float.RadiansToDegrees(MathF.Atan2(item.LocalPosition.Y, item.LocalPosition.X)))
            )
        );
    }

    [Fact]
    public void APanelAndItsScrollDirectionTurnWithTheWindow()
    {
        // The view already scrolls sideways, so it is the turn to landscape that shows the
        // direction being changed.
        var view = ScrollSideways(Row())
            .With(
                new ChangeAnchorForOrientation(),
                new ChangeScrollDirectionForOrientation { portraitIsHorizontal = true }
            );
        Show(Sized(400, 400).WithChildren(view));
        Assert.Equal((true, Vector2.Up), (view.Horizontal, view.RectTransform.AnchorMin));

        engine.Platform.Size = new(960, 540);
        engine.Step(3);
        Assert.Equal((false, Vector2.Zero), (view.Horizontal, view.RectTransform.AnchorMin));
    }

    [Fact]
    public void AHandsCanvasComesNearerAsTheFramingGrows()
    {
        var framing = engine.Add(new SceneObject("Rig").Add(new GroupFraming { FramingSize = 2 }));
        var canvas = new Canvas { PlaneDistance = 40 };
        engine.Add(Sized(1, 1, canvas, new MoveHandBackBasedOnFramingSize { groupFraming = framing }));
        engine.Step(3);
        Assert.Equal(20, canvas.PlaneDistance);

        // The distance is worked from the starting 40, not from the last result: 40 / 2 = 20 and
        // then 40 / 0.5 = 80, where 20 / 0.5 would give 40.
        framing.FramingSize = 0.5f;
        engine.Step();
        Assert.Equal(80, canvas.PlaneDistance);
    }

    [Fact]
    public void APartAsksForNoMoreThanAnotherAndAMargin()
    {
        var content = new LayoutElement { PreferredWidth = 100, PreferredHeight = 500 };
        var other = Sized(1, 1, content).RectTransform;
        var element = new LayoutElementWithMaxFromOther
        {
            other = other,
            horizontalAdd = 20,
            PreferredWidth = 300,
            PreferredHeight = 300,
        };
        var part = Sized(1, 1, element, new LayoutWatchSizeChange())
            .FitContent(Axis.Horizontal)
            .FitContent(Axis.Vertical);
        Show(Sized(400, 400).WithChildren(other, part));

        // The limit is the other's preferred size plus the margin: 100 + 20 = 120 cuts the width
        // of 300, while 500 leaves the height at 300. MinWidth was not set here and stays at -1.
        Assert.Equal((120, 300, -1), (part.RectTransform.Rect.Width, element.PreferredHeight, element.MinWidth));
    }

    [Theory]
    [InlineData(0, 41)]
    [InlineData(500, 0)]
    public void APartStepsAsideOnlyForANotchThatCoversIt(float notchAbove, float step)
    {
        var centre = Screen.Size / 2;
        engine.Platform.Cutouts = [Rect.Centred(centre + new Vector2(0, notchAbove), new(20))];
        // Half the part, half the notch and the border make 25 + 10 + 5 = 40, and the expected
        // step is one unit more. A notch 500 higher doesn't overlap the part, so it stays put.
        var part = Sized(50, 50, new PositionAwayFromNotches { cutoutBorderSize = new(5) });
        engine.Add(SceneObject.CreateRect("Canvas", new Canvas()).WithChildren(part));
        engine.Step(3);

        Assert.Equal(new(step, 0), part.RectTransform.AnchoredPosition);
    }

    [Fact]
    public void APartLinesUpWithTheMiddleOfTheBoardOnItsChosenAxis()
    {
        var camera = engine.Add(new SceneObject("Camera").Add(new Camera { Orthographic = true }));
        var cameras = Stub.Of<ICameraService>();
        Stub.For(cameras).Answer(nameof(cameras.GetActiveUICameraObservable), _ => Observable.Return(camera));
        var board = new SceneObject("Board").Add(new EnvironmentCentre());
        // The board is off centre on both axes, so a placer that followed x as well would be
        // caught: only centreY is set, and x must stay mid-screen.
        board.Transform.Position = new(1, 2, 10);
        var placer = new PositionAtEnvironmentCentre { centreY = true };
        engine.Application.Scenes.Load(
            new SceneTemplate(
                "Match",
                scene =>
                {
                    scene.Bindings.Instance(cameras).As<ICameraService>();
                    scene.Bindings.Instance(board);
                    scene.Add(board, Layer(Layers.Screen, Sized(10, 10, placer)));
                }
            )
        );
        engine.Step(3);

        var onScreen = placer.RectTransform.ScreenRect().Centre;
        Assert.Equal(Screen.Size.X / 2, onScreen.X, 0.5f);
        Assert.Equal(camera.WorldToScreenPoint(board.Transform.Position).Y, onScreen.Y, 0.5f);
    }

    static SceneObject Sized(float width, float height, params Component[] components) =>
        SceneObject.CreateRect("Part", components).Also(part => part.RectTransform.SizeDelta = new(width, height));

    /// <summary>
    /// The sequence is lazy and makes new parts at each reading, so read it once.
    /// </summary>
    static IEnumerable<SceneObject> Cells(int count) => Enumerable.Range(0, count).Select(_ => Sized(1, 1));

    void Show(SceneObject part)
    {
        engine.Add(Layer(Layers.Screen, part));
        engine.Step(3);
    }
}
