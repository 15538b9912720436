namespace QuillmoorGames.Velk.Game.Data;

/// <summary>The platform's store for credentials that must not lie in a file.</summary>
public interface ISecureStore
{
    string? this[string key] { get; set; }
}

/// <summary>For platforms without a keychain: credentials last until the game ends.</summary>
public sealed class MemorySecureStore : ISecureStore
{
    readonly Dictionary<string, string?> values = [];

    public string? this[string key]
    {
        get => values.GetValueOrDefault(key);
        set => values[key] = value;
    }
}
