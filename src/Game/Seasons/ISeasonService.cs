namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>The running season, the claiming of its pass, and the change to the next one.</summary>
public interface ISeasonService
{
    IObservable<CurrentSeason?> ActiveSeason { get; }

    /// <summary>The end of a season that the player has yet to be shown, or null.</summary>
    IObservable<SeasonTransitionData?> SeasonTransitionData { get; }

    /// <summary>Reads <see cref="ActiveSeason"/> from the server.</summary>
    Task GetCurrentSeason();

    Task ClaimAllRewards(string seasonId);

    Task ClaimReward(string seasonId, string levelId, string trackId, int levelIndex);

    /// <summary>The player has seen it. Until then, the server tells of it at every start.</summary>
    void CompleteSeasonTransition();
}
