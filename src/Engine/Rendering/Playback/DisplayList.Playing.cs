/*
 * Plays recorded calls on a Skia canvas within one rectangle of the picture. Play walks them in
 * order and gathers those that suit triangles into a run, which it draws before the clip changes
 * or another kind of call goes on top; the rest go to Make one by one. Both ways take their paint
 * from PaintFor and report to CountCall. The paint, the run and the layer stack are shared, so one
 * Play must end before another begins.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

sealed partial class DisplayList
{
    const int MostTints = 1024;

    /// <summary>The device works on one lot of calls while the next is being made. Smaller lots cost more than they gain.</summary>
    const int CallsInASubmission = 48;

    readonly SKPaint paint = new();
    readonly Dictionary<uint, SKColorFilter> tints = [];
    readonly Stack<int> outsideLayers = [];
    int unsubmitted;

    /// <summary>How many states the canvas has saved when no clip is in force but those around the present layer.</summary>
    int unclipped;

    /// <summary>Makes those of some calls that touch a part of the area, and changes no pixel outside it.</summary>
    public void Play(SKCanvas canvas, SKRectI part, Range which)
    {
        var saved = canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(part);
        // This second save lets a change of clip go back to the part's own clip without losing it.
        unclipped = canvas.Save();
        var clipSignature = clips[Outermost].Signature;
        foreach (ref readonly var call in Calls[which])
        {
            // Gather gives both ends of a layer the same bounds, so they are skipped together and
            // the saves stay balanced.
            if (!call.Bounds.IntersectsWith(part))
                continue;

            if (clips[call.Clip].Signature != clipSignature)
            {
                // The gathered shapes are not drawn yet and belong under the old clip.
                EndRun(canvas);
                clipSignature = clips[call.Clip].Signature;
                canvas.RestoreToCount(unclipped);
                canvas.Save();
                ApplyClip(canvas, call.Clip);
            }

            if (SuitsTriangles(call))
                AddToRun(canvas, call);
            else
            {
                EndRun(canvas);
                Make(canvas, call);
            }
        }
        EndRun(canvas);
        canvas.RestoreToCount(saved);
        outsideLayers.Clear();
        paint.Shader = null;
    }

    public void Dispose()
    {
        paint.Dispose();
        ForgetTints();
    }

    void CountCall()
    {
        // The count runs on from one Play to the next, as only Begin resets it.
        if (++unsubmitted < CallsInASubmission)
            return;

        unsubmitted = 0;
        Graphics.StartDevice?.Invoke();
    }

    void ApplyClip(SKCanvas canvas, int index)
    {
        // Play has already clipped to the part. Outer clips go first, each under its own matrix,
        // since a rectangle is clipped in the coordinates then in force.
        if (index == Outermost)
            return;

        var (outer, matrix, rect, _, _) = clips[index];
        ApplyClip(canvas, outer);
        canvas.SetMatrix(in matrix);
        canvas.ClipRect(rect);
    }

    void Make(SKCanvas canvas, in DrawCall call)
    {
        canvas.SetMatrix(in call.Matrix);
        switch (call.Kind)
        {
            case DrawCallKind.Clear:
                canvas.Clear(call.Ink.Colour);
                break;
            case DrawCallKind.Rectangle:
                canvas.DrawRect(call.Area, PaintFor(call.Ink, call.Ink.Picture?.Shader));
                break;
            case DrawCallKind.Image:
                canvas.DrawImage(
                    call.Ink.Picture!.Image,
                    call.Source,
                    call.Area,
                    call.Ink.Picture.Sampling,
                    PaintFor(call.Ink, picture: null)
                );
                break;
            case DrawCallKind.Triangles:
                // Only triangles in perspective get here. Their corners go in unmoved because the
                // canvas already has the matrix, and the run is empty since Play has just ended
                // it.
                run.Add(Triangles, call.Corners, SKMatrix.Identity, call.Ink.Colour);
                DrawRun(canvas, call);
                break;
            case DrawCallKind.Glyphs:
                call.Text!.DrawGlyphs(canvas, call.Ink.Colour.ToColour());
                break;
            case DrawCallKind.BeginLayer:
                outsideLayers.Push(unclipped);
                canvas.SaveLayer(call.Area, PaintFor(call.Ink, picture: null));
                unclipped = canvas.Save();
                break;
            case DrawCallKind.EndLayer:
                // One less than the count saved inside the layer also undoes SaveLayer, which
                // draws the layer. With 2 outside, the layer has 4, and going back to 3 leaves the
                // outer save in place.
                canvas.RestoreToCount(unclipped - 1);
                unclipped = outsideLayers.Pop();
                break;
        }
        CountCall();
    }

    SKPaint PaintFor(in Ink ink, SKShader? picture)
    {
        if (ink.Effect.Program is not null)
            Effects.PutOn(paint, ink.Effect);
        else
            paint.Shader = picture;

        paint.Color = ink.Colour;
        // A plain colour is already in the paint, and a filter would multiply it twice: a half
        // would become a quarter.
        paint.ColorFilter = ink is { Picture: null, Effect.Program: null } ? null : TintFilter(ink.Colour);
        paint.BlendMode = ink.Blend;
        paint.IsAntialias = ink.SmoothEdges;
        return paint;
    }

    SKColorFilter? TintFilter(SKColor colour)
    {
        // Fading is left to the paint's alpha, so colours that differ only in alpha share a
        // filter.
        var opaque = colour.WithAlpha(255);
        if (opaque == SKColors.White)
            return null;
        if (tints.TryGetValue((uint)opaque, out var filter))
            return filter;

        if (tints.Count == MostTints)
            ForgetTints();
        return tints[(uint)opaque] = SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
    }

    void ForgetTints()
    {
        foreach (var filter in tints.Values)
            filter.Dispose();
        tints.Clear();
    }
}
