/*
 * Checks how layout groups, fitters and canvases set sizes and positions, by building small trees
 * with the helpers of Stage and reading the rectangles back. Layout runs as frames pass, so a test
 * adds its tree through Show, or steps the engine itself, before it asserts, and steps again after
 * a change.
 */
using static Games.Quillmoor.Engine.Tests.UI.Stage;

namespace Games.Quillmoor.Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// Padding and spacing take 30 of the width. At 500 the 170 left over goes to the flexible
    /// cell. At 230 the cells share 200, halfway between their minimums of 100 and their wishes of
    /// 300, so each gives up half its slack: 75 and 125. At 50 they keep their minimums and run
    /// over.
    /// </summary>
    [Theory]
    [InlineData(500, 100, 370)]
    [InlineData(330, 100, 200)]
    [InlineData(230, 75, 125)]
    [InlineData(50, 50, 50)]
    public void ARowSharesSpareRoomAndShrinksTowardsMinimums(float width, float first, float second)
    {
        RectTransform[] cells = [Wanting(100, 10, min: 50), Wanting(200, 10, min: 50, flexible: 1)];
        Show(Node(new HorizontalLayoutGroup { Spacing = 10, Padding = 10 }).Sized(width, 100).WithChildren(cells));

        Assert.Equal([first, second], cells.Select(cell => cell.Rect.Width));
        Assert.Equal(20 + first, cells[1].OffsetMin.X);
    }

    [Fact]
    public void HeightsFollowFromWidthsAndEveryChangeIsPickedUp()
    {
        var label = Node(new Label { Text = "word", FontSize = 20 });
        var footer = Wanting(10, 30);
        var column = Node(
                new VerticalLayoutGroup { StretchChildren = true },
                new ContentSizeFitter { VerticalFit = FitMode.PreferredSize }
            )
            .Sized(200, 0);
        Show(column.WithChildren(Node(new HorizontalLayoutGroup()).WithChildren(label), footer));
        // What remains without the footer is the height of one line of text, measured here so that
        // the test needs no font metrics.
        var line = column.RectTransform.Rect.Height - 30;

        label.Text = string.Join(' ', Enumerable.Repeat("word", 5));
        footer.SetActive(false);
        engine.Step();

        Assert.Equal(2, label.TextLayout.LineCount);
        Assert.Equal(2 * line, column.RectTransform.Rect.Height, tolerance: 1);
    }

    [Fact]
    public void AGridWrapsToItsWidth()
    {
        var cells = Enumerable.Range(0, 5).Select(_ => Wanting(0, 0)).ToArray();
        var grid = Node(
            new GridLayoutGroup
            {
                CellSize = new(100, 50),
                Spacing = new(10),
                ChildAlignment = Anchor.Top,
            },
            new ContentSizeFitter { VerticalFit = FitMode.PreferredSize }
        );
        // Three columns take 320 of the 340, and a fourth would not fit. The block is centred as a
        // whole, 10 from the left, so the fifth cell keeps to the second column at 10 + 110 = 120.
        Show(grid.Sized(340, 0).WithChildren(cells));

        Assert.Equal(110, grid.RectTransform.Rect.Height);
        Assert.Equal(new Vector2(120, -110), cells[4].OffsetMin);
    }

    [Fact]
    public void AScaledCanvasCoversItsCamerasView()
    {
        var camera = engine.Add(new Camera());
        camera.Transform.SetPositionAndRotation(new Vector3(3, 20, 1), Quaternion.Euler(70, 10, 0));
        var canvas = engine.Add(
            Node(new Canvas { Mode = RenderMode.Camera, WorldCamera = camera }, new CanvasScaler())
        );
        // The 480 pixels of height become 1920 units, four to a pixel, so the width must come to
        // 4000.
        engine.Platform.Size = new Vector2Int(1000, 480);
        engine.Step();

        Assert.Equal(new Vector2(4000, 1920), canvas.RectTransform.Rect.Size);
        Assert.InRange(Vector2.Distance(new Vector2(1000, 480), canvas.RectTransform.ScreenRect().Max), 0, 0.1);
    }

    [Fact]
    public void AnIdleFrameAllocatesNothing()
    {
        var rows = Enumerable
            .Range(0, 50)
            .Select(i =>
                Node(new Button(), new Image(), new StackLayoutGroup())
                    .WithChildren(Node(new Label { Text = $"Row {i}" }))
            );
        var content = Node(new VerticalLayoutGroup(), new ContentSizeFitter { VerticalFit = FitMode.PreferredSize })
            .WithChildren(rows);
        Show(
            Node(new ScrollView { Content = content.RectTransform }, new RectMask())
                .Sized(400, 400)
                .WithChildren(content)
        );
        engine.Hover("Row 25");
        // Lets the one-time work of building and hovering finish, so that only steady frames are
        // measured.
        engine.Step(60);

        var before = GC.GetAllocatedBytesForCurrentThread();
        engine.Step(20);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    void Show(ISceneNode node)
    {
        engine.Add(Overlay(node));
        engine.Step();
    }
}
