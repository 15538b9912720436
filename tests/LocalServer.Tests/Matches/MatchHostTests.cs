using System.Text.Json.Nodes;
using Nakama;
using QuillmoorGames.Velk.LocalServer.Content;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

public sealed class MatchHostTests : IAsyncDisposable
{
    const int Input = 1,
        Surrender = 2,
        Debug = 3,
        Backup = 4,
        Emote = 6,
        Mute = 7,
        Stake = 8;

    readonly TestServer server = new();

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task ATrainingMatchIsPlayedToItsEndPaidForAndKept()
    {
        var client = await Start("play_training_game", new { forced_seed = 7, forced_location = "exchange" });
        while (!client.HasEnded)
            await client.Move();

        Assert.Equal("exchange", client.State.Text("static_game_state/location"));
        Assert.NotEmpty(client.Side.At("card_xp_gain_result").Each());
        Assert.NotEmpty(client.Side.At("server_response/updates").Each());
        Assert.Equal(client.MatchId, Assert.Single(await client.Player.Notified("post_match")).Text("match_id"));
        Assert.Empty(await Ongoing(client.Player));

        var replay = await client.Player.Read("replay_data", client.MatchId);
        Assert.Equal(client.StatesSeen, replay.At("state_patch_message/patches").Each().Count());
        Assert.DoesNotContain("server_response", replay!.ToJsonString());
        Assert.Equal(
            client.MatchId,
            (await client.Player.Call("find_replay", new { user = client.Player.Id })).Text("results/0/match_id")
        );
    }

    [Fact]
    public async Task BadInputChangesNothingAndARepeatedTurnIsPlayedOnce()
    {
        var client = await StartMock("early_conflict");
        var (seen, inputId) = (client.StatesSeen, client.State.Text("input_required/id"));

        Assert.Equal("illegal move", (await client.SendTurn(MatchClient.Placing((0, "Prince")))).Text("error"));
        Assert.Equal("illegal move", (await client.SendTurn(MatchClient.Placing((0, "Nowhere")))).Text("error"));
        Assert.Equal("not required", (await client.SendTurn(MatchClient.Placing(), inputId: "old")).Text("error"));
        string[] junk =
        [
            "",
            "null",
            "[",
            "7",
            """{"start_index":"x","team_id":5,"kill_card":true}""",
            $$$"""{"id":"{{{inputId}}}","full_turn":{"actions":[null,{}]}}""",
        ];
        foreach (var op in (int[])[0, Input, Debug, Backup, 5, Emote, Mute, 9, 10, 11, 99])
        {
            foreach (var text in junk)
                await client.Send(op, text);
        }

        await client.CatchUp();
        Assert.Equal(seen, client.StatesSeen);

        for (var i = 0; i < 2; i++)
            Assert.True(
                (bool)(await client.SendTurn(MatchClient.Placing((0, "player_GruntMid")), "same", inputId)).At("valid")
            );
        await client.CatchUp();
        Assert.Equal((1, 0), (client.State.Int("round_number"), client.Side.Int("active_cards/player_GruntMid")));
    }

    [Fact]
    public async Task OnlyItsPlayerCanRejoinAMatchAndFindsItAsItWas()
    {
        var first = await StartMock("early_conflict");
        await first.Move();
        await first.Socket.CloseAsync();

        var stranger = await MatchClient.Connect(await server.SignIn());
        await Assert.ThrowsAnyAsync<Exception>(() => stranger.Join(first.MatchId));
        var second = await (await MatchClient.Connect(first.Player)).Join(
            Assert.Single(await Ongoing(first.Player)).MatchId
        );
        await second.UntilAsked();

        Assert.Equal(first.State.ToJsonString(), second.State.ToJsonString());
    }

