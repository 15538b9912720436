using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// The hall in which matches end, as deep as a paper theatre: arch behind arch, and at the far end the Prince's seat. It is
/// painted as its lamps light it, but without their flames, so a tint puts them out.
/// </summary>
public static partial class ThroneHall
{
    /// <summary>How far below the picture's top the middle of the seat's back lies. The board has its own seat there.</summary>
    public const float SeatFromTop = Tabletop.CentreFromTop;

    const float Width = Sizes.ScreenWidth;
    const float Height = Sizes.ScreenHeight;

    /// <summary>How far the hall reaches to either side.</summary>
    const float Far = 2400;

    static readonly Colour Firelight = Colour.Hex("#FF9A3D");
    static readonly Colour Plum = Colour.Hex("#5B3A63");
    static readonly Colour Velvet = Colour.Hex("#8E2440");

    /// <summary>The arches from the far one to the near one, each with the clans that have hung their colours on its pillars.</summary>
    static readonly Arch[] Arches =
    [
        new(Half: 352, Top: -640, Floor: 372, Colour.Hex("#A3603F"), Palette.Gilt, Palette.Tide),
        new(Half: 420, Top: -708, Floor: 420, Colour.Hex("#6B4160"), Palette.Ember, Palette.Veil),
        new(Half: 484, Top: -770, Floor: 482, Colour.Hex("#383463"), Palette.Thorn, Palette.Ash),
        new(Half: 534, Top: -822, Floor: 562, Colour.Hex("#191D42"), null, null),
    ];

    public static Sprite Picture { get; } = Sprite.Paint(Width, Height, canvas => Paint(canvas, -Width / 2));

    /// <summary>The pictures of the whole hall.</summary>
    static IEnumerable<Sprite> Pictures => Side.Select(part => part.Picture).Prepend(Picture);

    /// <summary>What is fought for, by itself.</summary>
    public static Sprite Crown { get; } =
        Sprite.Paint(
            420,
            360,
            canvas =>
            {
                canvas.Translate(210, 1480);
                canvas.Scale(2.6f);
                Palace.PaintCrown(canvas);
            }
        );

    /// <summary>One lamp of each pair, from the far ones to the near ones, as seen from the middle of the seat. The other hangs opposite.</summary>
    public static IReadOnlyList<Lamp> Lamps { get; } =
    [new(368, -250, 0.9f, Hook: -468), new(436, -110, 1.25f, Hook: -477), new(312, 430, 1.4f)];

    /// <summary>Leaves small copies, which stand in for the first moment in which the hall is seen.</summary>
    public static async Task PaintAhead()
    {
        foreach (var picture in Pictures)
        {
            await picture.Texture.Prepare();
            picture.Texture.Shrink();
        }
    }

    /// <summary>Readies what the window will show of the hall, a picture at a time, as each takes up a good part of a frame.</summary>
    /// <param name="others">What else will be seen there.</param>
    public static async Task Prepare(params IEnumerable<Sprite> others)
    {
        var scale = MathF.Min(Screen.Height / Height, Screen.Width / Width);
        foreach (var picture in (SideRoom.Now > 0 ? Pictures : [Picture]).Concat(others))
            await picture.Texture.Prepare(picture.Size * scale);
    }

    /// <param name="left">Where the picture begins, from the middle of the hall.</param>
    static void Paint(SKCanvas canvas, float left)
    {
        canvas.Save();
        canvas.Translate(-left, SeatFromTop);
        canvas.Box(
            new(-Width / 2, -SeatFromTop, Width / 2, Height - SeatFromTop),
            0,
            Brush.Radial(0, -80, 760, Palette.BrassLight.Lighter(0.3f), Palette.Lamp, Firelight, Plum)
        );
        PaintWindow(canvas);
        foreach (var arch in Arches)
            PaintArch(canvas, arch);
        var isSide = left > 0;
        if (isSide)
            PaintAisle(canvas);
        PaintFloor(canvas);
        PaintCurtains(canvas);
        if (isSide)
        {
            PaintDistance(canvas);
            PaintDrape(canvas);
        }
        PaintCarpet(canvas);
        PaintSeat(canvas);
        PaintDusk(canvas);
        foreach (var lamp in isSide ? SideLamps : Lamps)
            canvas.OnBothSides(() => PaintLamp(canvas, lamp));
        canvas.Restore();
    }

    /// <summary>The great window behind the seat, in leaded panes.</summary>
    static void PaintWindow(SKCanvas canvas)
    {
        var lead = Palette.BrassDark.WithAlpha(0.55f);
        for (var ring = 1; ring <= 3; ring++)
            canvas.Disc(0, -250, ring * 118, Brush.Solid(lead).Stroked(6));
        for (var spoke = 0; spoke < 16; spoke++)
        {
            canvas.Save();
            canvas.RotateDegrees(spoke * 22.5f, 0, -250);
            canvas.Path("M0 -368V-640", Brush.Solid(lead).Stroked(5));
            canvas.Restore();
        }
    }

