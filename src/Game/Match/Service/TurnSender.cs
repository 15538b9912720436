using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Sends a turn again and again, until the server answers or the match shows that it needs it no longer.</summary>
sealed class TurnSender(INakamaConnection nakamaConnection, IObservable<GameState?> gameStates)
{
    const string NotRequired = "not required";
    static readonly TimeSpan ResendInterval = TimeSpan.FromSeconds(3);

    readonly Subject<InputAck> acknowledgements = new();

    /// <summary>For developers: no turn reaches the server.</summary>
    public bool FakesSilence { get; set; }

    /// <summary>For developers: every turn counts as refused.</summary>
    public bool FakesRefusal { get; set; }

    /// <summary>Takes in an answer of the server.</summary>
    public void Acknowledge(InputAck ack) => acknowledgements.OnNext(ack);

    /// <summary>Sends from subscription on. Publishes once when the turn was taken, and fails when it was refused.</summary>
    public IObservable<Unit> Send(InputPayload payload)
    {
        payload.AckId = Guid.NewGuid().ToString();
        return Observable.Create<Unit>(
            async (observer, token) =>
            {
                ThrowIfRefused(await SendInputPayloadAndWaitForResponse(payload, token));
                observer.OnNext(Unit.Default);
            }
        );
    }

    // There is no limit on the sends: the server keeps count, and says so in its answer.
    async Task<InputAck> SendInputPayloadAndWaitForResponse(InputPayload payload, CancellationToken token)
    {
        if (FakesRefusal)
        {
            await Wait.Seconds(1, token);
            return Answer(payload, "fake invalid input error");
        }

        // The server's own answer overrules what was read from a state.
        InputAck? response = null;
        using var acknowledged = acknowledgements
            .Where(ack => ack.AckId == payload.AckId)
            .Take(1)
            .Subscribe(ack => response = ack);
        using var overtaken = gameStates.Subscribe(state =>
            Interlocked.CompareExchange(ref response, AnswerIn(state, payload), null)
        );
        try
        {
            while (response is null)
            {
                if (!FakesSilence)
                    await SendOnceConnected(payload, token);
                if (response is null)
                    await Wait.For(ResendInterval, token);
            }
            return response;
        }
        catch (OperationCanceledException)
        {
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
        await nakamaConnection.Connected.Where(connected => connected).FirstValue(token);
        try
        {
            await nakamaConnection.SendToMatch(InputOpCodes.StandardPayload, payload);
        }
        catch (Exception e) when (e is NoSocketException or NoAnswer)
        {
            GameLogger.Debug($"The turn could not be sent yet: {e.Message}");
        }
    }

    /// <summary>What a state says of an input: that it was taken, that it is no longer wanted, or nothing.</summary>
    static InputAck? AnswerIn(GameState? state, InputPayload payload)
    {
        var required = state?.InputRequired;
        if (required?.Payloads?.GetValueOrDefault(payload.TeamIndex) is { Complete: true })
            return Answer(payload, error: null);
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