    [Fact]
    public async Task ASurrenderIsRefusedWhileOnesOwnRaiseIsPending()
    {
        var client = await StartMock("early_conflict", script => script with { Stakes = true });
        await client.Send(Stake);
        await client.Send(Surrender);
        Assert.False((bool)await client.Next(10));

        await client.Move();
        await client.Send(Surrender);
        Assert.True((bool)await client.Next(10));
        await client.Until(() => client.HasEnded);
        Assert.Equal(
            (1, "surrender", 2),
            (
                client.State.Int("end_state/winning_team"),
                client.State.Text("end_state/win_reason"),
                client.State.Int("current_stake")
            )
        );
    }

    [Fact]
    public async Task AMatchCountsInItsSeasonForAsLongAsItsPlayerIsThere()
    {
        var client = await Start("play_chronicles_game", new { chronicle_id = Catalogue.Chronicle.Id });
        server.Skip(TimeSpan.FromHours(37));
        Assert.Equal("2030-04-01T00:00:00Z", (await client.Player.Call("get_current_season")).Text("season/end_time"));

        await client.Send(Debug, new { set_winner = true, team_id = client.Team });
        await client.Until(() => client.HasEnded);

        var ended = await client.Player.Call("process_season_transition");
        Assert.Equal(20, ended.Update("season_ranked_transition").Int("rewards/currencies/PRESTIGE_1"));
        Assert.Equal(
            1,
            server.Server.Backend.MatchParticipation.NextChronicleLevel(client.Player.Id, Catalogue.Chronicle.Id)
        );
    }

    [Fact]
    public async Task AMatchLeftOpenHoldsNoCalendarAndCountsWhereItEnds()
    {
        server.Skip(TimeSpan.FromHours(35.9));
        var client = await Start("play_training_game", new { forced_seed = 7 });
        await client.Socket.CloseAsync();
        server.Skip(TimeSpan.FromMinutes(20));
        Assert.Equal("2030-05-01T00:00:00Z", await SeasonEnd());

        var back = await (await MatchClient.Connect(client.Player)).Join(client.MatchId);
        Assert.Equal("2030-05-01T00:00:00Z", await SeasonEnd());
        await back.Send(Surrender);
        await back.Until(() => back.HasEnded);
        var result = Assert.Single(await client.Player.Notified("post_match"));
        Assert.Equal("2030-05-01T00:00:00Z", result.Text("season_end_time"));

        async Task<string> SeasonEnd() => (await client.Player.Call("get_current_season")).Text("season/end_time");
    }

    [Fact]
    public async Task AClockPutBackGivesATurnItsTimeAgain()
    {
        var (host, guest) = (await Connect(), await Connect());
        await host.Search();
        await guest.Search();
        foreach (var client in new[] { host, guest })
            await client.Join((await client.Matched).MatchId);
        await host.UntilAsked();
        var (asked, seen) = (host.State.Text("input_required/id"), host.StatesSeen);

        server.Skip(TimeSpan.FromHours(-2));
        await host.Until(() => host.StatesSeen > seen);
        server.Skip(TimeSpan.FromMinutes(3));
        await host.Until(() => host.State["input_required"] is not { } next || next.Text("id") != asked);
    }

    [Fact]
    public async Task ADeletedAccountsSearchAndAForgottenOneEndNoMatch()
    {
        var (gone, stranger) = (await Connect(), await Connect());
        await gone.Search();
        await gone.Player.Client.DeleteAccountAsync(gone.Player.Session);
        var playing = await Start("play_training_game", new { forced_seed = 7 });
        var otherDevice = await MatchClient.Connect(playing.Player);
        await otherDevice.Search();
        await playing.Move();

        var next = (await playing.Player.Call("play_training_game")).Text("match_id");
        playing = await (await MatchClient.Connect(playing.Player)).Join(next);
        await stranger.Search();
        await playing.Move();
        Assert.False(playing.HasEnded);
    }

