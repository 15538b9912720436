namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    const float BarHeight = 36;

    /// <summary>The hollow of a progress bar, around one or more fills and perhaps a caption.</summary>
    public static SceneObject Bar(params IEnumerable<ISceneNode?> content) =>
        Track(Box(content).Fill(4))
            .With(new LayoutElement { PreferredWidth = 240, FlexibleWidth = 1 })
            .Height(BarHeight)
            .Named(nameof(Bar));

    /// <summary>A fill for a <see cref="Bar"/>, driven by its fill amount or by its anchors.</summary>
    public static Image BarFill(Colour? colour = null) =>
        Shape(Shapes.GlossyPill, colour ?? Palette.Brass).Named(nameof(BarFill));

    /// <summary>A bar that is driven by a scrollbar's size.</summary>
    public static Scrollbar ProgressBar(Colour? colour = null, params IEnumerable<ISceneNode?> over)
    {
        var fill = BarFill(colour);
        return Bar([fill, .. over])
            .As(
                new Scrollbar
                {
                    handle = fill.RectTransform,
                    Size = 0,
                    Interactable = false,
                }
            );
    }

    /// <summary>The caption over a bar.</summary>
    public static Label BarText(Words words = default) =>
        Figure(words, TypeSize.Caption)
            .Also(label => label.Style = Lettering.OverBar)
            .Fill(new Padding(0, -Space.Small));

    /// <summary>A ring that fills clockwise by its fill amount, over a dark one.</summary>
    public static Image ProgressRing(Colour? colour = null) =>
        Box()
            .On(Shapes.ThickRing, Palette.Deep)
            .As(
                new Image
                {
                    Sprite = Shapes.ThickRing,
                    Colour = colour ?? Palette.Brass,
                    FillMethod = FillMethod.Clockwise,
                    RaycastTarget = false,
                }
            );

    public static SceneObject Spinner(float size = 132, Colour? colour = null) =>
        Box(Shape(Shapes.Comet, colour ?? Palette.BrassLight).Spins(1)).Size(size).Named(nameof(Spinner));

    /// <summary>A red count on the top right corner of its parent.</summary>
    public static SceneObject Badge(ISceneNode count) =>
        Stack(count)
            .Pad(Space.Small, 0)
            .MinWidth(48)
            .Height(48)
            .On(Shapes.GlossyPill, Palette.Blood.Lighter(0.08f))
            .At(Anchor.TopRight, -Space.Small, -Space.Small)
            .Named(nameof(Badge));

    public static Label BadgeText(Words words = default) => Figure(words, TypeSize.Caption).Tint(Colour.White);

    /// <summary>A red dot on the top right corner of its parent.</summary>
    public static Image Dot() => Shape(Shapes.Dot, Palette.Blood.Lighter(0.08f)).Size(36).At(Anchor.TopRight, -9, -9);

    /// <summary>A small coloured tag.</summary>
    public static SceneObject Chip(Words words, Colour? colour = null, Sprite? icon = null) =>
        Chip(colour ?? Palette.Brass, icon is null ? null : Icon(icon, 34), ChipText(words));

    public static SceneObject Chip(Colour colour, params IEnumerable<ISceneNode?> content)
    {
        var chip = Row(content)
            .Spaced(Space.Small)
            .Align(Anchor.Centre)
            .Pad(Space.Medium, 0)
            .Height(54)
            .Hug()
            .Named(nameof(Chip));
        Array.ForEach(Lettered(chip), graphic => graphic.Colour = colour.Lighter(0.55f));
        return chip.On(Shapes.Pill, colour.Darker(0.72f)).On(Shapes.PillOutline, colour.WithAlpha(0.8f));
    }

    public static Label ChipText(Words words = default) => Figure(words, 30);

    /// <summary>An emblem and a figure side by side: a price, a balance, a reward.</summary>
    public static SceneObject Amount(Sprite emblem, ISceneNode figure) => Amount(Icon(emblem, 54), figure);

    public static SceneObject Amount(ISceneNode icon, ISceneNode figure) =>
        Row(icon, figure).Spaced(Space.Small).Align(Anchor.Centre).Hug().Named(nameof(Amount));

    /// <summary>Says why a list is empty. It takes all the room it is given.</summary>
    public static SceneObject EmptyState(Sprite icon, Words title, Words explanation = default) =>
        Column(
                Medallion(Icon(icon, 96).Tint(Palette.Muted), 192, Palette.Slate),
                Figure(title).Wrapping(),
                explanation.IsEmpty ? null : Paragraph(explanation).Tint(Palette.Muted)
            )
            .Align(Anchor.Centre)
            .Pad(Space.Huge, Space.Large)
            .Grow()
            .Named(nameof(EmptyState));

    static SceneObject Track(ISceneNode content) =>
        Box(Shape(Shapes.Pill, Palette.Deep).Fill(2), content).On(Shapes.Pill, Palette.Slate);
}
