using System.Net;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>The machine's proxy, except for loopback: a proxy would look for the local server on its own host.</summary>
sealed class SystemProxy : IWebProxy
{
    readonly IWebProxy proxy = HttpClient.DefaultProxy;

    // The game-server library makes its web sockets out of reach, and they take the process's default.
    SystemProxy() => HttpClient.DefaultProxy = this;

    public static SystemProxy Instance { get; } = new();

    public ICredentials? Credentials
    {
        get => proxy.Credentials;
        set => proxy.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : proxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
}
