/*
 * Paints five sprites from vector paths, once each, when the class is first used. Paint sets up
 * the coordinates, with x = 0 in the middle and y growing downwards, and all the paths rely on
 * that. Mask stacks the layers of a face from back to front, and Fold darkens its left half; the
 * heart uses Paint and Fold without Mask.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The masks that players hold up to each other: cut from folded paper, with the night behind their eyes.</summary>
static class PaperMasks
{
    const float Side = 240;
    const string Face = "M0 16C58 16 92 52 92 104C92 168 52 226 0 226C-52 226 -92 168 -92 104C-92 52 -58 16 0 16Z";
    /// <summary>
    /// Lies wholly to the right of the middle and is not mirrored, so it reads as the shadow of a
    /// nose.
    /// </summary>
    const string Nose = "M0 88L15 128L0 134Z";
    const string Ribbon = "M80 92L118 74L108 94L122 112L82 114Z";

    public static Sprite Happy { get; } =
        Mask(
            Palette.Gilt,
            hat: "M-70 56L-92 8L-46 28L-30 -10L0 20L30 -10L46 28L92 8L70 56Z",
            eye: "M22 104Q44 62 70 104Q46 88 22 104Z",
            mouth: "M-64 132Q0 160 64 132Q54 202 0 204Q-54 202 -64 132Z"
        );

    /// <summary>
    /// The tear is painted last, over the finished face, and on one side only.
    /// </summary>
    public static Sprite Sad { get; } =
        Mask(
            Palette.Player,
            hat: null,
            eye: "M18 84Q52 86 74 114Q58 128 40 122Q22 112 18 84Z",
            mouth: "M-52 196Q-40 148 0 148Q40 148 52 196Q28 174 0 174Q-28 174 -52 196Z",
            canvas => canvas.Lay("M48 130Q66 160 60 174Q48 188 36 174Q32 160 48 130Z", Palette.Text, rim: 1)
        );

    /// <summary>
    /// Mask does not mirror the hat, so this path holds both horns.
    /// </summary>
    public static Sprite Angry { get; } =
        Mask(
            Palette.Blood,
            hat: "M34 40Q84 34 84 -4Q108 44 66 72ZM-34 40Q-84 34 -84 -4Q-108 44 -66 72Z",
            eye: "M14 102L74 72Q76 116 46 120Q24 120 14 102Z",
            mouth: "M-58 192Q-48 146 0 146Q48 146 58 192L36 176L20 190L0 174L-20 190L-36 176Z"
        );

    public static Sprite Oops { get; } =
        Mask(
            Palette.Thorn,
            hat: null,
            eye: "M70 78L22 100L70 122L64 102Z",
            mouth: "M-62 160L-40 144L-20 158L0 144L20 158L40 144L62 160V184L40 168L20 182L0 168L-20 182L-40 168L-62 184Z"
        );

    public static Sprite Heart { get; } =
        Paint(canvas =>
        {
            const string heart = "M0 222C-160 118 -96 -32 0 62C96 -32 160 118 0 222Z";
            canvas.Lay(heart, Palette.Blood.Lighter(0.12f), rim: 0.9f);
            Fold(canvas, heart);
        });

    /// <param name="hat">What stands out behind the face, in gold.</param>
    /// <param name="eye">The right eye; the left is its mirror image.</param>
    static Sprite Mask(Colour paper, string? hat, string eye, string mouth, Action<SKCanvas>? paintMore = null) =>
        Paint(canvas =>
        {
            // Ribbon and hat come before the face, which hides their inner ends: the ribbon starts
            // at x = 80, while the face reaches to 92.
            canvas.OnBothSides(() => canvas.Lay(Ribbon, Palette.BrassDark, rim: 0.9f));
            if (hat is not null)
                canvas.Lay(hat, Palette.Brass, rim: 0.9f);
            canvas.Lay(Face, paper.Lighter(0.12f), rim: 0.9f);
            Fold(canvas, Face);
            canvas.Path(Nose, Brush.Solid(Palette.Deep.WithAlpha(0.3f)));
            // Eyes and mouth follow the fold, so its shade does not darken them.
            canvas.OnBothSides(() => canvas.Path(eye, Brush.Solid(Palette.Deep)));
            canvas.Path(mouth, Brush.Solid(Palette.Deep));
            paintMore?.Invoke(canvas);
        });

    /// <summary>Shades the half that is turned from the light.</summary>
    static void Fold(SKCanvas canvas, string outline)
    {
        // The clip leaves only x from -120 to 0. Without the restore it would also cut off
        // whatever is painted afterwards on the right.
        canvas.Save();
        canvas.ClipRect(new(-Side / 2, 0, 0, Side));
        canvas.Path(outline, Brush.Solid(Palette.Deep.WithAlpha(0.2f)));
        canvas.Restore();
    }

    static Sprite Paint(Action<SKCanvas> paint) =>
        Sprite.Paint(
            Side,
            Side,
            canvas =>
            {
                // Moving before scaling keeps the middle at 120: x = 92 lands at 120 + 92 * 0.94 =
                // 206.48. In the other order the middle would shift to 112.8.
                canvas.Translate(Side / 2, Space.Small);
                canvas.Scale(0.94f);
                paint(canvas);
            }
        );
}
