namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Creates matches against the computer.</summary>
public interface ITrainingService
{
    /// <summary>The game that was created and has not been left yet. Replays the current value.</summary>
    IObservable<TrainingGameInfo?> TrainingGameCreated { get; }

    /// <param name="request">What is to be played.</param>
    /// <param name="search">Once it is cancelled, nobody waits for the game, and it is not published.</param>
    Task<TrainingGameInfo> CreateTrainingGame(CreateTrainingGameRequest request, CancellationToken search = default);

    /// <summary>Drops a created game that could not be joined, so that later searches do not try it again.</summary>
    void ForgetTrainingGame();
}
