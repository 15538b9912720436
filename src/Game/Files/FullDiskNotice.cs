using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Files;

/// <summary>Tells the player when the device has no room for the game's files. Whatever fails while the notice shows shares it.</summary>
public sealed class FullDiskNotice(IErrorService errorService)
{
    Task? dismissal;

    /// <summary>Tells of a file that the game cannot do without. Null if the failure is of another kind.</summary>
    public Task? Show(Exception failure)
    {
        if (failure.ConvertToClientException() is not DiskFull full)
            return null;

        if (dismissal is null or { IsCompleted: true })
            dismissal = errorService.ReportException(full).FirstValue();
        return dismissal;
    }

    /// <summary>Tells of a file that the game goes on without, unless the player has been told already.</summary>
    public void ShowOnce(Exception failure)
    {
        if (dismissal is null)
            Show(failure);
    }
}

/// <summary>A file could not be written, as the device that holds the player's data has no room left.</summary>
public sealed class DiskFull(Exception inner)
    : ClientException("disk_full", Application.Current.Platform.DataPath, inner)
{
    const int NoSpaceOnUnix = 28;
    const int NoSpaceOnWindows = unchecked((int)0x80070070);

    public static bool IsCauseOf(IOException failure) => failure.HResult is NoSpaceOnUnix or NoSpaceOnWindows;
}
