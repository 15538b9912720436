using System.Text.RegularExpressions;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>
/// A program in SkSL that colours a surface: <c>half4 main(float2 uv)</c>, returning premultiplied colour. Its uniforms
/// are the material's inputs: scalars, vectors, and shaders that sample textures by texture coordinates. The uniform
/// <c>_Time</c> receives the game time in seconds.
/// </summary>
public sealed partial class ShaderEffect
{
    internal const string TimeInput = "_Time";

    readonly Lazy<SKRuntimeEffect> compiled;
    readonly HashSet<string> declared = [];

    public ShaderEffect(string source)
    {
        foreach (Match uniform in Uniform().Matches(source))
        {
            var (type, name) = (uniform.Groups[1].Value, uniform.Groups[2].Value);
            declared.Add(name);
            if (type == "shader")
                Textures.Add(name);
            else
                Numbers.Add((name, char.IsDigit(type[^1]) ? type[^1] - '0' : 1));
        }

        NumberCount = Numbers.Sum(input => input.Length);
        compiled = new(() =>
            SKRuntimeEffect.CreateShader(source, out var errors)
            ?? throw new EngineException($"The shader does not compile: {errors}")
        );
    }

    /// <summary>A cheaper effect that looks the same while an input is zero. A software device runs both sides of every branch.</summary>
    public (string Input, ShaderEffect Effect)? WhenZero { get; init; }

    /// <summary>How often the time moves on for an effect so slow that nobody could tell. In between it is not drawn again.</summary>
    public float? StepsPerSecond { get; init; }

    /// <summary>Whether the effect fades out before its edges, or they are always covered. Smoothing them is dear.</summary>
    public bool HidesEdges { get; init; }

    internal float Now => StepsPerSecond is { } steps ? MathF.Floor(Time.Now * steps) / steps : Time.Now;
    internal List<(string Name, int Length)> Numbers { get; } = [];
    internal int NumberCount { get; }
    internal List<string> Textures { get; } = [];
    internal SKRuntimeEffect Compiled => compiled.Value;

    public bool Declares(string name) => declared.Contains(name);

    [GeneratedRegex(@"\buniform\s+(\w+)\s+(\w+)\s*;")]
    private static partial Regex Uniform();
}
