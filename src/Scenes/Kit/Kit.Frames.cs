using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    /// <summary>Far enough beyond any rect to reach the edges of the widest window.</summary>
    const float Everywhere = 6000;
    const float DialogWidth = 924;
    const int MostColumns = 3;

    static readonly TranslucentImageDeviceScaling Frosting = new()
    {
        qualityEntries =
        [
            new("High", new BlurConfig { Strength = 24 }, MaxUpdateRate: 0, Downsample: 2),
            new("Medium", new BlurConfig { Strength = 24 }, MaxUpdateRate: 0, Downsample: 3),
            new("Low", new BlurConfig { Strength = 0 }, MaxUpdateRate: 0),
        ],
    };

    /// <summary>A canvas that covers the window on one of the <see cref="Layers"/>. Nested in another, it covers its parent.</summary>
    public static Canvas Layer(string layer, params IEnumerable<ISceneNode?> children) =>
        Part(
                new Canvas
                {
                    Mode = RenderMode.Camera,
                    OverrideSorting = true,
                    SortingLayer = layer,
                },
                children
            )
            .Fill()
            .With(new CanvasScaler(), new GraphicRaycaster(), new CanvasCamera())
            .Named(layer);

    /// <summary>Has a root canvas drawn by the camera of a camera layer, or by the first of the others that has one.</summary>
    public static T OnCamera<T>(this T canvas, CameraLayers layer, params CameraLayers[] otherwise)
        where T : ISceneNode =>
        canvas.Also(self =>
            (self.As<CanvasCamera>().layer, self.As<CanvasCamera>().backupLayers) = (layer, [.. otherwise])
        );

    /// <summary>Has a root canvas drawn after every camera. It can then hold only flat graphics.</summary>
    public static T OverEverything<T>(this T canvas)
        where T : ISceneNode
    {
        canvas.GetComponent<CanvasCamera>()?.Remove();
        return canvas.Also(self => self.As<Canvas>().Mode = RenderMode.Overlay);
    }

    /// <summary>A canvas among 3D objects, so many canvas units in size and so many world units wide.</summary>
    public static Canvas WorldCanvas(
        float width,
        float height,
        float worldWidth,
        params IEnumerable<ISceneNode?> children
    ) =>
        Part(new Canvas { Mode = RenderMode.World }, children)
            .Size(width, height)
            .Scaled(worldWidth / width)
            .With(new GraphicRaycaster());

    /// <summary>The portrait column of the screen, which stays centred in a wide window. Its children place themselves.</summary>
    public static SceneObject Portrait(params IEnumerable<ISceneNode?> children) =>
        Box(children).Span(0.5f, 0, 0.5f, 1, new Padding(-Sizes.ScreenWidth / 2, 0)).Named(nameof(Portrait));

    /// <summary>The night sky and skyline, across the whole window. It blocks the pointer.</summary>
    public static RawImage Backdrop() => Panorama(Skyline.Texture).Solid().Named(nameof(Backdrop));

    /// <summary>
    /// A picture as high as its parent, that begins at the left of the portrait column and goes on, mirrored, to the window's
    /// edges.
    /// </summary>
    public static RawImage Panorama(Texture picture) =>
        Photo(picture)
            .Also(photo =>
                photo.Uv = new Rect(
                    (Sizes.ScreenWidth / 2 - Everywhere) / picture.Width,
                    0.001f,
                    2 * Everywhere / picture.Width,
                    0.998f
                )
            )
            .Span(0.5f, 0, 0.5f, 1, new Padding(-Everywhere, 0));

    /// <summary>Darkens and blocks the whole window.</summary>
    public static Image Scrim() =>
        Part(
                new Image
                {
                    Colour = Palette.Scrim,
                    Outset = Everywhere,
                    RaycastPadding = Everywhere,
                }
            )
            .Fill()
            .Named(nameof(Scrim));

    /// <summary>
    /// A <see cref="Scrim"/> on a blurred still of what was behind it when it appeared, for whatever all else waits for. At the
    /// lowest quality it is plain.
    /// </summary>
    public static Image Frost(Colour? plain = null)
    {
        var source = new BlurSource();
        var optimiser = new TranslucentImageSourceOptimiser { translucentImageDeviceScaling = Frosting };
        return Part(
                new TranslucentImage
                {
                    Source = source,
                    PlainColour = plain ?? Palette.Scrim,
                    Colour = Palette.Frost,
                    Outset = Everywhere,
                    RaycastPadding = Everywhere,
                }
            )
            .Fill()
            .With(source, optimiser, new TranslucentImageOptimiser { translucentImageSourceOptimiser = optimiser })
            .Named(nameof(Frost));
    }

    /// <summary>Has a click on a ground, and so beside what lies on it, close that.</summary>
    public static Button Dismissing(this Image ground, Action close) =>
        ground.As(new Button()).Also(button => button.Clicked.Subscribe(_ => close()));

    /// <summary>A whole screen, over the backdrop: a column within the margins, as wide as all the columns that the window has room for.</summary>
    public static Canvas WidePage(params IEnumerable<ISceneNode?> rows) =>
        Layer(Layers.Screen, Backdrop(), WidePageColumn(rows));

    /// <summary>A column within the margins of a tall window, for screens with a background of their own.</summary>
    public static SceneObject PageColumn(params IEnumerable<ISceneNode?> rows) =>
        Portrait(Column(rows).Pad(Space.Margin, Space.Large, Space.Margin, Space.Margin)).Slides(0, -Space.Large);

    /// <summary>The column of a <see cref="WidePage"/>.</summary>
    public static SceneObject WidePageColumn(params IEnumerable<ISceneNode?> rows) =>
        PageColumn(rows)
            .ByColumns(
                (page, columns) => page.RectTransform.SetSize(Axis.Horizontal, WidthOf(columns) + 2 * Space.Margin)
            );

    /// <summary>The width of so many columns of a page beside each other.</summary>
    public static float WidthOf(int columns) => columns * (Sizes.ContentWidth + Space.Medium) - Space.Medium;

    internal static int ColumnsWithin(float width) =>
        Enumerable.Range(1, MostColumns).Last(columns => columns == 1 || WidthOf(columns) + 2 * Space.Large <= width);

    /// <summary>The top of a page or a dialog: a centred title, with a way back on its left and anything else on its right.</summary>
    public static SceneObject Header(Words title, ISceneNode? left = null, ISceneNode? right = null) =>
        Header(Title(title), left, right);

    public static SceneObject Header(ISceneNode title, ISceneNode? left = null, ISceneNode? right = null)
    {
        var sides = left is null && right is null ? 0 : Sizes.Touch + Space.Medium;
        return Stack(
                Column(title, Ornament(300)).Spaced(0).Align(Anchor.Centre),
                left?.At(Anchor.Left),
                right?.At(Anchor.Right)
            )
            .Pad(sides, 0)
            .MinHeight(Sizes.Button)
            .Named(nameof(Header));
    }

    /// <summary>The header of a page. In a wide window its sides stand at the ends of the page, always at the same height.</summary>
    public static SceneObject PageHeader(ISceneNode title, ISceneNode back, ISceneNode? right = null) =>
        Header(title, back, right)
            .ByColumns(
                (header, columns) =>
                {
                    header.Width(WidthOf(columns));
                    back.At(columns > 1 ? Anchor.TopLeft : Anchor.Left);
                    right?.At(columns > 1 ? Anchor.TopRight : Anchor.Right);
                }
            );

    /// <summary>The actions at the bottom of a page, side by side.</summary>
    public static SceneObject Footer(params IEnumerable<ISceneNode?> actions) =>
        Row(actions).Align(Anchor.Centre).Pad(0, Space.Small, 0, 0).Named(nameof(Footer));

    /// <summary>The buttons at the bottom of a dialog, all of one width.</summary>
    public static SceneObject Answers(params IEnumerable<ISceneNode> buttons) =>
        Row(buttons.Select(button => button.Width(0).Grow()));

    /// <summary>A framed column in the middle of a blurred screen.</summary>
    public static Canvas Dialog(Words title, params IEnumerable<ISceneNode?> rows) => Dialog(Header(title), rows);

    public static Canvas Dialog(ISceneNode header, params IEnumerable<ISceneNode?> rows) =>
        Modal(Frost(), DialogPanel([header, .. rows]));

    /// <summary>The frame of a <see cref="Dialog(Words, IEnumerable{ISceneNode})"/> alone, as tall as its rows.</summary>
    public static SceneObject DialogPanel(params IEnumerable<ISceneNode?> rows) =>
        Column(rows)
            .Spaced(Space.Large)
            .Pad(Space.Margin, Space.Large, Space.Margin, Space.Margin)
            .On(Surfaces.Frame)
            .Width(DialogWidth)
            .At(Anchor.Centre)
            .Named(nameof(DialogPanel));

    /// <summary>A ground and a panel on the dialog layer. The panel pops up as the ground fades in.</summary>
    public static Canvas Modal(ISceneNode ground, ISceneNode panel) =>
        Layer(Layers.Dialog, ground, panel)
            .ComesAndGoes(
                [Transitions.FadeIn, Animate.Scale.Of(panel).From(0.88f).To(1, Pace.Normal, Ease.OutBack)],
                [Transitions.FadeOut]
            )
            .Sounding(Sounds.PopupOpen, Sounds.PopupClose);

    /// <summary>A framed column that rises from the bottom of a darkened screen, and in a wide window to its middle.</summary>
    public static Canvas Drawer(ISceneNode scrim, params IEnumerable<ISceneNode?> rows)
    {
        var panel = Column(rows).On(Surfaces.Frame).Width(Sizes.ScreenWidth);
        var stage = DrawerStage(panel);
        var away = new Vector2(0, -Sizes.ScreenHeight / 4);
        return Layer(Layers.Drawer, scrim, stage)
            .ComesAndGoes(
                [Transitions.FadeIn, Transitions.SlideIn(panel, away)],
                [Transitions.FadeOut, Transitions.SlideOut(panel, away)]
            )
            .Sounding(Sounds.MenuOpen, Sounds.MenuClose);
    }

    /// <summary>Where the panel of a drawer rests at an anchored position of zero.</summary>
    internal static SceneObject DrawerStage(SceneObject panel) =>
        Box(panel.At(Anchor.Bottom))
            .ByRoom(
                (stage, room) =>
                {
                    // In a tall window, the lower edge hangs below the screen, so that only the top corners are round.
                    var (isWide, rect) = (room > 0, panel.RectTransform);
                    var hanging = isWide ? 0 : Space.Margin;
                    stage.Fill(new Padding(0, 0, 0, -hanging));
                    panel.Pad(Space.Margin, Space.Large, Space.Margin, Space.Margin + hanging);
                    rect.AnchorMin = rect.AnchorMax = rect.Pivot = (isWide ? Anchor.Centre : Anchor.Bottom).ToPoint();
                }
            );

    /// <summary>Moves a canvas to another of the <see cref="Layers"/>, or to another place within one.</summary>
    public static Canvas OnLayer(this Canvas canvas, string layer, int order = 0) =>
        canvas.Also(self => (self.SortingLayer, self.SortingOrder) = (layer, order));
}
