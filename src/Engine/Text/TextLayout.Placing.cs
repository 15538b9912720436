/*
 * Turns the text into lines and character positions inside the rectangle, doing only the work that
 * is out of date. Painter calls Place, which calls Shape; the shared stale field tells each
 * whether its step is due, and a step that runs lowers it to the next. Place finds a scale, breaks
 * the lines, cuts or balances them if need be, and lets PlaceLines write the positions into the
 * shaped characters. Read lines, fit, end and isOverflowing only after Place, since until then
 * they may describe earlier settings.
 */
namespace Games.Quillmoor.Engine.Text;

public sealed partial class TextLayout
{
    /// <summary>A rectangle sized from a measurement may come back smaller by a rounding error.</summary>
    const float Slack = 1.001f;
    /// <summary>
    /// Each attempt halves the range, so seven leave 1/128 of it: sizes from 18 to 36 narrow to a
    /// step of about 0.14.
    /// </summary>
    const int FitAttempts = 7;

    /// <summary>A last line that is shorter than this share of the width looks lost.</summary>
    const float LeastLastLine = 1 / 3f;

    readonly List<TextLine> lines = [];
    /// <summary>
    /// Scratch space for trial breaks and for Measure, kept apart so that they leave the placed
    /// lines intact.
    /// </summary>
    readonly List<TextLine> trialLines = [];
    ShapedText? shaped;
    ShapedText? ellipsis;
    TextPainter? painter;
    float fit = 1;
    bool isOverflowing;

    /// <summary>Draws the text as it now stands; none when it is empty.</summary>
    internal TextPainter? Painter
    {
        get
        {
            if (Text.Length == 0)
                return null;

            var text = Place();
            if (stale == Work.Painting)
                (painter ??= new TextPainter()).Prepare(this, text, ellipsis, effects);
            stale = Work.None;
            return painter;
        }
    }

    /// <summary>Frees what the text is drawn with, until it is drawn again.</summary>
    internal void Release()
    {
        painter?.Release();
        // A higher value stays, because placing and shaping lead on to painting anyway.
        if (stale == Work.None)
            stale = Work.Painting;
    }

    /// <summary>How far across and down the rectangle the text is drawn to, from 0 to 1.</summary>
    Vector2 Anchor => new Vector2((int)Alignment % 3, (int)Alignment / 3) / 2;

    TextMetrics MetricsAt(float scale) => new(Size, scale, CharacterSpacing, LineSpacing);

    float WrapWidth(float width) => Wrap && width > 0 ? width * Slack : float.PositiveInfinity;

    ShapedText Shape()
    {
        if (shaped is not null && stale < Work.Shaping)
            return shaped;

        // Placing, rather than None, makes Place run next. The effects go because their indices
        // belong to the former characters.
        stale = Work.Placing;
        effects.Clear();
        return shaped = new ShapedText(RichTextParser.Parse(Text, RichText), Font);
    }

    ShapedText Place()
    {
        var text = Shape();
        if (stale < Work.Placing)
            return text;

        stale = Work.Painting;
        fit = FindFit(text);
        var metrics = MetricsAt(fit);
        isOverflowing = !Holds(text.Break(metrics, WrapWidth(Rect.Width), lines, out _));
        ellipsis = null;
        if (isOverflowing && Overflow != TextOverflow.Overflow)
            Cut(text, metrics);
        else if (
            !isOverflowing
            && lines.Count > 1
            && (Anchor.X == 0.5f || lines[^1].Width < LeastLastLine * Rect.Width)
        )
            Balance(text, metrics);

        PlaceLines(text, metrics);
        // Characters fills this list again from the new positions when it is next read.
        characters.Clear();
        return text;
    }

    bool Holds(Vector2 size) => size.X <= Rect.Width * Slack && size.Y <= Rect.Height * Slack;

    float FindFit(ShapedText text)
    {
        if (MinSize <= 0 || MinSize >= Size || Fits(1))
            return 1;

        // The full size is known not to fit, and the smallest is not tried, so the text may still
        // overflow at the scale returned.
        var (low, high) = (MinSize / Size, 1f);
        for (var i = 0; i < FitAttempts; i++)
        {
            var middle = (low + high) / 2;
            (low, high) = Fits(middle) ? (middle, high) : (low, middle);
        }
        return low;

        // A scale that splits a word counts as too large, even if the lines would fit.
        bool Fits(float scale) =>
            Holds(text.Break(MetricsAt(scale), WrapWidth(Rect.Width), trialLines, out var splitWord)) && !splitWord;
    }

