/*
 * Sends the player's commands to the match and keeps track of those that a lost connection may
 * swallow. Nearly all run through Attempt, which logs a failure and hands it to the caller's
 * callback instead of faulting the task. Picks and the planned turn are remembered together with
 * their match id, so that Resume can send them again. The stake is not repeated: ConfirmStake
 * compares it with the states that arrive later. FullTurn goes its own way through the turn
 * sender, whose observable carries the refusal.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    static readonly TimeSpan ConcedeTimeout = TimeSpan.FromSeconds(10);

    (string? Match, InputPayload Payload)? lastPick;
    (string? Match, string? InputId, SingleAction[] Actions) lodged;
    /// <summary>
    /// Outlives PerformStake, so that ConfirmStake can still report a stake that was sent but never
    /// reached the server.
    /// </summary>
    Action? onStakeLost;

    public IObservable<Unit> FullTurn(string? inputId, IEnumerable<SingleAction> actions) =>
        turns.Send(FullTurnPayload(inputId, actions));

    public Task FullTurnBackup(string? inputId, IEnumerable<SingleAction> actions, Action? onRefused = null)
    {
        // The plan is stored before it is sent, so LodgedTurn shows it at once. A refusal puts the
        // former plan back. Being offline does not count as one, because SendNowOrOnReturn
        // swallows it.
        var before = lodged;
        lodged = (curMatchId, inputId, [.. actions]);
        return Attempt(
            () =>
            {
                lodged = before;
                onRefused?.Invoke();
            },
            () =>
            {
                inputResponse.OnNext(null);
                return SendNowOrOnReturn(InputOpCodes.BackupPayload, FullTurnPayload(inputId, actions));
            }
        );
    }

    /// <summary>
    /// Both the match and the request must agree: a plan lodged for request "a" gives null when
    /// asked for "b", or for "a" once another match is current.
    /// </summary>
    public SingleAction[]? LodgedTurn(string? inputId) =>
        (lodged.Match, lodged.InputId) == (curMatchId, inputId) ? lodged.Actions : null;

    public Task PickCards(string? inputId, IEnumerable<CardReference> cards, Action? onError = null) =>
        SendPick(
            new()
            {
                Id = inputId,
                Type = "pick_cards",
                PickCardsAction = new(cards),
            },
            onError
        );

    public Task PickSlots(string? inputId, IEnumerable<string> slotIds, Action? onError = null) =>
        SendPick(
            new()
            {
                Id = inputId,
                Type = "pick_slots",
                PickSlotsAction = new(slotIds),
            },
            onError
        );

    public Task ConcedeGame(Action? onError = null) => Attempt(onError, Concede);

    public Task PerformStake(Action? onError = null) =>
        Attempt(
            onError,
            async () =>
            {
                // Only a send that went through marks the stake and keeps the callback. If it
                // throws, Attempt calls onError right away and the stake stays unmarked.
                await nakamaConnection.SendToMatch(InputOpCodes.PerformStake);
                onStakeLost = onError;
                staked.OnNext(true);
            }
        );

    public Task AcknowledgeStake() => Attempt(null, () => nakamaConnection.SendToMatch(InputOpCodes.AcknowledgeStake));

    public Task RequestTime(float amountSeconds) =>
        Attempt(
            null,
            () => nakamaConnection.SendToMatch(InputOpCodes.RequestTime, new RequestTimeAction(amountSeconds))
        );

    public Task SendTimeRemainingRequest() =>
        Attempt(null, () => nakamaConnection.SendToMatch(InputOpCodes.RequestTimeRemaining));

    public Task SendEmote(Emote emote, int roundNumber) =>
        Attempt(
            null,
            async () =>
            {
                var match = curMatchId;
                await nakamaConnection.SendToMatch(InputOpCodes.SendMessage, new EmoteParams((int)emote, roundNumber));
                // With the server's own user among the teams, the rival's reply is made up on this
                // device, after the emote has been sent.
                if (userIdToTeamIndex.Value?.ContainsKey(Consts.Users.ServerUserId) == true)
                    aIEmoteConfigs.ResponseTo(emote)?.HandleResponse(Answer).Forget();

                // After the match, it would seem to come from the next rival.
                void Answer(Emote reply)
                {
                    if (curMatchId == match)
                        lastOpponentEmote.OnNext(reply);
                }
            }
        );

    public void ToggleMuteOpponent() => opponentMuted.OnNext(!opponentMuted.Value);

    /// <summary>
    /// Succeeds only on a true answer. A false one throws InvalidInput and ten seconds of silence
    /// throw NoAnswer; both end in Attempt, so Surrendered is not published and onError is called.
    /// </summary>
    async Task Concede()
    {
        // Whatever it holds is the answer to something earlier.
        inputResponse.OnNext(null);
        await nakamaConnection.SendToMatch(InputOpCodes.Surrender);
        // The subject holds its latest value, so an answer that arrives between the send and this
        // subscription is still seen.
        var answer = inputResponse
            .Where(accepted => accepted is not null)
            .Timeout(ConcedeTimeout, Observable.Throw<bool?>(new NoAnswer()), Schedulers.Game);
        if (await answer.FirstValue() == false)
            throw new InvalidInput();
        surrendered.OnNext(Unit.Default);
    }

    /// <summary>
    /// A step without a card becomes a null entry, whatever its slot. The team index is -1 if the
    /// teams have not been declared yet.
    /// </summary>
    InputPayload FullTurnPayload(string? inputId, IEnumerable<SingleAction> actions) =>
        new()
        {
            Id = inputId,
            Type = "full_turn",
            TeamIndex = GetUserTeam(),
            FullTurnAction = new(
                actions.Select(action =>
                    action.PlaceCardIndex is { } card
                        ? new SingleActionParams(new PlaceCardParams(card, action.SlotId))
                        : null
                )
            ),
        };

    /// <summary>
    /// Remembers the pick before sending it, so that one made offline can be repeated. Only the
    /// latest is kept, and a failure other than being offline forgets it.
    /// </summary>
    Task SendPick(InputPayload pick, Action? onError)
    {
        lastPick = (curMatchId, pick);
        return Attempt(
            () =>
            {
                lastPick = null;
                onError?.Invoke();
            },
            () => SendNowOrOnReturn(InputOpCodes.StandardPayload, pick)
        );
    }

    /// <summary>
    /// Repeats what may have been lost with the connection, which the server passes over if it has it already. Only the stake
    /// is not: see <see cref="ConfirmStake"/>.
    /// </summary>
    void Resume()
    {
        // A pick or plan from another match is left alone. The repeats carry no callback, so a
        // failure now is only logged: it forgets the pick, while the plan stays lodged, as the one
        // put back is the same.
        if (lastPick is { } pick && pick.Match == curMatchId)
            SendPick(pick.Payload, onError: null).Forget();
        if (lodged.Match is { } planned && planned == curMatchId)
            FullTurnBackup(lodged.InputId, lodged.Actions).Forget();
    }

    /// <summary>Takes the stake back if the states that come with the way back into the match do not know of it.</summary>
    async Task ConfirmStake()
    {
        await patches.UntilNextArePublished();
        // Takes the stake back only on a definite "not staked". A missing state, or a team index
        // of -1 that finds no team, leaves it as it is.
        if (!staked.Value || GetCurrentGameState()?.Teams.ElementAtOrDefault(GetUserTeam()) is not { HasStaked: false })
            return;

        staked.OnNext(false);
        onStakeLost?.Invoke();
    }

    /// <summary>Sends what is repeated after a lost connection anyway, so that it does not matter if there is none now.</summary>
    async Task SendNowOrOnReturn(long opCode, InputPayload payload)
    {
        // Attempt sees an offline send as a success, so the caller's error callback stays silent.
        // Other exceptions pass through to it.
        try
        {
            await nakamaConnection.SendToMatch(opCode, payload);
        }
        catch (Exception e) when (e.IsOffline())
        {
            GameLogger.Debug($"A message of op code {opCode} waits for the way back into the match: {e.Message}");
        }
    }

    /// <summary>
    /// The body is a single raw byte, 1 for muted and 0 for not, rather than JSON. Outside a match
    /// nothing is sent.
    /// </summary>
    void SendMuted(bool muted)
    {
        if (curMatchId is not null)
            nakamaConnection.SendMatchState(InputOpCodes.MuteOpponent, [Convert.ToByte(muted)]).Forget();
    }

    /// <summary>
    /// The returned task completes normally even when the command fails, so a caller learns of
    /// failure only through onError. Offline errors are expected and logged as mere warnings.
    /// </summary>
    static async Task Attempt(Action? onError, Func<Task> command)
    {
        try
        {
            await command();
        }
        catch (Exception e)
        {
            if (e.IsOffline())
                GameLogger.Warning(e);
            else
                GameLogger.Exception(e);
            onError?.Invoke();
        }
    }
}
