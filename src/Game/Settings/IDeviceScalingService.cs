namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>Rates the hardware by the operators' rules, and chooses default settings from the rating.</summary>
public interface IDeviceScalingService
{
    /// <summary>Reads the rules, and rates the device if they are newer than its stored score.</summary>
    Task RefreshConfig();
}

/// <summary>The points that this device earned under one version of the rules.</summary>
public sealed class DeviceScore
{
    public Dictionary<string, int> ScoreCategories { get; set; } = [];
    public int TotalScore { get; set; }
    public int Version { get; set; } = -1;
}
