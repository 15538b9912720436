using System.Diagnostics;

namespace Games.Quillmoor.Engine.Platform;

/// <summary>Moves and deletes the files that the game writes.</summary>
/// <remarks>
/// That is done by the time a call returns, unless Windows refuses it because another program reads the file, as virus
/// scanners and backups do for a moment. A worker then tries again for some seconds, until which the task is not complete.
/// </remarks>
public static class OwnFiles
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);
    static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(20);

    public static Task Move(string path, string destination, bool overwrite = false) =>
        Insist(() => File.Move(path, destination, overwrite));

    public static Task Delete(string path) => Insist(() => File.Delete(path));

    /// <summary>Deletes what nobody needs any more, or leaves it if that cannot be done. What is written there meanwhile stays.</summary>
    public static void Discard(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        Insist(() =>
            {
                if (File.GetLastWriteTimeUtc(path) == written)
                    File.Delete(path);
            })
            .Forget(error => EngineLog.Warning($"A file could not be deleted, and is left: {error.Message}"));
    }

    static async Task Insist(Action change)
    {
        try
        {
            change();
        }
        catch (Exception error) when (OperatingSystem.IsWindows() && IsRefusal(error))
        {
            await Worker.Run(() => Retry(change)).ConfigureAwait(false);
        }
    }

    static void Retry(Action change)
    {
        var start = Stopwatch.GetTimestamp();
        while (true)
        {
            Thread.Sleep(Pause);
            try
            {
                change();
                return;
            }
            catch (Exception error) when (IsRefusal(error) && Stopwatch.GetElapsedTime(start) < Patience)
            {
                // It is still being read.
            }
        }
    }

    static bool IsRefusal(Exception error) => error is IOException or UnauthorizedAccessException;
}
