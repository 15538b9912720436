namespace Games.Quillmoor.UIFramework;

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
