/*
 * Opens a hidden SDL window and draws the game in it through an IPresenter, with OpenGL where that
 * can be had and on the CPU otherwise. Show reveals the window and calls Measure, which sets
 * pixels and picture. Draw, Size, SafeArea and the mouse and finger conversions read these two, so
 * Measure has to run before them and again after a change of size.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The window. The game fills it, up to a very wide one, in whose middle it stays.</summary>
sealed unsafe class GameWindow : IDisplay, IDisposable
{
    public const string Title = "Velk";

    const int IconSize = 256;
    const float TallAspect = 9f / 16;
    const float WideAspect = 16f / 9;
    const float WidestAspect = 22f / 9;
    const float ShareOfDisplay = 0.92f;
    const float UsualDpi = 96;
    const float UsualRefreshRate = 60;
    const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_RESIZABLE
        | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
        | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    const float UsualHeight = 960;

    static readonly SKColor Beyond = new(0x05, 0x08, 0x14);

    readonly IPresenter presenter;
    SKSizeI pixels;
    SKRectI picture;
    SKSurface? cleared;

    public GameWindow(Vector2Int? wanted)
    {
        var size = wanted ?? SizeForDisplay();
        // SDL reads the OpenGL attributes while it makes a window, so they are set first.
        GlPresenter.RequestFormat();
        Handle = SDL_CreateWindow(Title, size.X, size.Y, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        // ReopenWithoutGl replaces Handle, so the minimum size and the icon are set only after it.
        presenter = (Handle is null ? null : GlPresenter.TryCreate(Handle)) ?? (IPresenter)ReopenWithoutGl(size);
        SDL_SetWindowMinimumSize(Handle, 180, 200);
        SetIcon();
    }

    public SDL_Window* Handle { get; private set; }
    public Vector2Int Size => new(picture.Width, picture.Height);
    public Rect SafeArea => new(Vector2.Zero, Size);
    public float Dpi => UsualDpi * SDL_GetWindowDisplayScale(Handle);
    public int TargetFrameRate { get; set; }
    public bool IsMinimised => (SDL_GetWindowFlags(Handle) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    public bool KeepAwake
    {
        get => !SDL_ScreenSaverEnabled();
        set => _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    /// <summary>The frames a second to aim for.</summary>
    public float FrameRate
    {
        get
        {
            if (TargetFrameRate > 0)
                return TargetFrameRate;

            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Handle));
            return mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : UsualRefreshRate;
        }
    }

    /// <summary>The window is made hidden, so that a start that fails need not flash it.</summary>
    public void Show()
    {
        SDL_ShowWindow(Handle);
        Measure();
    }

    /// <summary>Follows a change of the window's size.</summary>
    public void Measure()
    {
        int width,
            height;
        SDL_GetWindowSizeInPixels(Handle, &width, &height);
        pixels = new SKSizeI(Math.Max(width, 1), Math.Max(height, 1));
        // A window of 5120 by 1440 shows 1440 * 22 / 9 = 3520 columns, starting at (5120 - 3520) /
        // 2 = 800. One of 1920 by 1080 is filled, since 2640 exceeds its width.
        var shown = Math.Min(pixels.Width, (int)MathF.Ceiling(pixels.Height * WidestAspect));
        picture = SKRectI.Create((pixels.Width - shown) / 2, 0, shown, pixels.Height);
    }

    /// <summary>The game's screen point under a mouse position.</summary>
    public Vector2 FromMouse(float x, float y) => FromPixels(new Vector2(x, y) * SDL_GetWindowPixelDensity(Handle));

    /// <summary>The game's screen point under a finger, whose position is a share of the window's size.</summary>
    public Vector2 FromFinger(float x, float y) => FromPixels(new Vector2(x * pixels.Width, y * pixels.Height));

    public void Draw()
    {
        if (presenter.BeginFrame(pixels) is not { } surface)
            return;

        // The presenter hands back the same surface until the size changes, so the sides need
        // clearing only once for each. Clearing at every frame would also wipe the last picture,
        // which the surface keeps.
        if (surface != cleared)
        {
            surface.Canvas.Clear(Beyond);
            cleared = surface;
        }
        RenderSystem.Current.DrawWindow(surface, picture);
        presenter.Present();
    }

    public void Dispose()
    {
        // The presenter still uses the window while it lets go of its own things, so it goes
        // first.
        presenter.Dispose();
        SDL_DestroyWindow(Handle);
    }

    /// <summary>Wide, or tall where the display has no room for that.</summary>
    static Vector2Int SizeForDisplay()
    {
        var display = SDL_GetPrimaryDisplay();
        var height = UsualHeight * MathF.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(display, &usable))
            return new Vector2Int((int)(height * TallAspect), (int)height);

        // At scale 1, a usable area of 1920 by 1040 gives a height of 956 and, as a width of 1700
        // fits, a wide window. One of 1080 by 1880 keeps the height of 960, for which 1706 is too
        // wide, so the window is 540 by 960.
        height = MathF.Min(height, usable.h * ShareOfDisplay);
        var aspect = height * WideAspect <= usable.w ? WideAspect : TallAspect;
        return new Vector2Int((int)(height * aspect), (int)height);
    }

    void SetIcon()
    {
        using var file = typeof(GameWindow).Assembly.GetManifestResourceStream("velk.ico");
        using var icon = SKBitmap.Decode(
            file,
            new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        // The surface borrows the bitmap's pixels rather than copying them, so the bitmap has to
        // outlive it.
        var surface = SDL_CreateSurfaceFrom(
            icon.Width,
            icon.Height,
            SDL_PIXELFORMAT_RGBA32,
            icon.GetPixels(),
            icon.RowBytes
        );
        SDL_SetWindowIcon(Handle, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>
    /// Window pixels count down from the top, the game's points up from the bottom. With the
    /// picture at 800 in a window 1440 high, (900, 40) becomes (100, 1400); left of the picture, X
    /// is negative.
    /// </summary>
    Vector2 FromPixels(Vector2 point) => new(point.X - picture.Left, pixels.Height - point.Y);

    SoftwarePresenter ReopenWithoutGl(Vector2Int size)
    {
        // Logged before any other SDL call, which could replace the error.
        EngineLog.Warning($"OpenGL is not available, so the game is drawn on the CPU. {SDL_GetError()}");
        if (Handle is not null)
            SDL_DestroyWindow(Handle);

        Handle = SDL_CreateWindow(Title, size.X, size.Y, Flags);
        return Handle is not null
            ? new SoftwarePresenter(Handle)
            : throw new StartupException($"cannot open a window: {SDL_GetError()}");
    }
}
