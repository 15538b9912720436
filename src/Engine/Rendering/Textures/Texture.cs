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
public class Texture : IDestroyable
{
    readonly Lazy<SKImage>? source;
    TextureLevel? whole;
    TextureLevel? mipmapped;

    Texture(int width, int height, Lazy<SKImage> source)
        : this(width, height) => this.source = source;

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

    /// <summary>The pixels, for painting into other textures; none once destroyed.</summary>
    public virtual SKImage? Image => IsDestroyed ? null : source?.Value;

    /// <summary>Rises whenever anything made from this texture goes stale.</summary>
    internal int Version { get; private set; }

    /// <summary>A texture that is painted, with y pointing down, the first time that it is drawn.</summary>
    public static Texture Paint(int width, int height, Action<SKCanvas> paint) =>
        new(
            width,
            height,
            new Lazy<SKImage>(() =>
            {
                using var surface = SKSurface.Create(Graphics.Format(width, height));
                paint(surface.Canvas);
                return surface.Snapshot();
            })
        );

    /// <summary>Decodes a PNG, JPEG or WebP picture, on any thread; none when the bytes are not a whole picture, or a side is too long.</summary>
    public static Texture? FromBytes(ReadOnlySpan<byte> bytes, bool mipmaps = true, int longestSide = int.MaxValue)
    {
        if (bytes.IsEmpty)
            return null;

        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide)
            return null;

        using var bitmap = new SKBitmap();
        var format = Graphics.Format(codec.Info.Width, codec.Info.Height);
        if (!bitmap.TryAllocPixels(format) || codec.GetPixels(format, bitmap.GetPixels()) != SKCodecResult.Success)
            return null;

        var texture = FromBitmap(bitmap);
        texture.Mipmaps = mipmaps;
        return texture;
    }

    /// <summary>A texture from rows of pixels, the bottom row first.</summary>
    public static Texture FromPixels(int width, int height, ReadOnlySpan<Colour> pixels)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(pixels.Length, width * height);
        var rows = new SKColor[pixels.Length];
        for (var i = 0; i < pixels.Length; i++)
            rows[(height - 1 - i / width) * width + i % width] = pixels[i].ToSkia();

        using var bitmap = new SKBitmap(Graphics.Format(width, height)) { Pixels = rows };
        return FromBitmap(bitmap);
    }

    internal static Texture FromImage(SKImage image) => new(image.Width, image.Height, new Lazy<SKImage>(image));

    static Texture FromBitmap(SKBitmap bitmap)
    {
        bitmap.SetImmutable();
        return FromImage(SKImage.FromBitmap(bitmap));
    }

    public Colour GetPixel(int x, int y)
    {
        using var pixel = new SKBitmap(Graphics.Format(1, 1));
        return RequireImage().ReadPixels(pixel.Info, pixel.GetPixels(), pixel.RowBytes, x, Height - 1 - y)
            ? pixel.GetPixel(0, 0).ToColour()
            : throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) is outside the texture.");
    }

    public byte[] EncodePng()
    {
        using var bitmap = SKBitmap.FromImage(RequireImage());
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Writes the picture as a PNG file, making its folder if need be.</summary>
    public void SavePng(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, EncodePng());
    }

    /// <summary>Frees the pixels. Whatever still refers to the texture draws nothing.</summary>
    public virtual void Destroy()
    {
        IsDestroyed = true;
        Changed();
        if (source is { IsValueCreated: true })
            source.Value.Dispose();
    }

    /// <summary>
    /// The picture to sample when all of it would cover so many screen pixels. Choosing a level here spares the device a
    /// choice at every pixel and the levels that are never seen; with no size, the choice is left to it.
    /// </summary>
    internal TextureLevel? LevelFor(Vector2? shownSize)
    {
        if (Image is not { } image)
            return null;
        if (Mipmaps && (shownSize is null || source is null))
            return mipmapped ??= new(image, SKMipmapMode.Nearest, Wrap, ownsImage: false);

        whole ??= new(image, SKMipmapMode.None, Wrap, ownsImage: false);
        return Mipmaps ? whole.Reduced(shownSize!.Value) : whole;
    }

    private protected void Changed()
    {
        whole?.Dispose();
        mipmapped?.Dispose();
        whole = mipmapped = null;
        Version++;
    }

    SKImage RequireImage() => Image ?? throw new ObjectDisposedException(Name, "The texture was destroyed.");
}
