using SkiaSharp;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The game's picture as a texture, which keeps what has been drawn where the window's own buffers need not.</summary>
sealed unsafe class GlPicture : IDisposable
{
    const int Window = 0;
    const int TopLevel = 0;

    // The names that OpenGL's own header gives them.
    const uint GL_TEXTURE_2D = 0x0DE1;
    const uint GL_RGBA = 0x1908;
    const uint GL_RGBA8 = 0x8058;
    const uint GL_BGRA = 0x80E1;
    const uint GL_UNSIGNED_INT_8_8_8_8_REV = 0x8367;
    const uint GL_FRAMEBUFFER = 0x8D40;
    const uint GL_READ_FRAMEBUFFER = 0x8CA8;
    const uint GL_DRAW_FRAMEBUFFER = 0x8CA9;
    const uint GL_COLOR_ATTACHMENT0 = 0x8CE0;
    const uint GL_COLOR_BUFFER_BIT = 0x4000;
    const uint GL_SCISSOR_TEST = 0x0C11;
    const uint GL_TEXTURE_MIN_FILTER = 0x2801;
    const uint GL_NEAREST = 0x2600;

    readonly delegate* unmanaged<uint, uint, void> bindFramebuffer;
    readonly delegate* unmanaged<uint, void> disable;
    readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> blitFramebuffer;
    readonly GRContext device;
    readonly GRBackendTexture target;
    readonly uint texture;
    readonly uint framebuffer;

    public GlPicture(GRContext device, SKSizeI size)
    {
        (this.device, Size) = (device, size);
        bindFramebuffer = (delegate* unmanaged<uint, uint, void>)SDL_GL_GetProcAddress("glBindFramebuffer");
        disable = (delegate* unmanaged<uint, void>)SDL_GL_GetProcAddress("glDisable");
        blitFramebuffer = (delegate* unmanaged<
            int,
            int,
            int,
            int,
            int,
            int,
            int,
            int,
            uint,
            uint,
            void>)SDL_GL_GetProcAddress("glBlitFramebuffer");

        texture = MakeTexture(size);
        framebuffer = MakeFramebuffer();
        device.ResetContext();
        target = new GRBackendTexture(
            size.Width,
            size.Height,
            mipmapped: false,
            new GRGlTextureInfo(GL_TEXTURE_2D, texture, GL_RGBA8)
        );
        Surface = SKSurface.Create(device, target, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888);
    }

    /// <summary>Whether the current context can copy a picture into the window, as nearly all can since OpenGL 3.</summary>
    public static bool IsSupported => SDL_GL_GetProcAddress("glBlitFramebuffer") != 0;

    public SKSizeI Size { get; }
    public SKSurface? Surface { get; }

    /// <summary>Fills the window, turned over: the picture's top row comes first, and OpenGL expects the lowest there.</summary>
    public void CopyToWindow()
    {
        bindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
        bindFramebuffer(GL_DRAW_FRAMEBUFFER, Window);
        disable(GL_SCISSOR_TEST);
        var (width, height) = (Size.Width, Size.Height);
        blitFramebuffer(0, 0, width, height, 0, height, width, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        device.ResetContext(GRGlBackendState.RenderTarget | GRGlBackendState.View);
    }

    public void Dispose()
    {
        Surface?.Dispose();
        target.Dispose();
        Delete("glDeleteFramebuffers", framebuffer);
        Delete("glDeleteTextures", texture);
    }

    /// <remarks>
    /// Blue comes first, as in most windows. Software OpenGL then copies whole rows into the window; for any other order it
    /// runs a program on every pixel, which takes it twenty times as long. It chooses the order itself for a sized format.
    /// </remarks>
    static uint MakeTexture(SKSizeI size)
    {
        var texture = Make("glGenTextures");
        var bindTexture = (delegate* unmanaged<uint, uint, void>)SDL_GL_GetProcAddress("glBindTexture");
        bindTexture(GL_TEXTURE_2D, texture);

        // Some drivers draw on no texture that lacks the smaller sizes which it would be sampled with otherwise.
        var setOption = (delegate* unmanaged<uint, uint, uint, void>)SDL_GL_GetProcAddress("glTexParameteri");
        setOption(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        var setImage = (delegate* unmanaged<
            uint,
            int,
            uint,
            int,
            int,
            int,
            uint,
            uint,
            nint,
            void>)SDL_GL_GetProcAddress("glTexImage2D");
        setImage(GL_TEXTURE_2D, TopLevel, GL_RGBA, size.Width, size.Height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, 0);
        return texture;
    }

    static uint Make(string function)
    {
        uint name;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress(function))(1, &name);
        return name;
    }

    static void Delete(string function, uint name) =>
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress(function))(1, &name);

    uint MakeFramebuffer()
    {
        var made = Make("glGenFramebuffers");
        bindFramebuffer(GL_FRAMEBUFFER, made);
        var attach = (delegate* unmanaged<uint, uint, uint, uint, int, void>)SDL_GL_GetProcAddress(
            "glFramebufferTexture2D"
        );
        attach(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, TopLevel);
        return made;
    }
}
