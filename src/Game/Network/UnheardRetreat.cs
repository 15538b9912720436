using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>
/// A retreat that the server may not have heard of. It holds: a player who has been led out of the match meanwhile is
/// not led back, and the server is told as soon as it can be reached.
/// </summary>
public sealed class UnheardRetreat : IDisposable
{
    const int SecondsBetweenAttempts = 3;

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    ServerChanges changes = null!;

    readonly CompositeDisposable disposables = [];
    Task delivery = Task.CompletedTask;
    string? matchId;

    public bool IsPending => matchId is not null;

    /// <summary>Tells the server from outside the match, unless the connection is lost again.</summary>
    public Task Deliver()
    {
        if (IsPending && delivery.IsCompleted)
            delivery = Concede();
        return delivery;
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Follow()
    {
        matchService.Surrendering.Subscribe(attempt => Follow(attempt).Forget()).AddTo(disposables);
        matchService
            .GameState.Where(state => state?.EndState is not null)
            .Subscribe(_ => matchId = null)
            .AddTo(disposables);
    }

    async Task Concede()
    {
        while (matchId is { } match && connection.Connected.Current())
        {
            try
            {
                await connection.JoinMatchWithId(match);
                await matchService.ConcedeGame();
            }
            catch (Exception failure)
            {
                GameLogger.Debug($"The match that was given up could not be joined: {failure.Message}");
                if (failure.ConvertToClientException() is MatchNotFound)
                    matchId = null;
                else
                    await Wait.Seconds(SecondsBetweenAttempts);
            }
        }

        if (connection.Connected.Current())
            await connection.LeaveMatch();
        else
            connection.SetMatchAside(forGood: true);
        changes.Reread().Forget();
    }

    async Task Follow(Task attempt)
    {
        matchId = connection.Match.Current()?.Id;
        try
        {
            await attempt;
        }
        catch (InvalidInput)
        {
            // The match was over already, and there is nothing left to tell.
        }
        catch (Exception)
        {
            return;
        }
        matchId = null;
    }
}
