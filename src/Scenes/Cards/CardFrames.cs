/*
 * Draws card frames as vector shapes on a Skia canvas. Paint chooses the ornaments and their
 * order, and that order is the stacking: plumes, wings and crown go down before the rim, while
 * brackets, crest, jewels and leaves lie over it. Cast, Rim, Beads and Aura take their colours
 * from the Metal of one LevelLook, so an edition recolours them all by replacing that value.
 * One-sided shapes are drawn for the left and go through Mirrored.
 */
using SkiaSharp;
using static QuillmoorGames.Velk.Scenes.CardPictures;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Paints the metal frame of each card level. Every level keeps the ornaments of those below it and adds one.</summary>
static class CardFrames
{
    const string Bracket =
        "M8 452C8 452 26 470 26 492C26 512 44 520 58 512C52 536 30 540 30 560V640C30 660 40 670 60 670H120C112 684 96 692 80 692H36Q8 692 8 664Z";
    const string Leaf = "M10 270C22 296 38 316 38 340C38 364 22 384 10 410C4 384 -8 364 -8 340C-8 316 4 296 10 270Z";
    /// <summary>
    /// Symmetric about x = 250, like Crown, so it is drawn once and not mirrored. Negative
    /// coordinates reach beyond the canvas origin.
    /// </summary>
    const string Crest = "M250 -14L276 8H344C330 28 306 32 286 30L250 54L214 30C194 32 170 28 156 8H224Z";
    const string Plume = "M232 12C214 -14 180 -22 146 -16C160 -8 164 -2 166 4C150 0 138 2 126 10C160 22 200 24 232 12Z";
    const string Wing =
        "M8 170C-6 190 -20 224 -18 262C-12 252 -6 248 0 246C-8 268 -10 286 -6 304L14 280ZM8 510C-6 490 -20 456 -18 418C-12 428 -6 432 0 434C-8 412 -10 394 -6 376L14 400Z";
    const string Crown = "M204 10L196 -24L226 -8L250 -36L274 -8L304 -24L296 10Z";

    /// <summary>
    /// An edition splits off a finished card, so it has every ornament from the start: in its own metal, with a beaded rim
    /// and a light around it.
    /// </summary>
    public static Sprite Paint(LevelLook level, EditionLook? edition = null)
    {
        // Replaces the metal alone; the jewels keep the colour of the level.
        var look = edition is null ? level : level with { Metal = edition.Metal };
        // Uses the number of levels as the highest level. A plain level 3 gets brackets and crest,
        // but an edition of the same card gets whatever that count allows.
        var ornaments = edition is null ? level.Level : LevelLook.All.Count;
        return Sheet(canvas =>
        {
            if (edition is not null)
                Aura(canvas, look);
            if (ornaments >= 6)
                Mirrored(canvas, () => Cast(canvas, Plume, look));
            if (ornaments >= 7)
            {
                Mirrored(canvas, () => Cast(canvas, Wing, look));
                Cast(canvas, Crown, look);
            }

            Rim(canvas, look);
            if (edition is not null)
                Beads(canvas, look);
            if (ornaments >= 2)
                Mirrored(canvas, () => Cast(canvas, Bracket, look));
            if (ornaments >= 3)
                Cast(canvas, Crest, look);
            if (ornaments >= 4)
                Jewel(canvas, Width / 2, 19, 19, look.Jewel);
            // The leaf spans y 270 to 410 and the jewel sits at its middle, 340. The mirrored
            // jewel has its facets reversed, so it is lit from the upper right.
            if (ornaments >= 5)
                Mirrored(
                    canvas,
                    () =>
                    {
                        Cast(canvas, Leaf, look);
                        Jewel(canvas, 15, 340, 18, look.Jewel);
                    }
                );
        });
    }

