/*
 * Receives messages that GameLogger has already filtered by level, as plain objects with an
 * optional context or as a format with arguments.
 */
namespace Games.Quillmoor.Logging;

/// <summary>Where <see cref="GameLogger"/> sends the messages that pass its level.</summary>
public interface IGameLogger
{
    void ErrorFormat(string format, params object?[] args);
    void Error(object? message, object? context = null);
    void InfoFormat(string format, params object?[] args);
    void Info(object? message, object? context = null);
    void WarningFormat(string format, params object?[] args);
    void Warning(object? message, object? context = null);
    /// <summary>
    /// GameLogger filters exceptions at the Error level.
    /// </summary>
    void Exception(Exception exception);
    void Debug(object? message, object? context = null);
    void DebugFormat(string format, params object?[] args);
}
