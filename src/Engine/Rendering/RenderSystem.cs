using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// Draws the scenes: into textures, the window and screenshots alike. It never draws by itself, so frames that nobody
/// looks at cost nothing.
/// </summary>
public sealed class RenderSystem : EngineSystem
{
    const float SecondsBetweenSweeps = 1;

    readonly DrawContext context = new();
    readonly DrawList drawables = new();
    readonly List<RenderFeature> features = [];
    readonly List<Camera> screenBases = [];
    readonly StillLayer still = new();
    readonly CameraFrame frame;
    RenderTexture? reduced;
    float nextSweep;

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
    public void DrawScreen(SKSurface surface, SKRectI area) => Draw(surface, area, null);

    /// <summary>Draws the same picture, faster where it is drawn frame after frame.</summary>
    public void DrawWindow(SKSurface surface, SKRectI area)
    {
        SweepTextures();
        Draw(surface, area, still);
    }

    /// <summary>The calls that drawing the screen would make, for measuring. Cameras' textures stay as they are.</summary>
    public SKPicture RecordScreen(SKSurface surface, SKRectI area)
    {
        Gather();
        using var recorder = new SKPictureRecorder();
        context.Divert(surface, recorder.BeginRecording(area));
        DrawFrame(surface, area, 1, null);
        context.Divert(surface, null);
        return recorder.EndRecording();
    }

    public override void Dispose()
    {
        foreach (var feature in features)
            feature.Dispose();
        features.Clear();
        reduced?.Destroy();
        still.Dispose();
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

    void SweepTextures()
    {
        if (Time.RealNow < nextSweep)
            return;

        nextSweep = Time.RealNow + SecondsBetweenSweeps;
        Texture.ShedUnseen();
    }

    void Draw(SKSurface surface, SKRectI area, StillLayer? layer)
    {
        Gather();
        foreach (var camera in Cameras)
        {
            if (camera is { IsOverlay: false, TargetTexture.IsDestroyed: false })
                DrawIntoTexture(camera, camera.TargetTexture);
        }

        if (Application.Current.Quality.ResolutionScale is > 0 and < 1 and var scale)
            DrawReduced(surface, area, scale, layer);
        else
            DrawFrame(surface, area, 1, layer);
    }

    void DrawReduced(SKSurface surface, SKRectI area, float scale, StillLayer? layer)
    {
        var (width, height) = (Math.Max(1, (int)(area.Width * scale)), Math.Max(1, (int)(area.Height * scale)));
        if (reduced is null || reduced.Width != width || reduced.Height != height)
        {
            reduced?.Destroy();
            reduced = new RenderTexture(width, height);
        }

        DrawFrame(reduced.BeginDrawing(), new SKRectI(0, 0, width, height), scale, layer);
        reduced.DropSnapshot();
        surface.Canvas.ResetMatrix();
        surface.Canvas.DrawImage(reduced.Image, area, new SKSamplingOptions(SKFilterMode.Linear));
    }

    void DrawFrame(SKSurface surface, SKRectI area, float scale, StillLayer? layer)
    {
        context.Begin(surface, area, null);
        var canvas = context.Canvas;
        canvas.ResetMatrix();
        var saved = canvas.Save();
        try
        {
            canvas.ClipRect(area);
            context.Still = layer;
            layer?.Begin(surface, canvas, area);
            DrawCamerasAndOverlay(surface, area, scale);
            layer?.End();
        }
        finally
        {
            context.Still = null;
            canvas.RestoreToCount(saved);
        }

        if (layer is { IsStale: true })
            DrawFrame(surface, area, scale, layer);
    }

    void DrawCamerasAndOverlay(SKSurface surface, SKRectI area, float scale)
    {
        context.Clear(Background);
        foreach (var camera in ScreenBases())
            DrawStack(camera, surface, area);

        context.Begin(surface, area, null, scale);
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
        DrawStack(camera, target.BeginDrawing(), new SKRectI(0, 0, target.Width, target.Height));
        target.DropSnapshot();
    }

    void DrawStack(Camera baseCamera, SKSurface surface, SKRectI area)
    {
        context.Begin(surface, area, baseCamera);
        if (baseCamera.Background is { } background)
            context.Clear(background);
        frame.Draw(null, features);

        foreach (var overlay in baseCamera.Stack)
        {
            if (!overlay.IsActiveAndEnabled)
                continue;

            context.Begin(surface, area, overlay);
            frame.Draw(baseCamera, features);
        }
    }
}
