using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// The pixels of the large, still layers that a picture begins with, such as scenery with a table on it. Whatever moves
/// over them then costs one copy in place of them all.
/// </summary>
sealed class KeptBackdrop(SKSizeI size) : IDisposable
{
    const int FramesBeforeKeeping = 8;
    const float LargeShare = 0.25f;

    /// <summary>Layers that cover the picture fewer times than this cost no more than their copy would.</summary>
    const float LeastCover = 1.5f;

    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly RenderTexture texture = new(size.Width, size.Height);
    readonly List<(int Signature, int Frames)> ages = [];

    /// <summary>How many of the list's first calls are kept.</summary>
    public int Calls { get; private set; }

    public void Update(DisplayList list)
    {
        var stillCalls = CountStillCalls(list.Calls);
        var worthKeeping = CountWorthKeeping(list.Calls[..stillCalls]);

        // A call that has changed is young again, so the count cannot stay the same if a kept one did.
        if (worthKeeping == Calls)
            return;

        Calls = worthKeeping;
        if (Calls > 0)
            list.Play(texture.BeginDrawing().Canvas, list.Area, ..Calls);
    }

    public void Show(SKCanvas canvas, SKRectI part)
    {
        if (Calls == 0)
            return;

        canvas.ResetMatrix();
        canvas.DrawImage(texture.Image, part, part, SKSamplingOptions.Default, copy);
    }

    public void Dispose()
    {
        texture.Destroy();
        copy.Dispose();
    }

    int CountStillCalls(ReadOnlySpan<DrawCall> calls)
    {
        var (same, still) = (0, 0);
        for (; same < calls.Length && same < ages.Count && ages[same].Signature == calls[same].Signature; same++)
        {
            ages[same] = (ages[same].Signature, Math.Min(ages[same].Frames + 1, FramesBeforeKeeping));
            if (ages[same].Frames == FramesBeforeKeeping)
                still++;
        }

        ages.RemoveRange(same, ages.Count - same);
        foreach (ref readonly var call in calls[same..])
            ages.Add((call.Signature, 0));
        return still;
    }

    int CountWorthKeeping(ReadOnlySpan<DrawCall> calls)
    {
        var (count, cover) = (0, 0f);
        for (var i = 0; i < calls.Length && calls[i].Kind != DrawCallKind.BeginLayer; i++)
        {
            var share = (float)calls[i].Bounds.Width * calls[i].Bounds.Height / (size.Width * size.Height);
            cover += calls[i].Kind == DrawCallKind.Clear ? 0 : share;
            if (share >= LargeShare && cover >= LeastCover)
                count = i + 1;
        }
        return count;
    }
}
