using System.Text.RegularExpressions;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>The operators' rules for rating a device and choosing its default settings.</summary>
public sealed class DeviceScalingConfig
{
    [JsonProperty("scoring_config")]
    public DeviceScoringConfig? ScoringConfig { get; set; }

    [JsonProperty("quality_settings")]
    public SettingRange<int>[]? QualitySettings { get; set; }

    [JsonProperty("resolution_scale_settings")]
    public SettingRange<ResolutionScale>[]? ResolutionScaleSettings { get; set; }

    [JsonProperty("haptics_settings")]
    public SettingRange<bool>[]? HapticsSettings { get; set; }

    [JsonProperty("fps_limit_settings")]
    public SettingRange<int>[]? FpsLimitSettings { get; set; }

    [JsonProperty("resolution_scales")]
    [JsonConverter(typeof(EnumKeyedMapConverter<ResolutionScale, float>))]
    public Dictionary<ResolutionScale, float>? ResolutionScales { get; set; }

    [JsonProperty("version")]
    public int Version { get; set; }

    public DeviceScore CalculateDeviceScore(DeviceMeasurements device)
    {
        var score = new DeviceScore { Version = Version };
        ScoringConfig?.Ram?.AddTo(score, device.MemoryMegabytes);
        ScoringConfig?.AndroidPerformanceClass?.AddTo(score, device.AndroidPerformanceClass);
        ScoringConfig?.AndroidOSVersion?.AddTo(score, device.AndroidApiLevel);
        ScoringConfig?.GraphicsAPI?.AddTo(score, device.GraphicsApi);
        ScoringConfig?.GraphicsFamily?.AddTo(score, device.GraphicsName);
        ScoringConfig?.DeviceModel?.AddTo(score, device.Model);
        return score;
    }

    public DefaultSettings GetDefaultSettings(int totalScore) =>
        new()
        {
            Quality = Pick(QualitySettings, totalScore),
            ResolutionScale = Pick(ResolutionScaleSettings, totalScore),
            Haptics = Pick(HapticsSettings, totalScore),
            FpsAutoLimit = Pick(FpsLimitSettings, totalScore),
        };

    // The last range that holds the score wins.
    static T Pick<T>(SettingRange<T>[]? ranges, int totalScore)
        where T : struct =>
        ranges?.LastOrDefault(range => !(totalScore < range.Min || totalScore > range.Max))?.Value ?? default;
}

/// <summary>What the rules can rate. A desktop has no Android values and does not ask its graphics driver.</summary>
public sealed record DeviceMeasurements(
    int MemoryMegabytes,
    string? Model,
    string? GraphicsApi = null,
    string? GraphicsName = null,
    int AndroidApiLevel = 0,
    int AndroidPerformanceClass = 0
);

/// <summary>The value of a setting for total scores between two inclusive bounds.</summary>
public sealed record SettingRange<T>(
    [property: JsonProperty("min")] int? Min,
    [property: JsonProperty("max")] int? Max,
    [property: JsonProperty("value")] T Value
)
    where T : struct;

/// <summary>The rules for each measurement of the hardware.</summary>
public sealed class DeviceScoringConfig
{
    [JsonProperty("ram")]
    public ScoringCategory<IntScoringConfig, int>? Ram { get; set; }

    [JsonProperty("android_performance_class")]
    public ScoringCategory<IntScoringConfig, int>? AndroidPerformanceClass { get; set; }

    [JsonProperty("android_os_version")]
    public ScoringCategory<IntScoringConfig, int>? AndroidOSVersion { get; set; }

    [JsonProperty("graphics_api")]
    public ScoringCategory<StringScoringConfig, string?>? GraphicsAPI { get; set; }

    [JsonProperty("graphics_family")]
    public ScoringCategory<StringScoringConfig, string?>? GraphicsFamily { get; set; }

    [JsonProperty("device_model")]
    public ScoringCategory<StringScoringConfig, string?>? DeviceModel { get; set; }
}

/// <summary>The rules for one measurement. The first that matches gives its points.</summary>
public sealed class ScoringCategory<TRule, TValue>
    where TRule : BaseScoringConfig<TValue>
{
    [JsonProperty("category")]
    public string? Category { get; set; }

    [JsonProperty("configs")]
    public TRule[]? Configs { get; set; }

    public void AddTo(DeviceScore score, TValue measured)
    {
        if (
            !string.IsNullOrEmpty(Category)
            && Configs?.FirstOrDefault(rule => rule.CheckIfMatch(measured)) is { } match
            && score.ScoreCategories.TryAdd(Category, match.Score)
        )
            score.TotalScore += match.Score;
    }
}

/// <summary>A test of a measurement, and the points for passing it.</summary>
public abstract class BaseScoringConfig<TValue>
{
    [JsonProperty("score")]
    public int Score { get; set; }

    public abstract bool CheckIfMatch(TValue value);
}

/// <summary>Matches numbers between two inclusive bounds.</summary>
public sealed class IntScoringConfig : BaseScoringConfig<int>
{
    [JsonProperty("min")]
    public int? Min { get; set; }

    [JsonProperty("max")]
    public int? Max { get; set; }

    public override bool CheckIfMatch(int value) => !(value < Min || value > Max);
}

/// <summary>Matches texts by a pattern, or without one by a prefix, in any letter case.</summary>
public sealed class StringScoringConfig : BaseScoringConfig<string?>
{
    [JsonProperty("starts_with")]
    public string? StartsWith { get; set; }

    [JsonProperty("pattern_match")]
    public string? PatternMatch { get; set; }

    public override bool CheckIfMatch(string? value) =>
        value is not null
        && (
            string.IsNullOrEmpty(PatternMatch)
                ? StartsWith is not null && value.StartsWith(StartsWith, StringComparison.OrdinalIgnoreCase)
                : Regex.IsMatch(value, PatternMatch, RegexOptions.IgnoreCase)
        );
}
