using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Draws with OpenGL, and copies each frame into the window.</summary>
sealed unsafe class GlPresenter : IPresenter
{
    const int ManyCores = 8;
    const int SpareCores = 2;
    const int GlyphPageBytes = 2 << 20;
    const long TextureBudget = 192L << 20;

    /// <summary>A text that grows has its glyphs made anew for every size on the way, and each of those is kept.</summary>
    const int GlyphSizes = 128;

    /// <summary>What frames share is used in every one of them. The rest are pictures that have been given up.</summary>
    const long UnusedTextureMilliseconds = 500;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly GRContext device;
    readonly GlBatches batches = new();
    GlPicture? picture;

    GlPresenter(SDL_Window* window, SDL_GLContextState* context, GRContext device)
    {
        this.window = window;
        this.context = context;
        Graphics.Device = this.device = device;
        Graphics.StartDevice = StartDevice;
        device.SetResourceCacheLimit(TextureBudget);
        SKGraphics.SetFontCacheCountLimit(GlyphSizes);
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>Must come before the window is made.</summary>
    public static void RequestFormat()
    {
        // Software OpenGL would draw on every core, and each frame would wait for whichever had other work to do.
        if (Environment.ProcessorCount >= ManyCores)
            SDL_setenv_unsafe("LP_NUM_THREADS", $"{Environment.ProcessorCount - SpareCores}", overwrite: 0);

        // Its short cut for rectangles mixes up red and blue, where the picture has blue first.
        SDL_setenv_unsafe("LP_PERF", "no_rast_linear", overwrite: 1);

        // The window only ever receives a finished picture.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (!OperatingSystem.IsMacOS())
            return;

        // Unless it is asked for a core profile, macOS gives a context too old for the effects.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
    }

    public static GlPresenter? TryCreate(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null)
            return null;

        // GLX makes up an address for any name, and Skia would call the EGL functions that it believes it found.
        using var functions = GRGlInterface.Create(name =>
            name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name)
        );
        var options = new GRContextOptions { GlyphCacheTextureMaximumBytes = GlyphPageBytes };
        if (functions is not null && GlPicture.IsSupported && GRContext.CreateGl(functions, options) is { } device)
            return new GlPresenter(window, context, device);

        SDL_GL_DestroyContext(context);
        return null;
    }

    /// <summary>Software OpenGL keeps seven megabytes to compile with, and readies them again in two milliseconds when an effect is new.</summary>
    public static void ReleaseShaderCompiler()
    {
        if (Graphics.Device is null)
            return;

        var release = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glReleaseShaderCompiler");
        if (release is not null)
            release();
    }

    public SKSurface? BeginFrame(SKSizeI size)
    {
        if (picture?.Size != size)
        {
            picture?.Dispose();
            picture = new GlPicture(device, size);
        }
        return picture.Surface;
    }

    public void Present()
    {
        device.Flush();
        picture?.CopyToWindow();
        SDL_GL_SwapWindow(window);
        device.PurgeUnusedResources(UnusedTextureMilliseconds);
    }

    public void Dispose()
    {
        picture?.Dispose();
        (Graphics.Device, Graphics.StartDevice) = (null, null);
        device.AbandonContext(releaseResources: true);
        device.Dispose();
        SDL_GL_DestroyContext(context);
    }

    /// <summary>Skia only hands its calls to the driver, which would sit on them until the frame is presented.</summary>
    void StartDevice()
    {
        device.Flush();
        batches.Submit();
    }
}
