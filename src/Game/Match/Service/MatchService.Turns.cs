/*
 * Sends the player's choices to the match: whole turns, and picks of cards or slots. A full turn
 * is sent again and again under one acknowledgement id, until the server answers that id or a game
 * state shows that the turn was taken or is no longer wanted. Either source ends up as an
 * InputAck, which decides whether the caller's observable publishes or fails. The backup and the
 * picks go through Attempt and Send with no acknowledgement id.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    /// <summary>
    /// Links AnswerIn to ThrowIfRefused by its text: an InputAck with this error is invalid, yet
    /// ends the turn without an exception.
    /// </summary>
    const string NotRequired = "not required";
    static readonly TimeSpan ResendInterval = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Skips only the send. The loop keeps waiting, so a game state or a cancellation can still end
    /// it.
    /// </summary>
    bool fakeEndTurnFailure;
    bool fakeEndTurnInvalid;

    public IObservable<Unit> FullTurn(string? inputId, IEnumerable<SingleAction> actions)
    {
        var payload = FullTurnPayload(inputId, actions);
        // Set once, outside the observable, so each resend carries the same id and an answer to
        // any of them ends the wait.
        payload.AckId = Guid.NewGuid().ToString();
        return Observable.Create<Unit>(
            async (observer, token) =>
            {
                ThrowIfRefused(await SendInputPayloadAndWaitForResponse(payload, ResendInterval, token));
                observer.OnNext(Unit.Default);
            }
        );
    }

    public Task FullTurnBackup(string? inputId, IEnumerable<SingleAction> actions, Action? onError = null) =>
        Attempt(
            onError,
            () =>
            {
                // Subscribers see null before the backup leaves, and so ahead of any answer to it.
                inputResponse.OnNext(null);
                return Send(InputOpCodes.BackupPayload, FullTurnPayload(inputId, actions));
            }
        );

    public Task PickCards(string? inputId, IEnumerable<CardReference> cards, Action? onError = null) =>
        Attempt(
            onError,
            () =>
                Send(
                    InputOpCodes.StandardPayload,
                    new InputPayload
                    {
                        Id = inputId,
                        Type = "pick_cards",
                        PickCardsAction = new(cards),
                    }
                )
        );

    public Task PickSlots(string? inputId, IEnumerable<string> slotIds, Action? onError = null) =>
        Attempt(
            onError,
            () =>
                Send(
                    InputOpCodes.StandardPayload,
                    new InputPayload
                    {
                        Id = inputId,
                        Type = "pick_slots",
                        PickSlotsAction = new(slotIds),
                    }
                )
        );

    /// <summary>
    /// An action without a card index becomes null instead of being dropped, so the later actions
    /// keep their positions. TeamIndex is read at the call, and is -1 while the teams are unknown.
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

    // There is no limit on the sends: the server keeps count, and says so in its answer.
    async Task<InputAck> SendInputPayloadAndWaitForResponse(
        InputPayload payload,
        TimeSpan waitTime,
        CancellationToken token
    )
    {
        if (fakeEndTurnInvalid)
        {
            await Wait.Seconds(1, token);
            return Answer(payload, "fake invalid input error");
        }

        // The server's own answer overrules what was read from a state.
        InputAck? response = null;
        // Both subscriptions start before the first send, so a quick answer cannot be missed.
        using var acknowledged = inputAckSubject
            .Where(ack => ack.AckId == payload.AckId)
            .Take(1)
            .Subscribe(ack => response = ack);
        // Writes only while response is still null, whereas the acknowledgement above assigns
        // regardless. The subject replays its current state on subscribing, so a turn that is
        // already settled, or a null state, fills response before the loop and nothing is sent.
        using var overtaken = gameStateSubject.Subscribe(state =>
            Interlocked.CompareExchange(ref response, AnswerIn(state, payload), null)
        );
        try
        {
            while (response is null)
            {
                if (!fakeEndTurnFailure)
                    await SendOnceConnected(payload, token);
                // An answer may have arrived during the send, which makes the wait needless. One
                // that arrives during the wait is noticed when the wait ends.
                if (response is null)
                    await Wait.For(waitTime, token);
            }
            return response;
        }
        catch (OperationCanceledException)
        {
            // An answer that came in before the cancellation still counts. Otherwise
            // ThrowIfRefused turns "cancelled" into InputInvalid.
            return response ?? Answer(payload, "cancelled");
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            throw;
        }
    }

    /// <summary>A turn that was ended during an outage waits for the way back into the match.</summary>
    async Task SendOnceConnected(InputPayload payload, CancellationToken token)
    {
        // Stays outside the try, so that a cancellation here reaches the caller's loop.
        await nakamaConnection.Connected.Where(connected => connected).FirstValue(token);
        try
        {
            await Send(InputOpCodes.StandardPayload, payload);
        }
        catch (Exception e) when (e is NoSocketException or NoAnswer)
        {
            // Swallowed so that the loop waits and sends again; other exceptions end the turn.
            GameLogger.Debug($"The turn could not be sent yet: {e.Message}");
        }
    }

    /// <summary>What a state says of an input: that it was taken, that it is no longer wanted, or nothing.</summary>
    static InputAck? AnswerIn(GameState? state, InputPayload payload)
    {
        var required = state?.InputRequired;
        if (required?.Payloads?.GetValueOrDefault(payload.TeamIndex) is { Complete: true })
            return Answer(payload, error: null);
        // With input "a" required, a payload for "b" is not required, while an unfinished "a"
        // gives null and the sending goes on.
        return required is null || required.Id != payload.Id ? Answer(payload, NotRequired) : null;
    }

    static InputAck Answer(InputPayload payload, string? error) =>
        new(payload.AckId, payload.Id, Valid: error is null, error);

    static void ThrowIfRefused(InputAck ack)
    {
        if (ack.Valid)
            GameLogger.Debug("GameState updated: valid payload");
        else if (ack.Error != NotRequired)
            throw ack.Error switch
            {
                "max attempts" => new InputMaxAttempts(),
                "max time" => new InputMaxTime(),
                _ => (InputException)new InputInvalid(ack.Error),
            };
    }
}
