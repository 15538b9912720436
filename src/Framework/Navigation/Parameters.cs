/*
 * Holds route values by name and reads them back by type. TryGetParam first tests the runtime type
 * of the stored value, then tries to convert a JObject, the form in which Newtonsoft.Json leaves
 * an object of undeclared type.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Navigation;

/// <summary>The named values that travel with a route.</summary>
public sealed class Parameters : Dictionary<string, object?>
{
    public Parameters() { }

    public Parameters(IDictionary<string, object?> values)
        : base(values) { }

    /// <summary>Reads a value of exactly this type. Objects restored from a saved history are converted back.</summary>
    public bool TryGetParam<T>(string key, [NotNullWhen(true)] out T? value)
    {
        // A missing key and a stored null look alike from here on, and both give false.
        var stored = TryGetValue(key, out var found) ? found : null;
        if (stored is T typed)
        {
            value = typed;
            return true;
        }

        value = default;
        return stored is JObject json && TryConvert(json, out value);
    }

    /// <summary>
    /// A failed read gives the type's default, such as 0 for int; use TryGetParam to tell that from
    /// a stored 0.
    /// </summary>
    public T? GetParam<T>(string key) => TryGetParam<T>(key, out var value) ? value : default;

    static bool TryConvert<T>(JObject json, [NotNullWhen(true)] out T? value)
    {
        try
        {
            value = json.ToObject<T>();
            return value is not null;
        }
        catch (Exception exception) when (exception is JsonException or ArgumentException)
        {
            // A failed conversion is logged and counts as no value; other kinds of exception pass
            // through.
            GameLogger.Warning(
                $"Found a JSON object for the parameter, but cannot convert it to {typeof(T).FullName}\n{exception}"
            );
            value = default;
            return false;
        }
    }
}
