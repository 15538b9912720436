/*
 * Paints a strip of onlookers in two rows, the smaller and lighter one first so that the nearer
 * one overlaps it. PaintCourt places the figures, and PaintPerson draws each around its own
 * origin, with a number from 0 to 5 that picks what it wears or holds. Whatever crosses one edge
 * must come in again at the other, or the seam between repeats would show.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

public static partial class ThroneHall
{
    /// <summary>The people of the city, seen from behind as they greet whoever has risen. It can be repeated to either side.</summary>
    public static Sprite Court { get; } = Sprite.Paint(Width, CourtHeight, PaintCourt);

    public const float CourtHeight = 360;

    static void PaintCourt(SKCanvas canvas)
    {
        const int people = 6;
        const float room = Width / people;
        Row(top: 150, size: 0.8f, left: 0.25f, first: 0, Colour.Hex("#2E2350"));
        Row(top: 226, size: 1.05f, left: 0.75f, first: 3, Colour.Hex("#1A1638"));

        void Row(float top, float size, float left, int first, Colour paper)
        {
            // Whoever stands at one edge reaches over the other, too.
            for (var i = -1; i <= people; i++)
            {
                canvas.Save();
                // Adding people keeps the remainder from going negative at i = -1. The drop is 0,
                // 30, 24, 18, 12 and 6 for i = 0 to 5; i = -1 repeats the 6 of the last and i = 6
                // the 0 of the first, so the edges match.
                canvas.Translate((i + left) * room, top + (i + people) * 5 % people * 6);
                canvas.Scale(size);
                PaintPerson(canvas, (i + first + people) % people, paper);
                canvas.Restore();
            }
        }
    }

    /// <param name="who">Decides about the hat, and whether a lantern or an arm is raised.</param>
    static void PaintPerson(SKCanvas canvas, int who, Colour paper)
    {
        // Comes before the body, which covers the arm's lower end. Number 4 is number 1 mirrored.
        if (who is 1 or 4)
        {
            canvas.Save();
            canvas.Scale(who == 1 ? 1 : -1, 1);
            canvas.Lay("M38 96L66 -58Q78 -76 90 -56L84 120Z", paper, rim: 0.8f);
            canvas.Shine(78, -112, 90, Firelight, 0.6f);
            canvas.Lay("M58 -90L63 -132H93L98 -90Z", Palette.Lamp, rim: 1);
            canvas.Lay("M56 -130L78 -152L100 -130Z", Palette.BrassDark, rim: 1);
            canvas.Restore();
        }
        if (who is 2)
            canvas.Lay("M-44 100L-84 -44Q-92 -70 -74 -72Q-58 -72 -54 -50L-10 96Z", paper, rim: 0.8f);

        // Runs on past the picture's foot: even in the back row, 150 + 420 * 0.8 = 486 exceeds
        // 360.
        canvas.Lay("M-92 420V150Q-90 78 -22 70H22Q90 78 92 150V420Z", paper, rim: 0.8f);
        canvas.Lay("M-38 22A38 44 0 1 1 38 22A38 44 0 1 1 -38 22Z", paper.Lighter(0.06f), rim: 0.9f);
        if (who is 0)
            canvas.Lay("M-74 8Q-40 -14 -34 -58Q0 -74 34 -58Q40 -14 74 8Q0 -12 -74 8Z", paper.Lighter(0.1f), rim: 1);
        if (who is 3)
            canvas.Lay("M-46 66Q-58 -40 0 -48Q58 -40 46 66Q0 44 -46 66Z", paper.Lighter(0.04f), rim: 0.9f);
        if (who is 5)
            canvas.Lay("M-32 -6V-74Q0 -84 32 -74V-6ZM-54 -4Q0 -22 54 -4Q0 12 -54 -4Z", paper.Lighter(0.1f), rim: 1);
    }
}
