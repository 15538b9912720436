namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>The chronicles and the player's progress in them; every map is keyed by chronicle id.</summary>
public interface IChronicleService
{
    IObservable<Dictionary<string, ChronicleData>> Chronicles { get; }

    /// <summary>The progress loaded so far. It is changed in place and published again.</summary>
    IObservable<Dictionary<string, ChronicleProgress>> ChronicleProgress { get; }

    /// <summary>The lives last shown to the player, from which screens animate.</summary>
    IObservable<Dictionary<string, int>> LastViewedLives { get; }

    /// <summary>Reloads the progress of every chronicle; failures are only logged.</summary>
    Task UpdateChronicleProgress();

    Task UpdateChronicleProgress(string chronicleId);

    /// <summary>Records the current lives as seen, once their animation has had time to play.</summary>
    Task UpdateLastViewedLives(string chronicleId);

    Task<CreateChronicleGameResponse> CreateChronicleGame(CreateChronicleGameRequest request);

    /// <summary>Whether a match at this place is a chronicle's, each of which has a place of its own.</summary>
    bool IsChronicleLocation(string? locationId);

    ChronicleProgress? GetChronicleProgress(string? chronicleId);

    /// <summary>Claims the chronicle's next reward.</summary>
    Task ClaimChroniclesRewards(string chronicleId);
}
