/*
 * Checks, over a wire that the test can cut or dispose, that a lost socket is joined again and
 * that an unreachable server surfaces as ServerConnectionFailed.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class BrokenWireTests
{
    [Fact]
    public void A_socket_that_is_cut_without_a_goodbye_comes_back_too()
    {
        using var client = new OnlineClient(relayed: true).JoinMatch();
        client.Engine.ExpectError("The socket returned an error");

        client.Wire!.Cut();

        // The first join came from JoinMatch, so a count of two means that the client returned by
        // itself.
        client.Engine.Until(() => client.Match.Joins == 2);
    }

    [Fact]
    public void A_server_that_cannot_be_reached_is_a_failure_and_never_passes_for_a_cancellation()
    {
        using var client = new OnlineClient(relayed: true).SignIn();
        // The port is noted before the wire is disposed, since the web request below needs it
        // afterwards.
        var (engine, address) = (client.Engine, $"http://127.0.0.1:{client.Wire!.Port}");
        engine.ExpectError("The socket returned an error");
        client.Wire.Dispose();
        engine.Until(() => !client.IsConnected);

        var call = client.Connection.SendRpc("ping").Tracked();
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(call.ConvertExceptions()));
        // IsFaulted is false for a cancelled task, which makes this the actual check against
        // cancellation.
        Assert.True(call.IsFaulted);
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(WebRequests.GetText(address).ConvertExceptions()));
        Assert.Throws<ServerConnectionFailed>(() => engine.Run(client.Connection.Connect().ConvertExceptions()));
    }
}
