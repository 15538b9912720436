namespace QuillmoorGames.Velk.Desktop;

/// <summary>A folder of the player's data or the server's, kept from other processes until this one has done with it.</summary>
sealed class DataFolder : IDisposable
{
    /// <summary>The system lets go of this however the process ends, so that a crash leaves the folder free.</summary>
    readonly FileStream claim;

    DataFolder(string path, FileStream claim) => (FullPath, this.claim) = (path, claim);

    public string FullPath { get; }

    /// <summary>Makes the folder if need be, and proves that it can be written to.</summary>
    /// <exception cref="StartupException">It cannot, or another process uses it.</exception>
    public static DataFolder Open(string path)
    {
        var folder = Prepare(path);
        try
        {
            var claim = Path.Combine(folder, "in-use");
            return new(folder, new(claim, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException)
        {
            throw new StartupException(
                $"another velk is using the data folder '{folder}'; to run a second one, give it a folder of its own with --data-dir"
            );
        }
    }

    public void Dispose() => claim.Dispose();

    static string Prepare(string path)
    {
        try
        {
            var folder = Directory.CreateDirectory(path).FullName;
            var probe = Path.Combine(folder, Path.GetRandomFileName());
            File.Create(probe, 1, FileOptions.DeleteOnClose).Dispose();
            return folder;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new StartupException($"cannot write to the data folder '{path}': {error.Message}");
        }
    }
}