    /// <summary>
    /// Brings words down to a short last line, so that none is left alone there. Centred lines become about as long as each
    /// other; the last of others takes no more than it needs.
    /// </summary>
    void Balance(ShapedText text, in TextMetrics metrics)
    {
        var (narrow, wide) = (0f, WrapWidth(Rect.Width));
        if (float.IsInfinity(wide))
            return;

        // No line reaches infinity, so centred text closes in on the narrowest width that adds no
        // line and splits no word. Other text seeks the widest one whose last line is long enough,
        // which is 100 in a rectangle 300 wide.
        var enough = Anchor.X == 0.5f ? float.PositiveInfinity : LeastLastLine * Rect.Width;
        float? sufficient = null;
        for (var i = 0; i < FitAttempts; i++)
        {
            var middle = (narrow + wide) / 2;
            text.Break(metrics, middle, trialLines, out var splitWord);
            if (trialLines.Count > lines.Count || splitWord)
                narrow = middle;
            else if (trialLines[^1].Width < enough)
                wide = middle;
            else
                sufficient = narrow = middle;
        }
        text.Break(metrics, sufficient ?? wide, lines, out _);
    }

    /// <summary>Drops the lines below the rectangle, though never the first, and shortens the last that is left.</summary>
    void Cut(ShapedText text, in TextMetrics metrics)
    {
        var (kept, height) = (1, metrics.HeightOf(lines[0]));
        while (
            kept < lines.Count
            && lines[kept - 1].Width <= Rect.Width * Slack
            && (height += metrics.HeightOf(lines[kept])) <= Rect.Height * Slack
        )
            kept++;

        var last = lines[kept - 1];
        if (last.Start == last.End || (kept == lines.Count && last.Width <= Rect.Width * Slack))
            return;

        lines.RemoveRange(kept, lines.Count - kept);
        if (Overflow == TextOverflow.Ellipsis)
            ellipsis = new ShapedText([new StyledCharacter('\u2026', text.Characters[last.End - 1].Style)], Font);

        var reserved = ellipsis is null ? 0 : metrics.WidthOf(ellipsis.Characters[0]);
        // Characters go one at a time until the ellipsis has room, and trailing spaces go too, so
        // that it follows a word directly. The line may end up empty.
        while (
            last.End > last.Start
            && (last.Width + reserved > Rect.Width * Slack || text.Characters[last.End - 1].IsSpace)
        )
            last = text.LineOf(last.Start, last.End - 1, metrics);
        // The width takes in the ellipsis, so that centring and right alignment allow for it.
        lines[^1] = last with { Width = last.Width + reserved };
    }

    void PlaceLines(ShapedText text, in TextMetrics metrics)
    {
        var height = 0f;
        foreach (var line in lines)
            height += metrics.HeightOf(line);

        var bottom = Rect.Y + Rect.Height - (Rect.Height - height) * Anchor.Y;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            bottom -= metrics.HeightOf(line);
            end = new Vector2(Rect.X + (Rect.Width - line.Width) * Anchor.X, bottom + Font.Descent * line.Size);
            foreach (ref var character in text.Characters[line.Start..line.End])
            {
                PutAtEnd(ref character, metrics, i, isCut: false);
                end.X += metrics.WidthOf(character);
            }
        }

        if (ellipsis is not null)
            PutAtEnd(ref ellipsis.Characters[0], metrics, lines.Count - 1, isCut: false);
        // The end has not moved past the ellipsis, so cut characters, and a caret after them,
        // stand where the last one kept ends.
        foreach (ref var character in text.Characters[lines[^1].End..])
            PutAtEnd(ref character, metrics, lines.Count - 1, isCut: true);
    }

    void PutAtEnd(ref StyledCharacter character, in TextMetrics metrics, int line, bool isCut) =>
        (character.Origin, character.Size, character.Line, character.IsCut) = (
            end,
            metrics.SizeOf(character),
            line,
            isCut
        );
}
