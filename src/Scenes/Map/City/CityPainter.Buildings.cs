/*
 * Paints what stands on one lot of the city, in page coordinates where y grows southwards and
 * height is drawn as a shift up the page. PaintLot is the way in: it paints a garden, or walls,
 * then a roof, then at most one ornament picked by luck. Nothing sorts by depth, so whatever is
 * painted later covers what came before, and each method works from back to front. The methods
 * draw from the same random sequence, so adding, dropping or reordering a draw changes what is
 * painted after it.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes.Map;

sealed partial class CityPainter
{
    const float Storey = 3.6f;

    /// <summary>
    /// Up and to the right on the page. It has unit length, so that its dot product with a wall's
    /// outward direction can serve as a shade.
    /// </summary>
    static readonly Vector2 TowardsMoon = Vector2.Normalize(new(0.75f, -0.65f));
    static readonly Colour Wall = Colour.Hex("#161A33");
    static readonly Colour Leaves = Colour.Hex("#1F5A50");
    static readonly Colour Copper = Colour.Hex("#3E8C8C");
    static readonly Colour[] Slates =
    [
        Colour.Hex("#3B4A7C"),
        Colour.Hex("#34406E"),
        Colour.Hex("#45508A"),
        Colour.Hex("#55466F"),
        Colour.Hex("#2F4A72"),
        Colour.Hex("#6A4A62"),
    ];

    void PaintLot(Lot lot)
    {
        // Luck is drawn before the garden test, so a garden uses up a draw as well.
        var (outline, luck) = (lot.Outline, random.NextSingle());
        if (lot.IsGarden)
        {
            PaintGarden(outline);
            return;
        }

        // One to three storeys, as the upper bound is exclusive: 4.6, 8.2 or 11.8 high.
        var (height, slate) = (Storey * random.Next(1, 4) + 1, Slates[random.Next(Slates.Length)]);
        PaintWalls(outline, height, lit: 0.42f);
        PaintRoof(outline, height, pitch: 3, slate);
        // One draw decides between all the ornaments, so the order of the tests matters. A lot
        // with luck 0.03 gets a copper dome if its area is over 200, and otherwise falls through
        // to a chimney.
        if (luck < 0.014f)
            PaintTower(outline.Centre + Up(height - 2), Storey * random.Next(4, 7), Copper);
        else if (luck < 0.04f && outline.Area > 200)
            PaintDome(outline.Centre + Up(height), luck < 0.022f ? Palette.Brass : Copper);
        else if (luck < 0.4f)
            PaintChimney(Vector2.Lerp(outline.Centre, outline.Corners[0], 0.45f) + Up(height + 1));
    }

    void PaintWalls(Outline outline, float height, float lit)
    {
        // Walls that face up the page are hidden behind the building, so they are left out.
        foreach (var wall in outline.Sides.Where(side => side.Outwards.Y > 0))
        {
            Fill(
                [wall.From, wall.To, wall.To + Up(height), wall.From + Up(height)],
                Wall.Lighter(0.05f + 0.05f * wall.Outwards.X)
            );
            if (wall.Outwards.Y < 0.35f)
                continue;

            // A row needs 2 units above its sill, which holds the 1.9 of a window under the eaves.
            // A height of 8.2 takes sills at 1.2 and 4.8, but not at 8.4.
            for (var sill = 1.2f; sill + 2 < height; sill += Storey)
                foreach (var window in wall.Every(3.4f).Where(_ => random.NextSingle() < lit))
                {
                    var glow = Colour.Lerp(Firelight, Palette.Lamp.Lighter(0.4f), random.NextSingle());
                    canvas.Box(
                        SKRect.Create(window.X - 0.65f, window.Y - sill - 1.9f, 1.3f, 1.9f),
                        0,
                        Brush.Solid(glow)
                    );
                }
        }
    }

    /// <summary>A hipped roof, with its ridge along the longest wall and each face shaded by where the moon is.</summary>
    void PaintRoof(Outline outline, float height, float pitch, Colour slate)
    {
        var (front, centre) = (outline.LongestSide, outline.Centre);
        // Half the ridge, as a vector. A 20 by 10 house gets 3.8 to either side of its centre; a
        // square one gets zero, and its faces meet in a point.
        var half = front.Along * MathF.Max(outline.Extent(front.Along) - outline.Extent(front.Outwards), 0) * 0.38f;
        Vector2 Ridge(Vector2 corner) =>
            centre + Up(height + pitch) + (Vector2.Dot(corner - centre, half) > 0 ? half : -half);

        // Faces towards the top of the page go first, so that the nearer ones cover them.
        foreach (var eave in outline.Sides.OrderBy(side => side.Outwards.Y))
        {
            var moon = Vector2.Dot(eave.Outwards, TowardsMoon);
            var shade = moon > 0 ? Colour.Lerp(slate, Moonlight, moon * 0.22f) : slate.Darker(-moon * 0.5f);
            Fill([eave.From + Up(height), eave.To + Up(height), Ridge(eave.To), Ridge(eave.From)], shade);
        }
        Stroke(Ridge(centre + half), Ridge(centre - half), 0.5f, Moonlight.WithAlpha(0.45f));
    }

    void PaintChimney(Vector2 foot) =>
        canvas.Box(
            SKRect.Create(foot.X - 0.8f, foot.Y - 3, 1.6f, 3),
            0,
            Brush.Vertical(foot.Y - 3, foot.Y - 1.5f, Stone, Wall)
        );

    void PaintTower(Vector2 foot, float height, Colour spire)
    {
        var outline = new Outline([
            foot + new Vector2(0, -3),
            foot + new Vector2(5, 0),
            foot + new Vector2(0, 3),
            foot + new Vector2(-5, 0),
        ]);
        PaintWalls(outline, height, lit: 0.55f);
        PaintRoof(outline, height, pitch: 14, spire);
        Light(foot + Up(height - 3), 11, Palette.Lamp, 0.5f);
    }

    void PaintDome(Vector2 foot, Colour metal)
    {
        // The path is formatted invariantly because a decimal comma would break its numbers.
        const float Half = 6.5f;
        var (x, y) = (foot.X, foot.Y - 3);
        PaintWalls(Outline.Box(foot, 2 * Half - 1, 5), 5, lit: 1);
        canvas.Path(
            FormattableString.Invariant($"M{x - Half} {y}q0 -8 {Half} -11q{Half} 3 {Half} 11q-{Half} 3 -{2 * Half} 0z"),
            Brush.Linear(new(x - Half, y), new(x + Half, y - 6), metal.Darker(0.6f), metal, metal.Lighter(0.35f))
        );
        Stroke(foot + Up(13), foot + Up(18), 0.7f, Palette.BrassLight);
    }

    void PaintGarden(Outline outline)
    {
        Fill(outline.Corners, Leaves.Darker(0.6f), rounding: 2);
        // Sorted by y, so that nearer trees overlap those behind.
        foreach (
            var foot in outline
                .Corners.Select(corner => Vector2.Lerp(corner, outline.Centre, random.Between(0.25f, 0.6f)))
                .OrderBy(foot => foot.Y)
        )
        {
            var (crown, size, leaves) = (
                foot + Up(4),
                random.Between(3.2f, 5.4f),
                Leaves.Darker(random.Between(0, 0.35f))
            );
            canvas.Disc(crown.X, crown.Y + 1, size, Brush.Solid(leaves.Darker(0.55f)));
            canvas.Disc(crown.X + 0.5f, crown.Y - 0.4f, size * 0.82f, Brush.Solid(leaves));
            canvas.Disc(
                crown.X + size * 0.3f,
                crown.Y - size * 0.35f,
                size * 0.42f,
                Brush.Solid(Colour.Lerp(leaves, Palette.Good, 0.25f))
            );
        }
    }
}
