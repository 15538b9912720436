namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Receives a download on disk. The file is replaced only on completion, so it is never half written.</summary>
public sealed class FileDownloadHandler : IDisposable
{
    readonly string path;
    readonly string partialPath;

    public FileDownloadHandler(string path)
    {
        this.path = path;
        partialPath = $"{path}.{Guid.NewGuid():N}.partial";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Stream = File.Create(partialPath);
    }

    public Stream Stream { get; }

    /// <summary>Replaces a file's contents in one step.</summary>
    public static void Write(string path, ReadOnlySpan<byte> contents)
    {
        using var handler = new FileDownloadHandler(path);
        handler.Stream.Write(contents);
        handler.Complete();
    }

    public void Complete()
    {
        Stream.Dispose();
        File.Move(partialPath, path, overwrite: true);
    }

    public void Dispose()
    {
        Stream.Dispose();
        File.Delete(partialPath);
    }
}
