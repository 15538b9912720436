using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The device that drawing happens on, and conversions to its types.</summary>
public static class Graphics
{
    /// <summary>The device belongs to the main thread, so its surfaces must never be left to the finaliser.</summary>
    static readonly Dictionary<SKSurface, WeakReference<RenderTexture>> DeviceSurfaces = [];

    /// <summary>The graphics processor's context, set by the window. Without one, everything is drawn on the CPU.</summary>
    public static GRContext? Device { get; set; }

    /// <summary>Set with the device: has it begin on what has been drawn so far, and does not wait for it.</summary>
    public static Action? StartDevice { get; set; }

    public static SKColor ToSkia(this Colour colour) => new(colour.ToArgb());

    public static Colour ToColour(this SKColor colour) =>
        Colour.FromBytes(colour.Red, colour.Green, colour.Blue, colour.Alpha);

    /// <summary>Copies one texture over the whole of another, through a material if one is given.</summary>
    public static void Blit(Texture source, RenderTexture destination, Material? material = null)
    {
        using var context = new DrawContext();
        context.Open(destination.BeginDrawing(), new SKRectI(0, 0, destination.Width, destination.Height));
        context.LookThrough(null);
        context.DrawTexture(
            source,
            new Rect(0, 0, destination.Width, destination.Height),
            Rect.Unit,
            Colour.White,
            material
        );
        context.Flush();
    }

    internal static SKImageInfo Format(int width, int height) =>
        new(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);

    internal static SKSurface CreateSurface(RenderTexture owner)
    {
        var format = Format(owner.Width, owner.Height);
        if (
            Device is null
            || SKSurface.Create(Device, true, format.WithColorType(SKColorType.Rgba8888)) is not { } surface
        )
            return SKSurface.Create(format);

        FreeAbandonedSurfaces();
        DeviceSurfaces[surface] = new WeakReference<RenderTexture>(owner);
        return surface;
    }

    static void FreeAbandonedSurfaces()
    {
        foreach (var (surface, owner) in DeviceSurfaces)
        {
            if (owner.TryGetTarget(out var texture) && !texture.IsDestroyed)
                continue;

            surface.Dispose();
            DeviceSurfaces.Remove(surface);
        }
    }
}
