using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game;

/// <summary>A bag of named values of any type.</summary>
public sealed class GenericParameters : Dictionary<string, object?>
{
    /// <summary>False when there is no such value, or when it is of another type.</summary>
    public bool TryGetParam<T>(string name, [NotNullWhen(true)] out T? value)
    {
        if (TryGetValue(name, out var stored) && stored is T typed)
        {
            value = typed;
            return true;
        }

        value = default;
        return false;
    }

    public T? GetParam<T>(string name) => TryGetParam<T>(name, out var value) ? value : default;
}
