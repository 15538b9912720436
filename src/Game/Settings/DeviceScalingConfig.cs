/*
 * Turns device measurements into a score by the operators' rules, and a total score into default
 * settings. CalculateDeviceScore lets each scoring category add its points to one DeviceScore, and
 * GetDefaultSettings looks the total up in a separate list of ranges for each setting. A section
 * that is null adds no points, or leaves its setting at the type's default.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>The operators' rules for rating a device and choosing its default settings.</summary>
public sealed class DeviceScalingConfig
{
    [JsonProperty("scoring_config")]
    public DeviceScoringConfig? ScoringConfig { get; set; }

    [JsonProperty("quality_settings")]
    public IntSettings[]? QualitySettings { get; set; }

    [JsonProperty("resolution_scale_settings")]
    public ResolutionScaleSettings[]? ResolutionScaleSettings { get; set; }

    [JsonProperty("haptics_settings")]
    public BoolSettings[]? HapticsSettings { get; set; }

    [JsonProperty("fps_limit_settings")]
    public IntSettings[]? FpsLimitSettings { get; set; }

    [JsonProperty("resolution_scales")]
    [JsonConverter(typeof(EnumKeyedMapConverter<ResolutionScale, float>))]
    public Dictionary<ResolutionScale, float>? ResolutionScales { get; set; }

    /// <summary>
    /// Copied into each score, so that the service can tell whether a stored score was made under
    /// older rules.
    /// </summary>
    [JsonProperty("version")]
    public int Version { get; set; }

    public DeviceScore CalculateDeviceScore(DeviceMeasurements device)
    {
        var score = new DeviceScore { Version = Version };
        ScoringConfig?.Ram?.AddTo(score, device.MemoryMegabytes);
        // A value that was not measured arrives as 0, which a rule with only an upper bound still
        // matches; a text that is null matches no rule.
        ScoringConfig?.AndroidPerformanceClass?.AddTo(score, device.AndroidPerformanceClass);
        ScoringConfig?.AndroidOSVersion?.AddTo(score, device.AndroidApiLevel);
        ScoringConfig?.GraphicsAPI?.AddTo(score, device.GraphicsApi);
        ScoringConfig?.GraphicsFamily?.AddTo(score, device.GraphicsName);
        ScoringConfig?.DeviceModel?.AddTo(score, device.Model);
        return score;
    }

    /// <summary>
    /// Where ranges overlap, the later entry decides: if one holding 60 gives 1 and a later one
    /// also holding 60 gives 2, a total of 60 gives 2.
    /// </summary>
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
        where T : struct => ranges?.LastOrDefault(range => range.Holds(totalScore))?.Value ?? default;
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
