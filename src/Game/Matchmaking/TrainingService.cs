/*
 * Creates matches against the computer and publishes the latest one to observers. Initialise
 * subscribes to the connection: one subscription keeps isInMatch, which CreateTrainingGame checks
 * before anything else, and the other publishes null once the connection has no match.
 */
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <inheritdoc cref="ITrainingService"/>
public sealed class TrainingService : ITrainingService, IDisposable
{
    readonly BehaviorSubject<TrainingGameInfo?> trainingGameCreated = new(null);
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    /// <summary>
    /// Volatile, so a state change made on one thread is seen by a caller on another.
    /// </summary>
    volatile bool isInMatch;

    public IObservable<TrainingGameInfo?> TrainingGameCreated => trainingGameCreated;

    public async Task<TrainingGameInfo> CreateTrainingGame(
        CreateTrainingGameRequest request,
        CancellationToken search = default
    )
    {
        if (isInMatch)
            throw new AlreadyInMatch();

        await nakamaConnection.CancelMatchmaking();
        try
        {
            var game = await nakamaConnection.Call<TrainingGameInfo>("play_training_game", request);
            // The server call does not take the token, so a search cancelled meanwhile is noticed
            // here, before the game is published.
            search.ThrowIfCancellationRequested();
            trainingGameCreated.OnNext(game);
            return game;
        }
        catch (Exception error) when (error.Message.Contains("failed to validate selected user deck"))
        {
            // Recognised by the message text alone. Other exceptions pass through unchanged.
            throw new ClientException("unknown_deck", error.Message, error);
        }
    }

    public void ForgetTrainingGame() => trainingGameCreated.OnNext(null);

    public void Dispose() => disposables.Clear();

    [Inject]
    void Initialise()
    {
        nakamaConnection
            .UserMatchState.Subscribe(state => isInMatch = state == UserMatchStates.InMatch)
            .AddTo(disposables);
        nakamaConnection.Match.Where(match => match is null).Subscribe(_ => ForgetTrainingGame()).AddTo(disposables);
    }
}
