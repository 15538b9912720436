using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Has the device draw each batch of calls while the next is being made, and never lets it fall far behind.</summary>
/// <remarks>
/// Software OpenGL keeps the triangles of every batch that waits in memory of its own, and gives that back only when as
/// many are waiting again. Left to itself, it soon holds tens of megabytes.
/// <para>
/// It also frees a fence as soon as somebody has seen it pass, while the thread that let it pass may still write to it,
/// which spoils whatever comes to lie there. That thread has surely left once the next fence has passed.
/// </para>
/// </remarks>
sealed unsafe class GlBatches
{
    const int MostWaiting = 2;
    const uint CommandsComplete = 0x9117;
    const ulong LongestWaitNanoseconds = 1_000_000_000;

    readonly delegate* unmanaged<void> flush;
    readonly delegate* unmanaged<uint, uint, nint> addFence;
    readonly delegate* unmanaged<nint, uint, ulong, uint> waitForFence;
    readonly delegate* unmanaged<nint, void> deleteFence;
    readonly Queue<(nint Fence, nint Hold)> waiting = [];
    nint lastHold;

    public GlBatches()
    {
        flush = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFlush");
        addFence = (delegate* unmanaged<uint, uint, nint>)SDL_GL_GetProcAddress("glFenceSync");
        waitForFence = (delegate* unmanaged<nint, uint, ulong, uint>)SDL_GL_GetProcAddress("glClientWaitSync");
        deleteFence = (delegate* unmanaged<nint, void>)SDL_GL_GetProcAddress("glDeleteSync");
    }

    /// <summary>Ends a batch with the calls that the driver has received since the last.</summary>
    public void Submit()
    {
        if (addFence is not null)
            waiting.Enqueue((addFence(CommandsComplete, 0), addFence(CommandsComplete, 0)));
        flush();
        if (waiting.Count <= MostWaiting)
            return;

        var (fence, hold) = waiting.Dequeue();
        _ = waitForFence(fence, 0, LongestWaitNanoseconds);
        deleteFence(fence);
        deleteFence(lastHold);
        lastHold = hold;
    }
}
