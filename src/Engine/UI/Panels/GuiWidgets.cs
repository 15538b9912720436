namespace Games.Quillmoor.Engine.UI;

/// <summary>Builds the plain widgets behind the developer panels. Each factory also names its kind of widget.</summary>
static class GuiWidgets
{
    const float FontSize = 8;
    const float ControlHeight = 16;
    const float Gap = 2;

    public static readonly Colour Ink = Colour.Hex("#F0F0F0");
    public static readonly Colour Accent = Colour.Hex("#7FB8FF");
    static readonly Colour Face = Colour.Hex("#3A4150");
    static readonly Colour Well = Colour.Hex("#1B1F27");

    public static readonly Func<GuiNode> Label = () => new(Text(TextAlignment.Left));
    public static readonly Func<GuiNode> Space = () => new(Node(new LayoutElement()));
    public static readonly Func<GuiNode> Row = () =>
        new(Node(new HorizontalLayoutGroup { Spacing = Gap, ChildAlignment = Anchor.Left }));
    public static readonly Func<GuiNode> Column = () => new(Node(Stacking(0)));
    public static readonly Func<GuiNode> Page = () => new(Stretched(Node(Stacking(2 * Gap))));
    public static readonly Func<GuiNode> Modal = () =>
        new(Stretched(Node(Stacking(2 * Gap), new Image { Colour = Colour.Black })));
    public static readonly Func<GuiNode> TextField = () => Field(InputContentType.Standard, lines: 1);
    public static readonly Func<GuiNode> PasswordField = () => Field(InputContentType.Password, lines: 1);
    public static readonly Func<GuiNode> TextArea = () => Field(InputContentType.Standard, lines: 3);

    public static readonly Func<GuiNode> Button = () =>
    {
        var button = Control(new Button(), Face, new StackLayoutGroup { Padding = Gap })
            .WithChildren(Text(TextAlignment.Centre));
        return new GuiNode(button).Listening(button.Clicked);
    };

    public static readonly Func<GuiNode> Toggle = () =>
    {
        var mark = Stretched(Node(new Image { Colour = Accent }), Gap);
        var box = Node(new Image { Colour = Face }, new LayoutElement { MinWidth = 11, MinHeight = 11 })
            .WithChildren(mark);
        var row = new HorizontalLayoutGroup
        {
            Padding = Gap,
            Spacing = 2 * Gap,
            ChildAlignment = Anchor.Left,
        };
        var toggle = Control(new Toggle { onMark = mark }, Well, row).WithChildren(box, Text(TextAlignment.Left));
        return new GuiNode(toggle).Listening(toggle.Changed);
    };

    public static readonly Func<GuiNode> Slider = () =>
    {
        var fill = Stretched(Node(new Image { Colour = Accent }));
        var slider = Control(new Slider { fill = fill.RectTransform }, Well).WithChildren(fill);
        return new GuiNode(slider).Listening(slider.Changed);
    };

    public static readonly Func<GuiNode> Scroll = () =>
    {
        var content = Stretched(
            Node(Stacking(0), new ContentSizeFitter { VerticalFit = FitMode.PreferredSize })
        ).RectTransform;
        content.AnchorMin = content.Pivot = new Vector2(0, 1);
        var view = new ScrollView
        {
            Content = content,
            Horizontal = false,
            MovementType = MovementType.Clamped,
            ScrollSensitivity = 2 * ControlHeight,
        };
        return new GuiNode(
            Node(view, new HitArea(), new RectMask(), new LayoutElement { FlexibleHeight = 1 }).WithChildren(content),
            content
        );
    };

    public static GuiNode Root() =>
        new(
            Node(
                new Image(),
                new CanvasScaler { ReferenceResolution = new Vector2(Gui.ShorterSide) },
                new Canvas { SortingLayer = SortingLayers.Names[^1], SortingOrder = int.MaxValue },
                new FrontRaycaster()
            )
        );

    static GuiNode Field(InputContentType type, int lines)
    {
        var label = Stretched(Text(lines > 1 ? TextAlignment.TopLeft : TextAlignment.Left));
        var caret = Node(new Image { Colour = Accent });
        label.WithChildren(caret).Wrap = lines > 1;
        var field = Control(
            new InputField
            {
                textLabel = label,
                caretMark = caret,
                ContentType = type,
                MultiLine = lines > 1,
            },
            Well
        );
        field
            .WithChildren(Stretched(Node(new RectMask()), Gap).WithChildren(label))
            .GetOrAdd<LayoutElement>()
            .MinHeight = lines * ControlHeight;
        return new GuiNode(field).Listening(field.Changed);
    }

    static T Control<T>(T control, Colour colour, params Component[] others)
        where T : Selectable
    {
        var (face, group) = (new Image(), new CanvasGroup());
        Node(
            control,
            [face, group, new LayoutElement { MinWidth = ControlHeight, MinHeight = ControlHeight }, .. others]
        );
        control
            .State.Subscribe(state =>
            {
                face.Colour = Colour.Lerp(
                    colour,
                    Accent,
                    state switch
                    {
                        ControlState.Pressed => 0.4f,
                        ControlState.Hovered => 0.15f,
                        _ => 0,
                    }
                );
                group.Alpha = state == ControlState.Disabled ? 0.4f : 1;
            })
            .AddTo(control);
        return control;
    }

    static Label Text(TextAlignment alignment) =>
        Node(
            new Label
            {
                FontSize = FontSize,
                Colour = Ink,
                Alignment = alignment,
                RichText = false,
            }
        );

    static VerticalLayoutGroup Stacking(float padding) =>
        new()
        {
            Spacing = Gap,
            Padding = padding,
            StretchChildren = true,
        };

    static T Node<T>(T main, params Component[] others)
        where T : Component
    {
        SceneObject.CreateRect(typeof(T).Name, [main, .. others]);
        return main;
    }

    static T Stretched<T>(T node, float margin = 0)
        where T : Component
    {
        node.RectTransform.Stretch(margin);
        return node;
    }

    /// <summary>The panels take the pointer before anything that their owner puts up to block the game.</summary>
    sealed class FrontRaycaster : GraphicRaycaster
    {
        public override int Priority => int.MaxValue;
    }
}
