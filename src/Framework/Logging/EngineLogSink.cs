/*
 * Turns each message into one string and passes it to the engine log's matching severity. Fill
 * builds the text of the format methods and Describe that of the plain ones, while exceptions go
 * through untouched. No level is checked here, because GameLogger filters before it calls a sink.
 */
using System.Globalization;

namespace Games.Quillmoor.Logging;

/// <summary>Writes the game's messages into the engine's log.</summary>
public sealed class EngineLogSink : IGameLogger
{
    public void ErrorFormat(string format, params object?[] args) => EngineLog.Error(Fill(format, args));

    public void Error(object? message, object? context = null) => EngineLog.Error(Describe(message, context));

    public void InfoFormat(string format, params object?[] args) => EngineLog.Log(Fill(format, args));

    public void Info(object? message, object? context = null) => EngineLog.Log(Describe(message, context));

    public void WarningFormat(string format, params object?[] args) => EngineLog.Warning(Fill(format, args));

    public void Warning(object? message, object? context = null) => EngineLog.Warning(Describe(message, context));

    public void Exception(Exception exception) => EngineLog.Exception(exception);

    /// <summary>
    /// Debug messages share the engine's plain log call with information.
    /// </summary>
    public void Debug(object? message, object? context = null) => Info(message, context);

    public void DebugFormat(string format, params object?[] args) => InfoFormat(format, args);

    /// <summary>
    /// The invariant culture keeps numbers and dates alike on every device. A placeholder without
    /// an argument throws FormatException.
    /// </summary>
    static string Fill(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    /// <summary>
    /// A scene node is named by its path, other contexts by their own text: "stuck" with context 7
    /// gives "stuck (7)".
    /// </summary>
    static string Describe(object? message, object? context) =>
        context is null ? $"{message}" : $"{message} ({(context as ISceneNode)?.SceneObject.Path ?? context})";
}
