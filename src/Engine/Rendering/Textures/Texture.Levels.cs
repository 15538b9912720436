using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

// Most pictures are hidden or shown small for most of their lives, so those that can be made again give up their full
// size, which is three quarters of their memory, until it is next shown.
public partial class Texture
{
    const int FewestPixelsToShed = 128 * 128;

    /// <summary>Time for a new picture to be shown, and the much longer time that one which has been shown may soon return in.</summary>
    const float SecondsWhenNew = 0.5f;
    const float SecondsWhenShown = 3;

    static readonly List<WeakReference<Texture>> Sheddable = [];

    TextureLevel? whole;
    TextureLevel? half;
    TextureLevel? mipmapped;
    float secondsLeft = SecondsWhenNew;

    /// <summary>Makes the pixels on a worker thread, so that the first frame to show them need not.</summary>
    public Task Prepare() => pixels is { HasHalf: false } ? pixels.MakeInBackground() : Task.CompletedTask;

    /// <summary>Frees the full size of the textures that have not shown it for a while, so many seconds after the last call.</summary>
    internal static void ShedUnseen(float seconds)
    {
        lock (Sheddable)
        {
            foreach (var entry in Sheddable)
            {
                if (entry.TryGetTarget(out var texture))
                    texture.ShedIfUnseen(seconds);
            }
            Sheddable.RemoveAll(static entry => !entry.TryGetTarget(out var texture) || texture.IsDestroyed);
        }
    }

    /// <summary>
    /// The picture to sample when all of it would cover so many screen pixels. Choosing a level here spares the device a
    /// choice at every pixel and the levels that are never seen; with no size, the choice is left to it.
    /// </summary>
    internal TextureLevel? LevelFor(Vector2? shownSize)
    {
        if (IsDestroyed)
            return null;
        if (!Mipmaps)
            return whole ??= Level(Image!);
        if (pixels is null || shownSize is not { } size)
            return mipmapped ??= new(Image!, SKMipmapMode.Nearest, Wrap, ownsImage: false);

        if (!TextureLevel.IsHalfEnough(Width, Height, size))
        {
            secondsLeft = SecondsWhenShown;
            if (pixels.HasFull || !pixels.HasHalf)
                return whole ??= Level(pixels.Full);

            _ = pixels.MakeInBackground();
        }
        return (half ??= Level(pixels.Half)).Reduced(size);
    }

    private protected void Changed()
    {
        whole?.Dispose();
        half?.Dispose();
        mipmapped?.Dispose();
        whole = half = mipmapped = null;
    }

    TextureLevel Level(SKImage image) => new(image, SKMipmapMode.None, Wrap, ownsImage: false);

    void AllowShedding()
    {
        if (Width * Height < FewestPixelsToShed)
            return;

        lock (Sheddable)
            Sheddable.Add(new(this));
    }

    void ShedIfUnseen(float seconds)
    {
        if (pixels is not { HasFull: true })
            return;

        secondsLeft -= seconds;
        if (secondsLeft > 0 || !pixels.TryShed())
            return;

        whole?.Dispose();
        whole = null;
    }
}
