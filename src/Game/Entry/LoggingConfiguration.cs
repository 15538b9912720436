using Games.Quillmoor.Config;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>The configuration's "logging" section.</summary>
public readonly record struct LoggingConfiguration(
    [property: JsonProperty("enabled")] bool Enabled,
    [property: JsonProperty("level")] LogLevel Level
)
{
    /// <summary>Holds the game's and the engine's logs to that section, until the result is disposed.</summary>
    public static IDisposable Follow(IConfigService configService)
    {
        var (formerSink, formerLevel) = (GameLogger.Logger, GameLogger.LogLevel);
        return new CompositeDisposable(
            GameLogger.TakeOverEngineLog(),
            configService.GetConfig<LoggingConfiguration>("/logging").Subscribe(configuration => configuration.Apply()),
            Disposable.Create(() => (GameLogger.Logger, GameLogger.LogLevel) = (formerSink, formerLevel))
        );
    }

    void Apply()
    {
        GameLogger.Logger = Enabled ? new EngineLogSink() : null;
        GameLogger.LogLevel = Level;
    }
}
