using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>An effect, with the place of its inputs' values in an <see cref="EffectStore"/>.</summary>
readonly record struct BoundEffect(ShaderEffect? Program, int FirstNumber, int FirstPicture, int Signature);

/// <summary>The values that the inputs of a frame's effects had when each was drawn.</summary>
sealed class EffectStore
{
    readonly List<float> numbers = [];
    readonly List<TextureLevel> pictures = [];

    public void Clear()
    {
        numbers.Clear();
        pictures.Clear();
    }

    public BoundEffect Bind(ShaderEffect effect, in Look look, Vector2? shownSize, bool isExact)
    {
        var (firstNumber, firstPicture) = (numbers.Count, pictures.Count);
        var signature = new HashCode();

        // Compiling here makes a faulty effect the fault of whatever draws with it.
        signature.Add(effect.Compiled.Handle);
        foreach (var (name, length) in effect.Numbers)
        {
            var value = name == ShaderEffect.TimeInput ? new Vector4(effect.Now) : look.VectorFor(name);
            for (var i = 0; i < length; i++)
                numbers.Add(value[i]);
        }
        signature.AddBytes(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(numbers)[firstNumber..]));

        foreach (var name in effect.Textures)
        {
            pictures.Add(
                look.TextureFor(name).LevelFor(shownSize, isExact) ?? Texture.White.LevelFor(shownSize, isExact)!
            );
            signature.Add(pictures[^1]);
        }
        return new BoundEffect(effect, firstNumber, firstPicture, signature.ToHashCode());
    }

    public void PutOn(SKPaint paint, in BoundEffect bound)
    {
        var effect = bound.Program!;
        Span<nint> shaders = stackalloc nint[effect.Textures.Count];
        for (var i = 0; i < shaders.Length; i++)
            shaders[i] = pictures[bound.FirstPicture + i].Shader.Handle;

        var values = CollectionsMarshal.AsSpan(numbers).Slice(bound.FirstNumber, effect.NumberCount);
        SkiaDirect.SetEffect(paint, effect.Compiled, values, shaders);
    }
}
