using System.Net.WebSockets;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>Awaits requests on the realtime socket.</summary>
static class SocketRequests
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>The library cancels a request that loses its socket or gets no answer; here it fails with <see cref="NoAnswer"/>.</summary>
    public static async Task Answered(this Task request)
    {
        try
        {
            // A request that is still open when the game quits is never answered, and must not count as in flight for ever.
            if (Application.IsRunning)
            {
                request = request.WaitAsync(Patience, Time.WallClock);
                await Task.WhenAny(request, Application.Current.Ended).Tracked();
            }
            await request;
        }
        catch (WebSocketException e) when (e.InnerException is HttpRequestException unreachable)
        {
            // The server was never reached, so this is no refusal of its.
            throw unreachable;
        }
        catch (Exception e)
            when (e is OperationCanceledException or TimeoutException or System.Net.Sockets.SocketException)
        {
            throw new NoAnswer(e);
        }
    }

    /// <inheritdoc cref="Answered(Task)"/>
    public static async Task<T> Answered<T>(this Task<T> request)
    {
        await Answered((Task)request);
        return await request;
    }
}
