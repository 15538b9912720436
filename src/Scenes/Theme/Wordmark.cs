/*
 * Sets words in letters that are stored as SVG outlines, and bakes each word into a sprite. Cut
 * measures the word and Paint then walks through the same letters, so both must count widths, gaps
 * and margins alike. The title and its lantern are made once with the class, while other words go
 * through Of, which turns them into capitals, checks that each letter has an outline and keeps the
 * result.
 */
using System.Collections.Concurrent;
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The game's name, cut from gold leaf, and what else is worth such letters.</summary>
public static class Wordmark
{
    /// <summary>
    /// Reaches from the top of the tallest letters, at -244, down to the line they stand on. What
    /// dips below the line, 4 for round letters and 20 for the tail of Q, falls into the margin.
    /// </summary>
    const float Height = 244;
    const float Gap = 34;
    const float Margin = 24;

    /// <summary>Each letter with its width. It stands on the line y = 0.</summary>
    static readonly Dictionary<char, (string Outline, float Width)> Letters = new()
    {
        [' '] = ("M0 0", 60),
        ['A'] = ("M96 -244H128L212 -14L228 0H138L148 -14L136 -46H63L52 -14L64 0H0L16 -14ZM72 -70H127L99 -149Z", 202),
        ['B'] = (
            "M0 -240H108C158 -240 184 -218 184 -180C184 -154 170 -136 144 -128C178 -120 196 -100 196 -68C196 -26 164 0 112 0H0L12 -14V-226ZM68 -214V-138H96C116 -138 126 -150 126 -176C126 -202 116 -214 96 -214ZM68 -112V-26H100C124 -26 134 -40 134 -68C134 -98 124 -112 100 -112Z",
            196
        ),
        ['C'] = (
            "M172 -236H182L190 -164H178C168 -200 148 -218 120 -218C82 -218 62 -184 62 -120C62 -56 84 -24 124 -24C154 -24 174 -42 186 -74H198C190 -26 160 4 112 4C44 4 0 -44 0 -120C0 -196 46 -244 112 -244C136 -244 152 -238 164 -230Z",
            196
        ),
        ['D'] = (
            "M0 -240H100C170 -240 212 -196 212 -120C212 -44 170 0 100 0H0L12 -14V-226ZM68 -214V-26H90C128 -26 150 -58 150 -120C150 -182 128 -214 90 -214Z",
            212
        ),
        ['E'] = (
            "M0 -240H142L148 -182H136Q126 -214 94 -214H68V-138H84Q104 -138 108 -162H120V-88H108Q104 -112 84 -112H68V-26H98Q132 -28 144 -64H158L148 0H0L12 -14V-226Z",
            158
        ),
        ['F'] = (
            "M0 -240H142L148 -182H136Q126 -214 94 -214H68V-138H84Q104 -138 108 -162H120V-88H108Q104 -112 84 -112H68V-14L80 0H0L12 -14V-226Z",
            148
        ),
        ['G'] = (
            "M172 -236H182L190 -164H178C168 -200 148 -218 120 -218C82 -218 62 -184 62 -120C62 -56 84 -22 122 -22C132 -22 140 -24 146 -28V-86L132 -100H214L202 -86V-16C176 -2 148 4 112 4C44 4 0 -44 0 -120C0 -196 46 -244 112 -244C136 -244 152 -238 164 -230Z",
            214
        ),
        ['H'] = (
            "M0 -240H80L68 -226V-138H144V-226L132 -240H212L200 -226V-14L212 0H132L144 -14V-110H68V-14L80 0H0L12 -14V-226Z",
            212
        ),
        ['I'] = ("M0 -240H80L68 -226V-14L80 0H0L12 -14V-226Z", 80),
        ['K'] = (
            "M0 -240H80L68 -226V-130L142 -224L130 -240H204L182 -224L114 -142L200 -14L216 0H124L134 -14L82 -98L68 -80V-14L80 0H0L12 -14V-226Z",
            216
        ),
        ['L'] = ("M0 -240H80L68 -226V-26H96Q130 -28 142 -66H156L146 0H0L12 -14V-226Z", 156),
        ['M'] = (
            "M0 -240H86L140 -96L196 -240H280L268 -226V-14L280 0H200L212 -14V-170L148 4H128L60 -176V-14L72 0H0L12 -14V-226Z",
            280
        ),
        ['N'] = ("M0 -240H84L168 -92V-226L156 -240H220L208 -226V4H180L52 -200V-14L64 0H0L12 -14V-226Z", 220),
        ['O'] = (
            "M0 -120A108 124 0 1 1 216 -120A108 124 0 1 1 0 -120ZM62 -120A46 98 0 1 0 154 -120A46 98 0 1 0 62 -120Z",
            216
        ),
        ['P'] = (
            "M0 -240H112C166 -240 194 -212 194 -168C194 -124 166 -96 112 -96H68V-14L80 0H0L12 -14V-226ZM68 -214V-122H98C122 -122 134 -138 134 -168C134 -198 122 -214 98 -214Z",
            194
        ),
        ['Q'] = (
            "M150 -6A108 124 0 1 1 188 -37L224 4L240 20H172ZM62 -120A46 98 0 1 0 154 -120A46 98 0 1 0 62 -120Z",
            228
        ),
        ['R'] = (
            "M0 -240H112C162 -240 190 -216 190 -176C190 -144 172 -122 140 -114L198 -14L212 0H136L78 -106H68V-14L80 0H0L12 -14V-226ZM68 -214V-130H100C122 -130 132 -146 132 -174C132 -200 122 -214 98 -214Z",
            206
        ),
        ['S'] = (
            "M150 -236H160L166 -170H154C144 -202 126 -218 98 -218C76 -218 64 -206 64 -188C64 -166 82 -156 112 -144C154 -128 178 -108 178 -68C178 -24 144 4 94 4C74 4 58 0 44 -8L26 4H14L4 -76H16C28 -40 54 -22 88 -22C112 -22 126 -34 126 -52C126 -74 108 -84 78 -96C36 -112 12 -132 12 -172C12 -216 46 -244 94 -244C112 -244 126 -240 140 -232Z",
            178
        ),
        ['T'] = ("M6 -240H194L200 -180H188Q178 -214 146 -214H128V-14L140 0H60L72 -14V-214H54Q22 -214 12 -180H0Z", 200),
        ['U'] = (
            "M0 -240H80L68 -226V-84C68 -48 86 -30 116 -30C146 -30 164 -48 164 -84V-226L152 -240H212L200 -226V-84C200 -28 168 4 108 4C48 4 12 -26 12 -84V-226Z",
            212
        ),
        ['V'] = ("M0 -240H90L80 -226L128 -78L178 -226L166 -240H232L216 -226L136 4H104L16 -226Z", 232),
        ['W'] = (
            "M0 -240H88L78 -226L118 -84L155 -204L148 -226L132 -240H220L210 -226L250 -84L294 -226L282 -240H346L330 -226L256 4H226L174 -150L124 4H94L16 -226Z",
            346
        ),
        ['Y'] = (
            "M0 -240H92L80 -226L126 -128L166 -226L154 -240H218L202 -226L142 -96V-14L154 0H74L86 -14V-96L16 -226Z",
            218
        ),
        ['Z'] = ("M12 -240H184V-222L74 -26H126Q158 -28 168 -66H182L176 0H0V-18L110 -214H62Q32 -212 24 -178H10Z", 184),
    };

