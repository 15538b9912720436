/*
 * Asks the server, before sign-in, for the settings, the maintenance state and whether it accepts
 * this client version; the loader awaits them in that order. The two checks return null when the
 * game may go on and an exception object when the server refuses it. A request that fails throws
 * instead, and PersistentSteps uses this difference to choose between polling and retrying.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What the server says before anybody has signed in. A check answers with the server's refusal, or with none.</summary>
sealed class ServerGate(
    IConfigService configService,
    ILocalGameDataService localGameDataService,
    ISettingsService settingsService,
    INakamaConnection nakamaConnection
)
{
    const int MaxVersionCheckRetries = 3;
    const int VersionCheckRetryDelay = 500;

    /// <summary>
    /// A failure is logged and swallowed, leaving the settings as they were, so this request cannot
    /// stop the start.
    /// </summary>
    public async Task FetchSettingsConfig()
    {
        try
        {
            settingsService.UpdateSettingsConfig(await Fetch<SettingsConfig>("/settings_config"));
        }
        catch (Exception exception)
        {
            GameLogger.Exception(Network.Utils.ConvertException(exception));
        }
    }

    /// <summary>
    /// A JSON null, or an answer with enabled false, counts as no maintenance.
    /// </summary>
    public async Task<Exception?> CheckMaintenance() =>
        await Fetch<MaintenanceModeData>("/maintenance_mode?app_version=" + Device.AppVersion)
            is { Enabled: true } maintenance
            ? new MaintenanceMode(maintenance.Reason)
            : null;

    public async Task<Exception?> CheckClientVersion(CancellationToken token)
    {
        // Counts 3, 2, 1, 0, which makes up to four attempts with three pauses of 500 ms between
        // them.
        for (var retries = MaxVersionCheckRetries; ; retries--)
        {
            GameLogger.Debug("Checking client version");
            try
            {
                await nakamaConnection.CheckClientVersion();
                return null;
            }
            catch (Exception exception)
            {
                GameLogger.Debug("Failed minimum client version check");
                // This is the server's answer, not a failed request, so it is returned at once
                // without a retry.
                if (exception is MinimumClientVersion)
                    return exception;
                // The last failure goes to PersistentSteps, which reports it and calls this again
                // with a full count.
                if (retries == 0)
                    throw;
                GameLogger.Exception(Network.Utils.ConvertException(exception));
            }

            GameLogger.DebugFormat("Retrying client version check in {0}ms", VersionCheckRetryDelay);
            await Wait.For(TimeSpan.FromMilliseconds(VersionCheckRetryDelay), token);
        }
    }

    async Task<T?> Fetch<T>(string path)
    {
        var address = await ClusterUtils.GetClusterHttpAddress(configService, localGameDataService).FirstValue();
        return JsonConvert.DeserializeObject<T>(await WebRequests.GetText(address + path));
    }

    sealed record MaintenanceModeData(
        [property: JsonProperty("enabled")] bool Enabled,
        [property: JsonProperty("reason")] string? Reason
    );
}
