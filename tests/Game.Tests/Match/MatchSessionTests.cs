/*
 * Checks how a match session turns server messages into game states and player input into
 * messages, with a ScriptedMatch playing the server. The constructor subscribes to the session's
 * states and notes each one's index and frame, which the tests compare after sending patches.
 * Control alternates between queueing server messages, calling Settle to have them handled, and
 * moving time on with Advance, Until or Run. Patches show up as states once the delta store is
 * active, so tests either activate it themselves or go through AskFor.
 */
using System.Text;
using CsCheck;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Tests.Network;
using static QuillmoorGames.Velk.Game.Tests.Network.ScriptedMatch;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class MatchSessionTests : IDisposable
{
    readonly OnlineClient client = new OnlineClient().JoinMatch();
    /// <summary>
    /// Holds the states in order of arrival; nulls are filtered out before they get here.
    /// </summary>
    readonly List<(int Index, int Frame)> states = [];

    public MatchSessionTests() =>
        Session.GameState.WhereNotNull().Subscribe(state => states.Add((state.UpdateIndex, Time.Frame)));

    TestEngine Engine => client.Engine;
    IMatchService Session => client.Session;
    ScriptedMatch Server => client.Match;
    IEnumerable<int> Indexes => states.Select(state => state.Index);
    string? WantedInput => Session.GetCurrentGameState()?.InputRequired?.Id;

    public void Dispose() => client.Dispose();

    [Fact]
    public void JoiningTellsTheTeamsAndWhoIsPresent()
    {
        client.Settle();

        Assert.Equal(new PlayerTeams(1, 0), Engine.Run(Session.PlayerTeams.FirstValue()));
        Assert.Equal([PlayerTeam], Engine.Run(Session.ConnectedPlayers.FirstValue()));
    }

    [Fact]
    public void PatchesThatComeLateTwiceOrOutOfOrderGiveEachStateOnceAndAFrameApart()
    {
        // Index 2 arrives ahead of 0 and has to wait for 1, so only state 0 may appear at first.
        // The second patch 2 must not displace the waiting one, which the wanted input "two"
        // proves at the end.
        Engine.Run(Session.SetDeltaStoreActive(true));
        Server.SendPatches(Patch(2, Wants("two")), Patch(0, Wants("zero")));
        Server.SendPatches(Patch(2, Wants("impostor")));
        client.Settle();
        // One request has gone out, for index 0; the gap at 1 has not added another by this point.
        Assert.Equal("""{"start_index":0}""", Assert.Single(Server.Received(InputOpCodes.ForceDiffSend)));
        Assert.Equal([0], Indexes);

        // Patch 1 releases the waiting patch 2 as well, so two states become ready together and
        // must still be published in different frames. The repeats of 0 and 1 that follow add
        // nothing.
        Server.SendPatches(Patch(1));
        Server.SendPatches(Patch(0), Patch(1));
        client.Settle();

        Assert.Equal([0, 1, 2], Indexes);
        Assert.Distinct(states.Select(state => state.Frame));
        Assert.Equal("two", WantedInput);
    }

    [Fact]
    public void AMatchThatIsEnteredOverALostLineGetsItsStatesAfterwards()
    {
        // The line stays down while the store is activated, so activation has to succeed without a
        // connection and the states follow after the return.
        client.DropSocket(stayDown: true);
        Engine.Run(Session.SetDeltaStoreActive(true));

        OnlineClient.RestoreNetwork();
        Engine.Until(() => Engine.HasLogged("Reconnected to match"));
        Server.SendPatches(Patch(0));
        client.Settle();
        Assert.Equal([0], Indexes);
    }

    [Fact]
    public void AWholeMatchOfPatchesFitsInOneMessage()
    {
        // The long id makes one message of more than 600,000 characters. It is sent before
        // activation, so the index 0 returned below shows that it was received whole.
        Server.SendPatches(Patch(0, Wants(new string('x', 600_000))));
        client.Settle();

        Assert.Equal(0, Engine.Run(Session.SetDeltaStoreActive(true)));
    }

    [Fact]
    public void APatchThatDoesNotApplyChangesNothingAndIsAskedForAgain()
    {
        Engine.ExpectError("Failed to apply state patch 1");
        AskFor("first");
        // The first operation is valid but the second is a move without the "from" that JSON Patch
        // demands, so patch 1 fails halfway. Nothing of it may remain, and patch 2 must wait for a
        // good patch 1.
        Server.SendPatches(Patch(1, Wants("half applied"), new { op = "move", path = "/a" }), Patch(2));
        client.Settle();
        Assert.Equal([0], Indexes);
        Engine.Until(() => Server.Received(InputOpCodes.ForceDiffSend).Any());
        Assert.Equal("""{"start_index":1}""", Assert.Single(Server.Received(InputOpCodes.ForceDiffSend)));

        // Only patch 1 is sent again, yet state 2 follows, because the earlier patch 2 was kept.
        // Neither patch touches the input, so "first" proves that the failed one left no trace.
        Server.SendPatches(Patch(1));
        client.Settle();
        Assert.Equal([0, 1, 2], Indexes);
        Assert.Equal("first", WantedInput);
    }

    [Fact]
    public void BrokenUnknownAndForeignMessagesLeaveTheLastGoodState()
    {
        Engine.ExpectError("Failed to handle a match message");
        AskFor("good");
        var whole = Encoding.UTF8.GetBytes(
            """{"patches":[{"update_index":1,"patch":[]}],"input_required":{"id":"bad"}}"""
        );
        // The length stops one short of the whole message, so a sample may be empty but is never
        // valid JSON.
        var truncated = Gen.Int[0, whole.Length - 1].Select(length => whole[..length]);
        // The "{!" prefix keeps the body from being valid JSON, whatever random bytes come after
        // it.
        var noise = Gen.Byte.Array[1, 40].Select(bytes => (byte[])[.. "{!"u8, .. bytes]);

        // The server hangs up on a client that leaves much more unread.
        for (var burst = 0; burst < 5; burst++)
        {
            // Op codes from 0 to 14 mix known with unknown ones. Five bursts of 100 samples make
            // 500 messages, sent from one thread because the samples share one server.
            Gen.Select(Gen.Long[0, 14], Gen.OneOf(truncated, noise))
                .Sample((opCode, body) => Server.Send(opCode, body), iter: 100, threads: 1);
            client.Settle();
        }

        // This body is complete and well formed, so the match id alone must be the reason for
        // ignoring it.
        Server.Send(MatchStateOpCodes.StateChange, whole, matchId: "another");
        client.Settle();
        Assert.Equal([0], Indexes);
        Assert.Equal(PlayerTeam, Session.GetUserTeam());
        Assert.True(Engine.HasLogged("unknown op code") && Engine.HasLogged("different match another"));

        // The session must still accept the next good patch after all the noise.
        Server.SendPatches(Patch(1));
        Engine.Until(() => Indexes.Contains(1));
    }

    [Fact]
    public void AFullStateKeepsTheStaticStateThatCameBeforeIt()
    {
        Server.Send(MatchStateOpCodes.StaticStateChange, new { location = "harbour" });
        // The full state carries no location, so "harbour" can only come from the static message
        // before it.
        Server.Send(MatchStateOpCodes.StateChange, new { input_required = new { id = "turn" } });
        client.Settle();

        Assert.Equal(("turn", "harbour"), (WantedInput, Engine.Run(Session.Location.FirstValue())));

        Engine.Run(Session.Disconnect());
        Assert.Null(Session.GetCurrentGameState());
    }

    /// <summary>
    /// The error text decides the code: two known phrases have codes of their own, and other text
    /// falls back to match_input_exception.
    /// </summary>
    [Theory]
    [InlineData(true, null, null)]
    [InlineData(false, "not required", null)]
    [InlineData(false, "max attempts", "match_input_max_attempts")]
    [InlineData(false, "max time", "match_input_max_time")]
    [InlineData(false, "slot is taken", "match_input_exception")]
    public void ATurnIsSentEveryThreeSecondsUntilItsOwnAcknowledgement(bool valid, string? error, string? code)
    {
        AskFor("turn");
        // The second action has no card and is left out of the payload, which is why a single
        // action with card 4 is expected below.
        var turn = Session.FullTurn("turn", [new(4, "left"), new(null, "right")]).FirstValue();
        // An acknowledgement with a foreign id must not end the turn, or the later sends would be
        // missing.
        Server.Send(MatchStateOpCodes.InputAck, new { ack_id = "another", valid = true });
        // Seven seconds cover the sends at 0, 3 and 6 seconds, which gives the three payloads
        // counted at the end.
        Engine.Advance(7);
        client.Settle();

        // Distinct leaves one payload, so a repeat carries the same ack_id as the first send and
        // one acknowledgement answers them all.
        var sent = JObject.Parse(Assert.Single(Server.Received(InputOpCodes.StandardPayload).Distinct()));
        Assert.Equal(PlayerTeam, (int)sent["team_index"]!);
        Assert.Equal(4, (int)Assert.Single(sent["full_turn"]!["actions"]!)["place_Card"]!["card_id"]!);

        Server.Send(
            MatchStateOpCodes.InputAck,
            new
            {
                ack_id = (string?)sent["ack_id"],
                valid,
                error,
            }
        );
        client.Settle();
        Engine.Until(() => turn.IsCompleted, seconds: 3);
        // Gives a stray fourth payload the chance to arrive before the count.
        client.Settle();

        Assert.Equal(
            code,
            turn.IsFaulted ? Assert.IsAssignableFrom<InputException>(turn.Exception.InnerException).ErrorCode : null
        );
        Assert.Equal(3, Server.Received(InputOpCodes.StandardPayload).Length);
    }

    [Fact]
    public void ATurnAlsoEndsByWhatTheStateShowsOrByBeingDropped()
    {
        AskFor("turn");
        // The state asks for "turn", so a turn for another input is over at once, without waiting
        // for an acknowledgement.
        Engine.Run(Session.FullTurn("an earlier turn", []).FirstValue(), seconds: 0);
        // Dropping the subscription must stop the resending; a turn left running would send three
        // payloads in the next seven seconds.
        Session.FullTurn("turn", []).Subscribe().Dispose();
        Engine.Advance(7);

        var turn = Session.FullTurn("turn", []).FirstValue();
        // The state marks the player's input as complete, which ends the turn although no
        // acknowledgement is sent.
        Server.SendPatches(
            Patch(
                1,
                Add("/input_required/payloads", new Dictionary<int, object> { [PlayerTeam] = new { complete = true } })
            )
        );
        client.Settle();
        Engine.Run(turn, seconds: 3.1);

        Assert.Equal(2, Server.Received(InputOpCodes.StandardPayload).Length);
    }

    [Fact]
    public void AReturnToTheMatchLodgesThePlanAgain()
    {
        AskFor("turn");
        Engine.Run(Session.FullTurnBackup("turn", [new(4, "left")]));
        client.DropSocket();
        Engine.Until(() => Server.Received(InputOpCodes.BackupPayload).Length > 1);
        // Lets a possible third backup arrive, so that the exact count of two means something.
        client.Settle();

        var backups = Server.Received(InputOpCodes.BackupPayload);
        Assert.Equal(2, backups.Length);
        Assert.Single(backups.Distinct());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [InlineData(null)]
    public void AConcessionWaitsForItsOwnAnswer(bool? accepted)
    {
        Engine.ExpectError(accepted is null ? "TimeoutException" : "declared invalid");
        var (surrendered, failed) = (false, false);
        Session.Surrendered.Subscribe(_ => surrendered = true);
        // A stale answer, opposite to the expected outcome, is handled before the concession
        // starts: false when it will be accepted, true when it will be refused or left unanswered.
        // Were it taken for the real answer, the flags below would be swapped.
        Server.Send(MatchStateOpCodes.InputResponse, accepted != true);
        client.Settle();

        var concession = Session.ConcedeGame(() => failed = true);
        if (accepted is { } answer)
            Server.Send(MatchStateOpCodes.InputResponse, answer);
        client.Settle();
        // Eleven seconds leave room for the timeout in the unanswered case, which must call the
        // failure callback just as a refusal does.
        Engine.Run(concession, seconds: 11);

        Assert.Equal((accepted == true, accepted != true), (surrendered, failed));
    }

    [Fact]
    public void TheComputerAnswersAnEmoteAndMutingIsSentOnceItHasSettled()
    {
        Emote? answer = null;
        Session.LastOpponentEmote.Subscribe(emote => answer = emote);
        Engine.Run(Session.SendEmote(Emote.GoodGame, roundNumber: 3));
        // Three quick presses leave the opponent muted and must yield one message, not three.
        for (var presses = 0; presses < 3; presses++)
            Session.ToggleMuteOpponent();

        Engine.Advance(3);
        client.Settle();

        Assert.Equal(Emote.GoodGame, answer);
        Assert.Equal(["""{"emote_id":0,"round_number":3}"""], Server.Received(InputOpCodes.SendMessage));
        Assert.Equal(["\u0001"], Server.Received(InputOpCodes.MuteOpponent));

        // An answer that comes too late must not greet the player in the next match.
        Engine.Run(Session.SendEmote(Emote.GoodGame, roundNumber: 3));
        Engine.Run(Session.Disconnect());
        Engine.Advance(3);
        // The variable held GoodGame after the first exchange, so null shows that the emote was
        // also cleared.
        Assert.Null(answer);
    }

    /// <summary>
    /// A JSON Patch add on an existing member replaces it, so a later patch can change the wanted
    /// id this way.
    /// </summary>
    static object Wants(string inputId) => Add("/input_required", new { id = inputId });

    /// <summary>
    /// Gives the session state 0 with the given input. The patch is handled before the store is
    /// activated, so activation has no need to request index 0, and tests can count later requests
    /// from none.
    /// </summary>
    void AskFor(string inputId)
    {
        Server.SendPatches(Patch(0, Wants(inputId)));
        client.Settle();
        Engine.Run(Session.SetDeltaStoreActive(true));
    }
}
