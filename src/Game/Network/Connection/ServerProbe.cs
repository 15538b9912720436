using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Finds out whether the server can be reached, each time on a connection of its own: older ones may be dead.</summary>
sealed class ServerProbe(ServerCluster cluster)
{
    const int IntervalSeconds = 2;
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

    /// <summary>
    /// Completes with the first answer. A question that was lost is not waited for before the next, and one whose answer
    /// is only slow still counts.
    /// </summary>
    public async Task UntilAnswered(CancellationToken token)
    {
        var answered = false;
        while (!answered)
        {
            Ask().Forget();
            var next = Time.RealNow + IntervalSeconds;
            await Wait.Until(() => answered || Time.RealNow >= next, token);
        }

        async Task Ask() => answered |= await IsAnswered();
    }
}
