/*
 * Plays training matches through a signed-in OnlineClient whose matches are not scripted, so the
 * client's session, connection and replay service are exercised together. Each test asks for a
 * match by RPC, joins it, turns the delta store on and waits until the current state wants an
 * answer from the player. The opening card pick has to be answered before PassTurn can work,
 * because PassTurn waits for a ChooseAction input.
 */
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Replay;
using QuillmoorGames.Velk.Game.Tests.Network;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class LiveMatchTests : IDisposable
{
    readonly OnlineClient client = new OnlineClient(scriptedMatches: false).SignIn();

    TestEngine Engine => client.Engine;
    IMatchService Session => client.Session;
    GameState? State => Session.GetCurrentGameState();
    /// <summary>
    /// False while there is no state, no input or no payload for the player's team, since a null
    /// fails the pattern.
    /// </summary>
    bool IsPlayersTurn =>
        State?.InputRequired?.Payloads.GetValueOrDefault(Session.GetUserTeam()) is { Complete: false };

    public void Dispose() => client.Dispose();

    [Fact]
    public void AMatchIsPlayedAcrossADroppedSocketConcededAndWatchedAgain()
    {
        var matchId = (string)
            JObject.Parse(Engine.Run(client.Connection.SendRpc("play_training_game", "{}")))["match_id"]!;
        Engine.Run(client.Connection.JoinMatchWithId(matchId));
        Engine.Run(Session.SetDeltaStoreActive(true));
        Assert.Equal(matchId, Engine.Run(client.Connection.CheckForMatches()));
        Engine.Until(() => IsPlayersTurn);
        Engine.Run(Session.PickCards(State!.InputRequired!.Id, []));
        PassTurn();

        client.DropSocket();
        Engine.Until(() => Engine.HasLogged("Reconnected to match"));
        PassTurn();

        Engine.Run(Session.ConcedeGame(() => Assert.Fail("The concession was refused")));
        Engine.Until(Session.HasEndState);
        // Lets late messages arrive first, so that the index read next is the final one.
        client.Settle();
        var last = State!.UpdateIndex;
        Engine.Run(Session.Disconnect());

        var replays = Engine.Get<ReplayService>();
        Engine.Run(replays.StartReplay(Assert.Single(Engine.Run(replays.FindReplays(new()))).MatchId, perspective: 0));
        // The replay must reach the same update index as the live match did.
        Assert.Equal(last, Engine.Run(Session.SetDeltaStoreActive(true)));
        Assert.True(Session.HasEndState());
    }

    [Fact]
    public void ALateJoinThatNobodyWaitsForTakesNobodyOutOfTheMatch()
    {
        var matchId = (string)
            JObject.Parse(Engine.Run(client.Connection.SendRpc("play_training_game", "{}")))["match_id"]!;
        Engine.Run(client.Connection.JoinMatchWithId(matchId));
        Engine.Run(Session.SetDeltaStoreActive(true));
        Engine.Until(() => IsPlayersTurn);

        using var visit = new CancellationTokenSource();
        // Starts as a completed task, so the test fails on the missing exception if the server
        // callback never runs.
        var late = Task.CompletedTask;
        client.OnServer(_ =>
        {
            late = client.Connection.JoinMatchWithId(matchId, visit.Token);
            visit.Cancel();
        });
        Assert.ThrowsAny<OperationCanceledException>(() => Engine.Run(late));

        Engine.Run(Session.PickCards(State!.InputRequired!.Id, []));
        PassTurn();
    }

    void PassTurn()
    {
        Engine.Until(() => IsPlayersTurn && State!.InputRequired!.Type == InputRequiredTypes.ChooseAction);
        // The id is kept from before the turn is sent, because only a different id shows that the
        // match has moved on.
        var inputId = State!.InputRequired!.Id;
        Engine.Run(Session.FullTurn(inputId, []).FirstValue());
        Engine.Until(() => IsPlayersTurn && State.InputRequired.Id != inputId);
    }
}
