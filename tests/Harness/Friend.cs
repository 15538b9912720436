/*
 * Speaks to the game's server through a Nakama socket of its own. The constructor connects; then
 * Search and Join() go through matchmaking, or Join(matchId) enters a known match. Every request
 * goes through Do, which hands it to game.Run.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;

namespace QuillmoorGames.Velk.Harness;

/// <summary>A second player on a test game's server, or the first on another device, who has no screen and never makes a move.</summary>
public sealed class Friend : IDisposable
{
    readonly TestGame game;
    readonly ISocket socket;
    /// <summary>
    /// Set by the socket's event and polled through IsMatched, possibly on another thread, hence
    /// volatile.
    /// </summary>
    volatile IMatchmakerMatched? matched;
    IMatch? match;

    public Friend(TestGame game, ISession? session = null)
    {
        this.game = game;
        var client = new Client("http", "127.0.0.1", game.Server.Port, "defaultkey");
        socket = Socket.From(client, new WebSocketStdlibAdapter());
        // Subscribed before connecting, so that no pairing can be missed.
        socket.ReceivedMatchmakerMatched += pairing => matched = pairing;
        Do(async () =>
            await socket.ConnectAsync(
                session ?? await client.AuthenticateDeviceAsync(Guid.NewGuid().ToString()),
                appearOnline: true
            )
        );
    }

    public bool IsMatched => matched is not null;
    public bool HasJoined => match is not null;

    public void Search(MatchMakingOptions options)
    {
        options.GetProperties(out var texts, out var numbers);
        // Both counts are 2: a match takes exactly two players.
        Do(() => socket.AddMatchmakerAsync(options.GetQuery(), 2, 2, texts, numbers));
    }

    public void Join()
    {
        game.Until(() => IsMatched);
        Do(async () => match = await socket.JoinMatchAsync(matched));
    }

    public void Join(string matchId) => Do(async () => match = await socket.JoinMatchAsync(matchId));

    /// <summary>
    /// Needs a finished Join, as do Stake and Leave, because the match is null until then.
    /// </summary>
    public void Retreat() => Do(() => socket.SendMatchStateAsync(match!.Id, InputOpCodes.Surrender, ""));

    public void Stake() => Do(() => socket.SendMatchStateAsync(match!.Id, InputOpCodes.PerformStake, ""));

    public void Leave() => Do(() => socket.LeaveMatchAsync(match));

    public void Dispose() => Do(socket.CloseAsync);

    void Do(Func<Task> request) => game.Run(Worker.Run(request));
}
