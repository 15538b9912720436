/*
 * Makes the database refuse writes that a match, a lobby or a request needs, then lifts the
 * obstacle and checks that the work can still be completed. Writes fail either because AllowPages
 * keeps the file from growing or because a trigger aborts an insert. What the server reports
 * meanwhile collects in the faults queue, from which the match tests learn why or how often
 * storing failed.
 */
using System.Collections.Concurrent;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>A server that cannot store what happens, and then can.</summary>
public sealed class FailedWriteTests : IAsyncDisposable
{
    const int Surrender = 2;
    const int Mute = 7;

    readonly ConcurrentQueue<Exception> faults = [];
    readonly TestServer server;

    public FailedWriteTests() => server = new(options => options with { ReportFault = faults.Enqueue });

    Database Database => server.Server.Backend.Database;

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task AMatchGoesOnOnceThereIsRoomAndTheLogSaysWhyItStopped()
    {
        var client = await StartMatch();
        await client.Move();
        await client.UntilAsked();

        AllowPages(1);
        // A text this long does not fit into the pages that the file has, so storing it fails and
        // holds up the turn sent next.
        await client.Send(Mute, new string('1', 100_000));
        var turn = client.SendTurn(MatchClient.Placing(client.FirstOption()));
        await client.Player.Call("ping");
        Assert.False(turn.IsCompleted);

        // Room is made before the clock moves, because the retry waits for the clock and would
        // otherwise fail again.
        AllowPages(int.MaxValue);
        server.Skip(TimeSpan.FromSeconds(5));
        Assert.True((bool)(await turn).At("valid"));
        while (!client.HasEnded)
            await client.Move();

        Assert.All(faults, fault => Assert.Contains("server.db", Assert.IsType<NotStoredException>(fault).Message));
        Assert.Single(await client.Player.Notified("post_match"));
    }

    [Fact]
    public async Task AMatchWhoseEndTheServerFailedToStoreIsStillToBeEnded()
    {
        var client = await StartMatch();
        await client.Move();
        // Ending the match inserts a notification, so this trigger makes the first surrender fail
        // as a whole. The second can only succeed if the first left the match running.
        Database.Execute(
            "CREATE TRIGGER fault BEFORE INSERT ON notifications BEGIN SELECT RAISE(ABORT, 'A fault'); END"
        );
        await client.Send(Surrender);
        await client.CatchUp();
        Assert.False(client.HasEnded);

        Database.Execute("DROP TRIGGER fault");
        await client.Send(Surrender);
        await client.Until(() => client.HasEnded);

        Assert.Contains("A fault", Assert.Single(faults).Message);
        Assert.Single(await client.Player.Notified("post_match"));
    }

    [Fact]
    public async Task TheWaitForAnAbsentRivalStandsStillWithTheMatch()
    {
        // Finds an absence recorded without a return_by, which appears once the present player has
        // gone too and the deadline no longer runs.
        const string Standstill =
            "SELECT value FROM match_events WHERE value LIKE '%absence%' AND value NOT LIKE '%return_by%'";
        var (present, gone) = (await Connect("present player"), await Connect());
        await present.Search();
        await gone.Search();
        foreach (var client in new[] { present, gone })
            await client.Join((await client.Matched).MatchId);
        await present.UntilAsked();
        await gone.Leave(present, server);
        server.Skip(TimeSpan.FromMinutes(2));
        await present.Send(Mute, "1");
        await present.CatchUp();
        var left = Left();

        await present.Socket.CloseAsync();
        while (Database.QueryTexts(Standstill) is [])
            await Task.Delay(10);
        // Nobody is there for these five minutes, so they must not count: return_by has to move
        // 300 seconds later for the time left to stay the same.
        server.Skip(TimeSpan.FromMinutes(5));
        present = await present.Return();
        await UntilLeft();

        // The clock may also go back: unless return_by moves with it, the time left would grow by
        // 3600 seconds.
        server.Skip(TimeSpan.FromHours(-1));
        await UntilLeft();

        AllowPages(1);
        await present.Send(Mute, new string('1', 100_000));
        // The message causes the first failure, and the first two skips cause one more each. Room
        // is made before the third skip, so the fourth attempt succeeds, and the 15 minutes
        // skipped must not shorten the wait.
        for (var failures = 1; failures <= 3; failures++)
        {
            while (faults.Count < failures)
                await Task.Delay(10);

            // The next attempt waits for the clock.
            if (failures == 3)
                AllowPages(int.MaxValue);
            server.Skip(TimeSpan.FromMinutes(5));
        }
        await UntilLeft();

        await server.Restart(TimeSpan.FromDays(1));
        present = await (await Connect("present player")).Join(present.MatchId);
        await UntilLeft();
        server.Skip(TimeSpan.FromSeconds(left!.Value));
        await present.Until(() => present.HasEnded);
        Assert.Equal(present.Team, present.State.Int("end_state/winning_team"));

        // The client's state and the server's clock change at different moments, so the equality
        // is waited for, not asserted once.
        async Task UntilLeft()
        {
            await present.UntilAsked();
            await present.Until(() => Left() == left);
        }

        // Seconds until the rival's deadline, or null if no rival is awaited. Teams are 0 and 1,
        // so 1 - Team is the other one.
        long? Left() =>
            present.AwaitsRival
                ? present.State.Int($"teams/{1 - present.Team}/return_by")
                    - server.Server.Backend.Clock.GetUtcNow().ToUnixTimeSeconds()
                : null;
    }

    [Fact]
    public async Task ALobbyStaysOpenIfItsMatchCannotBeStored()
    {
        var (host, guest) = (await Connect(), await Connect());
        await host.Search("ABCD");
        Database.Execute("CREATE TRIGGER fault BEFORE INSERT ON matches BEGIN SELECT RAISE(ABORT, 'A fault'); END");
        await Assert.ThrowsAnyAsync<Exception>(() => guest.Search("ABCD"));

        Database.Execute("DROP TRIGGER fault");
        // The host does not search again, so this match proves that the failed attempt left the
        // host's lobby open.
        await guest.Search("ABCD");
        Assert.Equal((await guest.Matched).MatchId, (await host.Matched).MatchId);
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

    async Task<MatchClient> StartMatch()
    {
        var client = await MatchClient.Connect(await server.SignIn());
        var config = Protocol.Json.Write(Rulebook.MockMatches["early_conflict"]);
        return await client.Join((await client.Player.Call("start_mock_match", new { config })).Text("match_id"));
    }

    async Task<MatchClient> Connect(string? device = null) => await MatchClient.Connect(await server.SignIn(device));

    /// <summary>The file keeps the pages that it has.</summary>
    void AllowPages(int count) => Database.Execute($"PRAGMA max_page_count = {count}");
}
