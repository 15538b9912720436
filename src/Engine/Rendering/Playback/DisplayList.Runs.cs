using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

// Skia builds a program for each mixture of tint, fade, smoothing and perspective, which costs a stall and a megabyte, and
// it makes a call to the device for each tint. With all four worked into the corners of triangles, one program and one
// call serve a whole run of shapes that share a picture.
sealed partial class DisplayList
{
    readonly TriangleBatch run = new();
    DrawCall firstOfRun;

    static bool SuitsTriangles(in DrawCall call) =>
        call.Kind switch
        {
            DrawCallKind.Triangles => IsAffine(call.Matrix),
            DrawCallKind.Image or DrawCallKind.Rectangle => !IsFasterWhole(call)
                && RectangleMesh.CanCut(call.Area, call.Matrix),
            _ => false,
        };

    /// <summary>Skia has a short cut for a plain picture, and without a device for any plain shape.</summary>
    static bool IsFasterWhole(in DrawCall call) =>
        !call.Ink.SmoothEdges
        && IsAffine(call.Matrix)
        && (Graphics.Device is null || (call.Kind == DrawCallKind.Image && IsUntinted(call.Ink)));

    static bool IsAffine(in SKMatrix matrix) => matrix is { Persp0: 0, Persp1: 0 };

    static bool IsUntinted(in Ink ink) => ink.Blend == SKBlendMode.SrcOver && ink.Colour == SKColors.White;

    static bool SharePaint(in DrawCall a, in DrawCall b) =>
        a.Ink.Picture == b.Ink.Picture
        && a.Ink.Blend == b.Ink.Blend
        && a.Ink.Effect.Signature == b.Ink.Effect.Signature
        && (a.Kind == DrawCallKind.Image) == (b.Kind == DrawCallKind.Image);

    void AddToRun(SKCanvas canvas, in DrawCall call)
    {
        if (!SharePaint(call, firstOfRun))
            EndRun(canvas);
        if (run.Count == 0)
            firstOfRun = call;

        if (call.Kind == DrawCallKind.Triangles)
            run.Add(Triangles, call.Corners, call.Matrix, call.Ink.Colour);
        else
        {
            var uv = call.Kind == DrawCallKind.Image ? call.Ink.Picture!.UvOf(call.Source) : call.Source;
            RectangleMesh.AddTo(run, call.Area, uv, call.Matrix, call.Ink);
        }
    }

    void EndRun(SKCanvas canvas)
    {
        if (run.Count == 0)
            return;

        canvas.ResetMatrix();
        DrawRun(canvas, firstOfRun);
        firstOfRun = default;
        CountCall();
    }

    void DrawRun(SKCanvas canvas, in DrawCall call)
    {
        var shader = call.Kind == DrawCallKind.Image ? call.Ink.Picture!.ClampedShader : call.Ink.Picture?.Shader;
        run.Draw(canvas, PaintFor(call.Ink with { Colour = SKColors.White, SmoothEdges = false }, shader));
        run.Clear();
    }
}
