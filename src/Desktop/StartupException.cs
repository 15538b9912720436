namespace QuillmoorGames.Velk.Desktop;

/// <summary>A reason that the program cannot start, worded as one line for the player.</summary>
sealed class StartupException(string message, int exitCode = 1) : Exception(message)
{
    public const int BadUsage = 2;

    public int ExitCode { get; } = exitCode;
}
