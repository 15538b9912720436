namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Creates matches against the computer.</summary>
public interface ITrainingService
{
    /// <summary>The game that was created and has not been left yet. Replays the current value.</summary>
    IObservable<TrainingGameInfo?> TrainingGameCreated { get; }

    Task<TrainingGameInfo> CreateTrainingGame(CreateTrainingGameRequest request);

    /// <summary>Drops a created game that could not be joined, so that later searches do not try it again.</summary>
    void ForgetTrainingGame();
}
