using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The operation needs the realtime socket, and there is none.</summary>
public sealed class NoSocketException(string code, string message, Exception? inner = null)
    : ClientException(code, message, inner);

/// <summary>The device has no network.</summary>
public sealed class NoConnectionException(string message = "", Exception? inner = null)
    : ClientException("no_connection", message, inner);

/// <summary>The device has a network, but the server cannot be reached.</summary>
public sealed class ServerConnectionFailed(string message = "", Exception? inner = null)
    : ClientException("server_connection_failed", message, inner);

/// <summary>A request was sent, and its answer never came. What it asked for may have been done all the same.</summary>
public sealed class NoAnswer(Exception? inner = null)
    : ClientException("no_answer", "The server gave no answer", inner);

/// <summary>The realtime socket reported an error.</summary>
public sealed class SocketException(Exception? inner = null)
    : ClientException("socket_exception", "The socket returned an error", inner);

/// <summary>Stands in for a lost connection while a developer forces one.</summary>
public sealed class FakeDisconnection() : Exception("This is a fake disconnection")
{
    internal static void ThrowIfForced()
    {
        if (NakamaConnection.ForceDisconnection.Value)
            throw new FakeDisconnection();
    }
}
