namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Shows the rewards that the server announces, one command at a time.</summary>
public interface IAwardedBundleService : IBundleUiCommandHandler
{
    IObservable<bool> CurrentlyPlayingRewardsSequence { get; }

    /// <summary>The player has seen the rewards: their command, if any, is completed on the server.</summary>
    void RewardSequenceFinished(string? commandId, bool immediate = false);

    /// <summary>Whether a reward command waits in the normal queue.</summary>
    bool HasUICommand();
}
