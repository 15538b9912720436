using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// A texture's picture at its full and at half size, each made when it is first needed, on any thread. The full size
/// can be shed and made again, and the half size then stands in for it.
/// </summary>
sealed class TexturePixels : IDisposable
{
    readonly Func<SKImage> make;
    readonly Lazy<SKImage> half;
    readonly Lock shedding = new();
    Lazy<SKImage> full;
    bool isKept;
    Task background = Task.CompletedTask;

    public TexturePixels(Func<SKImage> make) =>
        (this.make, full, half) = (make, new(make), new(() => TextureLevel.Halve(Full)));

    public SKImage Full => full.Value;
    public SKImage Half => half.Value;
    public bool HasFull => full.IsValueCreated;
    public bool HasHalf => half.IsValueCreated;

    /// <summary>Makes both sizes on a worker thread, unless one is at it already or has failed.</summary>
    public Task MakeInBackground()
    {
        if (background.IsCompletedSuccessfully && !(HasFull && HasHalf))
            background = Worker.Run(() => (Full, Half));
        return background;
    }

    /// <summary>The full size, which from now on is never shed.</summary>
    public SKImage Keep()
    {
        lock (shedding)
            isKept = true;
        return Full;
    }

    /// <summary>Frees the full size; false if it is kept, or while there is nothing yet to stand in for it.</summary>
    public bool TryShed()
    {
        lock (shedding)
        {
            if (isKept || !MakeInBackground().IsCompletedSuccessfully)
                return false;

            Full.Dispose();
            full = new(make);
            return true;
        }
    }

    public void Dispose() =>
        background.ContinueWith(
            _ =>
            {
                if (HasFull)
                    Full.Dispose();
                if (HasHalf)
                    Half.Dispose();
            },
            TaskContinuationOptions.ExecuteSynchronously
        );
}