    [Fact]
    public async Task AMatchAskedForTwiceIsTheSameUntilItsFirstRound()
    {
        const string DeckKey = "deck_forge_and_fortune";
        var client = await Connect();
        var first = await Ask();
        Assert.Equal(first, await Ask());
        await client.Join(first);
        await client.UntilAsked();
        Assert.Equal(first, await Ask());

        await client.Move();
        var second = await Ask();
        Assert.NotEqual(first, second);
        await client.Until(() => client.HasEnded);

        // The player has called the search off, and searches again with another deck.
        var deck = (await client.Player.Read("player_decks", DeckKey, client.Player.Id))!;
        deck["cards"] = new JsonArray([.. deck.At("cards").Each().Reverse().Select(card => card.DeepClone())]);
        await client.Player.Write("player_decks", DeckKey, deck.ToJsonString());
        Assert.NotEqual(second, await Ask());
        Assert.Null(await client.Player.Read("replay_data", second));

        async Task<string> Ask() => (await client.Player.Call("play_training_game")).Text("match_id");
    }

    [Fact]
    public async Task ADeveloperCanSteerAChronicleMatch()
    {
        var client = await Start("play_chronicles_game", new { chronicle_id = Catalogue.Chronicle.Id });
        await client.Move();
        var card = client.Side.Int("hand/0");

        await client.Send(Debug, new { increase_blood = 4, team_id = 0 });
        await client.Send(
            Debug,
            new
            {
                place_card = true,
                ignore_side_effects = true,
                team_id = 0,
                card_id = card,
            }
        );
        await client.Send(
            Debug,
            new
            {
                kill_card = true,
                team_id = 0,
                card_id = card,
            }
        );
        await client.Send(Debug, new { cpu_active = false });
        await client.CatchUp();
        Assert.Equal((5, card), (client.Side.Int("blood"), client.Side.Int("dead/0")));

        await client.Move();
        Assert.Equal("turns", client.State.Text("phase"));
        await client.Send(Debug, new { switch_sides = true });
        Assert.Equal(1, (await client.Next(9)).Int(client.Player.Id));

        await client.Send(Debug, new { set_winner = true, team_id = 0 });
        await client.Until(() => client.HasEnded);
        Assert.Equal(1, server.Server.Backend.Players.Read(client.Player.Id).Chronicle.LevelsPassed);
    }

    [Fact]
    public async Task TwoPeopleMeetInALobbyAndALateOnesPlannedTurnIsPlayed()
    {
        var (host, guest, stranger) = (await Connect(), await Connect(), await Connect());
        var code = await LobbyCodeOf(host);
        await Assert.ThrowsAnyAsync<Exception>(() => stranger.Search(lobbyCode: ""));
        await stranger.Search();
        await guest.Search(code.ToLowerInvariant());
        Assert.NotEqual(code, await LobbyCodeOf(stranger));
        Assert.Equal(code, await LobbyCodeOf(host));
        await host.Search(code);
        foreach (var client in new[] { host, guest })
            await client.Join((await client.Matched).MatchId);
        Assert.NotEqual(code, await LobbyCodeOf(host));
        await host.Move();
        await guest.Move();

        await host.Send(Debug, new { set_winner = true, team_id = host.Team });
        await guest.Send(Mute, "\u0001");
        await guest.CatchUp();
        await host.Send(Emote, new { emote_id = 2 });
        await host.CatchUp();
        await guest.Join(guest.MatchId);
        await host.Send(Emote, new { emote_id = 3 });
        Assert.Equal(3, (await guest.Next(4)).Int("emote_id"));

        // The guest passes, in time, until there is a card to plan with.
        while (await PlanOf(guest) is [])
        {
            await guest.Move();
            await PlanOf(host);
            await host.SendTurn(MatchClient.Placing());
        }

        var planned = guest.FirstOption();
        await guest.Send(
            Backup,
            new { id = guest.State.Text("input_required/id"), full_turn = MatchClient.Placing(planned) }
        );
        await guest.CatchUp();
        Assert.NotNull(guest.Side["timer"]);
        server.Skip(TimeSpan.FromMinutes(3));
        await guest.Until(() => guest.Side.Int($"active_cards/{planned[0].Slot}") == planned[0].Card);

        Assert.False(guest.HasEnded);
        Assert.False(stranger.Matched.IsCompleted);

        static async Task<(int, string)[]> PlanOf(MatchClient client)
        {
            await client.CatchUp();
            await client.UntilAsked();
            return client.FirstOption();
        }
    }

