using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    /// <summary>
    /// A button for views that hold a <see cref="ButtonVisual"/>: brass when active, slate by default, dim when inactive,
    /// with a fill that runs across it. The button itself is its <c>button</c>.
    /// </summary>
    public static ButtonVisual StateButton(Words words, Sprite? icon = null) => StateButton(Captioned(words, icon));

    public static ButtonVisual StateButton(params IEnumerable<ISceneNode?> content)
    {
        var button = Pushable(ButtonRow(content).On(Surfaces.Secondary));
        var visual = Visual(button);
        visual.button = button;
        return visual.With(new ButtonEventTriggers());
    }

    /// <summary>A toggle whose look is left to a <see cref="ButtonVisual"/> on the same object.</summary>
    public static Toggle StateToggle(Words words, Sprite? icon = null) => StateToggle(Captioned(words, icon));

    public static Toggle StateToggle(params IEnumerable<ISceneNode?> content) =>
        Lit(ButtonRow(content).Height(Sizes.Touch).On(Surfaces.Secondary).As(new Toggle()))
            .Also(toggle => Visual(toggle));

    /// <summary>A visual for a tile or a row that is one of a choice: a glowing edge shows while it is active.</summary>
    public static ButtonVisual Choosable(this ISceneNode tile)
    {
        var visual = new ButtonVisual
        {
            baseButtonMaterial = new Material(),
            canvasGroup = tile.As<CanvasGroup>(),
            tweenStateTimer = Pace.Quick,
        };
        var edge = Highlight();
        return tile.WithChildren(edge).With(new VisualFace(visual, new ActiveFace(edge, []), fill: null)).As(visual);
    }

    /// <summary>Makes a state button red instead of brass while it is active.</summary>
    public static ButtonVisual Dangerous(this ButtonVisual visual) =>
        visual.Also(self => self.GetComponent<VisualFace>()!.Become(Surfaces.Danger, Palette.Text));

    /// <summary>Takes the brass off a state button while nobody should be drawn to it.</summary>
    public static void Quieten(this ButtonVisual visual, bool isQuiet) =>
        visual
            .GetComponent<VisualFace>()!
            .Become(isQuiet ? Surfaces.Secondary : Surfaces.Primary, isQuiet ? Palette.Text : Palette.Ink);

    /// <summary>Makes a state button one of a row of tabs.</summary>
    public static ButtonVisual AsTab(this ButtonVisual visual) =>
        visual.On(Surfaces.Tab).Also(self => self.GetComponent<VisualFace>()!.Become(Surfaces.ChosenTab, Palette.Text));

    /// <summary>Gives a state button a glowing edge instead of a brass face while it is active, so that gold stands out on it.</summary>
    public static ButtonVisual Edged(this ButtonVisual visual) =>
        visual.Also(self =>
            self.GetComponent<VisualFace>()!.Become(Surfaces.GlowingEdge, Palette.Text, Palette.BrassLight)
        );

    /// <summary>The visual's material needs no shader: it only holds the numbers, and plain images show them.</summary>
    static ButtonVisual Visual(ISceneNode control)
    {
        var visual = new ButtonVisual
        {
            baseButtonMaterial = new Material(),
            canvasGroup = control.As<CanvasGroup>(),
            disabledTextColor = Colour.White.WithAlpha(0.8f),
            tweenStateTimer = Pace.Normal,
            releasePressTimer = Pace.Quick,
        };
        var fill = Underlay(control, Shape(Shapes.Rounded, Colour.Clear).Fill(new Padding(0, 0, 0, Space.Tiny)));
        return control.With(new VisualFace(visual, AddActiveFace(control), fill)).As(visual);
    }

    /// <summary>It takes the pointer, or a press on a greyed button, whose own image does not, would reach what lies behind.</summary>
    static ActiveFace AddActiveFace(ISceneNode control) =>
        new(Underlay(control, Surface(Surfaces.Primary).Fill().Solid()), Lettered(control));

    static Image Underlay(ISceneNode control, Image image)
    {
        control.WithChildren(image);
        image.Transform.SetAsFirstSibling();
        return image;
    }
}
