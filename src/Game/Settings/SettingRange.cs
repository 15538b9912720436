using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>The default of a setting for total scores between two inclusive bounds, either of which may be open.</summary>
public abstract class SettingRange<T>
    where T : struct
{
    [JsonProperty("min")]
    public int? Min { get; set; }

    [JsonProperty("max")]
    public int? Max { get; set; }

    [JsonProperty("value")]
    public T Value { get; set; }

    public bool Holds(int totalScore) => !(totalScore < Min || totalScore > Max);
}

/// <summary>A quality level or a frame rate for a range of scores.</summary>
public sealed class IntSettings : SettingRange<int>;

/// <summary>A resolution scale for a range of scores.</summary>
public sealed class ResolutionScaleSettings : SettingRange<ResolutionScale>;

/// <summary>A switch for a range of scores.</summary>
public sealed class BoolSettings : SettingRange<bool>;
