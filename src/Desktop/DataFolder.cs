namespace QuillmoorGames.Velk.Desktop;

/// <summary>The folder that holds a player's data.</summary>
static class DataFolder
{
    /// <summary>Makes the folder if need be, proves that it can be written to, and returns its full path.</summary>
    public static string Prepare(string path)
    {
        try
        {
            var folder = Directory.CreateDirectory(path).FullName;
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return folder;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new StartupException($"cannot write to the data folder '{path}': {error.Message}");
        }
    }
}