    /// <summary>
    /// The key is the word as the caller wrote it, so "Crown" and "CROWN" are cut and kept
    /// separately. A null is kept as well: a word with J, X or a digit fails the check once and is
    /// not looked into again. Entries are not removed, so this suits a limited set of words rather
    /// than text that keeps changing.
    /// </summary>
    static readonly ConcurrentDictionary<(string Word, Metal Metal), Sprite?> Words = [];

    /// <summary>
    /// Has to stay below Letters, since static initialisers run from top to bottom and Cut reads
    /// the widths at once. The size comes to 232 + 158 + 156 + 216 for the letters, 3 * 34 for the
    /// gaps and 48 for the margins: 912 wide and 292 high.
    /// </summary>
    public static Sprite Picture { get; } = Cut("VELK", Metal.Gold, 1);

    /// <summary>The lantern that hangs over it.</summary>
    public static Sprite Lantern { get; } = Sprite.Paint(200, 260, PaintLantern);

    /// <summary>A word in the same letters, unless it has one that has not been cut.</summary>
    public static Sprite? Of(string word, Metal metal) =>
        Words.GetOrAdd(
            (word, metal),
            static key =>
                key.Word.ToUpperInvariant() is var letters && letters.All(Letters.ContainsKey)
                    ? Cut(letters, key.Metal, pixelsPerUnit: 0.6f)
                    : null
        );

