using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The named inputs of one play of an effect. Reads never convert: a value of another type is missing.</summary>
public sealed class Parameters : Dictionary<string, object?>
{
    public Parameters() { }

    Parameters(Parameters original)
        : base(original) { }

    public bool TryGetParam<T>(string key, [MaybeNullWhen(false)] out T value)
    {
        if (TryGetValue(key, out var stored) && stored is T match)
        {
            value = match;
            return true;
        }

        value = default;
        return false;
    }

    public T? GetParam<T>(string key) => TryGetParam<T>(key, out var value) ? value : default;

    /// <summary>Reads a key that holds either one value or a list of them.</summary>
    public bool TryGetParamList<T>(string key, [NotNullWhen(true)] out IReadOnlyList<T>? values)
    {
        values = TryGetParam<T>(key, out var single) ? [single] : GetParam<IReadOnlyList<T>>(key);
        return values is not null;
    }

    /// <summary>Reads a list's element, with the index kept within the list, or else the key's one value.</summary>
    public bool TryGetParamSingle<T>(string key, int index, [MaybeNullWhen(false)] out T value)
    {
        if (GetParam<IReadOnlyList<T>>(key) is not { Count: > 0 } values)
            return TryGetParam(key, out value);

        value = values[Math.Clamp(index, 0, values.Count - 1)];
        return value is not null;
    }

    public T? GetParamSingle<T>(string key, int index) =>
        TryGetParamSingle<T>(key, index, out var value) ? value : default;

    /// <exception cref="MissingParameters">The key holds no such value.</exception>
    public T Require<T>(string key, int index = 0) =>
        TryGetParamSingle<T>(key, index, out var value) ? value : throw new MissingParameters(key);

    /// <summary>A new bag that shares this one's values.</summary>
    public Parameters Clone() => new(this);
}

/// <summary>An effect was played without an input that it needs; the message is the key.</summary>
public sealed class MissingParameters(string key) : ClientException("missing_animation_parameters", key);
