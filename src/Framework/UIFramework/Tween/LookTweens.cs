namespace Games.Quillmoor.UIFramework;

/// <summary>Tweens the opacity of the object's canvas group.</summary>
public sealed class TweenCanvasAlpha() : PropertyTween<float>(Animate.Alpha, Maths.Lerp);

/// <summary>Tweens the colour of the object's image.</summary>
public sealed class TweenImageColour() : PropertyTween<Colour>(Animate.Tint, Colour.Lerp);

/// <summary>Tweens a float of the image's material itself, and so of every image that shares it.</summary>
public class TweenShaderFloat : TypedTween<float>
{
    public string ValueName { get; set; } = "";

    Material? Material => this.GetComponent<Graphic>()?.Material;

    protected override void SetValue(float value) => Material?.SetFloat(ValueName, value);

    protected override float GetValue() => Material?.GetFloat(ValueName) ?? 0;

    protected override float Lerp(float a, float b, float t) => Maths.Lerp(a, b, t);
}

/// <inheritdoc/>
public sealed class TweenImageShaderFloat : TweenShaderFloat;

/// <summary>Tweens a float of a mesh through a property block, which replaces any that the renderer had.</summary>
public sealed class TweenMeshShaderFloat : TypedTween<float>
{
    PropertyBlock? block;

    public string ValueName { get; set; } = "";

    MeshRenderer? Renderer => this.GetComponent<MeshRenderer>();

    protected override void SetValue(float value)
    {
        block ??= new();
        block.SetFloat(ValueName, value);
        Renderer?.SetPropertyBlock(block);
    }

    protected override float GetValue() =>
        block?.GetFloat(ValueName) ?? Renderer?.SharedMaterial?.GetFloat(ValueName) ?? 0;

    protected override float Lerp(float a, float b, float t) => Maths.Lerp(a, b, t);
}

/// <summary>Tweens the colour of a line, or of the material that it shares.</summary>
public sealed class TweenLineColour : TypedTween<Colour>
{
    public bool setMaterialColour;

    LineRenderer? Line => this.GetComponent<LineRenderer>();

    protected override void SetValue(Colour value)
    {
        if (setMaterialColour)
            Line?.SharedMaterial?.Colour = value;
        else if (Line is { } line)
            line.StartColour = line.EndColour = value;
    }

    protected override Colour GetValue() => Line?.StartColour ?? default;

    protected override Colour Lerp(Colour a, Colour b, float t) => Colour.Lerp(a, b, t);
}
