using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The draw calls of one picture, written down so that they can be compared with the last and played in part.</summary>
sealed partial class DisplayList : IDisposable
{
    /// <summary>The clip that all others lie in: the area being drawn.</summary>
    const int Outermost = 0;

    readonly List<DrawCall> calls = [];
    readonly List<Clip> clips = [];

    public ReadOnlySpan<DrawCall> Calls => CollectionsMarshal.AsSpan(calls);
    public EffectStore Effects { get; } = new();
    public TriangleBatch Triangles { get; } = new();
    public SKRectI Area => clips[Outermost].Bounds;

    /// <summary>The innermost clip. Setting it to an earlier value leaves all those entered since.</summary>
    public int CurrentClip { get; set; }
    public bool IsClipped => CurrentClip != Outermost;

    public void Begin(SKRectI area)
    {
        Forget();
        unsubmitted = 0;
        clips.Clear();
        clips.Add(new Clip(Outermost, SKMatrix.Identity, area, area, 0));
        CurrentClip = Outermost;
    }

    /// <summary>Drops the calls of which nothing shows, so that what goes on behind a panel costs nothing.</summary>
    public void DropHidden()
    {
        var (firstSeen, layers) = (0, 0);
        for (var i = 0; i < calls.Count; i++)
        {
            layers += calls[i].Kind switch
            {
                DrawCallKind.BeginLayer => 1,
                DrawCallKind.EndLayer => -1,
                _ => 0,
            };
            if (calls[i].HidesAll && layers == 0)
                firstSeen = i;
        }
        calls.RemoveRange(0, firstSeen);
    }

    /// <summary>Drops the calls, and with them the pictures that they hold, but stays within the clips.</summary>
    public void Forget()
    {
        calls.Clear();
        Effects.Clear();
        Triangles.Clear();
    }

    public void PushClip(in SKMatrix matrix, SKRect rect)
    {
        var (outer, footprint) = (clips[CurrentClip], new Footprint(rect, matrix));
        var signature = HashCode.Combine(outer.Signature, footprint.Signature);
        clips.Add(new Clip(CurrentClip, matrix, rect, footprint.Within(outer.Bounds), signature));
        CurrentClip = clips.Count - 1;
    }

    public void PopClip() => CurrentClip = clips[CurrentClip].Outer;

    /// <summary>The pixels within the clip that a rectangle may touch.</summary>
    public SKRectI BoundsOf(SKRect rect, in SKMatrix matrix) =>
        new Footprint(rect, matrix).Within(clips[CurrentClip].Bounds);

    /// <summary>Adds a call, unless it is out of sight. The content stands for what its fields do not tell.</summary>
    public void Add(DrawCall call, int content = 0)
    {
        var footprint = new Footprint(call.Area, call.Matrix);
        call.Bounds = footprint.Within(clips[CurrentClip].Bounds);
        if (call.Bounds.Width == 0)
            return;

        call.Clip = CurrentClip;
        call.Signature = HashCode.Combine(
            (int)call.Kind,
            footprint.Signature,
            Hash(call.Source),
            call.Ink.Signature,
            clips[CurrentClip].Signature,
            content
        );
        calls.Add(call);
    }

    public void AddTriangles(TriangleBatch batch, in SKMatrix matrix, in Ink ink, bool isScattered)
    {
        var (area, content) = batch.Summary;
        if (BoundsOf(area, matrix).Width == 0)
            return;

        var call = new DrawCall
        {
            Kind = DrawCallKind.Triangles,
            Matrix = matrix,
            Ink = ink,
            Area = area,
            Corners = (Triangles.Count, batch.Count),
            IsScattered = isScattered,
        };
        Triangles.Add(batch);
        Add(call, content);
    }

    /// <summary>Puts the calls from one on into a layer, no larger than they are.</summary>
    public void Gather(int first, in Ink ink)
    {
        var area = SKRectI.Empty;
        foreach (ref readonly var call in Calls[first..])
            area = area.IsEmpty ? call.Bounds : SKRectI.Union(area, call.Bounds);
        if (area.IsEmpty)
            return;

        var layer = new DrawCall
        {
            Matrix = SKMatrix.Identity,
            Ink = ink,
            Area = area,
        };
        Add(layer with { Kind = DrawCallKind.BeginLayer });
        calls.Insert(first, calls[^1]);
        calls.RemoveAt(calls.Count - 1);
        Add(layer with { Kind = DrawCallKind.EndLayer });
    }

    static int Hash(SKRect rect) => HashCode.Combine(rect.Left, rect.Top, rect.Right, rect.Bottom);

    /// <summary>The bounds and the signature take in those of the outer clips.</summary>
    readonly record struct Clip(int Outer, SKMatrix Matrix, SKRect Rect, SKRectI Bounds, int Signature);
}
