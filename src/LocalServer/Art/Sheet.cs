using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>A picture in the making, in the style of cut paper and lamplight. It uses up the outlines that it is given.</summary>
sealed class Sheet(SKCanvas canvas, float width, float height)
{
    const int GrainSize = 128;

    static readonly SKImage GrainTile = MakeGrain();

    public float Width { get; } = width;
    public float Height { get; } = height;
    public SKRect Bounds => new(0, 0, Width, Height);

    /// <summary>On a sheet without a background, a glow that ran over the edge would show as a square.</summary>
    public bool KeepsGlowsInside { get; set; }

    /// <summary>Leaves out what burns, for a picture whose fire is to move.</summary>
    public bool IsUnlit { get; set; }

    /// <summary>Paints a PNG file. The painter works in units, of which there are <paramref name="scale"/> pixels to one.</summary>
    public static byte[] Png(SKSizeI size, Action<Sheet> paint, float scale = 1)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        surface.Canvas.Save();
        surface.Canvas.Scale(scale);
        paint(new(surface.Canvas, size.Width / scale, size.Height / scale));
        surface.Canvas.Restore();

        using var grain = GrainTile.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        using var brush = new SKPaint { Shader = grain, BlendMode = SKBlendMode.SrcATop };
        surface.Canvas.DrawPaint(brush);

