using System.Collections.Concurrent;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>A server that has no room left for its data, and then has.</summary>
public sealed class FullDiskTests : IAsyncDisposable
{
    const int Mute = 7;

    readonly ConcurrentQueue<Exception> faults = [];
    readonly TestServer server;

    public FullDiskTests() => server = new(options => options with { ReportFault = faults.Enqueue });

    Database Database => server.Server.Backend.Database;

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task AMatchGoesOnOnceThereIsRoomAndTheLogSaysWhyItStopped()
    {
        var client = await MatchClient.Connect(await server.SignIn());
        var config = Protocol.Json.Write(Rulebook.MockMatches["early_conflict"]);
        await client.Join((await client.Player.Call("start_mock_match", new { config })).Text("match_id"));
        await client.Move();
        await client.UntilAsked();

        AllowPages(1);
        await client.Send(Mute, new string('1', 100_000));
        var turn = client.SendTurn(MatchClient.Placing(client.FirstOption()));
        await client.Player.Call("ping");
        Assert.False(turn.IsCompleted);

        AllowPages(int.MaxValue);
        server.Skip(TimeSpan.FromSeconds(5));
        Assert.True((bool)(await turn).At("valid"));
        while (!client.HasEnded)
            await client.Move();

        Assert.All(faults, fault => Assert.Contains("server.db", Assert.IsType<NotStoredException>(fault).Message));
        Assert.Single(await client.Player.Notified("post_match"));
    }

    [Fact]
    public async Task ARequestThatCannotBeStoredSaysSoAndChangesNothing()
    {
        var player = await server.SignIn();
        var wallet = (await player.Wallet()).ToJsonString();
        AllowPages(1);

        await Write(player).ShouldBeRefused("No room is left");
        Assert.Equal(wallet, (await player.Wallet()).ToJsonString());
        AllowPages(int.MaxValue);
        await Write(player);

        static Task Write(TestPlayer player) =>
            player.Write("notes", "long", Protocol.Json.Write(new { Text = new string('x', 100_000) }));
    }

    /// <summary>The file keeps the pages that it has.</summary>
    void AllowPages(int count) => Database.Execute($"PRAGMA max_page_count = {count}");
}
