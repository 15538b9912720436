/*
 * Paints the picture of a sealed scroll once, from back to front: ribbon tails, paper, rollers,
 * then the wax seal and the mark pressed into it.
 */
namespace QuillmoorGames.Velk.Scenes;

/// <summary>A sealed scroll of cut paper, which confers a title.</summary>
static class Scroll
{
    const float Width = 480;
    const float Height = 376;

    public static Sprite Picture { get; } =
        Sprite.Paint(
            Width,
            Height,
            canvas =>
            {
                var (paper, wax) = (Palette.BrassLight.Lighter(0.45f), Palette.Blood);
                // With the origin here the rollers start 10 below the top edge and the ribbons end
                // 10 above the bottom, at 158 + 208 = 366 of 376. Taller parts need a larger
                // Height.
                canvas.Translate(Width / 2, 158);
                canvas.OnBothSides(() => canvas.Lay("M4 124L46 124L62 206L38 190L16 208Z", wax.Darker(0.3f)));
                canvas.Lay("M-204 -122Q-100 -134 0 -122T204 -122V118Q100 130 0 118T-204 118Z", paper);
                canvas.OnBothSides(() =>
                {
                    canvas.Lay("M206 -148H222V146H206Z", Palette.Brass);
                    canvas.Lay("M194 -132Q214 -138 234 -132V130Q214 136 194 130Z", paper.Darker(0.12f));
                });
                canvas.Lay(
                    "M0 102C20 98 37 112 36 134C38 156 18 170 0 168C-20 172 -38 154 -36 134C-38 114 -18 98 0 102Z",
                    wax
                );
                canvas.Lay("M-18 126L-8 133L0 118L8 133L18 126L14 148H-14Z", wax.Darker(0.25f));
            }
        );
}
