using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// Draws the scenes: into textures, the window and screenshots alike. It never draws by itself, so frames that nobody
/// looks at cost nothing.
/// </summary>
public sealed class RenderSystem : EngineSystem
{
    const float SecondsBetweenSweeps = 0.25f;

    /// <summary>The smallest picture, in pixels, in which a tall screen's text can still be read.</summary>
    static readonly Vector2 Legible = new(360, 640);

    readonly DrawContext context = new();
    readonly DrawList drawables = new();
    readonly List<RenderFeature> features = [];
    readonly List<Camera> screenBases = [];
    readonly CameraFrame frame;
    KeptPicture? window;
    float lastSweep;

    public RenderSystem() => frame = new CameraFrame(context, drawables);

    public static RenderSystem Current => Application.Current.GetSystem<RenderSystem>();

    /// <summary>Raised before the scenes are gathered, for whatever must be brought up to date first.</summary>
    public event Action? Drawing;

    /// <summary>What the screen shows where nothing is drawn.</summary>
    public Colour Background { get; set; } = Colour.Black;

    public override FramePhase Phase => FramePhase.LateUpdate;

    internal List<Camera> Cameras { get; } = [];
    internal RigSet Rigs { get; } = new();

    /// <summary>Creates a feature and offers it every camera, until the result is disposed.</summary>
    public IDisposable AddFeature(RenderFeature feature)
    {
        feature.Create();
        features.Add(feature);
        return Disposable.Create(() =>
        {
            if (features.Remove(feature))
                feature.Dispose();
        });
    }

    /// <summary>Draws the cameras that have textures, and then the screen into an area of a surface.</summary>
    public void DrawScreen(SKSurface surface, SKRectI area, string? belowLayer = null)
    {
        context.IsExact = true;
        DrawTextures();
        drawables.BelowLayer = belowLayer;
        if (ResolutionScale(area) < 1)
        {
            using var reduced = new KeptPicture(surface, area, PictureSize(area));
            DrawInto(reduced, area);
        }
        else
        {
            context.Open(surface, area);
            DrawCamerasAndOverlay(1);
            context.Flush();
        }
        drawables.BelowLayer = null;
    }

    /// <summary>
    /// Shows the same picture, but draws again only the parts that differ from the last frame's, which the surface must
    /// have kept.
    /// </summary>
    public void DrawWindow(SKSurface surface, SKRectI area)
    {
        context.IsExact = false;
        SweepTextures();
        DrawTextures();
        if (window?.Fits(surface, area, PictureSize(area)) != true)
        {
            window?.Dispose();
            window = new KeptPicture(surface, area, PictureSize(area));
        }
        DrawInto(window, area);
    }

    /// <summary>The calls that drawing the screen would make, for measuring. Cameras' textures stay as they are.</summary>
    public SKPicture RecordScreen(SKSurface surface, SKRectI area)
    {
        Gather();
        using var recorder = new SKPictureRecorder();
        context.Open(surface, area, recorder.BeginRecording(area));
        DrawCamerasAndOverlay(1);
        context.Flush();
        return recorder.EndRecording();
    }

    public override void Dispose()
    {
        foreach (var feature in features)
            feature.Dispose();
        features.Clear();
        window?.Dispose();
        context.Dispose();
        base.Dispose();
    }

    /// <summary>Rigs move their cameras here, once everything that they watch has moved.</summary>
    protected internal override void Tick() => Rigs.Update();

    internal void DrawToTexture(Camera camera)
    {
        if (camera.TargetTexture is not { IsDestroyed: false } target)
            return;

        Gather();
        DrawIntoTexture(camera, target);
    }

    internal int DrawOrderOf(Camera camera)
    {
        var (order, found) = (0, -1);
        foreach (var baseCamera in ScreenBases())
        {
            Count(baseCamera);
            foreach (var overlay in baseCamera.Stack)
            {
                if (overlay.IsActiveAndEnabled)
                    Count(overlay);
            }
        }
        return found;

        void Count(Camera drawn)
        {
            if (drawn == camera)
                found = order;
            order++;
        }
    }

    /// <summary>The share that the quality asks for, or more where a small window's text could no longer be read.</summary>
    static float ResolutionScale(SKRectI area)
    {
        var wanted = Application.Current.Quality.ResolutionScale is > 0 and < 1 and var scale ? scale : 1;
        return Math.Clamp(MathF.Max(Legible.X / area.Width, Legible.Y / area.Height), wanted, 1);
    }

    static SKSizeI PictureSize(SKRectI area)
    {
        var scale = ResolutionScale(area);
        return new(Math.Max(1, (int)(area.Width * scale)), Math.Max(1, (int)(area.Height * scale)));
    }

    void SweepTextures()
    {
        var seconds = Time.RealNow - lastSweep;
        if (seconds < SecondsBetweenSweeps)
            return;

        // What was on show before a long break in the drawing is most likely on show still.
        lastSweep = Time.RealNow;
        Texture.ShedUnseen(MathF.Min(seconds, 1));
    }

    void DrawTextures()
    {
        Gather();
        foreach (var camera in Cameras)
        {
            if (camera is { IsOverlay: false, TargetTexture.IsDestroyed: false })
                DrawIntoTexture(camera, camera.TargetTexture);
        }
    }

    void DrawInto(KeptPicture picture, SKRectI area)
    {
        picture.Open(context);
        DrawCamerasAndOverlay(ResolutionScale(area));
        picture.Close(context);
    }

    void DrawCamerasAndOverlay(float scale)
    {
        context.Clear(Background);
        foreach (var camera in ScreenBases())
            DrawStack(camera);

        context.LookThrough(null, scale);
        drawables.Sort(null);
        drawables.Draw(context);
    }

    void Gather()
    {
        Drawing?.Invoke();
        drawables.Gather();
    }

    List<Camera> ScreenBases()
    {
        screenBases.Clear();
        foreach (var camera in Cameras)
        {
            if (camera.IsOverlay || camera.TargetTexture is not null)
                continue;

            var index = screenBases.Count;
            while (index > 0 && screenBases[index - 1].Depth > camera.Depth)
                index--;
            screenBases.Insert(index, camera);
        }
        return screenBases;
    }

    void DrawIntoTexture(Camera camera, RenderTexture target)
    {
        context.Open(target.BeginDrawing(), new SKRectI(0, 0, target.Width, target.Height));
        DrawStack(camera);
        context.Flush();
        target.DropSnapshot();
    }

    void DrawStack(Camera baseCamera)
    {
        context.LookThrough(baseCamera);
        if (baseCamera.Background is { } background)
            context.Clear(background);
        frame.Draw(null, features);

        foreach (var overlay in baseCamera.Stack)
        {
            if (!overlay.IsActiveAndEnabled)
                continue;

            context.LookThrough(overlay);
            frame.Draw(baseCamera, features);
        }
    }
}
