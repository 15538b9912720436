using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The materials of layered art and of card frames.</summary>
public static class CardMaterials
{
    /// <summary>How far the viewer is off a card's axis, each way from -1 to 1.</summary>
    public const string TiltInput = "_Tilt";

    /// <summary>Where the foil's band of light is on its way across a card.</summary>
    public const string SweepInput = "_Sweep";

    /// <summary>The strength of a frame's foil. Without any, no light runs over the card.</summary>
    public const string ShimmerInput = "_Shimmer";

    /// <summary>From 0 for the whole picture to 1 for the figure's head and shoulders.</summary>
    public const string CloseUpInput = "_CloseUp";

    const string Foil = """
        uniform float _Sweep;
        uniform float _Shimmer;

        half4 foil(half4 colour, float2 uv) {
            float along = uv.x * 0.6 + uv.y * 0.8 + _Tilt.x * 0.7 + _Tilt.y * 0.4;
            float band = max(0, 1 - abs(fract((along - _Sweep) / 2.6) * 2.6 - 1.3) * 3.5);
            float3 rainbow = abs(fract(along * 1.5 + float3(0, 0.33, 0.67)) * 2 - 1);
            float light = dot(colour.rgb, half3(0.3, 0.5, 0.2));
            float3 gleam = (rainbow * 0.6 + 0.4) * band * band * (0.22 * colour.a + 0.6 * light) + (rainbow - 0.5) * 0.16 * light;
            return half4(clamp(colour.rgb + gleam * _Shimmer, 0, colour.a), colour.a);
        }
        """;

    const string Tilt = "uniform float2 _Tilt;";
    const string NoFoil = "half4 foil(half4 colour, float2 uv) { return colour; }";

    const string LayerInputs = """
        uniform shader _Image;
        uniform float4 _MaskRect;
        uniform float4 _Tint;
        uniform float _Parallax;
        uniform float _CloseUp;

        float2 shift(float2 uv) {
            uv = mix(uv, float2(0.52, 0.58) + (uv - 0.5) * 0.74, _CloseUp);
            return 0.5 + (uv - 0.5) * (1 - 0.12 * abs(_Parallax)) + _Tilt * _Parallax * float2(0.06, 0.04);
        }

        half4 finish(half4 picture, float2 uv) {
            float2 inside = step(_MaskRect.xy - 0.01, uv) * step(uv, _MaskRect.xy + _MaskRect.zw + 0.01);
            return foil(picture * half4(_Tint.rgb, 1) * _Tint.a * inside.x * inside.y, uv);
        }
        """;

    const string FlatLayer = "half4 main(float2 uv) { return finish(_Image.eval(shift(uv)), uv); }";

    const string ReliefLayer = """
        uniform shader _DepthMap;
        uniform float _DepthEnabled;
        uniform float4 _DepthLimits;
        uniform float _SpecularAmount;
        uniform float _SpecularDepth;

        half4 main(float2 uv) {
            float depth = step(1, _DepthEnabled) * mix(_DepthLimits.x, _DepthLimits.y, _DepthMap.eval(uv).r);
            half4 picture = _Image.eval(shift(uv) + _Tilt * depth * 0.06);
            float spot = max(0, 1 - 1.2 * length(uv - float2(0.5, 0.65) - _Tilt * _SpecularDepth));
            picture.rgb += (picture.a - picture.rgb) * spot * spot * _SpecularAmount;
            return finish(picture, uv);
        }
        """;

    /// <summary>An edition's metal: broad reflections that roll with the tilt, a running band of light, and glitter.</summary>
    const string Metal = """
        uniform float4 _Metal;
        uniform float _Sweep;

        float reflection(float2 uv) {
            return 0.5 + 0.5 * sin((uv.x * 1.1 - uv.y * 1.7 + _Tilt.x * 1.6 + _Tilt.y * 1.2) * 5);
        }

        float gleam(float2 uv) {
            float along = uv.x * 0.6 + uv.y * 0.8 + _Tilt.x * 0.9 + _Tilt.y * 0.6 - _Sweep;
            float band = max(0, 1 - abs(fract(along / 2.6) * 2.6 - 1.3) * 3);
            float2 grid = uv * float2(40, 56);
            float2 inside = fract(grid) - 0.5;
            float dust = fract(sin(dot(floor(grid), float2(12.9898, 78.233))) * 43758.5453);
            float turn = abs(fract(dust + _Tilt.x * 0.8 + _Tilt.y * 0.6 + _Sweep * 0.12) - 0.5);
            return band * band + max(0, 1 - 22 * turn) * max(0, 1 - 9 * dot(inside, inside) / (0.3 + dust));
        }
        """;

    const string MetalFrame = """
        uniform shader _MainTex;

        half4 main(float2 uv) {
            half4 colour = _MainTex.eval(uv);
            float light = dot(colour.rgb, half3(0.3, 0.59, 0.11));
            float3 lit = colour.rgb * (0.78 + 0.5 * reflection(uv)) + mix(_Metal.rgb, float3(1), 0.6) * gleam(uv) * light;
            return half4(clamp(lit, 0, colour.a), colour.a);
        }
        """;

