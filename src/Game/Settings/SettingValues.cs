using System.Runtime.Serialization;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>The player's limit on the frame rate.</summary>
public enum FpsLimit
{
    Auto,
    Fps30,
    Fps60,
}

/// <summary>How much of the display's resolution is drawn.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), ScaleLow)]
public enum ResolutionScale
{
    [EnumMember(Value = "Max")]
    ScaleMax,

    [EnumMember(Value = "High")]
    ScaleHigh,

    [EnumMember(Value = "Medium")]
    ScaleMedium,

    [EnumMember(Value = "Low")]
    ScaleLow,
}

/// <summary>The settings that suit this device, used until the player chooses others.</summary>
public sealed class DefaultSettings
{
    public int Quality { get; set; }
    public ResolutionScale ResolutionScale { get; set; }
    public bool Haptics { get; set; }

    /// <summary>Frames per second when the limit is automatic; 0 is no limit.</summary>
    public int FpsAutoLimit { get; set; }
}

/// <summary>The languages that the server allows.</summary>
public readonly record struct SettingsConfig(
    [property: JsonProperty("localisation_enabled")] bool LocalisationEnabled,
    [property: JsonProperty("whitelisted_localisations")] string[]? WhitelistedLocalisations
);

/// <summary>A mode of a desktop display.</summary>
public readonly record struct ScreenResolution(int Width, int Height, int RefreshRate);

/// <summary>Turns a frame-rate limit into a number.</summary>
public static class FpsLimitConverter
{
    /// <summary>Frames per second, or -1 for automatic.</summary>
    public static int ToValue(this FpsLimit limit) =>
        limit switch
        {
            FpsLimit.Fps30 => 30,
            FpsLimit.Fps60 => 60,
            _ => -1,
        };
}

/// <summary>Turns a resolution scale into its factor or its name.</summary>
public static class ResolutionScaleConverter
{
    public const float NoFactor = -1;

    public static float ToValue(this ResolutionScale scale, IReadOnlyDictionary<ResolutionScale, float>? factors) =>
        factors?.GetValueOrDefault(scale, NoFactor) ?? NoFactor;

    public static string ToDisplay(this ResolutionScale scale) =>
        Enum.IsDefined(scale) ? scale.GetEnumMemberValue() : "Auto";
}
