/*
 * Paints coloured sprites on the same 24-unit grid as the icons, but with their own colours in
 * place of a tint. Each property runs its drawing once, when the class is initialised, and keeps
 * the sprite. A drawing is a stack of opaque or translucent shapes in which later ones cover
 * earlier ones, so the order of the calls is part of the picture. Every paint is made afresh for
 * its shape, since Brush disposes of it after drawing; PaintHexagon is the ground that Token and
 * Stake share.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The full-colour signs of currencies, of card figures, and of the ladder.</summary>
public static class Emblems
{
    /// <summary>Its dark rim sets it off from the brass of a button.</summary>
    public static Sprite Coin { get; } =
        Paint(canvas =>
        {
            // The dark disc reaches 11.5 and the gilt one above it only 10, which leaves a rim 1.5
            // wide. The crown is cut in the same bronze.
            var bronze = Palette.BrassDark.Darker(0.45f);
            canvas.Disc(12, 12, 11.5f, Brush.Solid(bronze));
            canvas.Disc(
                12,
                12,
                10,
                Brush.Vertical(2, 22, Palette.Gilt.Lighter(0.4f), Palette.Gilt, Palette.Gilt.Darker(0.15f))
            );
            canvas.Path("M5.8 7.4L9.3 10.8L12 6L14.7 10.8L18.2 7.4L16.9 16.6H7.1Z", Brush.Solid(bronze));
        });

    public static Sprite Gem { get; } =
        Paint(canvas =>
        {
            var colour = Colour.Hex("#A855E8");
            // The whole outline goes down first. No later facet covers its lower left part, so
            // this colour is what shows there.
            canvas.Path("M6.5 3H17.5L23 9.5L12 22.5L1 9.5Z", Brush.Solid(colour.Darker(0.3f)));
            // This fills the upper band. The three triangles that follow leave two slivers of it
            // bare, on either side of the middle one.
            canvas.Path("M6.5 3H17.5L23 9.5H1Z", Brush.Solid(colour.Lighter(0.25f)));
            canvas.Path("M12 3L16.5 9.5H7.5Z", Brush.Solid(colour.Lighter(0.65f)));
            canvas.Path("M6.5 3L7.5 9.5H1Z", Brush.Solid(colour.Lighter(0.45f)));
            canvas.Path("M17.5 3L23 9.5H16.5Z", Brush.Solid(colour));
            canvas.Path("M7.5 9.5H16.5L12 22.5Z", Brush.Vertical(9, 22, colour.Lighter(0.15f), colour));
            canvas.Path("M16.5 9.5H23L12 22.5Z", Brush.Solid(colour.Darker(0.5f)));
        });

    public static Sprite Token { get; } =
        Paint(canvas =>
        {
            // The star spans 5.8 to 18.2 and so stays within the hexagon's inner face, which runs
            // from 5 to 19.
            PaintHexagon(canvas);
            canvas.Path(
                "M12 5.8L13.6 10.4L18.2 12L13.6 13.6L12 18.2L10.4 13.6L5.8 12L10.4 10.4Z",
                Brush.Solid(Palette.Tide.Lighter(0.8f))
            );
        });

    /// <summary>The ground for a match's stake.</summary>
    public static Sprite Stake { get; } = Paint(PaintHexagon);

    /// <summary>A card's cost.</summary>
    public static Sprite Blood { get; } =
        Paint(canvas =>
        {
            // The same outline is filled and then stroked. The stroke is centred on it, so 0.4 of
            // its 0.8 falls outside the drop.
            const string drop = "M12 1C15 5.5 20.6 9.6 20.6 14.6A8.6 8.4 0 0 1 3.4 14.6C3.4 9.6 9 5.5 12 1Z";
            canvas.Path(
                drop,
                Brush.Radial(9.5f, 11, 14, Palette.Blood.Lighter(0.2f), Palette.Blood, Palette.Blood.Darker(0.55f))
            );
            canvas.Path(
                drop,
                Brush.Vertical(1, 23, Palette.Blood.Lighter(0.55f), Palette.Blood.Darker(0.3f)).Stroked(0.8f)
            );
        });

    /// <summary>A card's power.</summary>
    public static Sprite Influence { get; } =
        Paint(canvas =>
        {
            // The brass shield is covered by a smaller dark one, which leaves a rim about 1.8 wide
            // at the sides and 2 at the top and the foot.
            canvas.Path(
                "M12 1L21.5 4V12C21.5 17.5 17 21 12 23C7 21 2.5 17.5 2.5 12V4Z",
                Brush.Vertical(1, 23, Palette.BrassLight, Palette.Brass, Palette.BrassDark)
            );
            canvas.Path(
                "M12 3L19.7 5.4V12C19.7 16.4 16.2 19.2 12 21C7.8 19.2 4.3 16.4 4.3 12V5.4Z",
                Brush.Vertical(3, 21, Palette.Slate, Palette.Panel)
            );
        });

    /// <summary>What carries a player up the season's track.</summary>
    public static Sprite SeasonExperience { get; } =
        Paint(canvas =>
        {
            const string star = "M12 1L15.4 8.3L23.4 9.3L17.5 14.8L19 22.7L12 18.8L5 22.7L6.5 14.8L0.6 9.3L8.6 8.3Z";
            canvas.Path(star, Brush.Vertical(1, 23, Palette.Gilt.Lighter(0.6f), Palette.Gilt, Palette.BrassDark));
            // Five triangles meet at the centre, 12 12, and each lightens one half of a point, so
            // that the star looks folded. Their corners are the star's own: a change to its
            // outline has to be made here too.
            canvas.Path(
                "M12 1V12L8.6 8.3ZM23.4 9.3L12 12L15.4 8.3ZM19 22.7L12 12L17.5 14.8ZM5 22.7L12 12L12 18.8ZM0.6 9.3L12 12L6.5 14.8Z",
                Brush.Solid(Palette.Gilt.Lighter(0.45f).WithAlpha(0.6f))
            );
        });

    /// <summary>What makes one card ready for its next level.</summary>
    public static Sprite CardExperience { get; } =
        Paint(canvas =>
        {
            // The second box lies 1 inside the first and has a smaller radius, so that the line
            // keeps an even distance round the corners.
            canvas.Box(new(4, 0.5f, 20, 23.5f), 2.4f, Brush.Vertical(0, 24, Palette.Thorn, Palette.Thorn.Darker(0.5f)));
            canvas.Box(new(5, 1.5f, 19, 22.5f), 1.6f, Brush.Solid(Palette.BrassLight).Stroked(0.8f));
            // The two chevrons are one shape moved down by 5.
            canvas.Path("M7.5 12L12 7.5L16.5 12V15L12 10.5L7.5 15Z", Brush.Solid(Palette.Text));
            canvas.Path("M7.5 17L12 12.5L16.5 17V20L12 15.5L7.5 20Z", Brush.Solid(Palette.Text));
        });

    /// <summary>What the ladder's best play for. It can fill half a screen.</summary>
    public static Sprite Cup { get; } =
        Paint(
            canvas =>
            {
                // Both handles are in one path, so each stroke treats them alike. Their ends lie
                // beneath the bowl, which is painted later and hides them.
                const string handles =
                    "M6.6 5.2C2.2 3.6 0.9 6.6 2.4 9.2C3.6 11.2 6 12 8 12.2M17.4 5.2C21.8 3.6 23.1 6.6 21.6 9.2C20.4 11.2 18 12 16 12.2";
                var (shine, gold, shade) = (Palette.Gilt.Lighter(0.5f), Palette.Gilt, Palette.BrassDark);
                var engraved = shade.Darker(0.45f);
                // The dark stroke is 1.5 wide and the bright one over it 0.9, which leaves an edge
                // of 0.3 on either side.
                canvas.Path(handles, Brush.Solid(shade.Darker(0.25f)).Stroked(1.5f));
                canvas.Path(handles, Brush.Vertical(4, 12.5f, shine, gold, shade).Stroked(0.9f));
                // Across takes the left end of a shape and mirrors it about the middle: from 9.9
                // the gradient runs to 14.1, the full width of the stem.
                canvas.Path("M10.7 14.5H13.3L12.9 16.4L14.1 19H9.9L11.1 16.4Z", Across(9.9f, shine, gold, shade));
                canvas.Path(
                    "M10.2 15.7H13.8Q14.3 16.2 13.8 16.7H10.2Q9.7 16.2 10.2 15.7Z",
                    Across(10, shine, gold, shade)
                );

                // The bowl, in a calyx, with its mouth.
                canvas.Path(
                    "M5.6 3.4H18.4C18.4 9.6 16.6 13.6 12 15.2C7.4 13.6 5.6 9.6 5.6 3.4Z",
                    Across(5.6f, gold, shine, gold, Palette.Brass.Darker(0.15f), shade)
                );
                // The calyx follows the lower curve of the bowl down to the same point, 12 15.2,
                // so it must change along with the bowl.
                canvas.Path(
                    "M6.8 10.4L9.2 12.3L10.5 10.6L12 12.6L13.5 10.6L14.8 12.3L17.2 10.4C16.2 12.7 14.5 14.3 12 15.2C9.5 14.3 7.8 12.7 6.8 10.4Z",
                    Across(6.8f, shade, Palette.Brass, shade, engraved)
                );
                canvas.Path("M9 5.6L10.6 7.2L12 4.9L13.4 7.2L15 5.6L14.4 9H9.6Z", Brush.Solid(engraved));
                canvas.Path(
                    "M5.3 3.4A6.7 1.15 0 0 1 18.7 3.4A6.7 1.15 0 0 1 5.3 3.4Z",
                    Across(5.3f, shine, shine, gold)
                );
                // The dark mouth is a smaller ellipse about the same centre. What it leaves of the
                // bright one is the lip, 0.8 wide at the sides and 0.4 at the top and bottom.
                canvas.Path("M6.1 3.4A5.9 0.75 0 0 1 17.9 3.4A5.9 0.75 0 0 1 6.1 3.4Z", Brush.Solid(engraved));

                canvas.Path("M8.6 18.8H15.4L16.2 20.2H7.8Z", Across(7.8f, shine, gold, shade));
                canvas.Path("M7 20.2H17V22.6H7Z", Across(7, Palette.Blood.Darker(0.35f), Palette.Blood.Darker(0.7f)));
                // This strip starts at 22.4, while the plinth ends at 22.6; the overlap keeps a
                // gap from showing between them.
                canvas.Path("M6.4 22.4H17.6V23.2H6.4Z", Across(6.4f, Palette.BrassLight, Palette.Brass, shade));
            },
            pixelsPerUnit: 30
        );

    /// <summary>Lights what stands in the middle from the left.</summary>
    static SKPaint Across(float left, params Colour[] colours) =>
        Brush.Linear(new(left, 0), new(Icons.GridSize - left, 0), colours);

    /// <summary>
    /// Paints a bevelled hexagon: six facets round the edge, then a darker face in the middle.
    /// </summary>
    static void PaintHexagon(SKCanvas canvas)
    {
        // Each of its facets catches the light in its own way.
        foreach (var light in (ReadOnlySpan<float>)[0.5f, 0.15f, -0.3f, -0.5f, -0.15f, 0.7f])
        {
            // The sign picks the direction and the size picks the amount: 0.5 lightens by 0.5, and
            // -0.3 darkens by 0.3.
            var colour = light > 0 ? Palette.Tide.Lighter(light) : Palette.Tide.Darker(-light);
            // The path is always the upper right facet. The turned canvas puts it in its place, so
            // the lights are listed clockwise from there and the last, 0.7, falls on the upper
            // left.
            canvas.Path("M12 1L21.6 6.5L19 8L12 4Z", Brush.Solid(colour));
            // Six turns of 60 degrees bring the canvas back to where it began, which the face
            // below relies on. With another number of lights it would be painted askew.
            canvas.RotateDegrees(60, 12, 12);
        }
        canvas.Path(
            "M12 4L19 8V16L12 20L5 16V8Z",
            Brush.Vertical(4, 20, Palette.Tide.Darker(0.55f), Palette.Tide.Darker(0.2f))
        );
    }

    /// <summary>
    /// The density is 10 pixels a unit unless a drawing asks for more, as Cup does with 30 because
    /// it is shown large.
    /// </summary>
    static Sprite Paint(Action<SKCanvas> paint, float pixelsPerUnit = 10) =>
        Sprite.Paint(Icons.GridSize, Icons.GridSize, paint, pixelsPerUnit: pixelsPerUnit);
}
