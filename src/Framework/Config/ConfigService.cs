using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Config;

/// <summary>Turns a stream of configuration documents into streams of values.</summary>
public sealed class ConfigService(IObservable<JToken> configSource) : IConfigService
{
    public IObservable<object?> GetConfig(string path, Type type) =>
        configSource.SelectMany(document => Read(document, path, type)).DistinctUntilChanged();

    // One bad document must not end the stream: the next one may be readable again.
    static IEnumerable<object?> Read(JToken document, string path, Type type)
    {
        try
        {
            return [JSONPointer.Get(document, path)?.ToObject(type)];
        }
        catch (Exception exception)
        {
            GameLogger.ErrorFormat("Error fetching config: {0}", exception);
            return [];
        }
    }
}
