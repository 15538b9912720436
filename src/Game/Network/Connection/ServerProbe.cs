using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Finds out whether the server can be reached, each time on a connection of its own: older ones may be dead.</summary>
sealed class ServerProbe(ServerCluster cluster)
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    static readonly HttpClient Client = new(
        new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.Zero, Proxy = SystemProxy.Instance }
    );

    /// <summary>Whether the server answers, whatever it says.</summary>
    public async Task<bool> IsAnswered()
    {
        try
        {
            using var patience = new CancellationTokenSource(Patience, Time.WallClock);
            using var answer = await Client.GetAsync($"{cluster.Settings}/healthcheck", patience.Token);
            return true;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            GameLogger.Debug($"The server cannot be reached: {e.Message}");
            return false;
        }
    }
}
