/*
 * Paints the parts of a card with Skia and hands them out as sprites, in units where the face is
 * 500 by 700. Parts that cover the face go through Sheet, which adds the bleed and moves the
 * origin to the face's corner; gems, ribbons and rarity marks go straight to Paint with a size of
 * their own. Paint takes the sharpness as pixels per unit, so a soft picture can have few pixels
 * without a change to its layout. The common parts are kept in static properties, while Banner and
 * RarityMark ask for a new sprite on each call and leave it to the caller to keep.
 */
using QuillmoorGames.Velk.Game.Match.State;
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The painted parts of a card, in the units of its face.</summary>
public static class CardPictures
{
    /// <summary>
    /// Skia's y runs downwards, so on a sheet 0 is the top of the face and 700 its foot. The path
    /// strings hold plain numbers in these units and don't follow when Width or Height changes.
    /// </summary>
    public const float Width = 500;
    public const float Height = 700;

    /// <summary>How far a sheet reaches beyond the face on each side, for shadows and ornaments.</summary>
    public const float Bleed = 48;

    /// <summary>
    /// The radius at the face's outer edge. A line set in by the rim's width takes the same amount
    /// off the radius to stay parallel: 38 less 20 leaves 18.
    /// </summary>
    internal const float Corner = 38;
    internal const float RimWidth = 20;
    /// <summary>
    /// The meshes that show the ribbon and the gems are made from this height and GemSize too, so
    /// picture and mesh keep the same proportions.
    /// </summary>
    internal const float BannerHeight = 240;
    internal const float GemSize = 168;
    const float Sharpness = 1.5f;

    /// <summary>
    /// Static initialisers run from top to bottom, so this has to stay above the sprites whose
    /// painting reads it. Below them it could still be an empty rectangle.
    /// </summary>
    internal static readonly SKRect Face = SKRect.Create(Width, Height);

    /// <summary>The card's shadow and blank stock, which shows while its picture is missing.</summary>
    public static Sprite Stock { get; } =
        Sheet(
            canvas =>
            {
                // The shadow goes first and 12 lower than the face, so that Ground covers all of
                // it but the lower edge and the blur around it.
                canvas.Box(
                    SKRect.Create(0, 12, Width, Height),
                    Corner,
                    Brush.Solid(Colour.Black.WithAlpha(0.6f)).Blurred(12)
                );
                Ground(canvas, Palette.Slate);
                // The lozenge's corners are 160 to each side of (250, 340) and 190 above and below
                // it, and the lantern is stamped on that same point.
                canvas.Path("M250 150L410 340L250 530L90 340Z", Brush.Solid(Palette.Brass.WithAlpha(0.45f)).Stroked(4));
                Stamp(canvas, Icons.Lantern, Width / 2, 340, 150, Palette.Brass);
            },
            sharpness: 0.75f
        );

    /// <summary>What covers the face of a card that the player may not see: somebody in a cloak, a hat and a mask.</summary>
    public static Sprite Veil { get; } =
        Sheet(canvas =>
        {
            const string cloak =
                "M0 566Q74 540 92 446Q132 470 150 516Q244 540 262 700H-262Q-244 540 -150 516Q-132 470 -92 446Q-74 540 0 566Z";
            const string head =
                "M0 190C84 190 118 250 112 330C106 430 50 490 0 494C-50 490 -106 430 -112 330C-118 250 -84 190 0 190Z";
            const string hat =
                "M0 84C70 84 118 120 132 186Q186 172 226 128Q224 230 132 258Q66 238 0 238Q-66 238 -132 258Q-224 230 -226 128Q-186 172 -132 186C-118 120 -70 84 0 84Z";
            const string mask =
                "M0 280C44 246 112 240 172 258C188 316 158 396 96 400C54 402 26 376 0 354C-26 376 -54 402 -96 400C-158 396 -188 316 -172 258C-112 240 -44 246 0 280Z";
            Ground(canvas, Palette.Veil);
            canvas.Save();
            // The cloak reaches 262 to each side of the middle, past the face's half width of 250,
            // and down to the foot at 700. The clip, 2 inside the rim, cuts it off.
            canvas.ClipRoundRect(new(Face.Inset(RimWidth + 2), Corner - RimWidth), antialias: true);
            // From here x is 0 on the card's axis, from which the paths above are counted. The
            // clip was set before this, in the face's own coordinates, and doesn't move along.
            canvas.Translate(Width / 2, 0);
            canvas.Disc(0, 300, 208, Brush.Vertical(92, 508, Palette.Veil.Lighter(0.5f), Palette.Veil));
            canvas.Box(new(-58, 440, 58, 620), 0, Brush.Solid(Palette.Veil.Darker(0.8f)));
            // The order is from back to front: the cloak hides the lower end of the neck, and the
            // hat the crown of the head.
            canvas.Lay(head, Palette.Veil.Darker(0.7f));
            canvas.Lay(cloak, Palette.Veil.Darker(0.45f));
            canvas.Lay(hat, Palette.Veil.Darker(0.8f), rim: 0.9f);
            canvas.Lay(mask, Palette.Text, rim: 0.9f);
            canvas.OnBothSides(() =>
                canvas.Path("M36 326C60 288 112 286 138 308C120 348 70 356 36 326Z", Brush.Solid(Palette.Deep))
            );
            CardFrames.Jewel(canvas, 0, 282, 26, Palette.Blood);
            // Drops the clip and the shift together, so the canvas is left as Sheet handed it
            // over.
            canvas.Restore();
        });

