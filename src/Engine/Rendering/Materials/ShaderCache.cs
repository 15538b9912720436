/*
 * Binds an effect's compiled program to a look's numbers and textures, and keeps the result while
 * those inputs compare equal. Get builds a key, empties the array when the key changes, and binds
 * the slot it needs on first use. A repeating effect has a slot for each phase, so its shaders
 * serve again in the next period.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>An effect bound to its inputs, kept until one of them changes.</summary>
sealed class ShaderCache
{
    const float PhasesPerSecond = 60;

    // One for each phase of an effect that repeats; otherwise just one.
    SKShader?[] shaders = [];
    (Material, int, int, int, float) inputs;

    public SKShader Get(ShaderEffect effect, in Look look, Vector2? shownSize)
    {
        var material = look.Material!;
        // For an effect with a period this stays 0, since a running clock in the key would empty
        // the cache as time passed.
        var time = effect.Period is null && effect.Declares(ShaderEffect.TimeInput) ? Time.Now : 0;
        var pictures = new HashCode();
        foreach (var name in effect.Textures)
            pictures.Add(look.TextureFor(name).LevelFor(shownSize));

        var current = (material, material.Version, look.Block?.Version ?? 0, pictures.ToHashCode(), time);
        if (current != inputs)
            Empty(phases: Math.Max(1, (int)(effect.Period * PhasesPerSecond ?? 0)));
        inputs = current;

        var phase = 0;
        if (effect.Period is { } period)
        {
            // A period of 2 seconds has 120 slots: at 5.25 seconds the phase is 0.625 * 120 = 75,
            // bound with time 1.25. The last remainder catches a product that rounds up to the
            // length.
            phase = (int)(Time.Now % period / period * shaders.Length) % shaders.Length;
            time = period * phase / shaders.Length;
        }
        return shaders[phase] ??= Bind(effect, look, shownSize, time);
    }

    /// <summary>A shader holds on to its textures' pixels, which the garbage collector knows nothing of.</summary>
    public void Release() => Empty(shaders.Length);

    void Empty(int phases)
    {
        foreach (var shader in shaders)
            shader?.Dispose();
        Array.Resize(ref shaders, phases);
        // Resizing keeps the old elements, now disposed, and Get would hand them out again.
        Array.Clear(shaders);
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
        // A texture that has no level to show is bound as white, so that each declared child has a
        // shader.
        foreach (var name in effect.Textures)
            children[name] = (look.TextureFor(name).LevelFor(shownSize) ?? Texture.White.LevelFor(shownSize))!.Shader;

        return effect.Compiled.ToShader(uniforms, children);
    }
}
