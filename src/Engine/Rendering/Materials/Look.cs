/*
 * Resolves the inputs of one drawing when they are asked for, without storing the results. An
 * override in the block wins over the material's value, and the look's own texture wins over both
 * for the main texture. The tint, culling and choice of effect all go through these lookups, so a
 * block can change them without touching a shared material.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Everything that colours one drawing: a tint, a texture, a material and the overrides of its inputs.</summary>
public readonly record struct Look(
    Colour Colour,
    Texture? Texture = null,
    Material? Material = null,
    PropertyBlock? Block = null
)
{
    public Texture? MainTexture => Texture ?? Block?.GetTexture(Material.MainTextureInput) ?? Material?.MainTexture;

    public bool IsDestroyed => Material is { IsDestroyed: true } || MainTexture is { IsDestroyed: true };

    public CullMode Cull => Material is null ? CullMode.Off : (CullMode)VectorFor(Material.CullInput).X;

    public Colour Tint
    {
        get
        {
            var tint = Implicit(Material.ColourInput) * Colour.ToVector4();
            // The function gets the whole look and must not read Tint from it, which would call
            // the function again without end.
            if (Material?.Tinting is { } tinting)
                tint *= tinting(this).ToVector4();
            return new Colour(tint.X, tint.Y, tint.Z, tint.W * Implicit(Material.OpacityInput).X);
        }
    }

    public SKBlendMode Blend =>
        Material?.Blend switch
        {
            BlendMode.Additive => SKBlendMode.Plus,
            BlendMode.Multiply => SKBlendMode.Multiply,
            BlendMode.Screen => SKBlendMode.Screen,
            _ => SKBlendMode.SrcOver,
        };

    /// <summary>The material's effect, or the cheaper one that stands in for it.</summary>
    public ShaderEffect? Effect =>
        Material?.Effect?.WhenZero is var (input, cheaper) && VectorFor(input) == Vector4.Zero
            ? cheaper
            : Material?.Effect;

    /// <summary>
    /// An input that neither the block nor the material has comes out as zero.
    /// </summary>
    public Vector4 VectorFor(string name) =>
        Block is not null && Block.TryGetVector(name, out var value) ? value : Material?.GetVector(name) ?? default;

    public Colour ColourFor(string name)
    {
        var value = VectorFor(name);
        return new Colour(value.X, value.Y, value.Z, value.W);
    }

    public Texture TextureFor(string name) =>
        (name == Material.MainTextureInput ? MainTexture : Block?.GetTexture(name) ?? Material?.GetTexture(name))
        ?? Texture.White;

    /// <summary>
    /// One leaves the tint unchanged. An effect that declares the input applies it itself, so
    /// multiplying it in here would count it twice.
    /// </summary>
    Vector4 Implicit(string name) =>
        Material is null || Material.Effect?.Declares(name) == true ? Vector4.One : VectorFor(name);
}
