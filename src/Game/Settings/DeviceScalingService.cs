/*
 * Fetches the scaling rules from a server flag, scores the device when they are newer than the
 * stored score, and saves the default settings that follow. RefreshConfig leads the way:
 * ScoreDevice fills scoreOfThisRun, from which the defaults are then picked. The cheat panel only
 * displays the stored score and the current defaults.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Settings;

/// <inheritdoc cref="IDeviceScalingService"/>
public sealed class DeviceScalingService(
    INakamaConnection connection,
    ILocalGameDataService localGameData,
    IAnalyticService analytics
) : IDeviceScalingService
{
    /// <summary>
    /// Stays null until this run scores the device, and while it is null the default settings are
    /// left untouched.
    /// </summary>
    DeviceScore? scoreOfThisRun;

    DeviceScore StoredScore => localGameData.OnChanged.Current()?.DeviceScore ?? new();

    public async Task RefreshConfig()
    {
        var flag = await connection.GetFlag("DeviceScaling");
        // Without a flag the text is empty, which deserializes to null, so nothing stored changes.
        if (JsonConvert.DeserializeObject<DeviceScalingConfig>(flag?.Value ?? "") is not { } config)
            return;

        await MainThread.Switch();
        localGameData.SetResolutionScales(config.ResolutionScales);
        // Equal versions do not score again: with 3 stored, a config of version 3 is passed over
        // and one of version 4 is scored.
        if (config.Version > StoredScore.Version)
            ScoreDevice(config);
        if (scoreOfThisRun is not null)
            localGameData.SetDefaultSettings(config.GetDefaultSettings(scoreOfThisRun.TotalScore));
    }

    [CheatGUI("Device Scaling")]
    static void CheatGUI(DeviceScalingService service, ISettingsService settings)
    {
        var score = service.StoredScore;
        Gui.Label("Device Score:");
        foreach (var (category, points) in score.ScoreCategories)
            Gui.Label($"{category}: {points}");
        Gui.Label($"Total: {score.TotalScore}");
        Gui.Space(2);

        var defaults = settings.DefaultSettings.Value ?? new();
        Gui.Label("Default Settings:");
        Gui.Label($"Quality: {defaults.Quality}");
        Gui.Label($"Resolution Scale: {defaults.ResolutionScale}");
        Gui.Label($"Haptics: {defaults.Haptics}");
        Gui.Label($"Fps Limit: {defaults.FpsAutoLimit}");
    }

    void ScoreDevice(DeviceScalingConfig config)
    {
        scoreOfThisRun = config.CalculateDeviceScore(new(Device.MemoryMegabytes, Device.Model));
        localGameData.SetDeviceScore(scoreOfThisRun);
        // Not awaited, so a slow or failed report does not hold up the defaults.
        analytics
            .SendAnalyticEvent("device_scoring", GetDeviceScorePayload(scoreOfThisRun))
            .Forget(GameLogger.Exception);
    }

    Dictionary<string, object?> GetDeviceScorePayload(DeviceScore score)
    {
        var payload = connection.GenerateDeviceParameters();
        foreach (var (category, points) in score.ScoreCategories)
            payload[$"device_score_{category.ToSnakeCase()}"] = points;
        // Written last, so the sum replaces the points of a category whose key would also end in
        // "total".
        payload["device_score_total"] = score.TotalScore;
        return payload;
    }
}
