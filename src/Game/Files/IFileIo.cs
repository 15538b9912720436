namespace QuillmoorGames.Velk.Game.Files;

/// <summary>Saves and loads records as JSON files. Work starts at once on a worker, and reports on the main thread.</summary>
public interface IFileIo
{
    /// <summary>Writes the record as it is now. A write that is cut short leaves the earlier file whole.</summary>
    IObservable<Unit> Save(object dataToSave, string fileName);

    /// <summary>Gives the default value when the file is missing or empty.</summary>
    IObservable<T?> Load<T>(string fileName);

    /// <summary>Renames a file that cannot be used, so that it is never overwritten, and gives its new path.</summary>
    Task<string> SetAside(string fileName);

    /// <summary>Blocks until every operation that has been started is over. For shutting down.</summary>
    void Flush();
}
