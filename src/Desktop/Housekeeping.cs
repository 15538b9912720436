namespace QuillmoorGames.Velk.Desktop;

/// <summary>Gives unused memory back to the system in the game's lulls, so that it need not be done in the middle of play.</summary>
static class Housekeeping
{
    /// <summary>A step between light screens leaves less than this behind, and is not worth the pause.</summary>
    const long WorthwhileAllocation = 12L << 20;

    public static void Attend(Application application)
    {
        // The first lull is the start-up's, which the player is waiting out.
        long? allocatedAtLast = null;
        application
            .Lulls.Subscribe(_ =>
            {
                var allocated = GC.GetTotalAllocatedBytes();
                allocatedAtLast ??= allocated;
                if (allocated - allocatedAtLast < WorthwhileAllocation)
                    return;

                allocatedAtLast = allocated;
                Tidy();
            })
            .AddTo(application.Lifetime);
    }

    static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        Graphics.Device?.PurgeUnlockedResources(scratchResourcesOnly: false);
        NativeHeap.Trim();
    }
}
