/*
 * Holds the checks that the server must pass before the player can log in. CheckServer fetches the
 * settings, then sends the maintenance and the version check through Pass. A check returns an
 * exception when the server refuses the game and throws when it could not get an answer, and Pass
 * relies on that difference. After a refusal, RestartOnceAdmitted polls in the background and
 * restarts the game once the check succeeds.
 */
using Games.Quillmoor.Config;
using Games.Quillmoor.Notifications;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class InitLocationLoader
{
    /// <summary>
    /// Counts the retries after the first attempt, so 3 allows four attempts with three pauses of
    /// 500 ms between them.
    /// </summary>
    const int MaxVersionCheckRetries = 3;
    const int VersionCheckRetryDelay = 500;
    static readonly TimeSpan RefusalPollPeriod = TimeSpan.FromSeconds(15);
    static readonly TimeSpan LostServerPollPeriod = TimeSpan.FromSeconds(3);

    [Inject]
    IConfigService configService = null!;

    [Inject]
    ISettingsService settingsService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    async Task InitialiseAttribution()
    {
        await userAcquisitionService.Initialise();
        notificationsService.FetchFirebaseToken();
        Reach(FirstBootStage.InitialisedUserAcquisition, "user_acquisition_initialised");
    }

    async Task CheckServer(CancellationToken token)
    {
        await FetchSettingsConfig();
        Track("fetched_settings_config");

        await Pass(CheckMaintenance, token);
        Track("passed_maintenance_mode");

        await Pass(CheckClientVersion, token);
        Reach(FirstBootStage.CheckedClientVersion, "passed_version_check");
        Track("logging_in");
    }

    /// <summary>
    /// A failure is logged and swallowed, so the start goes on without fresh settings.
    /// </summary>
    async Task FetchSettingsConfig()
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

    /// <summary>Waits until a check, which answers with the server's refusal or with none, lets the game in.</summary>
    async Task Pass(Func<Task<Exception?>> check, CancellationToken token)
    {
        // Set from inside the lambda, because the check's answer has to be carried out of Persist.
        // Null means admitted.
        Exception? refusal = null;
        await Persist(async () => refusal = await check(), token);
        if (refusal is null)
            return;

        // The report is not awaited at once, so that polling can run while the refusal is on
        // screen.
        var dismissal = Report(refusal, token);
        RestartOnceAdmitted(check, dismissal, token).Forget();
        await dismissal;
    }

    // The screen of a refusal has no button that closes it.
    static async Task RestartOnceAdmitted(Func<Task<Exception?>> check, Task dismissal, CancellationToken token)
    {
        // Each round lasts 15 seconds unless the dismissal comes first, which ends the loop
        // without a restart.
        while (await Task.WhenAny(dismissal, Wait.For(RefusalPollPeriod, token)) != dismissal)
        {
            // WhenAny does not throw when the timer is cancelled, so the token is checked here,
            // outside the try, where the catch cannot swallow it.
            token.ThrowIfCancellationRequested();
            try
            {
                if (await check() is not null)
                    continue;

                // The start-up is still held by the open refusal, so the whole game restarts
                // instead of going on from here.
                GameUtils.RestartGame("server_available");
                return;
            }
            catch (Exception exception)
            {
                GameLogger.Debug($"The server is still unavailable: {exception.Message}");
            }
        }
    }

    /// <summary>
    /// Waits three seconds before each attempt, the first included. Cancellation leaves the loop,
    /// as the wait stands outside the try.
    /// </summary>
    async Task WaitForServer(CancellationToken token)
    {
        var isBack = false;
        while (!isBack)
        {
            await Wait.For(LostServerPollPeriod, token);
            try
            {
                // The result is ignored on purpose: an answer that reports maintenance still
                // proves that the server can be reached.
                await CheckMaintenance();
                isBack = true;
            }
            catch (Exception exception)
            {
                GameLogger.Debug($"The server is still out of reach: {exception.Message}");
            }
        }
    }

    /// <summary>
    /// Returns the refusal instead of throwing it. An empty reply, or one not enabled, counts as no
    /// maintenance.
    /// </summary>
    async Task<Exception?> CheckMaintenance() =>
        await Fetch<MaintenanceModeData>("/maintenance_mode?app_version=" + Device.AppVersion)
            is { Enabled: true } maintenance
            ? new MaintenanceMode(maintenance.Reason)
            : null;

    /// <summary>
    /// Returns null when the version is accepted and the refusal when it is too old, which no retry
    /// would change. Other failures are retried, and the last one is thrown.
    /// </summary>
    async Task<Exception?> CheckClientVersion()
    {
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
                if (exception is MinimumClientVersion)
                    return exception;
                if (retries == 0)
                    throw;
                GameLogger.Exception(Network.Utils.ConvertException(exception));
            }

            GameLogger.DebugFormat("Retrying client version check in {0}ms", VersionCheckRetryDelay);
            await Wait.For(TimeSpan.FromMilliseconds(VersionCheckRetryDelay), DestroyToken);
        }
    }

    /// <summary>
    /// Resolves the cluster's address on each call, so a poll follows a change of cluster. Gives
    /// null if the reply is a JSON null.
    /// </summary>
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
