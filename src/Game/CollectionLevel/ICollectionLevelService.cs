namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>The score that grows with the collection, and the claiming of its rewards.</summary>
public interface ICollectionLevelService
{
    int CollectionLevelScore { get; }

    /// <summary>True while the player has not seen their current score.</summary>
    IObservable<bool> OnUnseenCollectionLevelsUpdated { get; }

    IObservable<CollectionLevelIncrease> CollectionLevelIncreased { get; }

    Task ClaimCollectionLevelReward(int levelIndex);

    IObservable<PlayerCollectionLevelData> GetPlayerCollectionLevel();

    /// <summary>Opens the collection rewards screen after a rise in score, or goes back to it.</summary>
    void ShowCollectionLevelIncrease(string? returnUrl, Games.Quillmoor.Navigation.Parameters? returnParams);

    void SetCollectionLevelsSeen(int score);

    CollectionLevelIncrease GetCollectionLevelsIncrease();
}