    /// <summary>A cut stone in a dark setting, lit from the upper left.</summary>
    public static void Jewel(SKCanvas canvas, float x, float y, float radius, Colour colour)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // The paths below are drawn for a radius of 10. Stroke widths scale too: at radius 19 the
        // setting's stroke of 3 becomes 5.7.
        canvas.Scale(radius / 10);
        canvas.Path("M0 -10L8.5 0L0 10L-8.5 0Z", Brush.Solid(Palette.Deep).Stroked(3));
        canvas.Path("M0 -10L8.5 0L0 10L-8.5 0Z", Brush.Solid(colour));
        // Lightens the upper left facet; the next path darkens the lower right one, and the other
        // two keep the plain colour.
        canvas.Path("M0 -10V0H-8.5Z", Brush.Solid(colour.Lighter(0.6f)));
        canvas.Path("M0 10V0H8.5Z", Brush.Solid(colour.Darker(0.45f)));
        canvas.Path("M0 -4.5L3.8 0L0 4.5L-3.8 0Z", Brush.Solid(colour.Lighter(0.25f)));
        canvas.Restore();
    }

    /// <summary>Draws something on the left, and again as its mirror image on the right.</summary>
    public static void Mirrored(SKCanvas canvas, Action draw)
    {
        draw();
        canvas.Save();
        // Flips about the vertical middle, so x = 8 lands at Width - 8. The action runs twice and
        // should do nothing but draw.
        canvas.Scale(-1, 1, Width / 2, 0);
        draw();
        canvas.Restore();
    }

    static void Rim(SKCanvas canvas, LevelLook look)
    {
        // A stroke is centred on its path, so a box inset by half the rim's width makes a band
        // that starts at the face's edge.
        var middle = Face.Inset(RimWidth / 2);
        canvas.Save();
        // Keeps the blurred shadow from spilling outwards past the middle of the rim; the band
        // drawn later covers its outer part.
        canvas.ClipRect(Face.Inset(RimWidth / 2));
        canvas.Box(Face.Inset(RimWidth), 16, Brush.Solid(Palette.Deep.WithAlpha(0.75f)).Stroked(18).Blurred(9));
        canvas.Restore();
        // Wider than the metal that follows, so a dark edge stays visible on both sides. Next come
        // a dark groove along the middle and a bright line near each edge.
        canvas.Box(middle, Corner - RimWidth / 2, Brush.Solid(Palette.Deep).Stroked(RimWidth + 5));
        canvas.Box(middle, Corner - RimWidth / 2, Metal(look).Stroked(RimWidth - 1));
        canvas.Box(middle, Corner - RimWidth / 2, Brush.Solid(look.Metal.Darker(0.65f).WithAlpha(0.55f)).Stroked(4));
        canvas.Box(Face.Inset(2.5f), Corner - 2.5f, Sheen(look, 0.9f).Stroked(2.5f));
        canvas.Box(Face.Inset(RimWidth - 2), Corner - RimWidth + 2, Sheen(look, 0.6f).Stroked(2));
    }

    static void Beads(SKCanvas canvas, LevelLook look)
    {
        var beads = Brush.Solid(look.Metal.Lighter(0.75f)).Stroked(7);
        // A dash of 0.1 and a gap of 13 place a bead every 13.1 units along the groove that Rim
        // drew.
        beads.PathEffect = SKPathEffect.CreateDash([0.1f, 13], 0);
        canvas.Box(Face.Inset(RimWidth / 2), Corner - RimWidth / 2, beads);
    }

    static void Aura(SKCanvas canvas, LevelLook look)
    {
        using var face = new SKRoundRect(Face, Corner);
        canvas.Save();
        // Difference keeps just what lies outside the face, so the glow cannot tint the card
        // itself.
        canvas.ClipRoundRect(face, SKClipOperation.Difference, antialias: true);
        canvas.Box(Face.Inset(-6), Corner + 6, Brush.Solid(look.Metal.WithAlpha(0.8f)).Stroked(16).Blurred(9.5f));
        canvas.Restore();
    }

    static void Cast(SKCanvas canvas, string path, LevelLook look)
    {
        // From the bottom up: a soft shadow, a hard outline, the metal and a bright edge. The fill
        // covers the inner half of the outline's 6 units and leaves 3 showing.
        canvas.Path(path, Brush.Solid(Palette.Deep.WithAlpha(0.6f)).Stroked(8).Blurred(4));
        canvas.Path(path, Brush.Solid(Palette.Deep).Stroked(6));
        canvas.Path(path, Metal(look));
        canvas.Path(path, Sheen(look, 0.85f).Stroked(2));
    }

    static SKPaint Metal(LevelLook look)
    {
        var (light, middle, dark) = (look.Metal.Lighter(0.5f), look.Metal, look.Metal.Darker(0.45f));
        // The points belong to the canvas and not to the shape being painted, so the bands of
        // light run on from the rim into the ornaments.
        return Brush.Linear(
            new(0, -60),
            new(Width * 0.7f, Height + 60),
            middle,
            light,
            dark,
            middle,
            light,
            middle,
            dark,
            middle
        );
    }

    /// <summary>
    /// Fades downwards: a strength of 0.9 at the top becomes 0.54 at the bottom.
    /// </summary>
    static SKPaint Sheen(LevelLook look, float strength) =>
        Brush.Vertical(
            0,
            Height,
            look.Metal.Lighter(0.8f).WithAlpha(strength),
            look.Metal.Lighter(0.4f).WithAlpha(strength * 0.6f)
        );
}
