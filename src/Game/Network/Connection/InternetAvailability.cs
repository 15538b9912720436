/*
 * Polls the device's reachability once a second and reacts only when it changes. Initialise takes
 * a first reading and then subscribes, so the current state is handled once at start as well. Each
 * change runs OnChanged, which stops with an exception when there is no network, and otherwise
 * fetches the settings of the selected cluster and hands them to the settings service. Dispose
 * ends both the polling and a fetch that is still under way.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Follows the device's network: the player hears of its loss, and its return brings the server's settings.</summary>
sealed class InternetAvailability : IDisposable
{
    [Inject]
    IConfigService configService = null!;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    ISettingsService settingsService = null!;

    readonly ReactiveProperty<NetworkReachability> reachability = new(NetworkReachability.NotReachable);
    readonly CompositeDisposable disposables = [];
    readonly CancellationDisposable lifetime = new();

    public void Update() => reachability.Value = Reachability.Current;

    public void Dispose()
    {
        disposables.Dispose();
        lifetime.Dispose();
    }

    [Inject]
    void Initialise()
    {
        // Must come before the subscription below, which receives the current value at once: the
        // property starts as NotReachable, and a connected device would be treated as offline.
        Update();
        Streams.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => Update()).AddTo(disposables);
        reachability
            .DistinctUntilChanged()
            .Do(current => OnChanged(current).Forget())
            .UseErrorService(errorService, retry: true)
            .Subscribe()
            .AddTo(disposables);
    }

    /// <summary>
    /// A change from one reachable kind of network to another also gets here, and fetches the
    /// settings again.
    /// </summary>
    async Task OnChanged(NetworkReachability current)
    {
        CrashReportUtils.SetMetadata("internet_reachability", current.ToString());
        if (current == NetworkReachability.NotReachable)
            throw new NoConnectionException();

        // There may be no address yet, so this waits for the first one that is not empty, until
        // disposal cancels it.
        var address = await ClusterUtils
            .GetClusterHttpAddress(configService, localGameDataService)
            .Where(address => !string.IsNullOrEmpty(address))
            .FirstValue(lifetime.Token);
        // A failed fetch is logged and leaves the present settings in force, as does a reply that
        // deserialises to null.
        try
        {
            var text = await WebRequests.GetText(address + "/settings_config", lifetime.Token);
            if (JsonConvert.DeserializeObject<SettingsConfig>(text) is { } config)
                settingsService.UpdateSettingsConfig(config);
        }
        catch (Exception e) when (!lifetime.IsDisposed)
        {
            GameLogger.Exception(Utils.ConvertException(e));
        }
    }
}
