/*
 * Turns the server's match messages into the streams that the rest of the game watches.
 * ReceiveMatchState filters out what belongs to another match and catches failures, then Dispatch
 * reads the body according to its op code and passes it on. Full states and the static state come
 * in separate messages and are merged in gameStateSubject, whichever comes first. Answers to
 * commands go to inputResponse or to the turn sender.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    // A delta's value must reach the document as it was sent, even if it looks like a date.
    static readonly JsonSerializer Serialiser = new() { DateParseHandling = DateParseHandling.None };

    /// <summary>
    /// Null means that no answer has come since a command last cleared it; true and false are the
    /// server's verdict.
    /// </summary>
    readonly BehaviorSubject<bool?> inputResponse = new(null);
    int debugBytesReceived;
    int debugStatesReceived;
    bool ignoreDiffs;

    void ReceiveMatchState(IMatchState? message, string? userId)
    {
        if (message is null || string.IsNullOrEmpty(userId))
            return;

        // While no match is current, messages of any match pass this check.
        if (curMatchId is { } matchId && message.MatchId != matchId)
        {
            GameLogger.Warning($"Received match state for different match {message.MatchId} != {matchId}");
            return;
        }

        try
        {
            // A missing body counts as empty, which Deserialise then rejects for the op codes that
            // need one.
            var body = message.State ?? [];
            debugBytesReceived += body.Length;
            Dispatch(message.OpCode, body, userId);
        }
        catch (Exception e)
        {
            // Thrown any further, it would end this subscription and with it every later match.
            GameLogger.Exception(
                new InvalidDataException(
                    $"Failed to handle a match message of op code {message.OpCode}: {e.Message}",
                    e
                )
            );
            // Later patches build on the one just lost, so it has to be asked for again. Other
            // messages are not requested anew.
            if (message.OpCode == MatchStateOpCodes.StatePatch)
                patches.RequestMissingStates();
        }
    }

    void Dispatch(long opCode, byte[] body, string userId)
    {
        switch (opCode)
        {
            case MatchStateOpCodes.StateChange:
                HandleStateChange(Deserialise<GameState>(body));
                debugStatesReceived++;
                break;
            case MatchStateOpCodes.StatePatch:
                if (ignoreDiffs)
                    GameLogger.Warning("Ignoring diffs!");
                else
                    patches.Receive(Deserialise<StatePatchMessage>(body));
                // Ignored patches count too, since this measures what was received. A message that
                // throws adds its bytes but not to this count.
                debugStatesReceived++;
                break;
            case MatchStateOpCodes.StaticStateChange:
                HandleStaticStateChange(Deserialise<StaticGameState>(body));
                break;
            case MatchStateOpCodes.TeamDeclaration:
                HandleTeamDeclaration(Deserialise<Dictionary<string, int>>(body), userId);
                break;
            case MatchStateOpCodes.MessageReceived:
                lastOpponentEmote.OnNext((Emote)Deserialise<EmoteParams>(body).EmoteId);
                break;
            case MatchStateOpCodes.InputResponse:
                inputResponse.OnNext(Deserialise<bool>(body));
                break;
            case MatchStateOpCodes.InputAck:
                turns.Acknowledge(Deserialise<InputAck>(body));
                break;
            default:
                GameLogger.Warning($"Ignoring a match message of unknown op code {opCode}");
                break;
        }
    }

    /// <summary>
    /// A full state replaces the whole object, so the static part already held is carried over;
    /// without this it would be lost at each change.
    /// </summary>
    void HandleStateChange(GameState state)
    {
        state.StaticGameState = gameStateSubject.Value?.StaticGameState;
        gameStateSubject.OnNext(state);
    }

    void HandleStaticStateChange(StaticGameState staticState)
    {
        // The static state may arrive before any other, in which case an empty state is published
        // to carry it. Otherwise the current object is changed in place and published again.
        var state = gameStateSubject.Value ?? new GameState();
        state.StaticGameState = staticState;
        gameStateSubject.OnNext(state);
    }

    void HandleTeamDeclaration(Dictionary<string, int> teams, string userId)
    {
        userIdToTeamIndex.OnNext(teams);
        // Assumes two teams, 0 and 1: index 1 makes the opponent 0. A user who is not listed gets
        // 0, and the opponent 1.
        var playerIndex = teams.GetValueOrDefault(userId);
        playerTeams.OnNext(new PlayerTeams(playerIndex, 1 - playerIndex));
    }

    /// <summary>
    /// Throws rather than returning null, so an empty body or a JSON null ends up in
    /// ReceiveMatchState's handler and no case of Dispatch has to check.
    /// </summary>
    public static T Deserialise<T>(byte[] body)
    {
        using var reader = new JsonTextReader(new StreamReader(new MemoryStream(body)));
        return Serialiser.Deserialize(reader, typeof(T)) is T value
            ? value
            : throw new JsonSerializationException("The message is empty.");
    }
}
