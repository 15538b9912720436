/*
 * Holds a placed text as Skia blobs, with a list of rectangles for sprites and rules, and draws it
 * with its shadow and outline. Prepare must come before Draw: it releases the former resources,
 * then Add groups the glyphs into blobs by look and measures the extent. Draw shows the glyphs
 * directly or through a baked picture, then lays sprites and rules on top. After Release both
 * lists are empty, so Draw shows nothing until the next Prepare.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Text;

/// <summary>A placed text, made ready for Skia and kept until the text changes.</summary>
sealed partial class TextPainter
{
    /// <summary>Glyphs are built at this size and scaled, because Skia loses precision on the tiny sizes of world text.</summary>
    const float EmSize = 64;
    const float CapitalMiddle = 0.36f;
    const float RuleThickness = 0.06f;

    static readonly FontStyle Unstyled = new();

    /// <summary>
    /// Drawing alters the paint, so each thread has its own. It is made on first use, because an
    /// initialiser on a thread-static field runs for one thread only.
    /// </summary>
    [ThreadStatic]
    static SKPaint? sharedPaint;

    readonly List<(SKTextBlob Glyphs, Tone Tone)> runs = [];
    readonly List<(Rect Area, Sprite? Sprite, Tone Tone)> pictures = [];
    FontStyle style = Unstyled;
    SKMaskFilter? softness;
    /// <summary>
    /// Local units to one unit at EmSize: a fitted size of 32 gives 0.5.
    /// </summary>
    float toLocal;

    /// <summary>The local area that holds everything drawn.</summary>
    public Rect Extent { get; private set; }

    public void Prepare(
        TextLayout layout,
        ShapedText text,
        ShapedText? ellipsis,
        Dictionary<int, CharacterEffect> effects
    )
    {
        Release();
        style = layout.Style ?? Unstyled;
        toLocal = layout.FittedSize / EmSize;
        softness =
            style.ShadowSoftness > 0
                ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, style.ShadowSoftness * EmSize)
                : null;
        // Add divides by this scale, so zero must stop here, with the lists already empty.
        if (toLocal <= 0)
            return;

        var extent = SKRect.Empty;
        Add(layout, text, effects, ref extent);
        // The ellipsis has its own indices from 0, so the text's effects would put those of the
        // first character on it.
        if (ellipsis is not null)
            Add(layout, ellipsis, [], ref extent);

        // Strokes and blurs reach beyond the quads, and a baked picture would clip them. At a
        // fitted size of 36, with an outline of 0.05 and no shadow, this is 36 * 0.2 = 7.2 on each
        // side.
        var margin =
            layout.FittedSize
            * (
                0.15f
                + style.OutlineWidth
                + (style.Shadow.A > 0 ? style.ShadowOffset.Length() + 3 * style.ShadowSoftness : 0)
            );
        Extent = new Rect(
            extent.Left - margin,
            extent.Top - margin,
            extent.Width + 2 * margin,
            extent.Height + 2 * margin
        );
    }

    public void Draw(DrawContext context, Colour colour)
    {
        // The picture is baked without the text's fade, which is applied as it is drawn, so a
        // fading text is not baked again.
        var opaque = colour with { A = 1 };
        if (runs.Count > 0 && PictureFor(context, opaque) is { } picture)
            context.DrawTexture(picture, Extent, Rect.Unit, Colour.White with { A = colour.A });
        else if (runs.Count > 0)
            context.DrawGlyphs(this, colour, (int)runs[0].Glyphs.UniqueId);

        foreach (var (area, sprite, tone) in pictures)
            context.DrawSprite(sprite, area, tone.Resolve(opaque, colour.A));
    }

    public void Release()
    {
        foreach (var run in runs)
            run.Glyphs.Dispose();
        runs.Clear();
        pictures.Clear();
        softness?.Dispose();
        baked?.Destroy();
        baked = null;
    }

    void Add(TextLayout layout, ShapedText text, Dictionary<int, CharacterEffect> effects, ref SKRect extent)
    {
        // Glyphs of one face, slant, size and tone share a blob, since one font and one paint
        // colour serve them. The order of first appearance becomes the order of drawing.
        var batches = new OrderedDictionary<Batch, (List<ushort> Ids, List<SKPoint> Positions)>();
        foreach (var glyph in text.Glyphs)
        {
            var character = text.Characters[glyph.Character];
            var effect = effects.GetValueOrDefault(glyph.Character, CharacterEffect.None);
            if (character.IsCut || character.Value == '\n' || effect.Alpha <= 0 || effect.Scale <= 0)
                continue;

            // Keeps the character's middle in place as it scales. At size 10, advance 0.6 and
            // scale 0.5 the origin moves by (1.5, 1.8), and the middle stays (3, 3.6) from the old
            // origin.
            character.Origin +=
                effect.Offset + new Vector2(character.Advance / 2, CapitalMiddle) * character.Size * (1 - effect.Scale);
            character.Size *= effect.Scale;
            var quad = SKRect.Create(character.Quad.X, character.Quad.Y, character.Quad.Width, character.Quad.Height);
            // The first quad replaces the empty rectangle, as a union would stretch the extent to
            // the origin.
            extent = extent.IsEmpty ? quad : SKRect.Union(extent, quad);

            var tagged = layout.OverrideColours ? null : character.Style.Colour;
            // An accent replaces a tagged colour. Untagged characters keep null and take the
            // colour given when drawing.
            var tone = new Tone(tagged is null ? null : style.Accent ?? tagged, effect.Alpha);
            AddPictures(character, tone);
            // Pictures come before this test because a blank glyph can still carry one, such as
            // the underline of a space.
            if (glyph.Id == Glyph.Blank)
                continue;

            var key = new Batch(character.Face!, character.Style.Italic, character.Size, tone);
            if (!batches.TryGetValue(key, out var batch))
                batches[key] = batch = ([], []);

            // Local units become units at EmSize, and y is negated below because it points down in
            // Skia.
            var position = (character.Origin + glyph.Offset * character.Size) / toLocal;
            batch.Ids.Add(glyph.Id);
            batch.Positions.Add(new SKPoint(position.X, -position.Y));
        }

        using var builder = new SKTextBlobBuilder();
        foreach (var (key, (ids, positions)) in batches)
        {
            using var font = key.Font.CreateSkiaFont(key.Size / toLocal, key.Italic);
            builder.AddPositionedRun(CollectionsMarshal.AsSpan(ids), font, CollectionsMarshal.AsSpan(positions));
            // Build also empties the builder for the next batch, and gives null when there are no
            // glyphs.
            if (builder.Build() is { } blob)
                runs.Add((blob, key.Tone));
        }
    }

    void AddPictures(StyledCharacter character, Tone tone)
    {
        if (character.Sprite is { } inline)
        {
            var area = InEms(
                (character.Advance - inline.Width) / 2,
                CapitalMiddle - InlineSprite.Height / 2,
                inline.Width,
                InlineSprite.Height
            );
            // White leaves an untinted sprite its own colours, while the tone's alpha still fades
            // it.
            pictures.Add((area, inline.Sprite, inline.Tinted ? tone : tone with { Colour = Colour.White }));
        }

        if (character.Style.Underline)
            pictures.Add((InEms(0, -0.15f, character.Advance, RuleThickness), null, tone));
        if (character.Style.Strikethrough)
            pictures.Add((InEms(0, 0.27f, character.Advance, RuleThickness), null, tone));

        // Measures are in ems from the character's origin: at size 36 an underline is 2.16 thick,
        // with its lower edge 5.4 below the baseline.
        Rect InEms(float x, float y, float width, float height) =>
            new(
                character.Origin.X + x * character.Size,
                character.Origin.Y + y * character.Size,
                width * character.Size,
                height * character.Size
            );
    }

    public void DrawGlyphs(SKCanvas canvas, Colour colour)
    {
        var alpha = colour.A;
        var paint = sharedPaint ??= new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        canvas.Save();
        canvas.Scale(toLocal);
        // A stroke straddles the contour, so half of it lies inside: an outline of 0.05 gives a
        // stroke of 6.4, of which 3.2 shows.
        paint.StrokeWidth = 2 * style.OutlineWidth * EmSize;
        paint.Style = style.OutlineWidth > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        // Shadows and outlines of all runs go down before the faces, so that none covers a
        // neighbour's face.
        if (style.Shadow.A > 0)
        {
            paint.MaskFilter = softness;
            DrawUnderlay(canvas, paint, style.Shadow, alpha, style.ShadowOffset * EmSize);
            // The paint is shared, so a filter left on it would blur whatever is drawn next.
            paint.MaskFilter = null;
        }

        if (style.OutlineWidth > 0)
            DrawUnderlay(canvas, paint, style.Outline, alpha, Vector2.Zero);

        paint.Style = SKPaintStyle.Fill;
        foreach (var (glyphs, tone) in runs)
        {
            paint.Color = (tone.Resolve(colour with { A = 1 }, alpha) * style.Face).ToSkia();
            canvas.DrawText(glyphs, 0, 0, paint);
        }
        canvas.Restore();
    }

    /// <summary>
    /// Only the alpha of each tone counts here: a shadow of 0.5, an effect of 0.5 and a text of 0.8
    /// give 0.2 for an untagged character.
    /// </summary>
    void DrawUnderlay(SKCanvas canvas, SKPaint paint, Colour colour, float alpha, Vector2 offset)
    {
        foreach (var (glyphs, tone) in runs)
        {
            paint.Color = (colour with { A = colour.A * tone.Resolve(Colour.White, alpha).A }).ToSkia();
            canvas.DrawText(glyphs, offset.X, -offset.Y, paint);
        }
    }

    /// <summary>A tagged colour, or none for the text's own, and a fade.</summary>
    readonly record struct Tone(Colour? Colour, float Alpha)
    {
        public Colour Resolve(Colour untagged, float alpha)
        {
            var colour = Colour ?? untagged;
            return colour with { A = colour.A * Alpha * alpha };
        }
    }

    readonly record struct Batch(Font Font, bool Italic, float Size, Tone Tone);
}
