using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The materials of layered art and of card frames.</summary>
public static class CardMaterials
{
    /// <summary>How far the viewer is off a card's axis, each way from -1 to 1.</summary>
    public const string TiltInput = "_Tilt";

    /// <summary>Where the foil's band of light is on its way across a card.</summary>
    public const string SweepInput = "_Sweep";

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

    internal static Material Frame(LevelLook look) =>
        new Material(look.Shimmer > 0 ? FoilEffect : null) { MainTexture = CardFrames.Paint(look).Texture }.With(
            "_Shimmer",
            look.Shimmer * 1.4f
        );

    static IdToMaterialMapping Layers(string main)
    {
        // Only a card's layers are ever tilted, and its frame lies over their edges.
        var effect = new ShaderEffect(Tilt + Foil + LayerInputs + main)
        {
            HidesEdges = true,
            WhenZero = ("_Shimmer", new(Tilt + NoFoil + LayerInputs + main) { HidesEdges = true }),
        };
        var standard = new Material(effect)
            .With("_Image", NoPicture)
            .With(Material.MainTextureInput, NoPicture)
            .With("_MaskRect", new Vector4(0, 0, 1, 1))
            .With("_Tint", Colour.White);
        return new() { FallbackData = standard, ["StandardV2"] = standard };
    }
}
