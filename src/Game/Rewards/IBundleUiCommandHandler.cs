using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Shows granted rewards. Rewards that no server command brought have no command id.</summary>
public interface IBundleUiCommandHandler
{
    void ShowRewardSequence(
        string? commandId,
        BundleRewards bundleRewards,
        string? returnUrl = null,
        bool immediate = false
    );

    void ShowRewardSequence(
        string? commandId,
        IReadOnlyList<SingleRewardData> rewards,
        Dictionary<string, CardXpGain>? xpGains,
        string? returnUrl = null,
        bool immediate = false,
        string? openedPack = null,
        bool wasUnclaimed = false
    );

    /// <summary>Claims the first waiting reward command for a screen that shows it itself; gives its id.</summary>
    string? TakeRewardUICommand(out BundleRewards? bundleRewards);
}
