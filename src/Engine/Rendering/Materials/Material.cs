using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>How what is drawn combines with what is behind it.</summary>
public enum BlendMode
{
    Alpha,
    Additive,
    Multiply,
    Screen,
}

/// <summary>Which faces of a mesh are left out. The front is the side from which the corners run clockwise.</summary>
public enum CullMode
{
    Off,
    Front,
    Back,
}

/// <summary>
/// A look: an effect with values for its inputs. Without an effect it shows its main texture. The colour and the
/// opacity tint the result, unless the effect declares those inputs to use them in its own way.
/// </summary>
public sealed class Material : ShaderInputs, IDestroyable
{
    public const string MainTextureInput = "_MainTex";
    public const string ColourInput = "_Colour";
    public const string OpacityInput = "_Opacity";
    public const string CullInput = "_Cull";

    /// <summary>Software OpenGL compiles an effect anew for pictures whose sides are no powers of two, as few are.</summary>
    static readonly Texture Sample = Texture.Paint(3, 3, canvas => canvas.Clear(SKColors.White));

    static int lastInstanceId;

    public Material(ShaderEffect? effect = null)
    {
        Effect = effect;
        Colour = Colour.White;
        Cull = CullMode.Back;
        SetFloat(OpacityInput, 1);
    }

    /// <summary>A copy that can be changed without touching the original.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        Effect = original.Effect;
        Tinting = original.Tinting;
        Blend = original.Blend;
        CopyInputs(original);
    }

    public string Name { get; set; } = "";
    public int InstanceId { get; } = Interlocked.Increment(ref lastInstanceId);
    public ShaderEffect? Effect { get; }

    /// <summary>Makes a further tint from the inputs. That takes no program on the device, as an effect would.</summary>
    public Func<Look, Colour>? Tinting { get; init; }

    public BlendMode Blend { get; set; }
    public bool IsDestroyed { get; private set; }

    public Texture? MainTexture
    {
        get => GetTexture(MainTextureInput);
        set => SetTexture(MainTextureInput, value);
    }

    public Colour Colour
    {
        get => GetColour(ColourInput);
        set => SetColour(ColourInput, value);
    }

    public CullMode Cull
    {
        get => (CullMode)GetFloat(CullInput);
        set => SetFloat(CullInput, (float)value);
    }

    public override bool Has(string name) => base.Has(name) || Effect?.Declares(name) == true;

    /// <summary>Sets an input and returns the material, for building one in a single expression.</summary>
    public Material With(string name, float value) => With(name, new Vector4(value, 0, 0, 0));

    public Material With(string name, Colour value) => With(name, value.ToVector4());

    public Material With(string name, Vector4 value)
    {
        SetVector(name, value);
        return this;
    }

    public Material With(string name, Texture? value)
    {
        SetTexture(name, value);
        return this;
    }

    /// <summary>Has the device ready the effect. Otherwise the first frame to show it waits for that, longer than a frame lasts.</summary>
    public void Prepare()
    {
        if (Graphics.Device is not { } device)
            return;

        // Until it plays, an effect's tint may well be clear, and then nothing would be drawn.
        var target = new RenderTexture(Sample.Width, Sample.Height);
        Graphics.Blit(Sample, target, new Material(this) { Tinting = null });
        device.Flush();
        target.Destroy();
    }

    /// <summary>Ends the material. Whatever still refers to it draws nothing.</summary>
    public void Destroy() => IsDestroyed = true;
}
