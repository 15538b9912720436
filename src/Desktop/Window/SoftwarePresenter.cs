/*
 * Lets Skia draw straight into the memory of an SDL surface, which Present then copies into the
 * window's own; BeginFrame makes both anew when the size changes.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Draws on the CPU, and copies each frame into the window.</summary>
sealed unsafe class SoftwarePresenter(SDL_Window* window) : IPresenter
{
    SDL_Surface* frame;
    SKSurface? surface;

    public SKSurface? BeginFrame(SKSizeI size)
    {
        if (frame is not null && frame->w == size.Width && frame->h == size.Height)
            return surface;

        Dispose();
        // On a little-endian machine this format lies in memory as blue, green, red and an unused
        // byte, which fits Skia's Bgra8888.
        frame = SDL_CreateSurface(size.Width, size.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        if (frame is not null)
            surface = SKSurface.Create(
                new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul),
                frame->pixels,
                frame->pitch
            );
        return surface;
    }

    public void Present()
    {
        // Asked for at each frame, since a resize invalidates the window's surface.
        var target = SDL_GetWindowSurface(window);
        if (target is not null && SDL_BlitSurface(frame, null, target, null))
            SDL_UpdateWindowSurface(window);
    }

    public void Dispose()
    {
        // Skia's surface goes first, as it draws in the frame's memory.
        surface?.Dispose();
        surface = null;
        SDL_DestroySurface(frame);
        frame = null;
    }
}
