using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>What a texture shows outside the coordinates 0 to 1.</summary>
public enum TextureWrap
{
    Clamp,
    Repeat,
    Mirror,
}

/// <summary>A picture to draw with. Pixel and texture coordinates start at the bottom left.</summary>
public partial class Texture : IDestroyable
{
    TexturePixels? pixels;

    Texture(int width, int height, TexturePixels pixels, bool isRepeatable)
        : this(width, height)
    {
        this.pixels = pixels;
        if (isRepeatable)
            AllowShedding();
    }

    private protected Texture(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = width;
        Height = height;
    }

    public static Texture White { get; } = Paint(1, 1, canvas => canvas.Clear(SKColors.White));

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }
    public Vector2 Size => new(Width, Height);
    public bool IsDestroyed { get; private set; }

    public TextureWrap Wrap
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    /// <summary>Whether smaller copies are kept, so that the picture stays smooth when drawn small.</summary>
    public bool Mipmaps
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    } = true;

    /// <summary>The pixels, for painting into other textures; none once destroyed. Once asked for, they are never shed.</summary>
    public virtual SKImage? Image => pixels?.Keep();

    /// <summary>A texture that is painted, with y pointing down, the first time that it is drawn.</summary>
    /// <remarks>
    /// A repeatable painting may be done again, on any thread and on a canvas scaled to half, so its pixels need not be
    /// kept while unseen, nor ever made at a size that is not shown.
    /// </remarks>
    public static Texture Paint(int width, int height, Action<SKCanvas> paint, bool isRepeatable = false)
    {
        var paintsHalf = isRepeatable && width * height >= FewestPixelsToShed && Math.Min(width, height) > 1;
        var pixels = new TexturePixels(
            () => Painted(width, height),
            paintsHalf ? () => Painted(width / 2, height / 2) : null
        );
        return new(width, height, pixels, isRepeatable);

        SKImage Painted(int across, int down)
        {
            using var surface = SKSurface.Create(Graphics.Format(across, down));
            surface.Canvas.Scale((float)across / width, (float)down / height);
            paint(surface.Canvas);
            return surface.Snapshot();
        }
    }

    /// <summary>Decodes a PNG, JPEG or WebP picture, on any thread; none when the bytes are not a whole picture, or a side is too long.</summary>
    public static Texture? FromBytes(ReadOnlySpan<byte> bytes, bool mipmaps = true, int longestSide = int.MaxValue)
    {
        var file = bytes.ToArray();
        return Decoded(() => file is [] ? null : SKData.CreateCopy(file), mipmaps, longestSide);
    }

    /// <summary>The same from a file, which is read again when need be in place of keeping its bytes.</summary>
    /// <remarks>If the file has gone by then, the picture stays, but softer.</remarks>
    public static Texture? FromFile(string path, int longestSide = int.MaxValue) =>
        Decoded(
            () =>
            {
                using var file = new FileStream(
                    path,
                    FileMode.Open,
                    FileAccess.Read,
                    FileShare.Read | FileShare.Delete
                );
                if (file.Length == 0)
                    return null;

                var data = SKData.Create(file.Length);
                file.ReadExactly(data.Span);
                return data;
            },
            mipmaps: true,
            longestSide
        );

    /// <summary>A texture from rows of pixels, the bottom row first.</summary>
    public static Texture FromPixels(int width, int height, ReadOnlySpan<Colour> pixels)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(pixels.Length, width * height);
        var rows = new SKColor[pixels.Length];
        for (var i = 0; i < pixels.Length; i++)
            rows[(height - 1 - i / width) * width + i % width] = pixels[i].ToSkia();

        using var bitmap = new SKBitmap(Graphics.Format(width, height)) { Pixels = rows };
        return FromImage(Freeze(bitmap));
    }

    static Texture FromImage(SKImage image)
    {
        var texture = new Texture(image.Width, image.Height, new(() => image), isRepeatable: false);

        // Taken now, so that it is freed with the texture even if it is never drawn.
        _ = texture.Image;
        return texture;
    }

    static Texture? Decoded(Func<SKData?> read, bool mipmaps, int longestSide)
    {
        if (Decode(read, longestSide) is not { } first)
            return null;

        var size = first.Info.Size;
        TexturePixels? pixels = null;
        pixels = new(() =>
            Interlocked.Exchange(ref first, null) ?? Again() ?? TextureLevel.Resize(pixels![PictureSize.Quarter], size)
        );
        var texture = new Texture(size.Width, size.Height, pixels, isRepeatable: true) { Mipmaps = mipmaps };
        _ = mipmaps ? pixels[PictureSize.Quarter] : texture.Image;
        return texture;

        SKImage? Again()
        {
            try
            {
                return Decode(read, longestSide) is { } image && image.Info.Size == size ? image : null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return null;
            }
        }
    }

    static SKImage? Decode(Func<SKData?> read, int longestSide)
    {
        using var data = read();
        if (data is null)
            return null;

        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide)
            return null;

        using var bitmap = new SKBitmap();
        var format = Graphics.Format(codec.Info.Width, codec.Info.Height);
        return bitmap.TryAllocPixels(format) && codec.GetPixels(format, bitmap.GetPixels()) == SKCodecResult.Success
            ? Freeze(bitmap)
            : null;
    }

    static SKImage Freeze(SKBitmap bitmap)
    {
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    public Colour GetPixel(int x, int y)
    {
        using var pixel = new SKBitmap(Graphics.Format(1, 1));
        return RequireImage().ReadPixels(pixel.Info, pixel.GetPixels(), pixel.RowBytes, x, Height - 1 - y)
            ? pixel.GetPixel(0, 0).ToColour()
            : throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) is outside the texture.");
    }

    public byte[] EncodePng(bool compress = true)
    {
        using var bitmap = SKBitmap.FromImage(RequireImage());
        using var pixels = bitmap.PeekPixels();

        // Trying every filter, and compressing more, would take five times as long to save a fifth.
        var options = compress
            ? new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, zLibLevel: 1)
            : new(SKPngEncoderFilterFlags.None, zLibLevel: 0);
        using var data = pixels.Encode(options);
        return data!.ToArray();
    }

    /// <summary>Writes the picture as a PNG file, making its folder if need be.</summary>
    public void SavePng(string path, bool compress = true)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, EncodePng(compress));
    }

    /// <summary>Frees the pixels. Whatever still refers to the texture draws nothing.</summary>
    public virtual void Destroy()
    {
        IsDestroyed = true;
        Changed();
        pixels?.Dispose();
        pixels = null;
    }

    SKImage RequireImage() => Image ?? throw new EngineException($"The texture {Name} was destroyed.");
}
