using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// Keeps the pixels of whatever is drawn first and does not change, such as a backdrop with a table on it, and shows
/// them in one copy in place of those draw calls. A call is known by a signature that covers all before it too.
/// </summary>
sealed class StillLayer : IDisposable
{
    /// <summary>A copy of the screen costs more than a few calls do.</summary>
    const int FewestCalls = 6;
    const int FramesBeforeKeeping = 8;

    /// <summary>Long, since all is drawn anew when anything kept does move.</summary>
    const int FramesBeforeKeepingMore = 150;

    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly List<int> signatures = [];
    RenderTexture? texture;
    SKSurface? pixels;
    SKCanvas? pixelCanvas;
    SKSurface screen = null!;
    SKRectI area;
    int signature;
    int calls;
    int keptCalls;
    int callsToKeep;

    // The first call that has changed in any of the frames watched.
    int firstChange;
    int framesWatched;

    /// <summary>Whether a kept call has changed in this frame, which must then be drawn again.</summary>
    public bool IsStale { get; private set; }

    /// <summary>Starts a frame by showing what is kept.</summary>
    public void Begin(SKSurface screen, SKCanvas canvas, SKRectI area)
    {
        if (area != this.area)
            Resize(area);

        (this.screen, signature, calls, IsStale) = (screen, 0, 0, false);
        if (keptCalls > 0)
            pixels!.Draw(canvas, area.Left, area.Top, copy);
    }

    /// <summary>Takes in something that affects the calls to come.</summary>
    public void Mix(int state) => signature = HashCode.Combine(signature, state);

    /// <summary>Takes in the next call, and tells whether it has to be made.</summary>
    public bool Needs(int call)
    {
        if (IsStale)
            return false;
        if (calls == callsToKeep && calls > keptCalls)
            Keep();

        Mix(call);
        if (calls == signatures.Count)
            signatures.Add(~signature);
        if (signatures[calls] != signature)
            NoteChange();
        return calls++ >= keptCalls && !IsStale;
    }

    public void End()
    {
        // The end counts as a call, so that a frame which stops short differs, and one that is wholly still can be kept.
        Needs(0);
        if (IsStale || ++framesWatched < (keptCalls > 0 ? FramesBeforeKeepingMore : FramesBeforeKeeping))
            return;

        var stillCalls = Math.Min(firstChange, calls - 1);
        callsToKeep = stillCalls >= keptCalls + FewestCalls ? stillCalls : 0;
        (firstChange, framesWatched) = (int.MaxValue, 0);
    }

    public void Dispose()
    {
        texture?.Destroy();
        copy.Dispose();
    }

    void NoteChange()
    {
        signatures[calls] = signature;
        firstChange = Math.Min(firstChange, calls);
        if (calls < keptCalls)
            (IsStale, keptCalls, callsToKeep) = (true, 0, calls >= FewestCalls ? calls : 0);
        else if (calls < callsToKeep)
            callsToKeep = 0;
    }

    void Keep()
    {
        texture ??= new RenderTexture(area.Width, area.Height);
        pixels ??= texture.BeginDrawing();
        screen.Draw(pixelCanvas ??= pixels.Canvas, -area.Left, -area.Top, copy);
        (keptCalls, callsToKeep) = (calls, 0);
    }

    void Resize(SKRectI area)
    {
        texture?.Destroy();
        (this.area, texture, pixels, pixelCanvas, keptCalls, callsToKeep) = (area, null, null, null, 0, 0);
    }
}
