using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.UI;

/// <summary>Rich text in a rect. It asks a layout for the room that the text needs.</summary>
public class Label : Graphic, ILayoutElement
{
    readonly TextLayout layout = new();

    public Label() => RaycastTarget = false;

    [AllowNull]
    public string Text
    {
        get => layout.Text;
        set => Change(layout.Text, value ?? "", static (layout, text) => layout.Text = text);
    }
    public Font Font
    {
        get => layout.Font;
        set => Change(layout.Font, value, static (layout, font) => layout.Font = font);
    }
    public float FontSize
    {
        get => layout.Size;
        set => Change(layout.Size, value, static (layout, size) => layout.Size = size);
    }

    /// <summary>When above zero, text that does not fit shrinks as far as this size.</summary>
    public float MinFontSize
    {
        get => layout.MinSize;
        set => Change(layout.MinSize, value, static (layout, size) => layout.MinSize = size);
    }
    public bool Wrap
    {
        get => layout.Wrap;
        set => Change(layout.Wrap, value, static (layout, wrap) => layout.Wrap = wrap);
    }
    public bool RichText
    {
        get => layout.RichText;
        set => Change(layout.RichText, value, static (layout, rich) => layout.RichText = rich);
    }
    public float LineSpacing
    {
        get => layout.LineSpacing;
        set => Change(layout.LineSpacing, value, static (layout, spacing) => layout.LineSpacing = spacing);
    }
    public float CharacterSpacing
    {
        get => layout.CharacterSpacing;
        set => Change(layout.CharacterSpacing, value, static (layout, spacing) => layout.CharacterSpacing = spacing);
    }

    /// <summary>The outline and shadow.</summary>
    public FontStyle? Style
    {
        get => layout.Style;
        set => layout.Style = value;
    }
    public TextAlignment Alignment
    {
        get => layout.Alignment;
        set => layout.Alignment = value;
    }
    public TextOverflow Overflow
    {
        get => layout.Overflow;
        set => layout.Overflow = value;
    }

    /// <summary>Draws all of the text in the label's colour, whatever its colour tags say.</summary>
    public bool OverrideColours
    {
        get => layout.OverrideColours;
        set => layout.OverrideColours = value;
    }

    /// <summary>The text as laid out in the rect now, with its characters and links.</summary>
    public TextLayout TextLayout
    {
        get
        {
            layout.Rect = RectTransform.Rect;
            return layout;
        }
    }

    public virtual float PreferredWidth => MathF.Ceiling(layout.Measure().X);

    /// <summary>The height of the text at the rect's present width.</summary>
    public float PreferredHeight =>
        MathF.Ceiling(layout.Measure(Wrap ? RectTransform.Rect.Width : float.PositiveInfinity).Y);

    public int LayoutPriority => 0;

    public LayoutSize GetLayoutSize(Axis axis)
    {
        if (axis == Axis.Horizontal)
            return new LayoutSize(0, PreferredWidth, -1);

        var height = PreferredHeight;
        return new LayoutSize(MinFontSize > 0 ? height * MinFontSize / FontSize : height, height, -1);
    }

    /// <summary>The id of the link at a point of the screen, if there is one.</summary>
    public string? LinkAt(Vector2 screen) =>
        RectTransform.ScreenToLocal(screen, this.CanvasCamera(), out var local) ? TextLayout.LinkAt(local) : null;

    protected internal override void Draw(DrawContext context) => context.DrawText(TextLayout, Colour);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        layout.Release();
    }

    void Change<T>(T current, T value, Action<TextLayout, T> assign)
    {
        if (EqualityComparer<T>.Default.Equals(current, value))
            return;

        assign(layout, value);
        MarkDirty();
    }
}