    /// <summary>
    /// Each part covers some of those before it, so the order matters.
    /// </summary>
    static void PaintLantern(SKCanvas canvas)
    {
        // Puts x = 0 in the middle of the 200 wide picture, which lets the shapes be symmetrical
        // and OnBothSides mirror the bars. The widest part, the cap, reaches 78 to either side.
        canvas.Translate(100, 0);
        // Starts at the very top of the picture, so that nothing parts the cord from what it hangs
        // on.
        canvas.Path("M0 0V40", Brush.Solid(Palette.BrassDark).Stroked(5));
        canvas.Disc(0, 36, 13, Brush.Solid(Palette.Brass).Stroked(6));
        canvas.Lay("M-16 50H16L26 70Q66 76 78 100H-78Q-66 76 -26 70Z", Palette.Brass, rim: 1);
        canvas.Path(
            "M-62 100H62L46 206H-46Z",
            Brush.Radial(0, 160, 78, Palette.BrassLight.Lighter(0.6f), Palette.Lamp, Colour.Hex("#E07A2C"))
        );
        // The flame goes over the glowing pane but under the bars.
        canvas.Path("M0 126Q14 156 10 178Q7 192 0 192Q-7 192 -10 178Q-14 156 0 126Z", Brush.Solid(Palette.Text));
        // The outer bar follows the slanting edge of the pane, from 62 at the top to 46 at the
        // bottom, and hides it. The bars end at 206, where the base, which begins at 204, covers
        // their ends.
        canvas.OnBothSides(() =>
            canvas.Lay("M54 100H66L50 206H40ZM18 100H23L18 206H14Z", Palette.BrassDark, rim: 0.9f)
        );
        canvas.Lay("M-56 204H56L48 222H-48Z", Palette.Brass, rim: 1);
        canvas.Lay("M-12 222H12L0 246Z", Palette.Brass, rim: 1);
    }

    /// <summary>
    /// Each letter in the word must be a key of Letters, capitals only, or the lookup throws. The
    /// sum adds a gap after every letter, so one is taken off again for the last.
    /// </summary>
    static Sprite Cut(string word, Metal metal, float pixelsPerUnit) =>
        Sprite.Paint(
            word.Sum(letter => Letters[letter].Width + Gap) - Gap + 2 * Margin,
            Height + 2 * Margin,
            canvas => Paint(canvas, word, metal),
            pixelsPerUnit: pixelsPerUnit
        );

    static void Paint(SKCanvas canvas, string word, Metal metal)
    {
        // Moves the origin to the line the letters stand on, at y = 264. That leaves 20 above the
        // tallest letters and 28 below the line, enough for the tail of Q.
        canvas.Translate(Margin, Margin + 240);
        foreach (var (outline, width) in word.Select(letter => Letters[letter]))
        {
            // The inner outlines of letters such as A, B and O run the opposite way to the outer
            // ones, which keeps them open under Skia's default winding rule. A new letter with a
            // hole needs the same.
            using var letter = SKPath.ParseSvgPathData(outline);
            // The brush is given in the letter's own coordinates, so the sheen starts afresh on
            // each letter instead of running across the word.
            canvas.Lay(letter, Brush.Linear(new(0, -240), new(60, 0), metal.Sheen), metal.Light);
            // The moves add up, which is why there is no Save or Restore here. A space draws
            // nothing and only moves on by 60 + 34 = 94.
            canvas.Translate(width + Gap, 0);
        }
    }
}