    /// <summary>A white light in the card's shape, to be tinted and put behind it.</summary>
    public static Sprite Halo { get; } =
        Sheet(
            canvas => canvas.Box(Face.Inset(-12), Corner + 12, Brush.Solid(Colour.White).Blurred(13)),
            sharpness: 0.25f
        );

    /// <summary>A white glowing edge in the card's shape, to be tinted and put over it.</summary>
    public static Sprite Outline { get; } =
        Sheet(
            canvas =>
            {
                // A stroke lies half to each side of its line. This one is centred 6 outside the
                // face and is 26 wide, so before the blur it covers from 7 inside the edge to 19
                // outside. The sharp line after it covers from 2 inside to 8 outside.
                canvas.Box(Face.Inset(-6), Corner + 6, Brush.Solid(Colour.White).Stroked(26).Blurred(11));
                canvas.Box(Face.Inset(-3), Corner + 3, Brush.Solid(Colour.White).Stroked(10));
            },
            sharpness: 0.75f
        );

    /// <summary>The card's shape in white.</summary>
    public static Sprite Silhouette { get; } =
        Sheet(canvas => canvas.Box(Face, Corner, Brush.Solid(Colour.White)), sharpness: 0.75f);

    internal static Sprite CostGem { get; } =
        Gem(
            "M84 6C104 36 150 58 150 100A66 62 0 0 1 18 100C18 58 64 36 84 6Z",
            Palette.Blood.Lighter(0.12f),
            Palette.Blood.Darker(0.6f)
        );

    internal static Sprite PowerGem { get; } =
        Gem(
            "M84 12C104 24 126 28 150 28V88C150 126 118 150 84 164C50 150 18 126 18 88V28C42 28 64 24 84 12Z",
            Colour.Hex("#3A62B8"),
            Palette.Ground
        );

    /// <summary>The ribbon that carries the name, under the clan's sign.</summary>
    internal static Sprite Banner(ClanLook clan) =>
        Paint(
            Width,
            BannerHeight,
            canvas =>
            {
                // The ends are 14 from the sides, which is less than RimWidth, and a card's body
                // draws its frame after the ribbon, so they can lie under the rim.
                const string ribbon = "M14 98Q250 70 486 98V194Q250 178 14 194Z";
                canvas.Box(
                    new(14, 0, Width - 14, BannerHeight - 14),
                    0,
                    Brush.Vertical(0, 190, Palette.Deep.WithAlpha(0), Palette.Deep.WithAlpha(0.8f))
                );
                canvas.Path(ribbon, Brush.Solid(Palette.Deep).Stroked(12).Blurred(5));
                canvas.Path(ribbon, Brush.Vertical(80, 194, clan.Colour.Darker(0.5f), clan.Colour.Darker(0.78f)));
                canvas.Path(
                    ribbon,
                    Brush
                        .Linear(
                            new(0, 0),
                            new(Width, 0),
                            clan.Colour.Darker(0.2f),
                            clan.Colour.Lighter(0.5f),
                            clan.Colour.Darker(0.2f)
                        )
                        .Stroked(5)
                );
                // The ring around the next disc reaches 37 + 2.25 from the centre, so a little
                // under 3 of this disc's 42 stays visible as a dark edge.
                canvas.Disc(Width / 2, 58, 42, Brush.Solid(Palette.Deep));
                canvas.Disc(
                    Width / 2,
                    58,
                    37,
                    Brush.Vertical(20, 96, clan.Colour.Darker(0.45f), clan.Colour.Darker(0.8f))
                );
                canvas.Disc(
                    Width / 2,
                    58,
                    37,
                    Brush.Vertical(20, 96, clan.Colour.Lighter(0.55f), clan.Colour).Stroked(4.5f)
                );
                Stamp(canvas, clan.Icon, Width / 2, 58, 48, clan.Colour.Lighter(0.65f));
            }
        );

