namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>A change could not be written, most likely because the disk is full, and has been undone.</summary>
public sealed class NotStoredException(string path, Exception cause)
    : IOException($"The server cannot write to '{path}': {cause.Message}", cause);
