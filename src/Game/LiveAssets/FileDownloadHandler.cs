namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Receives a download on disk. The file is replaced only on completion, so it is never half written.</summary>
public sealed class FileDownloadHandler : IDisposable
{
    const string PartialSuffix = ".partial";

    readonly string path;
    readonly string partialPath;

    public FileDownloadHandler(string path)
    {
        this.path = path;
        partialPath = $"{path}.{Guid.NewGuid():N}{PartialSuffix}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Stream = File.Create(partialPath);
    }

    public Stream Stream { get; }

    /// <summary>Replaces a file's contents in one step.</summary>
    public static async Task Write(string path, byte[] contents)
    {
        using var handler = new FileDownloadHandler(path);
        handler.Stream.Write(contents);
        await handler.Complete();
    }

    /// <summary>Deletes what a killed run was in the middle of writing.</summary>
    public static void DeletePartialFiles(string folder) =>
        Array.ForEach(Directory.GetFiles(folder, $"*{PartialSuffix}", SearchOption.AllDirectories), OwnFiles.Discard);

    public Task Complete()
    {
        Stream.Dispose();
        return OwnFiles.Move(partialPath, path, overwrite: true);
    }

    public void Dispose()
    {
        Stream.Dispose();
        OwnFiles.Discard(partialPath);
    }
}