    [Fact]
    public async Task ATicketIsItsSocketsAndAPlayerWhoMeetsThemselvesGetsNoMatch()
    {
        var host = await Connect();
        var otherDevice = await MatchClient.Connect(host.Player);
        var code = await LobbyCodeOf(host);
        var ticket = await host.Search(code);
        await host.Search(code);
        await Assert.ThrowsAnyAsync<Exception>(() => otherDevice.Socket.RemoveMatchmakerAsync(ticket));
        await host.Socket.RemoveMatchmakerAsync(ticket);
        Assert.False(host.Matched.IsCompleted);

        await otherDevice.Search(code);
        foreach (var client in new[] { host, otherDevice })
        {
            var matched = await client.Matched;
            Assert.Null(matched.MatchId);
            Assert.All(matched.Users, user => Assert.Equal(host.Player.Id, user.Presence.UserId));
        }
        Assert.Equal(code, await LobbyCodeOf(host));
    }

    [Fact]
    public async Task ADeviceHearsWhoTakesItsPlaceInAMatchAndNothingAfterwards()
    {
        var earlier = await StartMock("early_conflict");
        List<IMatchPresenceEvent> heard = [];
        earlier.Socket.ReceivedMatchPresence += heard.Add;
        var later = await (await MatchClient.Connect(earlier.Player)).Join(earlier.MatchId);
        await later.UntilAsked();
        var round = later.State.Int("round_number");

        await earlier.Send(Surrender);
        await earlier.Socket.LeaveMatchAsync(earlier.MatchId);
        await later.Move();

        Assert.False(later.HasEnded);
        Assert.Equal(round + 1, later.State.Int("round_number"));
        var news = Assert.Single(heard);
        Assert.Single(news.Joins);
        Assert.Empty(news.Leaves);
    }

    [Fact]
    public async Task AFriendWhoGivesUpBeforePlayingEarnsNobodyAnything()
    {
        var (host, guest) = (await Connect(), await Connect());
        var code = await LobbyCodeOf(host);
        await host.Search(code);
        await guest.Search(code);
        foreach (var client in new[] { host, guest })
            await client.Join((await client.Matched).MatchId);
        var wallet = (await host.Player.Wallet()).ToJsonString();

        await guest.Send(Surrender);
        await host.Until(() => host.HasEnded);

        Assert.Equal(host.Team, host.State.Int("end_state/winning_team"));
        Assert.Equal(wallet, (await host.Player.Wallet()).ToJsonString());
        Assert.False((bool)Assert.Single(await host.Player.Notified("post_match")).At("counts"));
    }

    [Fact]
    public async Task ARivalWhoHasGoneFindsTheirPlanOnReturningAndLosesOnceSomebodyHasWaitedForThreeMinutes()
    {
        var (present, gone) = (await Connect(), await Connect());
        await present.Search();
        await gone.Search();
        foreach (var client in new[] { present, gone })
            await client.Join((await client.Matched).MatchId);
        await present.Move();
        await gone.Move();
        await gone.CatchUp();
        await gone.UntilAsked();
        var id = gone.State.Text("input_required/id");
        await gone.Send(Backup, new { id, full_turn = MatchClient.Placing() });
        await gone.CatchUp();

        await gone.Leave(present, server);
        var back = await gone.Return();
        await back.UntilAsked();
        Assert.Equal(id, back.Side.Text("planned_turn/id"));
        await present.Until(() => !present.AwaitsRival);

        await back.Leave(present, server);
        server.Skip(TimeSpan.FromMinutes(3));
        await present.Until(() => present.HasEnded);
        Assert.Equal(
            (present.Team, "terminated"),
            (present.State.Int("end_state/winning_team"), present.State.Text("end_state/win_reason"))
        );
    }

