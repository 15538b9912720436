/*
 * Holds the rules that turn single measurements into points. Each ScoringCategory asks its rules
 * in order through CheckIfMatch and adds the points of the first match to a shared DeviceScore,
 * under the category's name. Number rules test bounds and text rules test a pattern or a prefix.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Settings;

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

    /// <summary>
    /// Order matters: for a measured 8, a rule with min 4 placed before one with min 8 takes the
    /// match, and the second is not reached.
    /// </summary>
    [JsonProperty("configs")]
    public TRule[]? Configs { get; set; }

    public void AddTo(DeviceScore score, TValue measured)
    {
        // The total grows only when TryAdd makes a new entry, which keeps it in step with the
        // entries. A category without a name, without a match or with a name already scored adds
        // nothing.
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

    /// <summary>
    /// Comparing with a null bound yields false, so a missing bound is open: min 4 without a max
    /// accepts 4 and 9 but not 3, and a rule with neither bound accepts every number.
    /// </summary>
    public override bool CheckIfMatch(int value) => !(value < Min || value > Max);
}

/// <summary>Matches texts by a pattern, or without one by a prefix, in any letter case.</summary>
public sealed class StringScoringConfig : BaseScoringConfig<string?>
{
    [JsonProperty("starts_with")]
    public string? StartsWith { get; set; }

    [JsonProperty("pattern_match")]
    public string? PatternMatch { get; set; }

    /// <summary>
    /// StartsWith is ignored once there is a pattern. The pattern may match anywhere in the text
    /// unless it is anchored, so "10" also matches "X100". With neither set, nothing matches.
    /// </summary>
    public override bool CheckIfMatch(string? value) =>
        value is not null
        && (
            string.IsNullOrEmpty(PatternMatch)
                ? StartsWith is not null && value.StartsWith(StartsWith, StringComparison.OrdinalIgnoreCase)
                : Regex.IsMatch(value, PatternMatch, RegexOptions.IgnoreCase)
        );
}
