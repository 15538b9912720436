/*
 * Turns sprites and textured rectangles into draw calls on the context's list, placed by the plane
 * that SetTransform last set. The public methods pack colour, texture and material into a Look and
 * take one of three paths: a single rectangle, nine slices or a batch of rounded triangles. Each
 * path drops what would not show, gets an Ink from TryTint and completes it with Shade, which is
 * given the size the texture has on screen. Rectangles and slices then end in Fill, which adds an
 * image call or a rectangle call.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

public sealed partial class DrawContext
{
    /// <summary>
    /// Refilled for each rounded rectangle, so that drawing one does not need a new batch.
    /// </summary>
    readonly TriangleBatch rounded = new();

    /// <summary>Stretches a sprite over a rectangle; with no sprite, fills it.</summary>
    public void DrawSprite(Sprite? sprite, Rect rect, Colour colour, Material? material = null, float cornerRadius = 0)
    {
        // A destroyed sprite draws nothing, whereas null passes this test and gives a plain fill.
        if (sprite is not { IsDestroyed: true })
            DrawTexture(sprite?.Texture, rect, sprite?.Uv ?? Rect.Unit, colour, material, cornerRadius);
    }

    /// <summary>Stretches a part of a texture over a rectangle. Coordinates beyond 0 to 1 follow its wrap mode.</summary>
    public void DrawTexture(
        Texture? texture,
        Rect rect,
        Rect uv,
        Colour colour,
        Material? material = null,
        float cornerRadius = 0
    )
    {
        var look = new Look(colour, texture, material);
        if (cornerRadius > 0)
            DrawRounded(rect, uv, look, cornerRadius);
        else
            DrawRect(rect, uv, look);
    }

    /// <summary>Stretches a sprite's middle and edges but not its corners, which shrink only when they do not fit.</summary>
    public void DrawSliced(
        Sprite sprite,
        Rect rect,
        Colour colour,
        float borderScale = 1,
        Material? material = null,
        bool fillCentre = true
    ) => DrawSliced(sprite, rect, new Look(colour, sprite.Texture, material), borderScale, fillCentre);

    internal void DrawRect(Rect rect, Rect uv, in Look look) => DrawRect(rect, uv, look, plane);

    internal void DrawSliced(Sprite sprite, Rect rect, in Look look, float borderScale = 1, bool fillCentre = true)
    {
        // Later steps divide by the borders and scale by these sizes, so empty rectangles must
        // leave here.
        if (sprite.IsDestroyed || rect.Width <= 0 || rect.Height <= 0 || !IsVisible(rect))
            return;

        // Smooth edges would show as seams between the slices.
        if (!TryTint(look, smoothEdges: false, out var ink))
            return;

        var (border, size, uv) = (sprite.Border, sprite.Size, sprite.Uv);
        // One factor for both axes keeps the corners in proportion. A rectangle 30 wide with
        // borders of 20 and 20 gives 0.75, so the corners take 15 each and no middle is left. An
        // axis without borders divides to infinity and so sets no limit.
        var fit = MathF.Min(
            borderScale,
            MathF.Min(rect.Width / (border.X + border.Z), rect.Height / (border.Y + border.W))
        );
        var xs = Cuts(rect.X, rect.Width, border.X * fit, border.Z * fit);
        var ys = Cuts(rect.Y, rect.Height, border.Y * fit, border.W * fit);
        // Borders become fractions of the sprite, then parts of its uv. With 0.5 on both sides the
        // second is cut to 0.499, which leaves 0.001 for the middle; a width of zero would break
        // the division in Fill.
        var us = TextureCuts(uv.X, uv.Width, border.X / size.X, border.Z / size.X);
        var vs = TextureCuts(uv.Y, uv.Height, border.Y / size.Y, border.W / size.Y);

        // One level for all the slices lets the device draw them together.
        var cornerSize = sprite.Texture.Size / sprite.PixelsPerUnit * fit;
        // The size is that of the whole texture at the corners' scale, so a long stretched middle
        // does not affect the choice of level.
        var shownSize = ShownSize(Rect.Centred(rect.Centre, cornerSize), Rect.Unit, plane);
        ink = Shade(ink, look, shownSize);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            // Row 0 is the bottom, since y points up. Slices that the fit has squeezed to nothing
            // are skipped.
            var slice = Cell(xs, ys, column, row);
            if (slice.Width > 0 && slice.Height > 0 && (fillCentre || row != 1 || column != 1))
                Fill(slice, Cell(us, vs, column, row), plane, ink, asImage: look.Effect is null);
        }

        // Gives the four edges of three spans: a start of 0, a length of 100 and borders of 10 and
        // 20 give 0, 10, 80 and 100.
        static Vector4 Cuts(float start, float length, float before, float after) =>
            new(start, start + before, start + length - after, start + length);

        // A sprite that is all border still needs a sliver to stretch.
        static Vector4 TextureCuts(float start, float length, float before, float after) =>
            Cuts(start, length, before * length, MathF.Min(after, 0.999f - before) * length);

        static Rect Cell(Vector4 xs, Vector4 ys, int column, int row) =>
            new(xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]);
    }

    void DrawRect(Rect rect, Rect uv, in Look look, in SKMatrix matrix)
    {
        // Zero uv sizes are refused because ShownSize and Fill divide by them. Negative ones pass,
        // and mirror the texture.
        if (
            rect.Width <= 0
            || rect.Height <= 0
            || uv.Width == 0
            || uv.Height == 0
            || List.BoundsOf(Flip(rect), matrix).Width == 0
        )
            return;

        // An image call copies a part of the picture as it is, so mirrored or repeating
        // coordinates must take the rectangle call instead.
        var isInside =
            uv is { X: >= 0, Y: >= 0, Width: > 0, Height: > 0 } && uv.X + uv.Width <= 1 && uv.Y + uv.Height <= 1;
        var asImage = isInside && look.Material?.Effect is null;
        var isAskew = matrix.SkewX != 0 || matrix.SkewY != 0 || matrix.Persp0 != 0 || matrix.Persp1 != 0;

        // Only hairlines and slanted edges that show gain from smoothing; elsewhere it costs time and leaves seams.
        var isHairline = MathF.Min(rect.Width * MathF.Abs(matrix.ScaleX), rect.Height * MathF.Abs(matrix.ScaleY)) < 4;
        // On an unturned plane, a strip 3 pixels high is smoothed and one 4 pixels high is not.
        if (!TryTint(look, isHairline, out var ink))
            return;

        // Shade comes after TryTint because it uses the ink's final alpha when it picks a level.
        ink = Shade(ink, look, ShownSize(rect, uv, matrix));
        // Without an effect to decide, a clear rim hides the edges only if the whole texture is
        // drawn; a smaller part would cut through the picture inside its rim.
        var hidesEdges = look.Effect?.HidesEdges ?? (uv == Rect.Unit && ink.Picture is { HasClearRim: true });
        Fill(rect, uv, matrix, isAskew && !hidesEdges ? ink with { SmoothEdges = true } : ink, asImage);
    }

    void DrawRounded(Rect rect, Rect uv, in Look look, float cornerRadius)
    {
        // Testing the colour before the batch is built spares the triangles of a shape that would
        // not show.
        if (!IsVisible(rect) || !TryTint(look, smoothEdges: false, out var ink))
            return;

        rounded.Clear();
        RoundedRectangle.AddTo(rounded, rect, uv, cornerRadius);
        List.AddTriangles(rounded, plane, Shade(ink, look, ShownSize(rect, uv, plane)), isScattered: false);
    }

    /// <summary>The screen pixels that a whole texture would cover, judged at the middle of the part that is drawn.</summary>
    static Vector2 ShownSize(Rect rect, Rect uv, in SKMatrix m)
    {
        // These are the matrix columns for local x and y, as pixel x, pixel y and w. The second is
        // subtracted below because the plane has y turned over.
        var (across, down) = (new Vector3(m.ScaleX, m.SkewY, m.Persp0), new Vector3(m.SkewX, m.ScaleY, m.Persp1));
        var middle = across * rect.Centre.X - down * rect.Centre.Y + new Vector3(m.TransX, m.TransY, m.Persp2);
        // Dividing by the uv size scales the part up to the whole: 2 units at 50 pixels each,
        // showing half the texture, give 200 pixels.
        return Vector2.Abs(new Vector2(Stretch(across), Stretch(down)) * rect.Size / uv.Size);

        // The rate at which a projected point moves along an axis. Taking off the middle's share
        // of the change in w accounts for perspective, and leaves zero in the third component.
        float Stretch(Vector3 axis) => (axis - middle / middle.Z * axis.Z).Length() / middle.Z;
    }

    /// <summary>Fills a rectangle with an ink. As an image it is faster, but the texture coordinates must lie within 0 to 1.</summary>
    void Fill(Rect rect, Rect uv, in SKMatrix matrix, in Ink ink, bool asImage)
    {
        // An ink without a picture, such as a plain colour or an effect, takes the rectangle call
        // even when an image was asked for.
        if (asImage && ink.Picture is { } level)
        {
            AddImage(level, uv, Flip(rect), matrix, ink);
            return;
        }

        var coordinates = SKRect.Create(uv.X, uv.Y, uv.Width, uv.Height).Standardized;
        var (scaleX, scaleY) = (rect.Width / uv.Width, rect.Height / uv.Height);
        // The call's area is in texture coordinates, and this matrix carries them to the flipped
        // local space. With x 10, width 40 and u from 0.5 to 1, the scale is 80 and the offset
        // -30, so 0.5 lands on 10 and 1 on 50.
        var uvToLocal = SKMatrix.CreateScaleTranslation(
            scaleX,
            -scaleY,
            rect.X - uv.X * scaleX,
            uv.Y * scaleY - rect.Y
        );
        List.Add(
            new DrawCall
            {
                Kind = DrawCallKind.Rectangle,
                Matrix = matrix.PreConcat(uvToLocal),
                Ink = ink,
                Area = coordinates,
                Source = coordinates,
            }
        );
    }

    /// <summary>
    /// The area must already be flipped. The source is in the level's own pixels from the top, so v
    /// is turned over: the bottom quarter of a level 256 high starts at 192.
    /// </summary>
    void AddImage(TextureLevel level, Rect uv, SKRect area, in SKMatrix matrix, in Ink ink, bool hidesAll = false) =>
        List.Add(
            new DrawCall
            {
                Kind = DrawCallKind.Image,
                Matrix = matrix,
                Ink = ink with { Picture = level },
                Area = area,
                Source = SKRect.Create(
                    uv.X * level.Width,
                    (1 - uv.Y - uv.Height) * level.Height,
                    uv.Width * level.Width,
                    uv.Height * level.Height
                ),
                HidesAll = hidesAll,
            }
        );
}