    [Fact]
    public async Task APlayerWhoseOpponentNeverComesWinsAndTheOtherLosesNothing()
    {
        var (present, absent) = (await Connect(), await Connect());
        await absent.Player.Call("force_rank_change", new { amount = 7, favour_amount = 2 });
        var wallet = (await absent.Player.Wallet()).ToJsonString();
        await present.Search();
        await absent.Search();
        await present.Join((await present.Matched).MatchId);

        server.Skip(TimeSpan.FromMinutes(1));
        await present.Until(() => present.HasEnded);

        Assert.Equal(
            (present.Team, "idle"),
            (present.State.Int("end_state/winning_team"), present.State.Text("end_state/win_reason"))
        );
        Assert.Equal(1, Assert.Single(await present.Player.Notified("post_match")).Int("favour_change"));

        Assert.Empty(await absent.Player.Notified("post_match"));
        Assert.Equal(wallet, (await absent.Player.Wallet()).ToJsonString());
        var ranked = server.Server.Backend.Players.Read(absent.Player.Id).Ranked;
        Assert.Equal((7, 2), (ranked.Rank, ranked.FavourInRank));
    }

    [Fact]
    public async Task AStakeDoubledBeforeTheRivalHasComeCountsForBoth()
    {
        var (early, late) = (await Connect(), await Connect());
        await early.Search();
        await late.Search();
        await early.Join((await early.Matched).MatchId);
        await early.Send(Stake);
        await early.CatchUp();
        await late.Join((await late.Matched).MatchId);

        foreach (var client in new[] { early, late })
        {
            await client.UntilAsked();
            await client.Until(() => client.State.Int("next_stake") == 2);
        }
    }

    [Fact]
    public async Task AScriptsLessonsJoinTheStateInTheirRound()
    {
        var client = await Start(
            "start_mock_match",
            new
            {
                config = """
                { "mulligan": false, "shuffle": false, "player_deck": ["Card_00012"], "lessons": [
                    { "round": 0, "stages": [{ "id": "first" }], "choice": { "Forced": true } },
                    { "round": 1, "stages": [{ "id": "second" }] }] }
                """,
            }
        );
        Assert.True((bool)client.State.At("input_required/payloads/0/choose_action/Forced"));
        Assert.Single(client.State.At("ftue_stage").Each());

        await client.Move();

        Assert.Equal("second", client.State.Text("ftue_stage/1/id"));
        await client
            .Player.Call("start_mock_match", new { config = """{ "player_deck": ["Joker"] }""" })
            .ShouldBeRefused("catalogue");
    }

    static async Task<IEnumerable<IApiMatch>> Ongoing(TestPlayer player) =>
        (await player.Client.ListMatchesAsync(player.Session, 0, 2, 10, true, null, "*")).Matches;

    static async Task<string> LobbyCodeOf(MatchClient client) =>
        (await client.Player.Call("create_lobby_code")).Text("code");

    async Task<MatchClient> Connect() => await MatchClient.Connect(await server.SignIn());

    Task<MatchClient> StartMock(string name, Func<MatchScript, MatchScript>? change = null) =>
        Start(
            "start_mock_match",
            new
            {
                config = LocalServer.Protocol.Json.Write(
                    change?.Invoke(Rulebook.MockMatches[name]) ?? Rulebook.MockMatches[name]
                ),
            }
        );

    async Task<MatchClient> Start(string procedure, object payload)
    {
        var client = await Connect();
        await client.Join((await client.Player.Call(procedure, payload)).Text("match_id"));
        await client.UntilAsked();
        return client;
    }
}
