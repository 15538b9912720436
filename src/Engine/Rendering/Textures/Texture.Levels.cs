using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

// Most pictures are hidden or shown small for most of their lives, so those that can be made again give up their larger
// sizes, which are nearly all of their memory, until they are next shown.
public partial class Texture
{
    const int FewestPixelsToShed = 128 * 128;

    /// <summary>Time for a new picture to be shown, and the much longer time that one which has been shown may soon return in.</summary>
    const float SecondsWhenNew = 0.5f;
    const float SecondsWhenShown = 3;

    /// <summary>The half size costs a quarter as much to keep, and most pictures have to be made whole to get it back.</summary>
    const float SecondsWhenHalf = 5;

    /// <summary>A stand-in that is enlarged no more than this is not worth replacing.</summary>
    const float UnnoticedStretch = 1.2f;

    /// <summary>The same for a picture that can hardly be seen, as one that grows while it fades out.</summary>
    const float UnnoticedFaintStretch = 1.5f;

    static readonly List<WeakReference<Texture>> Sheddable = [];

    /// <summary>The device belongs to the main thread, so these must not be left to the finaliser.</summary>
    static readonly HashSet<Texture> OnDevice = [];

    /// <summary>One picture at a time, so as to leave the other cores to the frames.</summary>
    static Task remaking = Task.CompletedTask;

    readonly TextureLevel?[] levels = new TextureLevel?[(int)PictureSize.Quarter + 1];
    TextureLevel? mipmapped;
    bool isSheddable;
    float secondsOfFullSize = SecondsWhenNew;
    float secondsOfHalfSize = SecondsWhenHalf;

    ref TextureLevel? Whole => ref levels[(int)PictureSize.Full];

    /// <summary>Makes the half size on a worker thread, so that the first frame to show the picture need not.</summary>
    public Task Prepare()
    {
        secondsOfHalfSize = SecondsWhenHalf;
        return pixels?.MakeInBackground(PictureSize.Half) ?? Task.CompletedTask;
    }

    /// <summary>Also hands the device the size that so many screen pixels need, for a picture that is about to be shown.</summary>
    public async Task Prepare(Vector2 shownSize)
    {
        var size = SizeFor(shownSize);
        (secondsOfFullSize, secondsOfHalfSize) = (SecondsWhenShown, SecondsWhenHalf);
        while (pixels?.Has(size) == false)
            await pixels.MakeInBackground(size);
        if (pixels is not null)
            LevelOf(size);
    }

    /// <summary>Gives up the larger sizes at once, for a picture that has been loaded well before it is needed.</summary>
    public void Shrink()
    {
        if (!Array.Exists(levels, level => level is not null))
            GiveUp(PictureSize.Half);
    }

    /// <summary>Gives up every size, for a picture that is on show nowhere any more, and will not be for long.</summary>
    public void Hide() => GiveUp(PictureSize.Quarter);

    /// <summary>Frees the sizes that have not been needed for a while, so many seconds after the last call.</summary>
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
    /// A size that is missing is made in the background while a smaller one stands in, unless it must be exact.
    /// </summary>
    internal TextureLevel? LevelFor(Vector2? shownSize, bool isExact, float opacity = 1)
    {
        if (IsDestroyed)
            return null;

        if (!Mipmaps)
            return Whole ??= Level(Image!);
        if (pixels is null || shownSize is not { } shown)
            return mipmapped ??= new(Image!, SKMipmapMode.Nearest, Wrap, ownsImage: false);

        var size = SizeFor(shown);
        if (size == PictureSize.Full)
            secondsOfFullSize = SecondsWhenShown;
        if (size <= PictureSize.Half)
            secondsOfHalfSize = SecondsWhenHalf;

        var unnoticed = float.Lerp(UnnoticedFaintStretch, UnnoticedStretch, opacity);
        for (; !isExact && levels[(int)size] is null && !pixels.Has(size) && pixels.HasStandIn; size++)
        {
            if (remaking.IsCompleted && !IsHalfEnough(size, shown / unnoticed))
                remaking = pixels.MakeInBackground(size);
        }

        var level = LevelOf(size);
        return size == PictureSize.Quarter ? level.Reduced(shown) : level;
    }

    private protected void Changed()
    {
        for (var size = PictureSize.Full; size <= PictureSize.Quarter; size++)
            Drop(size);
        mipmapped?.Dispose();
        mipmapped = null;
    }

    PictureSize SizeFor(Vector2 shown)
    {
        var size = PictureSize.Full;
        while (size < PictureSize.Quarter && IsHalfEnough(size, shown))
            size++;
        return size;
    }

    bool IsHalfEnough(PictureSize size, Vector2 shown) =>
        TextureLevel.IsHalfEnough(Width >> (int)size, Height >> (int)size, shown);

    TextureLevel LevelOf(PictureSize size) =>
        levels[(int)size] ??= size == PictureSize.Quarter ? Level(pixels![size]) : Upload(size);

    TextureLevel Level(SKImage image) => new(image, SKMipmapMode.None, Wrap, ownsImage: false);

    /// <summary>The device needs a copy of its own in any case, and once it has one the original is not kept.</summary>
    TextureLevel Upload(PictureSize size)
    {
        var image = pixels![size];
        if (!isSheddable || Graphics.Device is not { } device || image.ToTextureImage(device) is not { } copy)
            return Level(image);

        OnDevice.Add(this);
        var level = new TextureLevel(copy, SKMipmapMode.None, Wrap, ownsImage: true)
        {
            HasClearRim = TextureLevel.IsClearAtRim(image),
        };
        pixels.TryShed(size);

        // Making the full size has made this one again, too.
        if (IsOnDevice(PictureSize.Half))
            pixels.TryShed(PictureSize.Half);
        return level;
    }

    void AllowShedding()
    {
        isSheddable = Width * Height >= FewestPixelsToShed;
        if (!isSheddable)
            return;

        lock (Sheddable)
            Sheddable.Add(new(this));
    }

    void GiveUp(PictureSize smallest)
    {
        if (!isSheddable || pixels is null)
            return;

        for (var size = PictureSize.Full; size <= smallest; size++)
        {
            pixels.TryShed(size);
            Drop(size);
        }
    }

    void ShedIfUnseen(float seconds)
    {
        if (pixels is null)
            return;

        if (IsOnDevice(PictureSize.Full))
            pixels.TryShed(PictureSize.Full);
        if (IsOnDevice(PictureSize.Half))
            pixels.TryShed(PictureSize.Half);

        if (IsOnDevice(PictureSize.Full) || pixels.Has(PictureSize.Full))
            ShedAfter(PictureSize.Full, ref secondsOfFullSize);
        else if (IsOnDevice(PictureSize.Half) || pixels.Has(PictureSize.Half))
            ShedAfter(PictureSize.Half, ref secondsOfHalfSize);

        void ShedAfter(PictureSize size, ref float secondsLeft)
        {
            if ((secondsLeft -= seconds) <= 0 && (pixels.TryShed(size) || IsOnDevice(size)))
                Drop(size);
        }
    }

    bool IsOnDevice(PictureSize size) => levels[(int)size] is { IsOnDevice: true };

    void Drop(PictureSize size)
    {
        ref var level = ref levels[(int)size];
        level?.Dispose();
        level = null;
        if (!IsOnDevice(PictureSize.Full) && !IsOnDevice(PictureSize.Half))
            OnDevice.Remove(this);
    }
}
