using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>How many times a picture has been halved.</summary>
enum PictureSize
{
    Full,
    Half,
    Quarter,
}

/// <summary>
/// A texture's picture at three sizes, each made when it is first needed, on any thread. The larger two can be shed and
/// made again, and a smaller one then stands in for them. The smallest is shed only of a painting, as a file may be gone
/// by the time that it is read again.
/// </summary>
sealed class TexturePixels : IDisposable
{
    readonly Func<SKImage> makeFull;
    readonly Func<SKImage>? makeHalf;
    readonly Lazy<SKImage>[] sizes;
    readonly Lock shedding = new();
    bool isKept;
    Task background = Task.CompletedTask;

    /// <param name="makeFull">Gives the picture.</param>
    /// <param name="makeHalf">Gives it at half size, if that can be done for less.</param>
    public TexturePixels(Func<SKImage> makeFull, Func<SKImage>? makeHalf = null)
    {
        (this.makeFull, this.makeHalf) = (makeFull, makeHalf);
        sizes = [Unmade(PictureSize.Full), Unmade(PictureSize.Half), Unmade(PictureSize.Quarter)];
    }

    public bool HasStandIn => Has(PictureSize.Quarter);

    public SKImage this[PictureSize size] => sizes[(int)size].Value;

    public bool Has(PictureSize size) => sizes[(int)size].IsValueCreated;

    /// <summary>Makes a size and those below it on a worker thread, unless one is at work already or has failed.</summary>
    public Task MakeInBackground(PictureSize largest)
    {
        if (background.IsCompletedSuccessfully && !(Has(largest) && HasStandIn))
            background = Make(sizes[(int)largest..]);
        return background;

        static Task Make(Lazy<SKImage>[] wanted) => Worker.Run(() => Array.ForEach(wanted, size => _ = size.Value));
    }

    /// <summary>The full size. From now on nothing is shed.</summary>
    public SKImage Keep()
    {
        lock (shedding)
            isKept = true;
        return this[PictureSize.Full];
    }

    /// <summary>Frees a size; false if it is kept, or while there is nothing yet to stand in for it.</summary>
    public bool TryShed(PictureSize size)
    {
        if (!Has(size))
            return true;

        lock (shedding)
        {
            var isLastOfFile = size == PictureSize.Quarter && makeHalf is null;
            if (isKept || isLastOfFile || !MakeInBackground(size).IsCompletedSuccessfully)
                return false;

            this[size].Dispose();
            sizes[(int)size] = Unmade(size);
            return true;
        }
    }

    public void Dispose() =>
        background.ContinueWith(
            _ =>
            {
                foreach (var size in sizes.Where(size => size.IsValueCreated))
                    size.Value.Dispose();
            },
            TaskContinuationOptions.ExecuteSynchronously
        );

    Lazy<SKImage> Unmade(PictureSize size) =>
        size switch
        {
            PictureSize.Full => new(makeFull),
            PictureSize.Half when makeHalf is not null => new(() =>
                Has(PictureSize.Full) ? TextureLevel.Halve(this[PictureSize.Full]) : makeHalf()
            ),
            _ => new(() => TextureLevel.Halve(this[size - 1])),
        };
}
