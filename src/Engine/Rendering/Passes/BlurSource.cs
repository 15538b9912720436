namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Keeps a small, blurred picture of all that lies behind the first image that shows it, for frosted panels.</summary>
public sealed class BlurSource : Component
{
    readonly Blur blur = new();
    RenderTexture? picture;
    float lastUpdate;

    /// <summary>Without any strength there is no picture.</summary>
    public BlurConfig BlurConfig
    {
        get => blur.Config;
        set => blur.Config = value;
    }

    /// <summary>How many times the picture's sides are halved before it is blurred.</summary>
    public int Downsample { get; set; } = 2;

    /// <summary>Updates a second; 0 freezes the picture until it no longer fits the screen, or <see cref="RetakeAll"/>.</summary>
    public float MaxUpdateRate { get; set; } = float.PositiveInfinity;

    /// <summary>Makes the next frame update the picture whatever the rate, and then clears itself.</summary>
    public bool ForceOneUpdate { get; set; }

    /// <summary>For whoever has filled a screen: a dialog may have opened before that, on a still of what was there.</summary>
    public static void RetakeAll() =>
        Application.Current.Scenes.FindAll<BlurSource>().ForEach(source => source.ForceOneUpdate = true);

    internal RenderTexture? PictureBehind(DrawContext context)
    {
        if (!IsActiveAndEnabled || BlurConfig.Strength <= 0)
        {
            Forget();
            return null;
        }

        var (width, height) = (
            Math.Max(1, context.Viewport.Width >> Downsample),
            Math.Max(1, context.Viewport.Height >> Downsample)
        );
        if (picture?.Width != width || picture.Height != height)
        {
            Forget();
            picture = new RenderTexture(width, height);
        }
        else if (!ForceOneUpdate && (MaxUpdateRate <= 0 || Time.RealNow - lastUpdate <= 1 / MaxUpdateRate))
        {
            return picture;
        }

        ForceOneUpdate = false;
        lastUpdate = Time.RealNow;
        context.BlurInto(picture, blur);
        return picture;
    }

    protected override void OnDisabled() => Forget();

    void Forget()
    {
        picture?.Destroy();
        picture = null;
    }
}
