using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Config;

/// <summary>One layer of the configuration document.</summary>
public interface IConfigProvider
{
    /// <summary>Lower weights are merged first, so higher weights win.</summary>
    int ConfigurationWeight { get; }

    /// <summary>The layer's document. It must always replay a current value.</summary>
    IObservable<JToken> Configuration { get; }
}
