namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Shows the rewards that the server announces, one command at a time.</summary>
public interface IAwardedBundleService : IBundleUiCommandHandler
{
    IObservable<bool> CurrentlyPlayingRewardsSequence { get; }

    /// <summary>The player has seen the rewards: their command, if any, is completed on the server.</summary>
    void RewardSequenceFinished(string? commandId, bool immediate = false);

    /// <summary>The player was led away from the rewards: their command, if any, is shown again.</summary>
    void RewardSequenceInterrupted(string? commandId);

    /// <summary>Whether a reward command waits in the normal queue.</summary>
    bool HasUICommand();
}
