/*
 * Holds the order and the basic strokes in which the night city is painted onto one Skia canvas.
 * CityTiles records Paint as a picture and cuts it into tiles, while the islets reuse PaintLand
 * and the open sea reuses PaintRipples and PaintDusk. There is no depth: whatever is painted later
 * covers what is beneath, so the order of calls decides what stands in front. The canvas and the
 * random sequence are shared by the painting methods of an instance, so a change in one can alter
 * the look of those after it.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>
/// Paints the city at night, from the water up. The ground is seen from above and what stands on it from the south,
/// so a height is a step up the page.
/// </summary>
sealed partial class CityPainter(SKCanvas canvas)
{
    public static readonly Colour Sea = Colour.Hex("#0A2036");
    public static readonly Colour Moonlight = Colour.Hex("#A9C4F5");
    public static readonly Colour Firelight = Colour.Hex("#FF9A3D");

    static readonly Colour Shallows = Colour.Hex("#124566");
    static readonly Colour Paving = Colour.Hex("#2A2C48");
    static readonly Colour Stone = Colour.Hex("#5A6088");

    /// <summary>
    /// The fixed seed gives the same picture whenever the city is recorded, which CityTiles relies
    /// on if it records again after letting the picture go. One draw more or less shifts the values
    /// of everything painted later.
    /// </summary>
    readonly Random random = new(5);

    /// <summary>
    /// The plan's origin must be at the canvas origin, with y pointing south. The gallows need the
    /// bridge that PaintLand lays, and the quarters' glow comes late so as to tint the roofs as
    /// well.
    /// </summary>
    public void Paint(CityPlan plan, float radius)
    {
        PaintWater(radius);
        PaintLand(plan);
        PaintGallows(plan.GallowsBridge);
        PaintSunkenParish();
        foreach (var quarter in CityPlan.Quarters)
            Light(quarter.Place, 105, quarter.Colour, 0.36f);
        PaintDusk(radius);
    }

    void PaintLand(CityPlan plan)
    {
        // Only shores that face south show a reflection, as the view is from there. They come
        // before the islands, whose quay walls then cover what reaches under them.
        foreach (var shore in plan.Islands.SelectMany(island => island.Sides).Where(side => side.Outwards.Y > 0.2f))
        foreach (var lamp in shore.Every(27))
            PaintReflection(lamp + Up(-4));

        plan.Islands.ForEach(PaintIsland);
        plan.Bridges.ForEach(PaintBridge);
        foreach (var street in plan.Streets)
            Stroke(street.From, street.To, 6, Firelight.WithAlpha(random.Between(0.15f, 0.5f)));

        foreach (var lamp in plan.Lamps)
            Light(lamp, 15, Firelight, 0.55f);
        // The squares belong to the city, yet an islet's plan paints them too. They fall hundreds
        // of units outside its sprite and so don't show.
        foreach (var quarter in CityPlan.Quarters)
            PaintSquare(quarter);
        plan.Lamps.ForEach(PaintLamp);

        // From north to south, so that a house hides the foot of the one behind it.
        foreach (var lot in plan.Lots.OrderBy(lot => lot.Outline.Centre.Y))
            PaintLot(lot);
    }

    /// <summary>
    /// Since y points south, a height is negative y. A negative height therefore steps south, as
    /// for reflections and quay walls.
    /// </summary>
    static Vector2 Up(float height) => new(0, -height);

    static SKPoint Point(Vector2 point) => new(point.X, point.Y);

    void PaintWater(float radius)
    {
        canvas.Disc(
            0,
            0,
            radius,
            Brush.Radial(0, 0, radius, Shallows, Shallows.Darker(0.2f), Shallows.Darker(0.45f), Sea)
        );
        Light(new(190, 300), 260, Moonlight, 0.16f);
        PaintRipples(radius, radius);
    }

    /// <summary>
    /// Covers twice each extent, with one ripple to about 230 square units whatever the size: 720
    /// by 720 gives 9000.
    /// </summary>
    void PaintRipples(float east, float south)
    {
        for (var ripple = MathF.Round(east * south / 57.6f); ripple > 0; ripple--)
        {
            var at = new Vector2(random.Between(-east, east), random.Between(-south, south));
            Stroke(
                at,
                at + new Vector2(random.Between(3, 13), 0),
                0.6f,
                Moonlight.WithAlpha(random.Between(0.04f, 0.2f))
            );
        }
    }

    /// <summary>
    /// Seven short dashes going south from the top, 1.7 apart, which fade from 0.7 to 0.16.
    /// </summary>
    void PaintReflection(Vector2 top)
    {
        for (var step = 0; step < 7; step++)
        {
            var (at, half) = (
                top + new Vector2(random.Between(-1, 1), step * 1.7f),
                new Vector2(random.Between(1, 3), 0)
            );
            Stroke(at - half, at + half, 0.8f, Palette.Lamp.WithAlpha(0.7f - step * 0.09f));
        }
    }

    /// <summary>
    /// The same outline three times, each further north than the last, so that the strips left
    /// showing along the south become a shadow on the water and a quay wall. The inset paving
    /// leaves a rim of stone.
    /// </summary>
    void PaintIsland(Outline island)
    {
        Fill(island.Corners.Select(corner => corner + Up(-5)), Palette.Deep.WithAlpha(0.35f), rounding: 7);
        Fill(island.Corners.Select(corner => corner + Up(-2.5f)), Palette.Ground, rounding: 7);
        Fill(island.Corners, Stone, rounding: 7);
        Fill(island.Inset(0.9f).Corners, Paving, rounding: 6);
    }

    void PaintBridge(Side bridge)
    {
        // Half the width of the deck. Plans make bridges 4 longer than their canal is wide, so 17
        // takes the narrow deck and 42, over the grand canal, the broad one.
        var half = bridge.Outwards * (bridge.Length > 25 ? 4 : 2.8f);
        // The middle is lifted by a twelfth of the length, 3.5 for a bridge of 42, and the two
        // slopes are shaded apart to show the hump.
        var crown = bridge.Middle + Up(bridge.Length / 12);
        Stroke(bridge.From + Up(-3), bridge.To + Up(-3), half.Length() * 2, Palette.Deep.WithAlpha(0.5f));
        Fill([bridge.From - half, crown - half, crown + half, bridge.From + half], Stone.Lighter(0.12f));
        Fill([bridge.To - half, crown - half, crown + half, bridge.To + half], Stone.Darker(0.15f));
        Light(crown, 14, Firelight, 0.45f);
        foreach (var rail in (Vector2[])[half, -half])
        {
            Stroke(bridge.From + rail, crown + rail, 0.8f, Palette.BrassLight.WithAlpha(0.8f));
            Stroke(bridge.To + rail, crown + rail, 0.8f, Palette.Brass.WithAlpha(0.8f));
        }
    }

    void PaintSquare(Quarter quarter)
    {
        var (x, y, radius) = (quarter.Place.X, quarter.Place.Y, CityPlan.SquareRadius);
        canvas.Disc(
            x,
            y,
            radius,
            Brush.Radial(x, y, radius, quarter.Colour.Lighter(0.3f), quarter.Colour.Darker(0.55f))
        );
        // Rings at 7, 14 and 21, the last on the rim of the square.
        for (var ring = 1; ring <= 3; ring++)
            canvas.Disc(
                x,
                y,
                radius * ring / 3,
                Brush.Solid(quarter.Colour.Lighter(0.5f).WithAlpha(0.6f)).Stroked(0.7f)
            );
    }

    void PaintLamp(Vector2 foot)
    {
        var head = foot + Up(3);
        Light(head, 4.5f, Palette.Lamp, 0.9f);
        canvas.Disc(head.X, head.Y, 0.95f, Brush.Solid(Palette.Lamp.Lighter(0.7f)));
    }

    /// <summary>The dark in which the city is lost to the north and the south.</summary>
    void PaintDusk(float radius)
    {
        // Opaque at both ends, so the northern and southern edges are plain Sea, the colour that
        // the tiles and the open sea are cleared to. It must be painted last, or lights and
        // ripples would break that edge.
        float[] depths = [1, 0.6f, 0.3f, 0.12f, 0, 0, 0, 0.12f, 0.3f, 0.6f, 1];
        canvas.Box(
            new SKRect(-radius, -radius, radius, radius).Inset(-radius),
            0,
            Brush.Vertical(-radius, radius, Array.ConvertAll(depths, depth => Sea.WithAlpha(depth)))
        );
    }

    /// <summary>
    /// Adds its colour to what is there, so lights that overlap grow brighter and none darkens the
    /// ground. Something opaque painted afterwards hides the glow. A strength of 0.36 falls through
    /// 0.126 and 0.036 to nothing at the radius.
    /// </summary>
    void Light(Vector2 at, float radius, Colour colour, float strength)
    {
        var paint = Brush.Radial(
            at.X,
            at.Y,
            radius,
            colour.WithAlpha(strength),
            colour.WithAlpha(strength * 0.35f),
            colour.WithAlpha(strength * 0.1f),
            colour.WithAlpha(0)
        );
        paint.BlendMode = SKBlendMode.Plus;
        canvas.Disc(at.X, at.Y, radius, paint);
    }

    void Stroke(Vector2 from, Vector2 to, float width, Colour colour)
    {
        using var paint = Brush.Solid(colour).Stroked(width);
        canvas.DrawLine(Point(from), Point(to), paint);
    }

    void Fill(IEnumerable<Vector2> corners, Colour colour, float rounding = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. corners.Select(Point)]);
        using var path = builder.Detach();
        using var paint = Brush.Solid(colour);
        // Without rounding the effect stays null and the corners are sharp.
        using var round = rounding > 0 ? SKPathEffect.CreateCorner(rounding) : null;
        paint.PathEffect = round;
        canvas.DrawPath(path, paint);
    }
}