    static void PaintArch(SKCanvas canvas, Arch arch)
    {
        var (half, top, floor) = (arch.Half, arch.Top, arch.Floor);
        var spring = top + half * 0.95f;
        canvas.Lay(
            Shape(
                $"M{-Far} -900H{Far}V1200H{-Far}ZM{-half} {floor}H{half}V{spring}C{half} {top + half * 0.42f} {half * 0.42f} {top + half * 0.2f} 0 {top}C{-half * 0.42f} {top + half * 0.2f} {-half} {top + half * 0.42f} {-half} {spring}Z"
            ),
            arch.Paper,
            rim: 0.85f
        );
        canvas.OnBothSides(() =>
        {
            canvas.Lay(
                Shape($"M{half - 12} {spring}H{Far}V{spring + 26}H{half - 12}Z"),
                arch.Paper.Lighter(0.2f),
                rim: 0.9f
            );
            canvas.Lay(
                Shape($"M{half - 10} {floor - 34}H{Far}V{floor}H{half - 10}Z"),
                arch.Paper.Lighter(0.12f),
                rim: 0.7f
            );
        });
        foreach (var (side, clan) in (ReadOnlySpan<(int, Colour?)>)[(-1, arch.Left), (1, arch.Right)])
            if (clan is { } colour)
                PaintBanner(canvas, side * (half + 32), spring + 60, Colour.Lerp(colour, arch.Paper, 0.25f));
    }

    static void PaintBanner(SKCanvas canvas, float x, float top, Colour colour) =>
        canvas.Lay(
            Shape($"M{x - 22} {top}H{x + 22}V{top + 330}L{x} {top + 300}L{x - 22} {top + 330}Z"),
            colour,
            rim: 0.7f
        );

    /// <summary>The near ones stand on the steps, the others hang from the edge of an arch.</summary>
    static void PaintLamp(SKCanvas canvas, Lamp lamp)
    {
        if (lamp.Hook is { } hook)
        {
            canvas.Path(
                Shape($"M{lamp.Right} {hook}V{lamp.Down - 50 * lamp.Size}"),
                Brush.Solid(Palette.BrassDark).Stroked(5)
            );
            canvas.Disc(lamp.Right, hook, 9, Brush.Solid(Palette.Brass));
        }

        canvas.Save();
        canvas.Translate(lamp.Right, lamp.Down);
        canvas.Scale(lamp.Size);
        if (lamp.Hook is null)
        {
            canvas.Path("M0 40V118", Brush.Solid(Palette.BrassDark).Stroked(4));
            canvas.Lay("M-26 122Q0 96 26 122Z", Palette.BrassDark, rim: 1);
        }
        canvas.Shine(0, 0, 150, Firelight, 0.55f);
        canvas.Lay("M-24 -28L0 -52L24 -28Z", Palette.Brass, rim: 1);
        canvas.Path("M-20 -28H20L13 30H-13Z", Brush.Vertical(-28, 30, Palette.BrassDark, Firelight.Darker(0.35f)));
        canvas.Lay("M-17 28H17L0 46Z", Palette.Brass, rim: 1);
        canvas.Restore();
    }

    /// <summary>Drawn aside, since this is the last act.</summary>
    static void PaintCurtains(SKCanvas canvas) =>
        canvas.OnBothSides(() =>
        {
            for (var fold = 0; fold < 5; fold++)
            {
                var (hem, depth) = (fold * 112, 86 + fold * 74);
                canvas.Lay(
                    Shape($"M{hem - 40} -900Q{hem + 60} {-790 + depth * 0.5f} {640} {-760 + depth * 1.5f}V-900Z"),
                    Colour.Lerp(Velvet, Palette.Deep, 0.72f - fold * 0.09f),
                    rim: 0.35f
                );
            }
        });

    /// <summary>The flagstones before the steps, on which the near lamps stand.</summary>
    static void PaintFloor(SKCanvas canvas)
    {
        const float bottom = Height - SeatFromTop;
        var top = Arches[^1].Floor;
        canvas.Lay(Shape($"M{-Far} {top}H{Far}V{bottom}H{-Far}Z"), Colour.Hex("#453767"), rim: 0.35f);
        var joint = Palette.Deep.WithAlpha(0.3f);
        for (var (y, depth) = (top + 34, 34f); y < bottom; y += depth *= 1.45f)
            canvas.Path(Shape($"M{-Far} {y}H{Far}"), Brush.Solid(joint).Stroked(4));
        for (var x = 60; x < Far; x += 120)
            canvas.OnBothSides(() =>
                canvas.Path(Shape($"M{x} {top}L{x * 2.4f} {bottom}"), Brush.Solid(joint).Stroked(4))
            );
        canvas.OnBothSides(() =>
        {
            canvas.Translate(Lamps[^1].Right, top + 46);
            canvas.Scale(1, 0.3f);
            canvas.Shine(0, 0, 330, Firelight, 0.6f);
        });
    }

