/*
 * Assembles the kit's input controls from plain images and labels. Each builder makes its visual
 * parts first and hands them to a control component through fields such as `handle`, `onMark` or
 * `list`, so the same object must go both into the layout and into the field. `Field` gives the
 * dropdown and the text field their common frame, and `Knob` serves both the switch and the
 * slider.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    const float KnobSize = 60;

    /// <summary>A sliding on and off switch.</summary>
    public static Toggle Switch()
    {
        var lit = Shape(Shapes.GlossyPill, Palette.Brass);
        var knob = Knob();
        // The last child lies on top. The inset of 36 leaves the knob's centre 132 - 72 = 60 units
        // of travel, from 36 to 96, so the 60 wide knob stops 6 short of either end.
        var track = Stack(
                Shape(Shapes.Pill, Palette.Deep),
                Shape(Shapes.PillOutline, Palette.Slate),
                lit,
                Box(knob).Fill(new Padding(36, 0))
            )
            .Size(132, 72);
        var toggle = Faceless(new Toggle(), track).Size(156, Sizes.Touch);
        // The toggle gets no `onMark`; this follower shows its state instead, with one amount for
        // both the brass fill and the knob's place.
        return toggle.With(
            new Follower(
                () => toggle.IsOn ? 1 : 0,
                amount =>
                {
                    lit.Alpha = amount;
                    knob.RectTransform.AnchorMin = knob.RectTransform.AnchorMax = new Vector2(amount, 0.5f);
                }
            )
        );
    }

    public static Toggle Checkbox(Words words)
    {
        var mark = Stack(
            Shape(Shapes.Rounded, Palette.Brass).Also(SmallCorners),
            Icon(Icons.Tick, 42).Tint(Palette.Ink)
        );
        var box = Stack(
                Shape(Shapes.Rounded, Palette.Deep).Also(SmallCorners),
                Shape(Shapes.RoundedOutline, Palette.Muted).Also(SmallCorners),
                mark
            )
            .Size(KnobSize);
        // The words may wrap, so the row has a minimum height and not a fixed one.
        return Faceless(new Toggle { onMark = mark }, Row(box, Body(words).Grow()))
            .Pad(Space.Small, 0)
            .MinHeight(Sizes.Touch);

        static void SmallCorners(Image image) => image.BorderScale = 0.6f;
    }

    public static Slider SliderBar()
    {
        var fill = Shape(Shapes.GlossyPill, Palette.Brass);
        var knob = Knob();
        // The negative padding carries the groove past both ends of the box that the knob is
        // placed in.
        var track = Box(Track(fill).Fill(new Padding(-Space.Small, 0)), knob).Height(Space.Medium);
        var slider = new Slider { fill = fill.RectTransform, handle = knob.RectTransform };
        return Faceless(slider, track)
            .Pad(Space.Large, 0)
            .With(new LayoutElement { PreferredWidth = ButtonWidth, FlexibleWidth = 1 })
            .Height(Sizes.Touch);
    }

    /// <summary>A dropdown.</summary>
    public static Dropdown Picker()
    {
        var picker = new Dropdown { itemTemplate = Template.From(PickerItem) };
        var items = Column().Spaced(0);
        picker.itemParent = items.Transform;
        // Stands before the sheet in the list's box, so the sheet is in front of it and only
        // presses beside the sheet land here.
        picker.blocker = Box()
            .Solid()
            .Also(box => box.As<HitArea>().RaycastPadding = Everywhere)
            .As<Button>()
            .LeadsBack();
        var sheet = Stack(Scroll(items))
            .Pad(Space.Large, Space.Small)
            .On(Surfaces.Panel)
            .Dock(Anchor.Top, thickness: 0);
        // Items are `Sizes.Touch` high with no spacing, so this limit equals five and a half of
        // them. Changing either height or spacing changes that count.
        picker.list = Box(picker.blocker, sheet.With(new DropdownSheet(items.RectTransform, Sizes.Touch * 5.5f)))
            .Fill()
            .Lifted(Layers.Tooltip)
            .Hidden();
        var face = Row(picker.caption = Body().OneLine().Grow(), Icon(Icons.Down, 42).Tint(Palette.Brass));
        return Lit(Field(face, Surfaces.Secondary).Named(nameof(Picker)).As(picker)).WithChildren(picker.list);
    }

    /// <summary>A field for one line of text, with a hint while it is empty.</summary>
    public static InputField TextInput(Words hint = default, Sprite? icon = null)
    {
        var field = new InputField
        {
            caretMark = Shape(null, Palette.BrassLight).Size(0),
            placeholder = Body(hint).OneLine().Tint(Palette.Faint),
        };
        // Only wrapping is turned off: `OneLine` would also shrink long input and end it in an
        // ellipsis. The caret is a child of the label, so it shares the label's coordinates, and
        // `Clip` below cuts off what runs past the field.
        field.textLabel = Body().Also(label => label.Wrap = false).WithChildren(field.caretMark);
        var focus = Shape(Shapes.RoundedOutline, Palette.Brass).Fill();
        var face = Row(
            icon is null ? null : Icon(icon, 48).Tint(Palette.Muted),
            Clip(field.placeholder, field.textLabel).Height(Sizes.Touch).Grow(),
            focus
        );
        return Lit(Field(face, Surfaces.Well).Named(nameof(TextInput)).As(field))
            .With(new Follower(() => field.IsFocused ? 1 : 0, amount => focus.Alpha = amount));
    }

    /// <summary>A row of a settings list: what it is called, and the control for it.</summary>
    public static SceneObject Setting(Words words, ISceneNode control) =>
        Row(Body(words).Grow(), control).MinHeight(Sizes.Touch).Named(nameof(Setting));

    static SceneObject Field(SceneObject row, Sprite surface) =>
        row.Pad(Space.Large, 0)
            .On(surface)
            .With(
                new LayoutElement
                {
                    MinWidth = 2 * Sizes.Touch,
                    PreferredWidth = ButtonWidth,
                    FlexibleWidth = 1,
                }
            )
            .Height(Sizes.Touch);

    /// <summary>
    /// The glow is 102 units wide against the knob's 60 and comes first, so it shows as a dark rim
    /// around it.
    /// </summary>
    static SceneObject Knob() =>
        Box(Glow(Colour.Black.WithAlpha(0.7f), KnobSize * 1.7f), Shape(Shapes.GlossyPill, Palette.Text)).Size(KnobSize);

    static Toggle PickerItem()
    {
        var mark = Icon(Icons.Tick, 42).Tint(Palette.Brass);
        return Faceless(new Toggle { onMark = mark }, Row(Body().OneLine().Grow(), mark))
            .Pad(Space.Small, 0)
            .Height(Sizes.Touch);
    }
}