    /// <summary>The sky's lights are laid in leaf, and a figure has a bright edge towards the light.</summary>
    const string MetalLayer = """
        uniform float _Leaf;

        half4 foil(half4 colour, float2 uv) {
            float light = dot(colour.rgb, half3(0.3, 0.59, 0.11));
            float leaf = _Leaf * smoothstep(0.3, 0.6, light);
            float tone = light * 1.1 + reflection(uv) * 0.35 - 0.3;
            float3 metal = mix(_Metal.rgb * float3(0.62, 0.48, 0.42), _Metal.rgb, smoothstep(0, 0.55, tone));
            metal = mix(metal, mix(_Metal.rgb, float3(1), 0.65), smoothstep(0.45, 1, tone) + gleam(uv) * 0.6);
            return half4(clamp(mix(colour.rgb * (1 - 0.3 * _Leaf), metal, leaf), 0, colour.a), colour.a);
        }
        """;

    const string EdgedLayer = """
        half4 main(float2 uv) {
            float2 at = shift(uv);
            half4 picture = _Image.eval(at);
            float edge = max(0, picture.a - _Image.eval(at + float2(0.008, 0.006) + _Tilt * 0.004).a);
            picture.rgb = mix(picture.rgb, mix(_Metal.rgb, float3(1), 0.4) * picture.a, edge * (0.5 + 0.5 * reflection(uv)));
            return finish(picture, uv);
        }
        """;

    static readonly ShaderEffect MetalFrameEffect = new(Tilt + Metal + MetalFrame) { HidesEdges = true };

    static readonly ShaderEffect FoilEffect = new(
        Tilt
            + Foil
            + """
            uniform shader _MainTex;

            half4 main(float2 uv) { return foil(_MainTex.eval(uv), uv); }
            """
    )
    {
        HidesEdges = true,
    };

    internal static readonly Texture NoPicture = Texture.Paint(1, 1, _ => { });

    /// <summary>The materials that the server's layered pictures name: cards, locations and shop backgrounds.</summary>
    public static IdToMaterialMapping ArtLayers { get; } = Layers(FlatLayer);

    /// <summary>The same with depth and shine, which cost too much for the game to draw while no art of the server has them.</summary>
    public static IdToMaterialMapping ReliefLayers => field ??= Layers(ReliefLayer);

    public static IdToMaterialMapping ClanBanners { get; } =
        new()
        {
            FallbackData = Plain(CardPictures.Banner(ClanLook.None)),
            Rows = ClanLook.All.Select(clan => (clan.Id, Plain(CardPictures.Banner(clan)))),
        };

    /// <summary>The light around a card, which only the foil levels have.</summary>
    public static CardLevelToMaterialMapping Auras { get; } =
        new()
        {
            FallbackData = Halo(Colour.Clear),
            Rows = LevelLook.All.Select(look => (look.Level, Halo(look.Metal.WithAlpha(look.Shimmer * 0.6f)))),
        };

    public static Material Plain(Sprite picture) => new() { MainTexture = picture.Texture };

    public static Material Halo(Colour colour) => new() { MainTexture = CardPictures.Halo.Texture, Colour = colour };

    /// <summary>A level's frames: the plain one, and that of each edition.</summary>
    internal static IdToMaterialMapping Frames(LevelLook look) =>
        new()
        {
            FallbackData = new Material(look.Shimmer > 0 ? FoilEffect : null)
            {
                MainTexture = CardFrames.Paint(look).Texture,
            }.With(ShimmerInput, look.Shimmer * 1.4f),
            Rows = EditionLook.All.Select(edition =>
                (
                    edition.Id,
                    new Material(MetalFrameEffect) { MainTexture = CardFrames.Paint(look, edition).Texture }
                        .With("_Metal", edition.Metal)
                        .With(ShimmerInput, 1)
                )
            ),
        };

    static IdToMaterialMapping Layers(string main)
    {
        // Only a card's layers are ever tilted, and its frame lies over their edges.
        var effect = new ShaderEffect(Tilt + Foil + LayerInputs + main)
        {
            HidesEdges = true,
            WhenZero = (ShimmerInput, new(Tilt + NoFoil + LayerInputs + main) { HidesEdges = true }),
        };
        var standard = Layer(effect);
        return new()
        {
            FallbackData = standard,
            ["StandardV2"] = standard,
            ["Metal"] = Layer(new(Tilt + Metal + MetalLayer + LayerInputs + EdgedLayer) { HidesEdges = true }),
        };

        static Material Layer(ShaderEffect effect) =>
            new Material(effect)
                .With("_Image", NoPicture)
                .With(Material.MainTextureInput, NoPicture)
                .With("_MaskRect", new Vector4(0, 0, 1, 1))
                .With("_Tint", Colour.White);
    }
}
