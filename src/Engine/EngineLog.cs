namespace Games.Quillmoor.Engine;

public enum LogKind
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>One message of the engine's log.</summary>
public readonly record struct LogEntry(LogKind Kind, string Message, Exception? Exception = null)
{
    public override string ToString() => $"[{Kind}] {Exception?.ToString() ?? Message}";
}

/// <summary>The engine's own log. A game may take it over by replacing its handler.</summary>
public static class EngineLog
{
    /// <summary>Receives every message first; the default passes it straight to <see cref="Write"/>.</summary>
    public static Action<LogEntry> Handler { get; set; } = Write;

    public static TextWriter Output { get; set; } = Console.Error;

    /// <summary>Raised for each message that is written, on the thread that logged it.</summary>
    public static event Action<LogEntry>? Written;

    public static void Log(string message) => Handler(new(LogKind.Log, message));

    public static void Warning(string message) => Handler(new(LogKind.Warning, message));

    public static void Error(string message) => Handler(new(LogKind.Error, message));

    public static void Exception(Exception error) => Handler(new(LogKind.Exception, error.Message, error));

    /// <summary>Writes a message without going through the handler.</summary>
    public static void Write(LogEntry entry)
    {
        Output.WriteLine(entry);
        Written?.Invoke(entry);
    }

    /// <summary>Runs game code so that its failure is logged and does not stop the frame.</summary>
    public static void Guard<T>(T state, Action<T> action)
    {
        try
        {
            action(state);
        }
        catch (Exception error)
        {
            Exception(error);
        }
    }

    public static void Guard(Action action) => Guard(action, static run => run());
}
