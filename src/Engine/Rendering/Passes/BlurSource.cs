namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Beside a camera: keeps a blurred copy of what has been drawn up to that camera, for frosted panels.</summary>
public sealed class BlurSource : Component
{
    readonly Blur blur = new();
    float lastUpdate = float.NegativeInfinity;

    public BlurConfig BlurConfig
    {
        get => blur.Config;
        set => blur.Config = value;
    }

    /// <summary>How many times the picture's sides are halved before it is blurred.</summary>
    public int Downsample { get; set; } = 2;

    /// <summary>Updates a second; 0 freezes the picture.</summary>
    public float MaxUpdateRate { get; set; } = float.PositiveInfinity;

    /// <summary>Makes the next frame update the picture whatever the rate, and then clears itself.</summary>
    public bool ForceOneUpdate { get; set; }

    public RenderTexture? Blurred { get; private set; }

    internal void Refresh(CameraFrame frame)
    {
        var (width, height) = (
            Math.Max(1, frame.Camera.PixelWidth >> Downsample),
            Math.Max(1, frame.Camera.PixelHeight >> Downsample)
        );
        if (Blurred is null || Blurred.Width != width || Blurred.Height != height)
        {
            Blurred?.Destroy();
            Blurred = new RenderTexture(width, height);
        }
        else if (!ForceOneUpdate && (MaxUpdateRate <= 0 || Time.RealNow - lastUpdate < 1 / MaxUpdateRate))
        {
            return;
        }

        ForceOneUpdate = false;
        lastUpdate = Time.RealNow;
        frame.BlurInto(Blurred, blur);
    }

    protected override void OnDestroyed() => Blurred?.Destroy();
}
