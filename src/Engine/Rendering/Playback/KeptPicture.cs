using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The window's picture, kept from frame to frame so that only what has changed is drawn again.</summary>
sealed class KeptPicture : IDisposable
{
    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly RenderTexture texture;
    readonly DamageMap damage;
    readonly KeptBackdrop backdrop;
    readonly SKSurface surface;

    public KeptPicture(SKSizeI size)
    {
        Size = size;
        texture = new RenderTexture(size.Width, size.Height);
        damage = new DamageMap(size);
        backdrop = new KeptBackdrop(size);
        surface = texture.BeginDrawing();
    }

    public SKSizeI Size { get; }

    public void Open(DrawContext context) => context.Open(surface, SKRectI.Create(Size));

    /// <summary>Brings the picture up to date with what has been drawn since the context was opened.</summary>
    public void Close(DrawContext context)
    {
        if (context.HasFlushed)
        {
            damage.Forget();
            context.Flush();
            return;
        }

        context.List.DropHidden();
        var parts = damage.Compare(context.List);
        backdrop.Update(context.List, isDrawnWhole: parts is [var only] && only.Size == Size);
        foreach (var part in parts)
        {
            backdrop.Show(context.Canvas, part);
            context.List.Play(context.Canvas, part, backdrop.Calls..);
        }
        context.List.Forget();
    }

    public void Show(SKCanvas canvas, SKRectI area)
    {
        var stretch = (X: (float)area.Width / Size.Width, Y: (float)area.Height / Size.Height);
        var place = SKMatrix.CreateScaleTranslation(stretch.X, stretch.Y, area.Left, area.Top);
        canvas.SetMatrix(place);
        surface.Draw(
            canvas,
            0,
            0,
            new SKSamplingOptions(area.Size == Size ? SKFilterMode.Nearest : SKFilterMode.Linear),
            copy
        );
        canvas.ResetMatrix();
    }

    public void Dispose()
    {
        texture.Destroy();
        backdrop.Dispose();
        copy.Dispose();
    }
}