    /// <summary>It runs down the steps that the arches stand on.</summary>
    static void PaintCarpet(SKCanvas canvas)
    {
        canvas.Shine(0, 400, 460, Firelight, 0.55f);
        var (top, half) = (350f, 176f);
        foreach (var arch in Arches)
        {
            var wider = half + (arch.Floor - top) * 0.5f;
            canvas.Lay(
                Shape($"M{-half} {top}H{half}L{wider} {arch.Floor}H{-wider}Z"),
                Velvet.Lighter(0.12f),
                rim: 0.9f
            );
            canvas.Lay(
                Shape($"M{-wider} {arch.Floor}H{wider}V{arch.Floor + 22}H{-wider}Z"),
                Velvet.Darker(0.35f),
                rim: 0.4f
            );
            (top, half) = (arch.Floor + 22, wider);
        }
        canvas.Lay(Shape($"M{-half} {top}H{half}L{half + 260} 1200H{-half - 260}Z"), Velvet, rim: 0.8f);
    }

    /// <summary>The Prince's seat, around the middle of its back.</summary>
    internal static void PaintSeat(SKCanvas canvas)
    {
        var wood = Colour.Hex("#3A2148");
        canvas.OnBothSides(() =>
        {
            canvas.Lay("M214 -420L236 -476L258 -420V330H214Z", wood, rim: 1);
            canvas.Disc(
                236,
                -486,
                17,
                Brush.Radial(240, -492, 18, Palette.BrassLight, Palette.Gilt, Palette.BrassDark)
            );
        });
        canvas.Lay(
            "M-226 330V-380C-226 -450 -120 -440 -84 -520Q-40 -560 0 -560Q40 -560 84 -520C120 -440 226 -450 226 -380V330Z",
            Palette.Gilt,
            rim: 1
        );
        canvas.Lay(
            "M-200 330V-366C-196 -424 -100 -420 -66 -498Q-32 -532 0 -532Q32 -532 66 -498C100 -420 196 -424 200 -366V330Z",
            Velvet,
            rim: 0.5f
        );
        Quilt(canvas);
        for (var row = 0; row < 8; row++)
        for (var x = -160 + row % 2 * 40; x <= 160; x += 80)
            canvas.Disc(x, -350 + row * 72, 6, Brush.Solid(Palette.Gilt.Darker(0.2f)));
        canvas.Lay("M-40 -520L0 -580L40 -520L0 -462Z", Palette.Gilt.Lighter(0.1f), rim: 1);
        canvas.Path(
            "M-22 -520L0 -553L22 -520L0 -488Z",
            Brush.Radial(6, -532, 40, Palette.Blood.Lighter(0.6f), Palette.Blood)
        );
        canvas.OnBothSides(() =>
        {
            canvas.Lay(
                "M196 110Q250 92 300 118Q318 140 300 160H290V372H232V160H196Z",
                Palette.Gilt.Darker(0.08f),
                rim: 1
            );
            canvas.Lay("M246 176H276V350H246Z", wood, rim: 0.3f);
        });
        canvas.Lay("M-236 250Q0 216 236 250V300H-236Z", Velvet.Lighter(0.2f), rim: 1);
        canvas.Lay("M-240 296H240V330H-240ZM-220 330H220V372H-220Z", Palette.Gilt.Darker(0.12f), rim: 1);
    }

    static void Quilt(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(new(-196, -372, 196, 250));
        for (var line = -12; line <= 12; line++)
            canvas.OnBothSides(() =>
                canvas.Path(
                    Shape($"M{line * 80 - 400} -710L{line * 80 + 400} 730"),
                    Brush.Solid(Palette.Deep.WithAlpha(0.3f)).Stroked(3)
                )
            );
        canvas.Restore();
    }

    /// <summary>The near floor lies in the dark, where words can be read, and so does the top, which a tall window shows.</summary>
    static void PaintDusk(SKCanvas canvas)
    {
        const float top = -SeatFromTop;
        var clear = Palette.Deep.WithAlpha(0);
        canvas.Box(
            new(-Far, 560, Far, top + Height),
            0,
            Brush.Vertical(560, 1060, clear, Palette.Deep.WithAlpha(0.72f), Palette.Deep)
        );
        canvas.Box(new(-Far, top, Far, top + 90), 0, Brush.Vertical(top, top + 90, Palette.Deep, clear));
    }

    static string Shape(FormattableString outline) => FormattableString.Invariant(outline);

    /// <summary>A sheet of paper with an opening of twice a half width. Its parts are measured downwards from the seat.</summary>
    sealed record Arch(float Half, float Top, float Floor, Colour Paper, Colour? Left, Colour? Right);

    public readonly record struct Lamp(float Right, float Down, float Size, float? Hook = null);
}
