using SkiaSharp;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Collects garbage and gives memory back when nobody is waiting, so that it need not be done when somebody is.</summary>
static class Housekeeping
{
    /// <summary>Most steps between light screens allocate less than this, and are not worth the pause.</summary>
    const long WorthwhileGarbage = 6L << 20;

    /// <summary>Half of the least that the runtime allows before it collects of its own accord.</summary>
    const long YoungGarbage = 3L << 20;

    /// <summary>What has outlived a few young collections would otherwise stay until the match is over.</summary>
    const long OldGarbage = 4L << 20;

    /// <summary>In this time, pictures and newly compiled code leave some megabytes of free pages among those in use.</summary>
    const float SecondsBetweenTrims = 15;

    static readonly TimeSpan TimeToTidy = TimeSpan.FromMilliseconds(10);

    static (int Count, long Allocated) lastCollection;
    static long leastHeap = long.MaxValue;
    static float nextTrim;

    /// <summary>Left alone, the runtime collects in the frames that allocate most, which are those with no time to spare.</summary>
    public static void UseSpareTime(TimeSpan spare)
    {
        var (count, allocated) = (GC.CollectionCount(0), GC.GetTotalAllocatedBytes());
        if (count != lastCollection.Count)
            lastCollection = (count, allocated);
        else if (spare >= TimeToTidy && allocated - lastCollection.Allocated >= YoungGarbage)
            CollectYoungGarbage();

        if (spare >= TimeToTidy && Time.RealNow >= nextTrim)
            TrimInBackground();
    }

    public static void Attend(Application application)
    {
        nextTrim = SecondsBetweenTrims;

        long? tidiedAt = null;
        application
            .Lulls.Subscribe(_ =>
            {
                // This takes no time.
                Graphics.Device?.PurgeUnlockedResources(scratchResourcesOnly: false);

                // The first lull ends the start screen, and the player is waiting for the hub.
                var allocated = GC.GetTotalAllocatedBytes();
                if (tidiedAt is null)
                    NativeHeap.ReturnLargeBlocks(hasStarted: true);
                tidiedAt ??= allocated;
                if (allocated - tidiedAt >= WorthwhileGarbage)
                {
                    Tidy();
                    tidiedAt = allocated;
                }
                else
                {
                    TrimInBackground();
                }
            })
            .AddTo(application.Lifetime);
    }

    /// <summary>Old garbage is collected too once it may be worth it, beside the game, which is held up only for a moment.</summary>
    static void CollectYoungGarbage()
    {
        GC.Collect(0);
        var heap = GC.GetTotalMemory(forceFullCollection: false);
        leastHeap = Math.Min(leastHeap, heap);
        if (heap - leastHeap < OldGarbage)
            return;

        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        leastHeap = heap;
    }

    /// <summary>This may take longer than a frame, but holds up only whoever needs the heap that it has come to.</summary>
    static void TrimInBackground()
    {
        nextTrim = Time.RealNow + SecondsBetweenTrims;
        Task.Run(NativeHeap.Trim).Forget();
    }

    static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        Graphics.Device?.PurgeUnlockedResources(scratchResourcesOnly: false);
        GlPresenter.ReleaseShaderCompiler();
        SKGraphics.PurgeFontCache();
        NativeHeap.Trim();
    }
}
