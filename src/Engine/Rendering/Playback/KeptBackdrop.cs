using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// The pixels of the still layers that a picture begins with, such as scenery with a table on it. Whatever moves
/// over them then costs one copy in place of them all. Where nothing stands still, it takes no memory.
/// </summary>
sealed class KeptBackdrop(SKRectI area) : IDisposable
{
    /// <summary>Slow effects stand still for nearly as long between their steps.</summary>
    const int FramesBeforeKeeping = 6;
    const float LargeShare = 0.25f;

    /// <summary>Layers that cover the picture fewer times than this cost no more than their copy would.</summary>
    const float LeastCover = 1.5f;

    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly List<(int Signature, int Frames)> ages = [];
    readonly List<(int Signature, SKRectI Bounds)> kept = [];
    RenderTexture? texture;
    SKSurface? surface;

    /// <summary>How many of the list's first calls are kept.</summary>
    public int Calls => kept.Count;

    /// <summary>While the whole picture is drawn, as under a sheet that fades, small calls are worth keeping too.</summary>
    public void Update(DisplayList list, bool isDrawnWhole)
    {
        DropChanged(list);
        var stillCalls = CountStillCalls(list.Calls);
        var worthKeeping = CountWorthKeeping(list.Calls[..stillCalls], isDrawnWhole ? 0 : LargeShare);
        if (worthKeeping <= Calls)
            return;

        Draw(list, list.Area, Calls..worthKeeping);
        foreach (ref readonly var call in list.Calls[Calls..worthKeeping])
            kept.Add((call.Signature, call.Bounds));
    }

    public void Show(SKCanvas canvas, SKRectI part)
    {
        if (texture is null)
            return;

        canvas.ResetMatrix();
        canvas.DrawImage(texture.Image, part, part, SKSamplingOptions.Default, copy);
    }

    public void Dispose()
    {
        Release();
        copy.Dispose();
    }

    void Release()
    {
        texture?.Destroy();
        (texture, surface) = (null, null);
    }

    /// <summary>Draws what lies under the first kept call that has changed, where that or a later one was.</summary>
    void DropChanged(DisplayList list)
    {
        var same = 0;
        while (same < Calls && same < list.Calls.Length && kept[same].Signature == list.Calls[same].Signature)
            same++;
        if (same == Calls)
            return;

        if (CountWorthKeeping(list.Calls[..same], leastShare: 0) == 0)
        {
            kept.Clear();
            Release();
            return;
        }

        var changed = kept[same].Bounds;
        for (var i = same + 1; i < Calls; i++)
            changed = SKRectI.Union(changed, kept[i].Bounds);
        kept.RemoveRange(same, Calls - same);
        Draw(list, changed, ..same);
    }

    void Draw(DisplayList list, SKRectI part, Range which)
    {
        texture ??= new(area.Right, area.Bottom);
        surface ??= texture.BeginDrawing();
        texture.DropSnapshot();
        list.Play(surface.Canvas, part, which);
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

    int CountWorthKeeping(ReadOnlySpan<DrawCall> calls, float leastShare)
    {
        var (count, cover) = (0, 0f);
        for (var i = 0; i < calls.Length && calls[i].Kind != DrawCallKind.BeginLayer; i++)
        {
            var share = (float)calls[i].Bounds.Width * calls[i].Bounds.Height / (area.Width * area.Height);
            cover += calls[i].Kind == DrawCallKind.Clear ? 0 : share;
            if (share >= leastShare && cover >= LeastCover)
                count = i + 1;
        }
        return count;
    }
}
