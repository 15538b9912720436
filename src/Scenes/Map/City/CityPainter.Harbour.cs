/*
 * Paints the landmarks of the harbour with the shared helpers for light, reflection and stroke.
 * Paint calls PaintGallows and PaintSunkenParish after the land, in map coordinates, while Ship
 * makes a painter of its own for a separate sprite. Nothing here sorts by depth, so what is
 * painted later covers what came before: glow and reflections go onto the water first, then what
 * stands in it.
 */
namespace QuillmoorGames.Velk.Scenes.Map;

sealed partial class CityPainter
{
    /// <summary>
    /// The farthest a drowned house stands from the belfry. The nearest is 0.6 of it, so they lie
    /// 22.8 to 38 away, and 0.7 of that to the north or south.
    /// </summary>
    const float ParishRadius = 38;

    /// <summary>A ship heading east. Its place is the middle of the sprite, at the waterline.</summary>
    public static Sprite Ship(bool underSail) =>
        Sprite.Paint(
            48,
            54,
            canvas =>
            {
                // Moves the origin to the middle of the 48 by 54 sprite, since PaintShip draws
                // around zero. The mast tops at -24 stay within the 27 above it.
                canvas.Translate(24, 27);
                new CityPainter(canvas).PaintShip(underSail);
            },
            pixelsPerUnit: 5
        );

    /// <summary>A tower at each end of a bridge, and the gallows on its crown.</summary>
    void PaintGallows(Side bridge)
    {
        // From north to south, so that the nearer tower covers the farther one. Each stands a
        // fifth of the way from its end to the middle: on a bridge 42 long, 4.2 in.
        foreach (var end in new[] { bridge.From, bridge.To }.OrderBy(end => end.Y))
            PaintTower(Vector2.Lerp(end, bridge.Middle, 0.2f), 3 * Storey, Palette.Ash.Darker(0.35f));

        // The same rise as the crown in PaintBridge. Change both together, or the gallows will
        // float above the bridge or sink into it.
        var foot = bridge.Middle + Up(bridge.Length / 12);
        Light(foot + Up(12), 24, Palette.Lamp, 0.5f);
        canvas.Save();
        canvas.Translate(foot.X, foot.Y);
        canvas.Path("M0 1V-26H13M0 -18L8 -26", Brush.Solid(Palette.Deep).Stroked(2));
        canvas.Path("M0.8 1V-25M0 -26.8H13", Brush.Solid(Moonlight).Stroked(0.5f));
        canvas.Path("M11 -26V-18M11 -18Q8.5 -15 11 -12Q13.5 -15 11 -18", Brush.Solid(Palette.Text).Stroked(0.8f));
        canvas.Restore();
    }

    /// <summary>Roofs that the tide has left standing, around a belfry.</summary>
    void PaintSunkenParish()
    {
        var belfry = CityPlan.SunkenParish;
        Light(belfry, 80, Palette.Tide, 0.3f);
        for (var ring = 1; ring <= 4; ring++)
        {
            // Fades outwards, from 0.32 at the first ring to 0.08 at the fourth. A fifth would
            // come to zero.
            using var ripple = Brush.Solid(Moonlight.WithAlpha(0.4f - ring * 0.08f)).Stroked(0.7f);
            canvas.DrawOval(belfry.X, belfry.Y, ring * 12, ring * 8, ripple);
        }

        for (var house = 0; house < 9; house++)
        {
            var (sin, cos) = MathF.SinCos(house * MathF.Tau / 9);
            var roof = Outline.Box(
                belfry + new Vector2(cos, sin * 0.7f) * ParishRadius * random.Between(0.6f, 1),
                random.Between(11, 17),
                8
            );
            PaintWalls(roof, 1.5f, lit: 0);
            PaintRoof(roof, 1.5f, pitch: 3, Colour.Lerp(Palette.Ash, Shallows, random.Between(0.5f, 0.8f)));
        }
        PaintBelfry(belfry);
    }

    /// <summary>Its loft is open, and a lamp burns behind the bell.</summary>
    void PaintBelfry(Vector2 foot)
    {
        var stone = Colour.Lerp(Palette.Ash, Stone, 0.4f);
        // Needs map coordinates, as does the Light at the end, so both stay outside the Save and
        // Restore that move the origin to the foot.
        PaintReflection(foot + Up(-6));
        canvas.Save();
        canvas.Translate(foot.X, foot.Y);
        canvas.Path("M-11 3V-40H11V3Q0 7 -11 3Z", Brush.Linear(new(-11, 0), new(11, 0), stone.Darker(0.65f), stone));
        canvas.Path("M-2 -2V-8Q0 -11 2 -8V-2Z", Brush.Solid(Firelight));
        canvas.Path(
            "M-8.5 -15V-29Q-8 -38 0 -38Q8 -38 8.5 -29V-15Z",
            Brush.Radial(0, -25, 14, Palette.Lamp.Lighter(0.5f), Palette.Lamp, Firelight)
        );
        canvas.Path(
            "M-7 -17.5Q-4.8 -20 -4.6 -25Q-4.4 -32 0 -32Q4.4 -32 4.6 -25Q4.8 -20 7 -17.5ZM-1.6 -17.5H1.6V-15.5H-1.6ZM-0.7 -32V-37H0.7V-32Z",
            Brush.Linear(new(-7, 0), new(7, 0), Palette.Deep, Palette.BrassDark)
        );
        canvas.Path("M-13 -39V-42.5H13V-39ZM-13 -12V-15H13V-12Z", Brush.Solid(stone.Lighter(0.2f)));
        // The spire is two faces that meet along a line from its tip to x = 2, dark to the west
        // and bright to the east like the stone below.
        canvas.Path("M-12 -42.5L0 -68L2 -42.5Z", Brush.Solid(Copper.Darker(0.45f)));
        canvas.Path("M2 -42.5L0 -68L12 -42.5Z", Brush.Solid(Copper.Lighter(0.15f)));
        canvas.Restore();
        Light(foot + Up(26), 42, Palette.Lamp, 0.55f);
    }

    /// <summary>
    /// Expects the origin at the waterline. Without sails only the hull and its stern lamp are
    /// left, for the masts go with the canvas.
    /// </summary>
    void PaintShip(bool underSail)
    {
        Light(new(-11, 1), 13, Firelight, 0.5f);
        PaintReflection(new(-11, 3));
        Stroke(new(-17, 2.6f), new(13, 2.6f), 0.6f, Moonlight.WithAlpha(0.4f));
        canvas.Path(
            "M-13 -4L-7 -3L-6 -1.5H8L15 -4Q12 2 7 2H-9Q-12 1 -13 -4Z",
            Brush.Vertical(-4, 2, Palette.BrassDark, Palette.Deep)
        );
        if (underSail)
        {
            canvas.Path("M-2 -1V-24M6 -1V-17", Brush.Solid(Palette.Deep).Stroked(0.8f));
            canvas.Path(
                "M-2.6 -23Q-11 -14 -10 -5H-2.6ZM-1 -21Q6 -13 4.5 -4H-1ZM6.6 -16Q12 -11 14 -5L6.6 -4Z",
                Brush.Vertical(-23, -4, Moonlight.Darker(0.15f), Palette.Lamp.Darker(0.4f))
            );
        }
        PaintLamp(new(-11.5f, -2.5f));
    }
}
