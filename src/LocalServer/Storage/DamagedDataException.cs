namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>The server's data cannot be read. The message tells a player what to do.</summary>
public sealed class DamagedDataException(string path)
    : IOException(
        $"This file is damaged:\n{path}\n\nPut back a copy of it, or move it away to begin anew. Then start the game again."
    );
