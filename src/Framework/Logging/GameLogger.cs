namespace Games.Quillmoor.Logging;

/// <summary>The game's log. Any thread may write to it; nothing is printed until a sink is set.</summary>
public static class GameLogger
{
    public static IGameLogger? Logger { get; set; }

    /// <summary>The least serious level that is logged.</summary>
    public static LogLevel LogLevel { get; set; }

    public static void Debug(object? message, object? context = null) =>
        SinkFor(LogLevel.Debug)?.Debug(message, context);

    public static void DebugFormat(string format, params object?[] args) =>
        SinkFor(LogLevel.Debug)?.DebugFormat(format, args);

    public static void Info(object? message, object? context = null) => SinkFor(LogLevel.Info)?.Info(message, context);

    public static void InfoFormat(string format, params object?[] args) =>
        SinkFor(LogLevel.Info)?.InfoFormat(format, args);

    public static void Warning(object? message, object? context = null) =>
        SinkFor(LogLevel.Warning)?.Warning(message, context);

    public static void WarningFormat(string format, params object?[] args) =>
        SinkFor(LogLevel.Warning)?.WarningFormat(format, args);

    public static void Error(object? message, object? context = null) =>
        SinkFor(LogLevel.Error)?.Error(message, context);

    public static void ErrorFormat(string format, params object?[] args) =>
        SinkFor(LogLevel.Error)?.ErrorFormat(format, args);

    public static void Exception(Exception exception) => SinkFor(LogLevel.Error)?.Exception(exception);

    /// <summary>The engine cannot tell information from debugging, so both print only at <see cref="LogLevel.Debug"/>.</summary>
    public static LogLevel LogTypeToLogLevel(LogKind kind) =>
        kind switch
        {
            LogKind.Error or LogKind.Assert or LogKind.Exception => LogLevel.Error,
            LogKind.Warning => LogLevel.Warning,
            _ => LogLevel.Debug,
        };

    /// <summary>Holds the engine's own log to the minimum level too, until the result is disposed.</summary>
    public static IDisposable TakeOverEngineLog()
    {
        var defaultLogHandler = EngineLog.Handler;
        EngineLog.Handler = entry =>
        {
            if (LogTypeToLogLevel(entry.Kind) >= LogLevel)
                defaultLogHandler(entry);
        };
        return Disposable.Create(() => EngineLog.Handler = defaultLogHandler);
    }

    static IGameLogger? SinkFor(LogLevel level) => level >= LogLevel ? Logger : null;
}
