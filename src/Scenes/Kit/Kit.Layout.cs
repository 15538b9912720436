namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    const float WheelStep = 150;
    const float ShadowRoom = 24;

    /// <summary>How much larger a <see cref="Spread"/> is set in a wide window.</summary>
    internal const float LargePrint = 1.4f;
    const float ShowpieceSize = 600;

    /// <summary>Left to right, centred in height. Give one child <see cref="Sizing.Grow"/> to take the room left.</summary>
    public static SceneObject Row(params IEnumerable<ISceneNode?> children) =>
        Node(nameof(Row), new HorizontalLayoutGroup { Spacing = Space.Medium, ChildAlignment = Anchor.Left })
            .WithChildren(children);

    /// <summary>Top to bottom. Children fill its width, or are centred if they have a width of their own.</summary>
    public static SceneObject Column(params IEnumerable<ISceneNode?> children) =>
        Node(
                nameof(Column),
                new VerticalLayoutGroup
                {
                    Spacing = Space.Medium,
                    ChildAlignment = Anchor.Top,
                    StretchChildren = true,
                }
            )
            .WithChildren(children);

    /// <summary>
    /// A column that puts its children beside each other in a wide window. Only those of a kind share a row, which the only one of
    /// a kind fills.
    /// </summary>
    public static SceneObject WideColumn(Func<ISceneNode, object?>? kindOf = null)
    {
        var column = new SideBySide(kindOf)
        {
            Spacing = Space.Medium,
            ChildAlignment = Anchor.Top,
            StretchChildren = true,
        };
        return Node(nameof(WideColumn), column)
            .With(new ReadingPlace())
            .ByColumns((_, columns) => column.Columns = columns);
    }

    /// <summary>A row or a column in a tall window, which is the other one in a wide window. Its children fill its breadth.</summary>
    public static SceneObject Turning(Axis tall, params IEnumerable<ISceneNode?> children)
    {
        var group = new TurningGroup { Spacing = Space.Medium, StretchChildren = true };
        return Node(nameof(Turning), group)
            .WithChildren(children)
            .ByColumns((_, columns) => group.Turn(columns > 1 ? 1 - tall : tall));
    }

    /// <summary>
    /// All of a page below its header: what it is about, and below that a list. In a wide window the first stands in the left
    /// column in <see cref="LargePrint"/>, and the list fills the rest. Lines of text can be enlarged there, by one scale where they
    /// are a column wide, and one for two. A <see cref="SpreadGrid"/> has large cells in place of that.
    /// </summary>
    public static SceneObject Spread(ISceneNode subject, ISceneNode list, float narrow = 1, float wide = 1)
    {
        var group = new SpreadGroup(subject.SceneObject.RectTransform, narrow, wide)
        {
            Spacing = Space.Medium,
            StretchChildren = true,
        };
        return Node(nameof(Spread), group)
            .WithChildren(subject, list.Grow())
            .Grow()
            .ByColumns(
                (_, columns) =>
                {
                    group.Columns = columns;
                    subject.Spaced(columns > 1 ? Space.Medium / LargePrint : Space.Medium);
                }
            );
    }

    /// <summary>
    /// The subject of a <see cref="Spread"/>, as a picture with its lines beside it. In a wide window they stand below it, and all
    /// is larger.
    /// </summary>
    public static SceneObject Showpiece(ISceneNode picture, float size, params IEnumerable<ISceneNode> lines)
    {
        // In rows of their own, lines are no higher than they need to be.
        var panel = Turning(Axis.Horizontal, [picture, .. lines.Select(line => Row(line).Align(Anchor.Centre))]);
        var texts = panel.GetComponentsInChildren<Label>().ConvertAll(text => (text, text.FontSize, text.Alignment));
        return panel
            .Align(Anchor.Centre)
            .On(Surfaces.Featured)
            .ByColumns(
                (_, columns) =>
                {
                    var isWide = columns > 1;
                    picture.Size(isWide ? ShowpieceSize : size);
                    foreach (var (text, fontSize, alignment) in texts)
                        text.FontSized(isWide ? fontSize * LargePrint : fontSize)
                            .AlignText(isWide ? TextAlignment.Centre : alignment);
                }
            );
    }

    /// <summary>
    /// The list of a <see cref="Spread"/>, in cells of one shape: so many in a row for each number of columns that the window has
    /// room for. In a wide window they fill the list. What is in view stays there through a resize.
    /// </summary>
    public static SceneObject SpreadGrid(float cellWidth, float cellHeight, params int[] countsInRow)
    {
        var grid = Grid(countsInRow[0], cellWidth, cellHeight);
        var group = grid.GetComponent<GridLayoutGroup>()!;
        return grid.With(new ReadingPlace())
            .ByColumns(
                (_, columns) =>
                {
                    var count = countsInRow[columns - 1];
                    var width = columns == 1 ? cellWidth : (WidthOf(columns - 1) + Space.Medium) / count - Space.Medium;
                    (group.ConstraintCount, group.CellSize) = (count, new(width, width * cellHeight / cellWidth));
                }
            );
    }

    /// <summary>Back to front, as large as its largest child. Children fill it, or are centred if they have a size.</summary>
    public static SceneObject Stack(params IEnumerable<ISceneNode?> children) =>
        Node(nameof(Stack), new StackLayoutGroup()).WithChildren(children);

    /// <summary>Cells of one size, row by row.</summary>
    public static SceneObject Grid(
        int columns,
        float cellWidth,
        float cellHeight,
        params IEnumerable<ISceneNode?> children
    )
    {
        var grid = new GridLayoutGroup
        {
            Constraint = GridConstraint.FixedColumnCount,
            ConstraintCount = columns,
            CellSize = new Vector2(cellWidth, cellHeight),
            Spacing = new Vector2(Space.Medium),
            ChildAlignment = Anchor.Top,
        };
        return Node(nameof(Grid), grid).WithChildren(children);
    }

    /// <summary>Takes up the spare room of a row or a column.</summary>
    public static SceneObject Spacer(float share = 1) => Node(nameof(Spacer), new GrowingElement(share));

    /// <summary>A fixed stretch of nothing.</summary>
    public static SceneObject Gap(float size) => Node(nameof(Gap)).Size(size);

    /// <summary>Scrolls a column or a grid up and down, in all the height it can get.</summary>
    public static ScrollView Scroll(ISceneNode content)
    {
        // The bar is thin, and the room beside it takes the pointer, too.
        var handle = Shape(Shapes.Pill, Palette.Brass.WithAlpha(0.45f)).Span(0.5f, 0, 0.5f, 1, new Padding(-4, 0));
        var bar = Part(
                new Scrollbar
                {
                    handle = handle.RectTransform,
                    Direction = TrackDirection.BottomToTop,
                    MinSize = 0.1f,
                },
                handle
            )
            .With(new HitArea())
            .Dock(Anchor.Right, 36, inset: -36);
        var view = Scrolling(content, Axis.Vertical).WithChildren(bar.Hidden());
        (view.VerticalScrollbar, view.VerticalScrollbarVisibility) = (bar, ScrollbarVisibility.AutoHide);
        view.GetOrAdd<LayoutElement>().FlexibleHeight = 1;
        return view;
    }

    /// <summary>Scrolls a row sideways. It needs a height.</summary>
    public static ScrollView ScrollSideways(ISceneNode content) => Scrolling(content, Axis.Horizontal);

    /// <summary>Sets up a scroll view of any kind. Content with a layout group is sized to fit; other content sizes itself.</summary>
    public static T Scrolling<T>(T view, ISceneNode content, Axis axis)
        where T : ScrollView
    {
        view.Viewport = Node("Viewport", new RectMask()).WithChildren(content).RectTransform;
        (view.Content, view.ScrollSensitivity) = (content.SceneObject.RectTransform, WheelStep);
        view.Overhang = (ShadowRoom, Space.Tiny);
        view.Turn(axis);
        return Part(view, view.Viewport).With(new HitArea(), new LayoutElement { FlexibleWidth = 1 });
    }

    /// <summary>Cuts its children to its rect.</summary>
    public static SceneObject Clip(params IEnumerable<ISceneNode?> children) =>
        Node(nameof(Clip), new RectMask()).WithChildren(children);

    /// <summary>Scales a part that was authored at one size to fit whatever room it is given.</summary>
    public static SceneObject ScaleToFit(float width, float height, ISceneNode content) =>
        Node(
                nameof(ScaleToFit),
                new ScalingFitter(content.Size(width, height).At(Anchor.Centre).SceneObject.RectTransform)
            )
            .WithChildren(content);

    static ScrollView Scrolling(ISceneNode content, Axis axis) => Scrolling(new ScrollView(), content, axis);
}
