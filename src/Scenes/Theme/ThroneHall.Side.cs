using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What a wide window shows of the hall: the drawn curtain, and an aisle that goes on into the dark.</summary>
public static partial class ThroneHall
{
    /// <summary>How far a picture lies under the one before it, so that no gap shows.</summary>
    const float Seam = 8;
    const float SideStart = Width / 2 - Seam;
    const float SideMiddle = (SideStart + Far) / 2;

    const float BayWidth = 500;
    const float FirstBay = 950;

    /// <summary>The arches of a bay from the far one to the near one, in the wall of the hall's nearest arch.</summary>
    static Arch[] BayArches =>
        [
            new(Half: 104, Top: -392, Floor: 452, Arches[1].Paper, null, null),
            new(Half: 138, Top: -436, Floor: 506, Arches[2].Paper, null, null),
            new(Half: 172, Top: -478, Floor: 562, Arches[3].Paper, null, null),
        ];

    static readonly Colour[] BayBanners = [Palette.Tide, Palette.Gilt, Palette.Veil, Palette.Ember];

    /// <summary>Those of the sides, each the same way as the hall's own.</summary>
    public static IReadOnlyList<Lamp> SideLamps { get; } =
    [.. Enumerable.Range(0, 3).Select(bay => new Lamp(FirstBay + bay * BayWidth, -190, 1.3f, Hook: -455))];

    /// <summary>
    /// The right side, its far part first. The left one is its mirror image. A single picture would hold up the frame in which the
    /// device takes it in.
    /// </summary>
    public static IReadOnlyList<SidePart> Side { get; } =
    [PaintSide(SideMiddle - Seam, Far), PaintSide(SideStart, SideMiddle)];

    static SidePart PaintSide(float start, float end) =>
        new(start, Sprite.Paint(end - start, Height, canvas => Paint(canvas, start), pixelsPerUnit: 0.6f));

    static void PaintAisle(SKCanvas canvas)
    {
        for (var bay = 0; bay < BayBanners.Length; bay++)
        {
            canvas.Save();
            canvas.Translate(FirstBay + bay * BayWidth, 0);
            canvas.ClipRect(new(-BayWidth / 2, -SeatFromTop, BayWidth / 2, Height));
            canvas.Box(
                new(-BayWidth / 2, -600, BayWidth / 2, 600),
                0,
                Brush.Radial(0, -60, 520, Palette.Lamp, Firelight, Firelight.Darker(0.3f), Plum, Plum.Darker(0.4f))
            );
            canvas.Save();
            canvas.Scale(0.5f);
            PaintWindow(canvas);
            canvas.Restore();
            foreach (var arch in BayArches)
                PaintArch(canvas, arch);
            PaintRose(canvas);
            canvas.Restore();
        }

        for (var bay = 0; bay < BayBanners.Length; bay++)
        {
            canvas.Save();
            canvas.Translate(FirstBay + (bay + 0.5f) * BayWidth, -225);
            canvas.Scale(1.7f);
            PaintBanner(canvas, 0, 0, Colour.Lerp(BayBanners[bay], Arches[3].Paper, 0.25f));
            canvas.Restore();
        }
    }

    /// <summary>The small round window over an arch.</summary>
    static void PaintRose(SKCanvas canvas)
    {
        const float Top = -640;
        canvas.Disc(0, Top, 74, Brush.Solid(Arches[2].Paper));
        canvas.Disc(0, Top, 58, Brush.Radial(0, Top, 70, Firelight, Firelight.Darker(0.3f), Plum));
        canvas.Disc(0, Top, 58, Brush.Solid(Palette.BrassLight.WithAlpha(0.6f)).Stroked(2.5f));
        canvas.Disc(0, Top, 22, Brush.Solid(Palette.BrassDark.WithAlpha(0.7f)).Stroked(4));
        for (var spoke = 0; spoke < 8; spoke++)
        {
            canvas.Save();
            canvas.RotateDegrees(spoke * 45, 0, Top);
            canvas.Path(Shape($"M0 {Top - 22}V{Top - 58}"), Brush.Solid(Palette.BrassDark.WithAlpha(0.7f)).Stroked(4));
            canvas.Restore();
        }
    }

    /// <summary>The aisle's far end has no light but that of its lamps.</summary>
    static void PaintDistance(SKCanvas canvas) =>
        canvas.Box(
            new(FirstBay - BayWidth / 2, -SeatFromTop, Far, Height),
            0,
            Brush.Linear(
                new(FirstBay - BayWidth / 2, 0),
                new(Far, 0),
                Palette.Deep.WithAlpha(0),
                Palette.Deep.WithAlpha(0.4f),
                Palette.Deep.WithAlpha(0.68f),
                Palette.Deep.WithAlpha(0.88f)
            )
        );

    /// <summary>The folds of the curtain run together in a cord, from which they fall to the floor.</summary>
    static void PaintDrape(SKCanvas canvas)
    {
        for (var fold = 0; fold < 4; fold++)
        {
            var (hem, tied) = (548 + fold * 96, 692 + fold * 13);
            var left = fold == 0 ? "Q600 -420 640 -187Q668 -70 692 -8" : $"Q{Lerp(hem, tied, 0.7f)} -380 {tied} -8";
            canvas.Lay(
                Shape($"M{hem} -900{left}H748Q800 -360 960 -900Z"),
                Colour.Lerp(Velvet, Palette.Deep, 0.3f + fold * 0.1f),
                rim: 0.35f
            );
        }
        for (var fold = 0; fold < 4; fold++)
        {
            var (tied, hem) = (694 + fold * 13, 660 + fold * 40);
            canvas.Lay(
                Shape($"M{tied} 0Q{Lerp(tied, hem, 0.7f)} 160 {hem} {470 - fold * 6}H820Q800 160 748 0Z"),
                Colour.Lerp(Velvet, Palette.Deep, 0.38f + fold * 0.1f),
                rim: 0.35f
            );
        }
        canvas.Lay("M684 -18Q720 -2 756 -18V16Q720 32 684 16Z", Palette.Gilt, rim: 1);
    }

    static float Lerp(float from, float to, float t) => from + (to - from) * t;

    /// <param name="Start">How far right of the hall's middle it begins.</param>
    public readonly record struct SidePart(float Start, Sprite Picture);
}
