namespace QuillmoorGames.Velk.Scenes.Map;

sealed partial class CityPainter
{
    const float ParishRadius = 38;

    /// <summary>A ship heading east. Its place is the middle of the sprite, at the waterline.</summary>
    public static Sprite Ship(bool underSail) =>
        Sprite.Paint(
            48,
            54,
            canvas =>
            {
                canvas.Translate(24, 27);
                new CityPainter(canvas).PaintShip(underSail);
            },
            pixelsPerUnit: 5
        );

    /// <summary>Roofs that the tide has left standing, around a belfry.</summary>
    void PaintSunkenParish()
    {
        var belfry = CityPlan.SunkenParish;
        Light(belfry, 80, Palette.Tide, 0.3f);
        for (var ring = 1; ring <= 4; ring++)
        {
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
        PaintReflection(belfry + Up(-5));
        PaintTower(belfry, 7 * Storey, Palette.Ash);
    }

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
