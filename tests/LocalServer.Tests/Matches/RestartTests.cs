/*
 * Restarts the server in the middle of a match and compares what a client sees before and after.
 * The old clients are kept only for the last state that they saw; Rejoin signs the same device in
 * again, finds its match through Ongoing and catches up. One test plays matches begun by a single
 * player to their end, the other a duel in which a plan sent earlier must outlive the restart.
 */
using System.Text.Json.Nodes;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Content;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>Matches that outlive the server.</summary>
public sealed class RestartTests : IAsyncDisposable
{
    const int Debug = 3,
        Backup = 4,
        RequestTime = 10;

    readonly TestServer server = new();

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>
    /// The mock match takes its Config as a string of JSON inside the JSON payload, hence the two
    /// nested calls of Write.
    /// </summary>
    public static TheoryData<string, string> Matches =>
        new()
        {
            { "play_training_game", """{ "forced_seed": 7 }""" },
            { "play_chronicles_game", Protocol.Json.Write(new { ChronicleId = Catalogue.Chronicle.Id }) },
            {
                "start_mock_match",
                Protocol.Json.Write(new { Config = Protocol.Json.Write(Rulebook.MockMatches["early_conflict"]) })
            },
        };

    [Theory]
    [MemberData(nameof(Matches))]
    public async Task AMatchGoesOnWhereItStoodAndEndsOnce(string procedure, string payload)
    {
        var client = await MatchClient.Connect(await server.SignIn("first device"));
        await client.Join((await client.Player.Call(procedure, JsonNode.Parse(payload))).Text("match_id"));
        for (var i = 0; i < 3; i++)
            await client.Move();
        // Changes the match by something other than a move, so that the restart has to bring this
        // back too. The two waits let the client settle before its state is compared.
        await client.Send(Debug, new { increase_blood = 2, team_id = 0 });
        await client.CatchUp();
        await client.UntilAsked();

        await server.Restart();
        var returned = await Rejoin("first device");
        Assert.Equal(client.StatesSeen, returned.StatesSeen);
        Assert.Equal(client.State.ToJsonString(), returned.State.ToJsonString());

        while (!returned.HasEnded)
            await returned.Move();
        // Once the match has ended, a further restart must not put it back among the ongoing ones.
        await server.Restart();
        Assert.Null(await Ongoing(await server.SignIn("first device")));
    }

    [Fact]
    public async Task ADuelWhosePlayerWentAndReturnedKeepsBothPlansAndGivesTheTurnsTimeAgain()
    {
        var (first, second) = (
            await MatchClient.Connect(await server.SignIn("first device")),
            await MatchClient.Connect(await server.SignIn("second device"))
        );
        await first.Search();
        await second.Search();
        await first.Join((await first.Matched).MatchId);
        await second.Join((await second.Matched).MatchId);
        await second.UntilAsked();
        await first.Leave(second, server);
        first = await first.Return();
        await second.Until(() => !second.AwaitsRival);
        await first.Move();
        await second.Move();

        // Both pass until there is a card to plan with.
        while (await PlanOf(second) is [])
        {
            // Called for its waiting alone: the first player must have been asked before the empty
            // turn can answer.
            await PlanOf(first);
            await first.SendTurn(MatchClient.Placing());
            await second.SendTurn(MatchClient.Placing());
        }

        var planned = second.FirstOption();
        await second.Send(
            Backup,
            new { id = second.State.Text("input_required/id"), full_turn = MatchClient.Placing(planned) }
        );
        await second.Send(RequestTime, new { amount_seconds = 5 });
        await second.CatchUp();

        // A day passes over the restart. It adds one state, and the deadline moves by the same
        // 86,400 seconds.
        await server.Restart(TimeSpan.FromDays(1));
        var (firstAgain, secondAgain) = (await Rejoin("first device"), await Rejoin("second device"));
        Assert.Equal(second.StatesSeen + 1, secondAgain.StatesSeen);
        Assert.Equal(
            second.Side.Int("timer/deadline") + (int)TimeSpan.FromDays(1).TotalSeconds,
            secondAgain.Side.Int("timer/deadline")
        );

        await firstAgain.Move();
        // The second player sends nothing after the restart. When the three minutes are over, the
        // plan sent as Backup has to stand in for the missing turn.
        server.Skip(TimeSpan.FromMinutes(3));
        await secondAgain.Until(() => secondAgain.Side.Int($"active_cards/{planned[0].Slot}") == planned[0].Card);
    }

    static async Task<(int, string)[]> PlanOf(MatchClient client)
    {
        await client.CatchUp();
        await client.UntilAsked();
        return client.FirstOption();
    }

    async Task<MatchClient> Rejoin(string device)
    {
        var client = await MatchClient.Connect(await server.SignIn(device));
        await client.Join((await Ongoing(client.Player))!.MatchId);
        await client.CatchUp();
        return client;
    }

    /// <summary>
    /// Asks for up to ten server-run matches with 0 to 2 players. Null means that none is going on;
    /// more than one makes SingleOrDefault throw.
    /// </summary>
    static async Task<IApiMatch?> Ongoing(TestPlayer player) =>
        (await player.Client.ListMatchesAsync(player.Session, 0, 2, 10, true, null, "*")).Matches.SingleOrDefault();
}
