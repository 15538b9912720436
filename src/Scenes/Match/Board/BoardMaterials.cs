using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The inlays and lights of the board.</summary>
public static class BoardMaterials
{
    /// <summary>A direction on the picture, no longer than 1.</summary>
    public const string LeaningInput = "_Towards";
    const int RampSteps = 64;

    static readonly Texture Stroke = Ramp(v =>
        Colour.White.WithAlpha(Maths.Clamp01(2.2f - 4.4f * MathF.Abs(v - 0.5f)))
    );
    static readonly Texture Beam = Ramp(v =>
        Colour.White.WithAlpha(MathF.Pow(Maths.Clamp01(1.15f - 2.3f * MathF.Abs(v - 0.5f)), 2))
    );

    /// <summary>A line of brass in a dark bed, so that it shows on every ground.</summary>
    static readonly Texture Channel = Ramp(v =>
        MathF.Abs(v - 0.5f) is var off && off < 0.09f
            ? Palette.Brass
            : Palette.Deep.WithAlpha(0.75f * Maths.Clamp01(2.6f - 6 * off))
    );
    static readonly Texture EdgeLight = Ramp(v => Colour.White.WithAlpha(0.25f + 0.75f * v * v * v));

    /// <summary>The shade in a slot. The place's ground shows through its middle, and no line through its edge.</summary>
    static readonly Texture Hollow = Ramp(v => Palette.Deep.WithAlpha(0.55f + 0.41f * MathF.Pow(v, 4)));

    static readonly ShaderEffect Flow = new(
        """
        uniform float _Time;
        uniform float _Direction;

        half4 main(float2 uv) {
            float off = abs(uv.y - 0.5) * 2;
            float step = fract((uv.x * _Direction + off * 0.55) * 1.1 - _Time * 0.9);
            float arrow = smoothstep(0.0, 0.1, step) * smoothstep(0.55, 0.42, step) * smoothstep(0.75, 0.62, off);
            return half4(min(1, arrow + 0.62 * (1 - off * off)));
        }
        """
    )
    {
        // The arrows creep less than a pixel in a step, and have the slots and cards at both their ends drawn with them.
        StepsPerSecond = 20,
        HidesEdges = true,
    };

    static readonly ShaderEffect Bridge = new(
        """
        uniform float _Time;
        uniform float _Direction;

        half4 main(float2 uv) {
            float off = abs(uv.y - 0.5) * 2;
            float step = fract((uv.x * _Direction + off * 0.55) * 1.1 - _Time * 0.9);
            float arrow = smoothstep(0.0, 0.1, step) * smoothstep(0.55, 0.42, step) * smoothstep(0.8, 0.68, off);
            float end = abs(uv.x) - 1 + 0.2 * off * off;
            return half4(half3(arrow), max(arrow, 0.7 * smoothstep(1.0, 0.8, off))) * smoothstep(0.1, -0.1, end);
        }
        """
    )
    {
        StepsPerSecond = 20,
    };

    static readonly ShaderEffect Streak = new(
        """
        uniform float _Factor;

        half4 main(float2 uv) {
            float behind = (1 - _Factor) * 1.7 - uv.x;
            float off = abs(uv.y - 0.5) * 2;
            return half4(step(0, behind) * saturate(1 - behind / 0.7) * (1 - off * off));
        }
        """
    );

    static readonly ShaderEffect Lean = new(
        """
        uniform shader _MainTex;
        uniform float2 _Towards;

        half4 main(float2 uv) {
            return _MainTex.eval(uv) * saturate(0.7 + 1.3 * dot(uv - 0.5, _Towards));
        }
        """
    );

    public static Material Inlay { get; } = Paint(Colour.White, Hollow);
    public static Material Groove { get; } = Paint(Colour.White, Channel);
    public static Material Outline { get; } = Breathing(Stroke, Colour.White, pulses: false);

    public static Material Underlay(Colour colour) => Paint(colour, EdgeLight);

    public static Material Lamplight(Colour colour) => Paint(colour, Shapes.Glow.Texture, BlendMode.Additive);

    public static Material Lit(Colour colour) => Paint(colour, Beam);

    public static Material Beckoning(Colour colour) => Breathing(Beam, colour, pulses: true);

    /// <summary>Arrows that run up the board for the player and down it for the opponent.</summary>
    public static Material Support(Colour colour, bool isPlayer) =>
        new Material(Flow) { Colour = colour, Cull = CullMode.Off }.With("_Direction", isPlayer ? 1 : -1);

    /// <summary>A short stretch of such arrows on a dark ground, where a line leaves its slot.</summary>
    public static Material Backup(Colour colour, bool isPlayer) =>
        new Material(Bridge) { Colour = colour, Cull = CullMode.Off }.With("_Direction", isPlayer ? 1 : -1);

    /// <summary>A picture that comes and goes as its factor rises.</summary>
    public static Material Flaring(Sprite picture, Colour colour) =>
        new()
        {
            MainTexture = picture.Texture,
            Colour = colour,
            Cull = CullMode.Off,
            Tinting = Flare,
        };

    /// <summary>A picture as strong as its factor, and strongest on the side of <see cref="LeaningInput"/>.</summary>
    public static Material Leaning(Sprite picture, Colour colour) =>
        new(Lean)
        {
            MainTexture = picture.Texture,
            Colour = colour,
            Cull = CullMode.Off,
            Tinting = Fade,
        };

    /// <summary>A bolt that runs along a line as its factor falls.</summary>
    public static Material Bolt(Colour colour) => new(Streak) { Colour = colour, Cull = CullMode.Off };

    static Material Breathing(Texture band, Colour colour, bool pulses) =>
        new Material
        {
            MainTexture = band,
            Cull = CullMode.Off,
            Tinting = Breathe,
        }
            .With("_BaseColor", colour)
            .With("_PulseActive", pulses ? 1 : 0);

    static Colour Breathe(Look look)
    {
        var colour = look.ColourFor("_BaseColor");
        var strength = 1 - look.VectorFor("_PulseActive").X * (0.3f + 0.3f * MathF.Sin(Time.Now * 5));
        return colour.WithAlpha(colour.A * strength);
    }

    static Colour Fade(Look look) => Colour.White.WithAlpha(look.VectorFor("_Factor").X);

    static Colour Flare(Look look) => Colour.White.WithAlpha(MathF.Sin(look.VectorFor("_Factor").X * MathF.PI));

    static Texture Ramp(Func<float, Colour> atV) =>
        Texture.FromPixels(
            1,
            RampSteps,
            [.. Enumerable.Range(0, RampSteps).Select(row => atV(row / (RampSteps - 1f)))]
        );
}
