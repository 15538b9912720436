using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    const float ButtonWidth = 480;
    const float SmallButtonHeight = 84;
    const float SmallButtonScale = 0.7f;

    /// <summary>The one main action of a screen, in brass. Like the two below, it shares the width of its row or column.</summary>
    public static Button PrimaryButton(Words words, Sprite? icon = null) => PrimaryButton(Captioned(words, icon));

    public static Button PrimaryButton(params IEnumerable<ISceneNode?> content) =>
        WideButton(Surfaces.Primary, content).Also(InkForBrass).Sounding(Sounds.Confirm);

    public static Button SecondaryButton(Words words, Sprite? icon = null) => SecondaryButton(Captioned(words, icon));

    public static Button SecondaryButton(params IEnumerable<ISceneNode?> content) =>
        WideButton(Surfaces.Secondary, content);

    /// <summary>For what cannot be undone.</summary>
    public static Button DangerButton(Words words, Sprite? icon = null) => DangerButton(Captioned(words, icon));

    public static Button DangerButton(params IEnumerable<ISceneNode?> content) => WideButton(Surfaces.Danger, content);

    /// <summary>The caption of a button whose content is given as parts.</summary>
    public static Label ButtonText(Words words = default) =>
        Figure(words).Also(label => label.CharacterSpacing = 0.02f);

    /// <summary>A price on a button: readable whatever fills that, and also in the colour of a warning.</summary>
    public static Label PriceText(Words words = default) => ButtonText(words).Outlined();

    /// <summary>Makes a button low and only as wide as its content, for use in a row of a list. It still takes a full-sized touch.</summary>
    public static T Small<T>(this T button)
        where T : Component
    {
        var element = button.As<LayoutElement>();
        (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (-1, -1, -1);
        button
            .GetComponentsInChildren<Label>(includeInactive: true)
            .ForEach(label => label.FontSize = MathF.Min(label.FontSize, TypeSize.Body));
        foreach (
            var face in button
                .GetComponentsInChildren<Image>(includeInactive: true)
                .Where(image =>
                    image.Sprite is { HasBorder: true }
                    && (image.Transform == button.Transform || image.Transform.Parent == button.Transform)
                )
        )
            (face.BorderScale, face.Outset) = (SmallButtonScale, face.Outset.Left * SmallButtonScale);
        return button.Pad(Space.Large, 0, Space.Large, Space.Tiny).Height(SmallButtonHeight).Hug().Also(WidenTouch);
    }

    /// <summary>A square button, named after its icon.</summary>
    public static Button IconButton(Sprite icon, Sprite? surface = null)
    {
        var button = Key(Stack(Icon(icon)).Pad(0, 0, 0, Space.Tiny), surface ?? Surfaces.Secondary)
            .Size(Sizes.Touch)
            .Named(Icons.NameOf(icon));
        return surface == Surfaces.Primary ? button.Also(InkForBrass) : button;
    }

    public static Button BackButton() => IconButton(Icons.Back).Named("Back").Sounding(Sounds.Back).LeadsBack();

    public static Button CloseButton() => BareButton(Icons.Close).LeadsBack();

    public static Button CancelButton() => SecondaryButton(Strings.DialogCancel).LeadsBack();

    /// <summary>Has its place in the corner of whatever plays by itself.</summary>
    public static Button SkipButton() =>
        SecondaryButton(Strings.Skip, Icons.Skip).Small().At(Anchor.TopRight, Space.Margin, Space.Margin);

    /// <summary>Has the back key press the button for as long as it shows.</summary>
    public static Button LeadsBack(this Button button) => button.With(new WayBack());

    /// <summary>Marks a button whose click cannot be taken back, as it spends or ends something.</summary>
    public static Button Final(this Button button) => button.With(new FinalPress());

    /// <summary>Opens a small panel, which closes when the player touches anything else or presses the back key.</summary>
    public static TooltipOpener OpenerOf(ISceneNode panel)
    {
        var opener = new TooltipOpener
        {
            autoDeactivate = true,
            doTweenSetActive = panel.GetComponent<DoTweenSetActive>(),
        };
        panel.With(new WayBack { close = () => opener.Close().Forget() });
        return opener;
    }

    /// <summary>An icon without a face, for corners of panels and rows. It takes a larger touch than it shows under the pointer.</summary>
    public static Button BareButton(Sprite icon) =>
        Faceless(new Button(), Icon(icon, 54).Tint(Palette.Muted.Lighter(0.3f)), veilInset: 18)
            .Size(Sizes.Touch)
            .With(Feedback())
            .Named(Icons.NameOf(icon));

    /// <summary>A quiet action, in brass lettering alone.</summary>
    public static Button LinkButton(Words words) => LinkButton(Figure(words, TypeSize.Body).Tint(Palette.BrassLight));

    public static Button LinkButton(ISceneNode content) =>
        Faceless(new Button(), content).Pad(Space.Large, 0).Height(Sizes.Touch).Hug();

    /// <summary>Makes any part a button that lights up under the pointer: a list row, a tile, a card.</summary>
    public static Button Clickable(this ISceneNode node, Sprite? shape = null) =>
        Lit(node.Solid().As(new Button()), shape);

    /// <summary>Makes a framed picture a button. Only its edge lights up under the pointer, so that the picture keeps its colours.</summary>
    public static Button ClickablePicture(this ISceneNode node) =>
        Lit(node.Solid().As(new Button()), edge: Highlight());

    /// <summary>An entry of a menu: an icon, a text and an arrow.</summary>
    public static Button MenuButton(Words words, Sprite? icon = null) => MenuButton(Heading(words), icon);

    public static Button MenuButton(ISceneNode text, Sprite? icon = null) =>
        ListRow(
                icon is null ? null : Icon(icon).Tint(Palette.Brass),
                text.Grow(),
                Icon(Icons.Forward, 42).Tint(Palette.Muted)
            )
            .Clickable();

    static ISceneNode?[] Captioned(Words words, Sprite? icon) =>
        [icon is null ? null : Icon(icon, 54), ButtonText(words)];

    static Button WideButton(Sprite surface, IEnumerable<ISceneNode?> content) => Key(ButtonRow(content), surface);

    static SceneObject ButtonRow(IEnumerable<ISceneNode?> content) =>
        Row(content)
            .Spaced(Space.Small + Space.Tiny)
            .Align(Anchor.Centre)
            .Pad(Space.Medium, 0, Space.Medium, Space.Tiny)
            .Named(nameof(Button))
            .With(
                new LayoutElement
                {
                    MinWidth = Sizes.Touch,
                    PreferredWidth = ButtonWidth,
                    FlexibleWidth = 1,
                }
            )
            .Height(Sizes.Button);

    static Button Key(SceneObject body, Sprite surface) => Pushable(body.On(surface).With(Feedback()));

    /// <summary>Makes a surface with lettering a button. Its light falls beneath the lettering, which would pale under it.</summary>
    static Button Pushable(ISceneNode face)
    {
        var (light, veil) = (Underlay(face, Sheet()), Sheet());
        var button = face.WithChildren(veil).Solid().As(new Button());
        return button.With(new ControlLook(button, veil, light));
    }

    static ButtonFeedback Feedback() =>
        new()
        {
            quickPressCurve = new(0.08f, Curves.Type.Quadratic, Curves.Direction.Out),
            releaseCurve = new(Pace.Quick, Curves.Type.Quadratic, Curves.Direction.Out),
        };

    /// <summary>Lays a veil over a control, which darkens when it is switched off. Under the pointer it lightens, or the edge shows.</summary>
    static T Lit<T>(T control, Sprite? shape = null, Image? edge = null)
        where T : Selectable
    {
        var veil = Sheet(shape);
        return control.WithChildren(veil, edge).With(new ControlLook(control, veil, veil, edge: edge));
    }

    static Image Sheet(Sprite? shape = null) => Shape(shape ?? Shapes.Rounded, Colour.Clear).Fill().Named("Veil");

    /// <summary>A control with no surface for a veil to darken fades its content instead.</summary>
    static T Faceless<T>(T control, ISceneNode content, float veilInset = 0)
        where T : Selectable
    {
        var veil = Sheet().Fill(veilInset);
        return Stack(veil, content)
            .Solid()
            .Named(typeof(T).Name)
            .With(new ControlLook(control, veil, veil, content.As<CanvasGroup>()))
            .As(control);
    }

    static void InkForBrass(ISceneNode button)
    {
        foreach (var graphic in Lettered(button))
        {
            graphic.Colour = Palette.Ink;
            (graphic as Label)?.Style = Lettering.OnBrass;
        }
    }

    /// <summary>The texts and line icons that have not been given a colour of their own.</summary>
    static Graphic[] Lettered(ISceneNode node) =>
        [
            .. node.GetComponentsInChildren<Graphic>(includeInactive: true)
                .Where(graphic => graphic.Colour == Palette.Text),
        ];

    static void WidenTouch(ISceneNode control) =>
        control.GetComponent<Graphic>()!.RaycastPadding = new Padding(0, (Sizes.Touch - SmallButtonHeight) / 2);
}
