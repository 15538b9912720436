using Games.Quillmoor.Config;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Config;

/// <summary>A layer of the configuration that is fetched on every connection, and kept until the next fetch succeeds.</summary>
public abstract class RemoteConfigProvider(INakamaConnection connection) : IConfigProvider, IDisposable
{
    readonly BehaviorSubject<JToken> remoteConfig = new(new JObject());
    readonly CompositeDisposable disposables = [];

    public abstract int ConfigurationWeight { get; }

    public IObservable<JToken> Configuration => remoteConfig;

    protected INakamaConnection Connection => connection;

    public async Task UpdateRemoteConfig()
    {
        await MainThread.Switch();
        if (await Fetch() is { } document)
            remoteConfig.OnNext(document);
    }

    public void Dispose()
    {
        disposables.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The layer's document; null when the server has none.</summary>
    protected abstract Task<JToken?> Fetch();

    protected static JToken? Parse(string? json) => string.IsNullOrEmpty(json) ? null : JToken.Parse(json);

    [Inject]
    void Initialise() =>
        connection
            .Connected.Where(connected => connected)
            .Subscribe(_ => UpdateRemoteConfig().Forget())
            .AddTo(disposables);
}

/// <summary>The layer that the live-operations flag "RemoteConfig" holds.</summary>
public sealed class RemoteSatoriConfigService(INakamaConnection connection) : RemoteConfigProvider(connection)
{
    public override int ConfigurationWeight => 60;

    protected override async Task<JToken?> Fetch() => Parse((await Connection.GetFlag("RemoteConfig"))?.Value);
}