        // The file only crosses the loopback interface, so speed matters more than size.
        using var pixels = surface.PeekPixels();
        using var file = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1));
        return file!.ToArray();
    }

    /// <summary>Paints with the origin moved, turned and stretched.</summary>
    public void At(float x, float y, Action paint, float scale = 1, float degrees = 0, float stretch = 1)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.Scale(scale * stretch, scale);
        paint();
        canvas.Restore();
    }

    public void Inside(SKPath outline, Action paint)
    {
        canvas.Save();
        using (outline)
            canvas.ClipPath(outline, antialias: true);
        paint();
        canvas.Restore();
    }

    public void Fill(SKPath outline, SKColor colour, float blur = 0)
    {
        using (outline)
            Draw(outline, colour, blur);
    }

    /// <summary>Lays a piece of paper that casts a shadow and catches the light on its upper right edge.</summary>
    public void Lay(SKPath outline, SKColor colour, float rim = 0.55f)
    {
        using (outline)
            Paste(outline, colour, rim);
    }

    public void Part(string name, Palette palette, bool behind = false)
    {
        foreach (var piece in PartLibrary.Cut(name).Where(piece => piece.Behind == behind && !(piece.Lit && IsUnlit)))
        {
            var colour = palette[piece.Tone];
            if (piece.Lit)
            {
                var bounds = piece.Outline.TightBounds;
                Glow(bounds.MidX, bounds.MidY, 50 + Math.Max(bounds.Width, bounds.Height) * 0.7f, colour.Faded(0.6f));
            }

            if (piece.Flat || piece.Tone == Tone.Glow)
                Draw(piece.Outline, colour);
            else
                Paste(piece.Outline, colour, rim: 0.55f);
        }
    }

    public void Emblem(string name, Palette palette, float x, float y, float scale = 1, float degrees = 0) =>
        At(x, y, () => Part(name, palette), scale, degrees);

    /// <summary>Fills the width between two heights with colours that run from top to bottom.</summary>
    public void Wash(float top, float bottom, params SKColor[] colours)
    {
        using var shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colours, SKShaderTileMode.Clamp);
        using var brush = new SKPaint { Shader = shader };
        canvas.DrawRect(new SKRect(0, top, Width, bottom), brush);
    }

    public void Glow(float x, float y, float radius, SKColor colour)
    {
        if (KeepsGlowsInside)
            radius = Math.Min(radius, RoomAround(x, y));

        using var shader = SKShader.CreateRadialGradient(
            new(x, y),
            radius,
            [colour, colour.Faded(0.35f), colour.Faded(0)],
            [0, 0.45f, 1],
            SKShaderTileMode.Clamp
        );
        using var brush = new SKPaint { Shader = shader };
        canvas.DrawCircle(x, y, radius, brush);
    }

    /// <summary>Lays metal leaf where a picture is light, and more of it the lighter it is.</summary>
    public void Leaf(Action picture, SKColor metal)
    {
        byte[] cover = [.. Enumerable.Range(0, 256).Select(light => (byte)Math.Clamp((light - 76) * 3.3f, 0, 255))];
        using var lightness = SKColorFilter.CreateLumaColor();
        using var threshold = SKColorFilter.CreateTable(cover, cover, cover, cover);
        using var filter = SKColorFilter.CreateCompose(threshold, lightness);
        var (pale, deep) = (metal.Mix(SKColors.White, 0.45f), metal.Mix(Palette.Night, 0.3f));
        Masked(picture, filter, [deep, pale, metal, pale, deep]);
    }

    /// <summary>The outline of a picture in one colour.</summary>
    public void Silhouette(Action picture, SKColor colour) => Masked(picture, filter: null, [colour, colour]);

    static SKImage MakeGrain()
    {
        var dice = new Dice("grain");
        using var bitmap = new SKBitmap(GrainSize, GrainSize);
        bitmap.Pixels =
        [
            .. Enumerable
                .Range(0, GrainSize * GrainSize)
                .Select(_ =>
                    dice.Chance(0.5f)
                        ? SKColors.White.Faded(dice.Between(0, 0.035f))
                        : SKColors.Black.Faded(dice.Between(0, 0.07f))
                ),
        ];
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>Fills what a picture covers with colours that run from corner to corner.</summary>
    void Masked(Action picture, SKColorFilter? filter, SKColor[] colours)
    {
        using var mask = new SKPaint { ColorFilter = filter };
        using var shader = SKShader.CreateLinearGradient(
            new(0, 0),
            new(Width, Height),
            colours,
            SKShaderTileMode.Clamp
        );
        using var fill = new SKPaint { Shader = shader, BlendMode = SKBlendMode.SrcIn };
        canvas.SaveLayer();
        canvas.SaveLayer(mask);
        picture();
        canvas.Restore();
        canvas.DrawPaint(fill);
        canvas.Restore();
    }

    /// <summary>How far it is from a point to the nearest edge, however the painter's own space is turned.</summary>
    float RoomAround(float x, float y)
    {
        var (matrix, edges) = (canvas.TotalMatrix, canvas.DeviceClipBounds);
        var point = matrix.MapPoint(x, y);
        var across = Math.Min(point.X - edges.Left, edges.Right - point.X);
        var along = Math.Min(point.Y - edges.Top, edges.Bottom - point.Y);
        return Math.Min(across, along) / matrix.MapRadius(1);
    }

    void Paste(SKPath outline, SKColor colour, float rim)
    {
        // The light stays on the upper right of the picture when a figure is mirrored.
        var (right, down) = (Math.Sign(canvas.TotalMatrix.ScaleX), Math.Sign(canvas.TotalMatrix.ScaleY));
        At(-2 * right, 4 * down, () => Draw(outline, SKColors.Black.Faded(0.4f), blur: 4));
        Draw(outline, colour);

        var thickness = Math.Min(outline.Bounds.Width, outline.Bounds.Height);
        Edge(outline, Math.Min(thickness * 0.14f, 16) * right, -2 * down, Palette.Night.Faded(0.2f));
        Edge(outline, -2.6f * right, 2.2f * down, Palette.Lamplight.Faded(rim));
    }

    /// <summary>Colours the sliver of an outline that a shifted copy of it leaves bare.</summary>
    void Edge(SKPath outline, float dx, float dy, SKColor colour)
    {
        using var shifted = outline.Transformed(SKMatrix.CreateTranslation(dx, dy));
        canvas.Save();
        canvas.ClipPath(shifted, SKClipOperation.Difference, antialias: true);
        Draw(outline, colour);
        canvas.Restore();
    }

    void Draw(SKPath outline, SKColor colour, float blur = 0)
    {
        using var softness = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var brush = new SKPaint
        {
            Color = colour,
            IsAntialias = true,
            MaskFilter = softness,
        };
        canvas.DrawPath(outline, brush);
    }
}
