namespace Games.Quillmoor.Logging;

/// <summary>How serious a message is. A minimum level above <see cref="Error"/> silences everything.</summary>
public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,
}
