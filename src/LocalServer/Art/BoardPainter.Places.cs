/*
 * Draws what sets each place's table apart, as a ground and the things that lie on it. Scene picks
 * the pair by the location's id, and PaintPlace runs the ground first, darkens it, then runs the
 * things clipped to the area around the slots. So whatever must show inside the slots belongs in
 * the ground. Coordinates start from the middle of the table, with y growing downwards, and
 * drawing past the edge is cut off by the frame's clip. Random details come from the painter's one
 * dice object, so an added draw can change the details drawn after it.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

sealed partial class BoardPainter
{
    /// <summary>The place's ground, and what the lamps on it light up.</summary>
    (Action Ground, Action Things) Scene =>
        location.Id switch
        {
            "masque_theatre" => (Stage, Curtains),
            "great_forge" => (Foundry, Castings),
            "exchange" => (TradingFloor, Counters),
            "wild_gardens" => (Lawn, Maze),
            "smugglers_quay" => (Pier, Boats),
            "drowned_bells" => (Churchyard, Tide),
            "lamp_market" => (Barges, Stalls),
            "gallows_bridge" => (Bridge, Tollgate),
            "old_palace" => (ThroneRoom, Vigil),
            _ => throw new InvalidOperationException($"{location.Id} has no board."),
        };

    void Stage()
    {
        // The shift moves successive rows by 0, 0.37, 0.74 and 0.11 of a board, as 1.11 wraps
        // round, so the joints of neighbouring rows don't line up.
        Lay(290, 34, palette[Tone.Mid].Mix(Palette.Night, 0.1f), shift: 0.37f);
        sheet.Glow(0, 0, 420, Palette.Lamplight.Faded(0.3f));
    }

    void Curtains()
    {
        const int Scraps = 90;
        Rosette(0, 340, 16, palette[Tone.Light].Faded(0.15f));
        // The scraps start at 370, just outside the walk's half width of 366, and so stay in the
        // side strips.
        for (var scrap = 0; scrap < Scraps; scrap++)
            sheet.At(
                dice.OneOf(-1, 1) * dice.Between(370, HalfWidth),
                dice.Between(-HalfHeight, HalfHeight),
                () =>
                    sheet.Fill(
                        Shapes.Diamond(0, 0, 5, 8),
                        palette[dice.OneOf(Tone.Accent, Tone.Trim, Tone.Pale, Tone.Blood)].Faded(0.8f)
                    ),
                degrees: dice.Between(0, 180)
            );
        // Scale works on both axes and stretch on x alone, so x is multiplied by side and y by
        // -end. The upper right corner keeps the drawing as it is; the lower left has scale -1 and
        // stretch 1, which flips it both ways.
        foreach (var (side, end) in Corners)
            sheet.At(side * HalfWidth, end * HalfHeight, Curtain, scale: -end, stretch: -side * end);
        OnBothSides("mask", -224, x: 446, scale: 1.15f, degrees: -16);
        OnBothSides("mask", 232, x: 452, degrees: 20);
        OnBothSides("rose", 176, x: 418, degrees: 30);
        OnBothSides("rose", -164, x: 474, scale: 0.8f, degrees: -30);
    }

    /// <summary>Hangs in the upper right corner, which is the origin, and is gathered at the side.</summary>
    void Curtain()
    {
        const int Folds = 8;
        // The widest fold is laid first, 190 across and 290 down, and each smaller one covers part
        // of it, down to about 59 by 89. Counting upwards would hide all but the last.
        for (var fold = Folds; fold > 0; fold--)
        {
            var (reach, drop) = (40 + fold * 150f / Folds, 60 + fold * 230f / Folds);
            sheet.Lay(
                Shapes.Svg(
                    $"M10 -10 H{-reach} C{-reach * 0.94f} {drop * 0.42f} {-reach * 0.6f} {drop * 0.8f} 10 {drop} Z"
                ),
                palette[Tone.Blood].Mix(Palette.Night, fold % 2 == 0 ? 0.2f : 0.5f),
                rim: 0.3f
            );
        }
        // The trim follows the edge of the widest fold by fixed numbers, so it must change along
        // with the reach and drop above.
        sheet.Fill(Shapes.Svg($"M-192 0 C-180 126 -114 234 0 292").Stroked(5), palette[Tone.Trim]);
    }

    void Foundry()
    {
        const float Plate = 107;
        Lay(Plate, Plate, palette[Tone.Dark].Mix(palette[Tone.Steel], 0.2f), shift: 0);
        // The rivets use the same start and step as the plates, which are laid without a shift.
        // Each point is thus a joint, with a rivet 11 inside each of the plates that meet there.
        for (var x = -HalfWidth; x <= HalfWidth; x += Plate)
        for (var y = -HalfHeight; y <= HalfHeight; y += Plate)
            foreach (var (side, end) in Corners)
                sheet.Fill(Shapes.Disc(x + side * 11, y + end * 11, 3), palette[Tone.Steel].Faded(0.5f));
        sheet.Glow(0, 0, 460, palette[Tone.Flame].Faded(0.6f));
        foreach (var side in new[] { -1, 1 })
            sheet.Glow(side * Aside, 0, 330, palette[Tone.Flame].Faded(0.4f));
    }

    /// <summary>The furnace's grates on both sides of the Prince, and metal on its way into the moulds.</summary>
    void Castings()
    {
        // With its rim a grate spans 155 to 241 from the middle, between the Prince's opening,
        // which ends at 134, and the side slots, which begin at 263.
        foreach (var side in new[] { -1, 1 })
            sheet.At(side * 198, 0, Grate);
        foreach (var (side, end) in Corners)
        {
            SKPath Channel(float width) =>
                Shapes.Svg($"M{side * Aside} {end * 220} V{end * HalfHeight}").Stroked(width);

            // The same line is drawn three times, ever narrower: the dark bed, the metal, and its
            // bright core. The order matters, as each covers the middle of the one before.
            sheet.Lay(Channel(38), palette[Tone.Ink]);
            sheet.Fill(Channel(17), palette[Tone.Flame]);
            sheet.Fill(Channel(5), Palette.Lamplight);
        }
        OnBothSides("mould", -462);
        OnBothSides("cog", -212);
        OnBothSides("anvil", -328, degrees: -10);
        OnBothSides("mould", 232);
        OnBothSides("cog", 480);
        OnBothSides("anvil", 366, degrees: 12);
    }

    void Grate()
    {
        var mouth = new SKRect(-34, -58, 34, 58);
        sheet.Glow(0, 0, 120, palette[Tone.Flame].Faded(0.6f));
        sheet.Lay(Shapes.Box(SKRect.Inflate(mouth, 9, 9), 20), palette[Tone.Ink].Mix(palette[Tone.Steel], 0.25f));
        sheet.Inside(
            Shapes.Box(mouth, 12),
            () =>
            {
                sheet.Fill(Shapes.Box(mouth), palette[Tone.Flame].Mix(palette[Tone.Blood], 0.3f));
                sheet.Glow(0, 8, 80, Palette.Lamplight);
                // The bars fall at -42, -21, 0, 21 and 42. They run the mouth's full width, and
                // the rounded clip trims them.
                for (var y = mouth.Top + 16; y < mouth.Bottom; y += 21)
                    sheet.Lay(Shapes.Box(new(mouth.Left, y - 3.5f, mouth.Right, y + 3.5f)), palette[Tone.Ink]);
            }
        );
    }

    void TradingFloor()
    {
        Lay(89, 82, palette[Tone.Mid].Mix(Palette.Night, 0.3f), shift: 0, unevenness: 0.2f);
        sheet.Lay(Shapes.Oval(0, 0, 244, 122), palette[Tone.Dark]);
        // The oval reaches only 118 up and down, so wedges that begin at 140 show just in its left
        // and right ends.
        sheet.Inside(Shapes.Oval(0, 0, 236, 118), () => Rosette(140, 240, 24, palette[Tone.Light].Faded(0.3f)));
        sheet.Glow(0, 0, 460, Palette.Lamplight.Faded(0.3f));
    }

    void Counters()
    {
        InEachCorner("medallion", 492);
        InEachCorner("clan.gilt", 492, scale: 0.42f);
        InEachCorner("chest", 200, degrees: 8);
        InEachCorner("counter", 344, degrees: 90);
        // Each corner draws its own coins, so unlike the emblems above they are not mirrored.
        foreach (var (side, end) in Corners)
            for (var coin = 0; coin < 7; coin++)
                sheet.Emblem(
                    "coin",
                    palette,
                    side * dice.Between(385, 510),
                    end * dice.Between(240, 440),
                    scale: 0.13f,
                    dice.Between(-40, 40)
                );
    }

    void Lawn()
    {
        var grass = palette[Tone.Mid].Mix(Sea[Tone.Dark], 0.4f);
        Cover(grass);
        for (var x = -HalfWidth; x < HalfWidth; x += 86)
            sheet.Fill(Shapes.Box(new(x, -HalfHeight, x + 43, HalfHeight)), palette[Tone.Light].Faded(0.12f));
        var gravel = palette[Tone.Pale].Mix(palette[Tone.Wood], 0.5f);
        sheet.Fill(Walks(), gravel.Faded(0.12f));
        sheet.Lay(Shapes.Oval(0, 0, 190, 124), gravel);
        sheet.Fill(Shapes.Oval(0, 0, 176, 118), Sea[Tone.Mid]);
        Ring(148, 2, Sea[Tone.Light].Faded(0.6f));
    }

    void Maze()
    {
        // The ways are given as distances from the middle, and the signs carry them to each
        // corner. On the walk's side they leave openings from 300 to 368 and from 486 to 552.
        foreach (var (side, end) in Corners)
        {
            Hedge(side, end, (386, 552), (512, 552), (512, 158), (386, 158), (386, 300));
            Hedge(side, end, (386, 368), (386, 486), (450, 486), (450, 226));
        }
        InEachCorner("rose", 522, x: 420, scale: 0.9f);
        InEachCorner("rose", 330, x: 484, scale: 0.8f, degrees: 50);
        InEachCorner("rose", 190, x: 420, scale: 0.8f, degrees: -50);
        InEachCorner("lantern", 440, x: 482, scale: 0.9f);
        InEachCorner("lantern", 250, x: 418, scale: 0.8f);
    }

    /// <summary>Clipped bushes along a way through one corner.</summary>
    void Hedge(int side, int end, params (float X, float Y)[] way)
    {
        const float Step = 14;
        List<SKPoint> bushes = [];
        foreach (var (from, to) in way.Zip(way.Skip(1)))
        {
            // The ways run straight across or down, so this sum is the leg's length: 126 gives 9
            // steps and 10 bushes. A leg must be at least 14 long, or there are no steps to divide
            // by.
            var steps = (int)((Math.Abs(to.X - from.X) + Math.Abs(to.Y - from.Y)) / Step);
            for (var step = 0; step <= steps; step++)
                bushes.Add(
                    new(
                        side * float.Lerp(from.X, to.X, (float)step / steps),
                        end * float.Lerp(from.Y, to.Y, (float)step / steps)
                    )
                );
        }

        void Grow(SKColor leaves, float size, float x, float y) =>
            bushes.ForEach(bush =>
                sheet.Fill(
                    Shapes.Disc(
                        bush.X + x * dice.Between(0.6f, 1.4f),
                        bush.Y + y * dice.Between(0.6f, 1.4f),
                        size * dice.Between(0.85f, 1.1f)
                    ),
                    leaves
                )
            );

        // Each layer covers the whole hedge before the next begins, so no bush's shadow falls on
        // its neighbour's leaves. The offsets are not mirrored, which keeps the light coming from
        // the upper right in every corner.
        Grow(Palette.Night.Faded(0.35f), 20, -5, 9);
        Grow(palette[Tone.Dark], 18, 0, 0);
        Grow(palette.At(27).Mix(Sea[Tone.Dark], 0.2f), 12, 2, -3);
        Grow(palette.At(40).Faded(0.8f), 5, 6, -8);
    }

    void Pier()
    {
        Water();
        // Walks is passed as a function because Deck builds the outline anew for the shadow, the
        // planks and the rim.
        Deck(Walks, Timber.Mix(Palette.Night, 0.15f));
    }

    void Boats()
    {
        InEachCorner("lantern", 140, x: 498, scale: 0.9f);
        OnBothSides("boat", -340, x: 452, scale: 1.15f, degrees: 5);
        OnBothSides("boat", 268, x: 458, scale: 1.05f, degrees: -8);
        OnBothSides("rope", -508, x: 402);
        OnBothSides("raft", 476, x: 452, degrees: 6);
    }

    void Churchyard()
    {
        Lay(92, 64, palette[Tone.Mid].Mix(palette[Tone.Steel], 0.15f));
        // The roofs belong to the ground so that the sea, painted with the things, lies over them.
        InEachCorner("roof", 500, x: 464, degrees: 8);
        InEachCorner("roof", 340, x: 474, degrees: -14);
        InEachCorner("roof", 196, x: 448, scale: 0.9f, degrees: 5);
    }

    /// <summary>The sea over the parish, and the rings that its bells send through it.</summary>
    void Tide()
    {
        Cover(Sea.At(22).Faded(0.35f));
        Ripples(500, palette[Tone.Pale].Faded(0.24f));
        // The rings grow from 160 to 576 while their width falls from 7 to 2.2 and their strength
        // from 0.4 to 0.08. At an eleventh ring the strength would be 0.
        for (var ring = 0; ring < 9; ring++)
            Ring(160 + ring * 52, 7 - ring * 0.6f, Sea[Tone.Light].Faded(0.4f - ring * 0.04f));
        sheet.Glow(0, 0, 340, Sea[Tone.Light].Faded(0.35f));
        foreach (var (side, end) in Corners)
            sheet.Emblem("bell", palette, side * 446, end * 352, scale: 0.6f, degrees: side * 24);
    }

    void Barges()
    {
        Water();
        Deck(() => Barge(0, halfWidth: 116, HalfHeight - 22), Timber.Mix(Palette.Night, 0.05f), lengthwise: true);
        // A side barge begins at 142 and the middle one ends at 116, which leaves 26 of water
        // between them. The union gives the long hull and its crosswise part one outline, with no
        // rim where they meet.
        foreach (var side in new[] { -1, 1 })
            Deck(
                () =>
                    Barge(side * 258, halfWidth: 116, HalfHeight - 22)
                        .Combined(SKPathOp.Union, Barge(side * 400, halfWidth: 150, CrossingHalfHeight)),
                Timber.Mix(Palette.Night, 0.2f),
                lengthwise: true
            );
    }

    static SKPath Barge(float x, float halfWidth, float halfHeight) =>
        Shapes.Box(new(x - halfWidth, -halfHeight, x + halfWidth, halfHeight), 54);

    void Stalls()
    {
        InEachCorner("stall", 478, scale: 0.95f);
        InEachCorner("awning", 290, scale: 0.95f);
        InEachCorner("lantern", 386, x: 396);
        InEachCorner("lantern", 386, x: 500, scale: 0.8f);
        InEachCorner("lantern", 178, x: 404, scale: 0.9f);
    }

    void Bridge()
    {
        var stone = palette[Tone.Steel].Mix(Palette.Night, 0.45f);
        Water();
        Cover(Palette.Night.Faded(0.25f));
        // The shadow goes down before the stones, and further off than a deck's, so the bridge
        // seems to stand higher above the water.
        sheet.At(-18, 26, () => sheet.Fill(Walks(), Palette.Night.Faded(0.8f), blur: 14));
        sheet.Inside(Walks(), () => Lay(54, 38, stone));
        // The outline runs 40 past the table, so the parapet follows the sides of the walks and
        // never closes off their ends.
        sheet.Lay(Walks().Stroked(22), stone.Mix(palette[Tone.Pale], 0.2f));
    }

    void Tollgate()
    {
        InEachCorner("lantern", CrossingHalfHeight, x: 490);
        InEachCorner("lantern", 494, x: 410, scale: 0.8f);
        InEachCorner("pier", 290, x: 436);
        InEachCorner("gibbet", 400, x: 464, scale: 0.8f);
        OnBothSides("raven", -286, x: 428, scale: 1.2f, degrees: 130);
        OnBothSides("raven", 300, x: 420, scale: 1.2f, degrees: 40);
    }

    void ThroneRoom()
    {
        var marble = palette[Tone.Dark].Mix(Palette.OfClan("veil")[Tone.Dark], 0.6f).Mix(palette[Tone.Pale], 0.08f);
        // Turned stones are laid over a larger square, so that the table's corners are still
        // covered.
        Lay(74, 74, marble, shift: 0, unevenness: 0.22f, degrees: 45);
        var carpet = palette[Tone.Blood].Mix(Palette.Night, 0.25f);
        var border = palette[Tone.Blood].Mix(palette[Tone.Pale], 0.3f);
        sheet.Lay(Shapes.Box(new(-128, -HalfHeight, 128, HalfHeight)), carpet);
        foreach (var x in new[] { -115, 115 })
            sheet.Fill(Shapes.Box(new(x - 3, -HalfHeight, x + 3, HalfHeight)), border);
        // The oval is laid after the straight borders to cover them where the carpet widens around
        // the Prince.
        sheet.Lay(Shapes.Oval(0, 0, 190, 124), carpet);
        sheet.Fill(Shapes.Oval(0, 0, 179, 117).Stroked(6), border);
    }

    void Vigil()
    {
        InEachCorner("candles", 492, scale: 1.1f);
        InEachCorner("cushion", 346, degrees: 8);
        // The crown shares the cushion's place and must be drawn after it to lie on top.
        InEachCorner("crown", 346, scale: 0.42f, degrees: -14);
        InEachCorner("candles", 206, scale: 0.9f);
        OnBothSides("rose", 424, x: 404, degrees: 40);
        OnBothSides("rose", -270, x: 404, degrees: -20);
    }
}
