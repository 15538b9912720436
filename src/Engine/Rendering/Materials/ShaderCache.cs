using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>An effect bound to its inputs, kept until one of them changes.</summary>
sealed class ShaderCache
{
    SKShader? shader;
    (Material, int, int, int, float) inputs;

    public SKShader Get(ShaderEffect effect, in Look look, Vector2? shownSize)
    {
        var material = look.Material!;
        var time = effect.Declares(ShaderEffect.TimeInput) ? Time.Now : 0;
        var pictures = new HashCode();
        foreach (var name in effect.Textures)
            pictures.Add(look.TextureFor(name).LevelFor(shownSize));

        var current = (material, material.Version, look.Block?.Version ?? 0, pictures.ToHashCode(), time);
        if (shader is not null && current == inputs)
            return shader;

        inputs = current;
        shader?.Dispose();
        return shader = Bind(effect, look, shownSize, time);
    }

    static SKShader Bind(ShaderEffect effect, in Look look, Vector2? shownSize, float time)
    {
        using var uniforms = new SKRuntimeEffectUniforms(effect.Compiled);
        Span<float> parts = stackalloc float[4];
        foreach (var (name, length) in effect.Numbers)
        {
            (name == ShaderEffect.TimeInput ? new Vector4(time) : look.VectorFor(name)).CopyTo(parts);
            uniforms[name] = length == 1 ? (SKRuntimeEffectUniform)parts[0] : parts[..length];
        }

        var children = new SKRuntimeEffectChildren(effect.Compiled);
        foreach (var name in effect.Textures)
            children[name] = (look.TextureFor(name).LevelFor(shownSize) ?? Texture.White.LevelFor(shownSize))!.Shader;

        return effect.Compiled.ToShader(uniforms, children);
    }
}
