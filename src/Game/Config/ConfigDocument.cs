using Games.Quillmoor.Config;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Config;

/// <summary>Composes the configuration anew whenever a layer changes: the shipped file, the providers by weight, then the overrides.</summary>
public sealed class ConfigDocument : IObservable<JToken>, IDisposable
{
    readonly JToken shipped;
    readonly BehaviorSubject<JToken> composed;
    readonly SerialDisposable following = new();

    IList<JToken> provided = [];
    IList<JToken> overrides = [];

    public ConfigDocument(JToken shipped)
    {
        this.shipped = shipped;
        composed = new(shipped);
    }

    /// <summary>The providers join later, because they need the connection, which itself reads the configuration.</summary>
    public void Follow(IEnumerable<IConfigProvider> providers) =>
        following.Disposable = providers
            .OrderBy(provider => provider.ConfigurationWeight)
            .Select(provider => provider.Configuration)
            .CombineLatest()
            .Subscribe(layers =>
            {
                provided = layers;
                Compose();
            });

    /// <summary>Replaces the overrides, each a JSON document. If any cannot be read, the earlier ones stay.</summary>
    public void SetOverrides(IEnumerable<string> documents)
    {
        try
        {
            overrides = [.. documents.Select(JToken.Parse)];
        }
        catch (JsonException exception)
        {
            GameLogger.ErrorFormat("Error parsing overrides: {0}", exception);
            return;
        }
        Compose();
    }

    public IDisposable Subscribe(IObserver<JToken> observer) => composed.Subscribe(observer);

    public void Dispose()
    {
        following.Dispose();
        composed.OnCompleted();
    }

    void Compose() => composed.OnNext(provided.Concat(overrides).Aggregate(shipped, JSONConfig.Merge));
}
