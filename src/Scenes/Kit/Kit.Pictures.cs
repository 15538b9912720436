namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    /// <summary>A line icon in the colour of text, or an emblem in its own.</summary>
    public static Image Icon(Sprite? sprite, float size = Sizes.Icon) =>
        Picture(sprite).Size(size).Tint(Icons.Contains(sprite) ? Palette.Text : Colour.White).Named(nameof(Icon));

    /// <summary>A sprite that keeps its proportions, and shows nothing until it has one.</summary>
    public static Image Picture(Sprite? sprite = null) =>
        Part(
            new Image
            {
                Sprite = sprite,
                PreserveAspect = true,
                RaycastTarget = false,
            }
        );

    /// <summary>A sprite at the size at which it was painted.</summary>
    public static Image Drawn(Sprite sprite) => Picture(sprite).Size(sprite.Size.X, sprite.Size.Y);

    /// <summary>A texture stretched over its rect.</summary>
    public static RawImage Photo(Texture? texture = null) =>
        Part(new RawImage { Texture = texture, RaycastTarget = false });

    /// <summary>Makes a picture or photo cover this rect without distortion, and cuts off the rest.</summary>
    public static SceneObject Cover(ISceneNode picture, float widthOverHeight = 1) =>
        Clip(picture.With(new AspectRatioFitter { Mode = AspectMode.EnvelopeParent, AspectRatio = widthOverHeight }));

    /// <summary>A place's wide picture, from its landmark at the left as far as there is room.</summary>
    public static SceneObject Waterfront(ISceneNode picture)
    {
        var view = Box(picture);
        view.RectTransform.Pivot = new(0, 0.5f);
        return Cover(view, widthOverHeight: 22 / 9f);
    }

    /// <summary>One of the <see cref="Shapes"/> in a colour, stretched over its rect; with no shape, plain colour.</summary>
    public static Image Shape(Sprite? shape, Colour colour) =>
        Part(
            new Image
            {
                Sprite = shape,
                Colour = colour,
                RaycastTarget = false,
            }
        );

    /// <summary>One of the <see cref="Surfaces"/> on its own, to go behind or over other parts.</summary>
    public static Image Surface(Sprite surface) => Part(Face(surface)).Also(image => image.RaycastTarget = false);

    /// <summary>A soft light, to go behind something.</summary>
    public static Image Glow(Colour colour, float size) => Shape(Shapes.Glow, colour).Size(size).At(Anchor.Centre);

    /// <summary>Slowly turning rays, to go behind a reward.</summary>
    public static Image Sunburst(Colour colour, float size) =>
        Shape(Shapes.Rays, colour).Size(size).At(Anchor.Centre).Spins(40);

    /// <summary>
    /// Large lights behind a reward. They are round where the window has room for them; in a tall one they end before its sides.
    /// </summary>
    public static SceneObject Glory(params IEnumerable<ISceneNode?> lights) =>
        Box(lights)
            .ByRoom(
                (glory, room) =>
                {
                    var width = MathF.Min(0.6f * (1 + 2 * room / Sizes.ScreenWidth), 1.5f);
                    glory.Transform.LocalScale = new(width, MathF.Max(1, width), 1);
                }
            );

    /// <summary>Parts that reach from one side of the window to the other, out of a <see cref="Portrait"/>, in which they must be.</summary>
    public static SceneObject AcrossWindow(params IEnumerable<ISceneNode?> parts) =>
        Box(parts).ByRoom((box, room) => box.Fill(new Padding(-room, 0)));

    /// <summary>A glowing edge over its parent, for a view model to switch on.</summary>
    public static Image Highlight(Colour? colour = null) =>
        Surface(Surfaces.GlowingEdge).Tint(colour ?? Palette.BrassLight).Fill().Named(nameof(Highlight));

    public static Image Divider() => Rule(Shapes.Band).Tint(Palette.Brass.WithAlpha(0.35f));

    /// <summary>A rule with a diamond in the middle, for under a title.</summary>
    public static SceneObject Ornament(float width = 420) =>
        Row(Rule(Shapes.FadeLeft).Grow(), Shape(Shapes.Diamond, Palette.Brass).Size(18), Rule(Shapes.FadeRight).Grow())
            .Spaced(Space.Small)
            .Width(width)
            .Named(nameof(Ornament));

    /// <summary>An icon or a figure on a dark disc with a coloured rim.</summary>
    public static SceneObject Medallion(ISceneNode content, float size = 144, Colour? rim = null) =>
        Stack(
                Shape(Shapes.Circle, Palette.Ground),
                Shape(Shapes.Glow, (rim ?? Palette.Brass).WithAlpha(0.3f)),
                Shape(Shapes.Ring, rim ?? Palette.Brass),
                content
            )
            .Size(size)
            .Named(nameof(Medallion));

    /// <summary>A padded column on a panel.</summary>
    public static SceneObject Panel(params IEnumerable<ISceneNode?> children) =>
        Column(children).Pad(Space.Large).On(Surfaces.Panel).Named(nameof(Panel));

    /// <summary>A padded row on a raised surface: an entry of a list.</summary>
    public static SceneObject ListRow(params IEnumerable<ISceneNode?> children) =>
        Row(children).Pad(Space.Large, Space.Medium).MinHeight(Sizes.Button).On(Surfaces.Raised).Named(nameof(ListRow));

    /// <summary>A padded column in a hollow.</summary>
    public static SceneObject Well(params IEnumerable<ISceneNode?> children) =>
        Column(children).Pad(Space.Medium).On(Surfaces.Well).Named(nameof(Well));

    /// <summary>Puts the part on one of the <see cref="Surfaces"/>, in place of any it had. The surface takes the pointer.</summary>
    public static T On<T>(this T node, Sprite surface)
        where T : ISceneNode =>
        node.GetComponent<Image>() is { } face ? node.Also(_ => face.Sprite = surface) : node.With(Face(surface));

    /// <summary>Puts the part on one of the <see cref="Shapes"/> in a colour. The shape lets the pointer through.</summary>
    public static T On<T>(this T node, Sprite? shape, Colour colour)
        where T : ISceneNode =>
        node.With(
            new Image
            {
                Sprite = shape,
                Colour = colour,
                RaycastTarget = false,
            }
        );

    static Image Face(Sprite surface) => new() { Sprite = surface, Outset = Surfaces.Outset };

    static Image Rule(Sprite fade) => Shape(fade, Palette.Brass.WithAlpha(0.7f)).Height(3);
}
