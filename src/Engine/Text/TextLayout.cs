namespace Games.Quillmoor.Engine.Text;

/// <summary>A text set in a rectangle. Shaping, line breaking and drawing are each redone only when their inputs change.</summary>
public sealed partial class TextLayout
{
    Work stale = Work.Shaping;

    /// <summary>The steps from a text to its picture; redoing one redoes those listed before it.</summary>
    enum Work
    {
        None,
        Painting,
        Placing,
        Shaping,
    }

    public string Text
    {
        get;
        set => Set(ref field, value ?? "", Work.Shaping);
    } = "";
    public Font Font
    {
        get;
        set => Set(ref field, value, Work.Shaping);
    } = Font.Regular;

    /// <summary>Whether tags are read rather than shown.</summary>
    public bool RichText
    {
        get;
        set => Set(ref field, value, Work.Shaping);
    } = true;

    /// <summary>The height of an em, in local units.</summary>
    public float Size
    {
        get;
        set => Set(ref field, value, Work.Placing);
    } = 36;

    /// <summary>Above zero, the text shrinks as far as this to fit its rectangle.</summary>
    public float MinSize
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }

    public TextAlignment Alignment
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }
    public bool Wrap
    {
        get;
        set => Set(ref field, value, Work.Placing);
    } = true;
    public TextOverflow Overflow
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }

    /// <summary>Extra room between lines, in ems.</summary>
    public float LineSpacing
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }

    /// <summary>Extra room between characters, in ems.</summary>
    public float CharacterSpacing
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }

    /// <summary>The area to set the text in, in local units with y up.</summary>
    public Rect Rect
    {
        get;
        set => Set(ref field, value, Work.Placing);
    }

    public FontStyle? Style
    {
        get;
        set => Set(ref field, value, Work.Painting);
    }

    /// <summary>Whether colour tags are ignored.</summary>
    public bool OverrideColours
    {
        get;
        set => Set(ref field, value, Work.Painting);
    }

    /// <summary>The size in use, after shrinking to fit.</summary>
    public float FittedSize
    {
        get
        {
            Place();
            return Size * fit;
        }
    }

    /// <summary>Whether some of the text is cut off, or lies outside its rectangle.</summary>
    public bool IsOverflowing
    {
        get
        {
            Place();
            return isOverflowing;
        }
    }

    public int LineCount
    {
        get
        {
            Place();
            return lines.Count;
        }
    }

    /// <summary>The size that the text wants at its full size, wrapped to a width if it wraps.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity) =>
        Text.Length == 0 ? Vector2.Zero : Shape().Break(MetricsAt(1), WrapWidth(width), trialLines, out _);

    void Set<T>(ref T setting, T value, Work work)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;

        setting = value;
        Redo(work);
    }

    void Redo(Work work) => stale = work > stale ? work : stale;
}
