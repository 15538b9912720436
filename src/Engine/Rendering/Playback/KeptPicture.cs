using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// The picture in an area of a surface, which keeps it from frame to frame so that only what has changed is drawn again.
/// At a lower resolution it is drawn in a texture, and stretched over the area.
/// </summary>
sealed class KeptPicture : IDisposable
{
    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly SKSurface target;
    readonly SKRectI area;
    readonly RenderTexture? reduced;
    readonly SKSurface surface;
    readonly SKRectI drawn;
    readonly DamageMap damage;
    readonly KeptBackdrop backdrop;

    public KeptPicture(SKSurface target, SKRectI area, SKSizeI size)
    {
        (this.target, this.area) = (target, area);
        reduced = size == area.Size ? null : new RenderTexture(size.Width, size.Height);
        (surface, drawn) = reduced is null ? (target, area) : (reduced.BeginDrawing(), SKRectI.Create(size));
        damage = new DamageMap(drawn);
        backdrop = new KeptBackdrop(drawn);
    }

    public bool Fits(SKSurface target, SKRectI area, SKSizeI size) =>
        this.target == target && this.area == area && drawn.Size == size;

    public void Open(DrawContext context) => context.Open(surface, drawn);

    /// <summary>Brings the picture up to date with what has been drawn since the context was opened.</summary>
    public void Close(DrawContext context)
    {
        if (context.HasFlushed)
        {
            damage.Forget();
            context.Flush();
        }
        else
            DrawChanges(context);

        if (reduced is not null)
            Stretch(target.Canvas);
    }

    public void Dispose()
    {
        reduced?.Destroy();
        backdrop.Dispose();
        copy.Dispose();
    }

    void DrawChanges(DrawContext context)
    {
        context.List.DropHidden();
        var parts = damage.Compare(context.List);
        backdrop.Update(context.List, isDrawnWhole: parts is [var only] && only == drawn);
        foreach (var part in parts)
        {
            backdrop.Show(context.Canvas, part);
            context.List.Play(context.Canvas, part, backdrop.Calls..);
        }
        context.List.Forget();
    }

    void Stretch(SKCanvas canvas)
    {
        var stretch = (X: (float)area.Width / drawn.Width, Y: (float)area.Height / drawn.Height);
        canvas.SetMatrix(SKMatrix.CreateScaleTranslation(stretch.X, stretch.Y, area.Left, area.Top));
        surface.Draw(canvas, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), copy);
        canvas.ResetMatrix();
    }
}
