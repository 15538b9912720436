using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The faces of panels and controls. Each has its shadow baked into a margin of <see cref="Outset"/> around it.</summary>
public static class Surfaces
{
    public const float Outset = 32;
    const float Middle = 64;

    public static Sprite Panel { get; } =
        Lit(Palette.Panel.Lighter(0.03f), Palette.Panel.Darker(0.2f), Palette.Brass.WithAlpha(0.4f));

    /// <summary>A row or a tile that lies on a panel or on the backdrop.</summary>
    public static Sprite Raised { get; } =
        Lit(Palette.Raised.Lighter(0.02f), Palette.Raised.Darker(0.22f), Palette.Muted.WithAlpha(0.24f));

    /// <summary>A tile that stands out from its neighbours: the player's own row, a reward to claim.</summary>
    public static Sprite Featured { get; } =
        Lit(Palette.Slate, Palette.Raised.Darker(0.15f), Palette.BrassLight, glow: Palette.Lamp.WithAlpha(0.3f));

    public static Sprite Primary { get; } =
        Key(
            Palette.BrassLight,
            Palette.Brass.Darker(0.06f),
            Palette.BrassLight.Lighter(0.5f),
            Palette.BrassDark.Darker(0.15f)
        );
    public static Sprite Secondary { get; } =
        Key(Palette.Slate, Palette.Raised, Palette.Brass.WithAlpha(0.6f), Palette.Panel.Darker(0.3f));
    public static Sprite Danger { get; } =
        Key(
            Palette.Blood.Lighter(0.08f),
            Palette.Blood.Darker(0.3f),
            Palette.Blood.Lighter(0.45f),
            Palette.Blood.Darker(0.6f)
        );

    /// <summary>A hollow, for fields, tracks and empty slots.</summary>
    public static Sprite Well { get; } =
        Bake(
            Sizes.Corner,
            (canvas, face) =>
            {
                canvas.Box(
                    face,
                    Sizes.Corner,
                    Brush.Vertical(face.Top, face.Top + Sizes.Corner, Palette.Deep, Palette.Ground.WithAlpha(0.92f))
                );
                canvas.Box(
                    face.Inset(1),
                    Sizes.Corner - 1,
                    Brush
                        .Vertical(face.Top, face.Bottom, Palette.Slate.WithAlpha(0.45f), Palette.Slate.WithAlpha(0.8f))
                        .Stroked(2)
                );
            }
        );

    /// <summary>One of a row of tabs. That of the page that is shown is <see cref="ChosenTab"/>.</summary>
    public static Sprite Tab => Well;
    public static Sprite ChosenTab => Featured;

    /// <summary>The grander panel of dialogs and drawers, with a second line inside its edge.</summary>
    public static Sprite Frame { get; } =
        Bake(
            Space.Large,
            (canvas, face) =>
            {
                DropShadow(canvas, face, Space.Large);
                canvas.Box(
                    face,
                    Space.Large,
                    Brush.Vertical(face.Top, face.Bottom, Palette.Raised.Darker(0.08f), Palette.Panel.Darker(0.25f))
                );
                canvas.Box(
                    face.Inset(1.5f),
                    Space.Large - 1.5f,
                    Brush.Vertical(face.Top, face.Bottom, Palette.BrassLight, Palette.BrassDark).Stroked(3)
                );
                canvas.Box(face.Inset(13), Space.Large - 12, Brush.Solid(Palette.Brass.WithAlpha(0.2f)).Stroked(2));
            }
        );

    /// <summary>A white edge that glows, to be tinted and laid over a surface.</summary>
    public static Sprite GlowingEdge { get; } =
        Bake(
            Space.Large,
            (canvas, face) =>
            {
                canvas.Box(face, Sizes.Corner, Brush.Solid(Colour.White.WithAlpha(0.8f)).Stroked(8).Blurred(9));
                canvas.Box(face.Inset(1), Sizes.Corner, Brush.Solid(Colour.White).Stroked(5));
            }
        );

    /// <summary>A panel in a colour of its own, such as a clan's or a rarity's. Keep the result: each call bakes a sprite.</summary>
    public static Sprite Tinted(Colour colour) =>
        Lit(colour.Darker(0.55f), colour.Darker(0.82f), colour.WithAlpha(0.85f));

    static Sprite Lit(Colour top, Colour bottom, Colour edge, Colour? glow = null) =>
        Bake(
            Sizes.Corner,
            (canvas, face) =>
            {
                if (glow is { } light)
                    canvas.Box(face, Sizes.Corner, Brush.Solid(light).Blurred(10));
                else
                    DropShadow(canvas, face, Sizes.Corner);
                canvas.Box(face, Sizes.Corner, Brush.Vertical(face.Top, face.Bottom, top, bottom));
                canvas.Box(
                    face.Inset(1),
                    Sizes.Corner - 1,
                    Brush.Vertical(face.Top, face.Bottom, edge, edge.WithAlpha(edge.A * 0.45f)).Stroked(2)
                );
            }
        );

    /// <summary>A face that stands on a darker lip, so that it looks as if it could be pushed down.</summary>
    static Sprite Key(Colour top, Colour bottom, Colour edge, Colour lip) =>
        Bake(
            Space.Large,
            (canvas, face) =>
            {
                var cap = face with { Bottom = face.Bottom - 7 };
                DropShadow(canvas, face, Sizes.Corner);
                canvas.Box(face, Sizes.Corner, Brush.Solid(lip));
                canvas.Box(cap, Sizes.Corner, Brush.Vertical(cap.Top, cap.Bottom, top, bottom));
                canvas.Box(
                    cap.Inset(1),
                    Sizes.Corner - 1,
                    Brush.Vertical(cap.Top, cap.Bottom, edge, edge.WithAlpha(edge.A * 0.4f)).Stroked(2.5f)
                );
            }
        );

    static void DropShadow(SKCanvas canvas, SKRect face, float radius) =>
        canvas.Box(
            face with
            {
                Top = face.Top + 10,
                Bottom = face.Bottom + 7,
            },
            radius,
            Brush.Solid(Colour.Black.WithAlpha(0.5f)).Blurred(9)
        );

    static Sprite Bake(float corner, Action<SKCanvas, SKRect> paint)
    {
        var side = 2 * (Outset + corner) + Middle;
        return Sprite.Paint(
            side,
            side,
            canvas => paint(canvas, SKRect.Create(side, side).Inset(Outset)),
            new Vector4(Outset + corner)
        );
    }
}