    /// <summary>The jewel at the foot of the frame. A rarer card has more stones, in a wider setting.</summary>
    internal static Sprite RarityMark(CardRarity rarity) =>
        Paint(
            Width,
            96,
            canvas =>
            {
                // Subtracting enum values gives a whole number: 0 for Common, 1 for the value
                // after it. This needs rarities whose values rise from Common, and none below it
                // may be passed.
                var (colour, rank) = (Palette.Of(rarity), rarity - CardRarity.Common);
                // Rank 0 reaches 44 to each side; rank 3 reaches 152, from x = 98 to 402. Being
                // whole numbers, they also bring no decimal comma of the user's culture into the
                // path string.
                var reach = 44 + 36 * rank;
                var setting =
                    $"M{250 - reach} 50Q230 46 250 14Q270 46 {250 + reach} 50Q270 56 250 84Q230 56 {250 - reach} 50Z";
                // At rank 0 both alphas are 0, so a common card has no glow.
                canvas.Disc(
                    Width / 2,
                    48,
                    46,
                    Brush.Radial(Width / 2, 48, 46, colour.WithAlpha(0.3f * rank), colour.WithAlpha(0))
                );
                canvas.Path(setting, Brush.Solid(Palette.Deep).Stroked(7));
                canvas.Path(setting, Brush.Vertical(20, 76, colour.Lighter(0.6f), colour.Darker(0.35f)));
                // Ranks 0 and 1 have the middle stone alone. Rank 3 adds two pairs, whose left
                // stones are at x = 202 with size 16 and at x = 166 with size 12.
                for (var stone = 1; stone < rank; stone++)
                    CardFrames.Mirrored(
                        canvas,
                        () => CardFrames.Jewel(canvas, Width / 2 - 12 - 36 * stone, 50, 20 - 4 * stone, colour)
                    );
                CardFrames.Jewel(canvas, Width / 2, 49, 22 + 3 * rank, colour);
            }
        );

    /// <summary>A picture of the whole face and its bleed, painted from the face's top left corner.</summary>
    internal static Sprite Sheet(Action<SKCanvas> paint, float sharpness = Sharpness) =>
        Paint(
            Width + 2 * Bleed,
            Height + 2 * Bleed,
            canvas =>
            {
                // Makes (0, 0) the face's corner for the painter. What it paints from -48 to 0
                // lands in the bleed.
                canvas.Translate(Bleed, Bleed);
                paint(canvas);
            },
            sharpness
        );

    /// <summary>
    /// At 1.5 pixels per unit a sheet of 596 by 796 units takes 894 by 1194 pixels; at 0.25, as for
    /// the halo, it takes 149 by 199.
    /// </summary>
    static Sprite Paint(float width, float height, Action<SKCanvas> paint, float sharpness = Sharpness)
    {
        var sprite = Sprite.Paint(width, height, paint, pixelsPerUnit: sharpness);
        // Cards are also drawn far smaller than their pictures, where reading only the full size
        // would make fine lines flicker.
        sprite.Texture.Mipmaps = true;
        return sprite;
    }

    static Sprite Gem(string outline, Colour light, Colour dark) =>
        Paint(
            GemSize,
            GemSize,
            canvas =>
            {
                // Shrinks about the centre to make room for the strokes. The drop's foot is at y =
                // 162, and half of the 15 wide stroke would take it to 169.5, past the picture's
                // edge at 168. Scaled, it ends near 163.
                canvas.Scale(0.92f, 0.92f, GemSize / 2, GemSize / 2);
                // The fill then covers the inner half of this stroke. The brass one on the same
                // line is 8 wide, so 3.5 of the dark is left outside it.
                canvas.Path(outline, Brush.Solid(Palette.Deep).Stroked(15));
                canvas.Path(outline, Brush.Radial(66, 56, 112, light, dark));
                canvas.Path(
                    outline,
                    Brush
                        .Linear(
                            new(30, 10),
                            new(130, 164),
                            Palette.BrassLight.Lighter(0.4f),
                            Palette.Brass,
                            Palette.BrassLight,
                            Palette.BrassDark
                        )
                        .Stroked(8)
                );
                canvas.Path("M33 96Q33 72 50 56", Brush.Solid(Colour.White.WithAlpha(0.3f)).Stroked(5));
            },
            sharpness: 2
        );

    /// <summary>
    /// The base of both Stock and Veil. The light is centred at y = 290, above the face's middle at
    /// 350, and the thin line marks the inner edge of the rim.
    /// </summary>
    static void Ground(SKCanvas canvas, Colour light)
    {
        canvas.Box(Face, Corner, Brush.Radial(Width / 2, 290, 440, light, Palette.Panel, Palette.Ground));
        canvas.Box(Face.Inset(RimWidth), Corner - RimWidth, Brush.Solid(Palette.Brass.WithAlpha(0.6f)).Stroked(4));
    }

    static void Stamp(SKCanvas canvas, Sprite icon, float x, float y, float size, Colour colour)
    {
        // Modulate multiplies each channel by the colour: white parts of an icon take it on, black
        // stays black and clear stays clear. An icon has to be light for its tint to show.
        using var tint = SKColorFilter.CreateBlendMode(colour.ToSkia(), SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = tint };
        // The icon fills a square around (x, y), whatever its own proportions. Blending between
        // mipmaps keeps it smooth when it is drawn smaller than its image.
        canvas.DrawImage(
            icon.Texture.Image,
            SKRect.Create(x - size / 2, y - size / 2, size, size),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear),
            paint
        );
    }
}
