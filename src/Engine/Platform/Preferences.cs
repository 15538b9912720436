using System.Globalization;
using System.Text.Json;

namespace Games.Quillmoor.Engine.Platform;

/// <summary>Small values by key, kept in one file of the data folder and written at the end of a frame that changed them.</summary>
public sealed class Preferences
{
    readonly string path;
    readonly Dictionary<string, string> values = [];
    bool changed;
    Task writing = Task.CompletedTask;

    internal Preferences(string folder)
    {
        path = Path.Combine(folder, "preferences.json");
        try
        {
            if (File.Exists(path))
                values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path)) ?? [];
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The preferences in {path} could not be read: {error.Message}");
        }
    }

    public string GetString(string key, string fallback = "") => values.GetValueOrDefault(key) ?? fallback;

    public int GetInt(string key, int fallback = 0) => Parse(key, fallback);

    public void SetString(string key, string value)
    {
        changed |= values.GetValueOrDefault(key) != value;
        values[key] = value;
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key) => changed |= values.Remove(key);

    /// <summary>Writes what has changed. While another program holds the file, that waits, and later changes with it.</summary>
    public void Save()
    {
        if (!changed || !writing.IsCompleted)
            return;

        changed = false;
        writing = Write();
    }

    /// <summary>Blocks until everything is written. For shutting down.</summary>
    internal void Flush()
    {
        writing.GetAwaiter().GetResult();
        Save();
        writing.GetAwaiter().GetResult();
    }

    async Task Write()
    {
        try
        {
            var draft = path + ".tmp";
            File.WriteAllBytes(draft, JsonSerializer.SerializeToUtf8Bytes(values));

            // The main thread may be blocked until this is over.
            await OwnFiles.Move(draft, path, overwrite: true).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The preferences could not be written to {path}: {error.Message}");
        }
    }

    T Parse<T>(string key, T fallback)
        where T : IParsable<T> =>
        T.TryParse(values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;
}
