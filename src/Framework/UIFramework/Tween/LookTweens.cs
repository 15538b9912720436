namespace Games.Quillmoor.UIFramework;

/// <summary>Tweens the opacity of the object's canvas group.</summary>
public sealed class TweenCanvasAlpha() : PropertyTween<float>(Animate.Alpha, Maths.Lerp);

/// <summary>Tweens the colour of the object's image.</summary>
public sealed class TweenImageColour() : PropertyTween<Colour>(Animate.Tint, Colour.Lerp);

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
