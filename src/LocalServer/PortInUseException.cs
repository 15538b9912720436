namespace QuillmoorGames.Velk.LocalServer;

/// <summary>The server cannot start because another program listens on its port.</summary>
public sealed class PortInUseException(int port, Exception inner)
    : IOException(
        $"Port {port} is held by another program. Close that program, or choose another port with --port.",
        inner
    );
