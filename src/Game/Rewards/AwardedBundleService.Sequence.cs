/*
 * Presents a bundle of rewards on a reveal screen, as objects flying over the current screen, or
 * with nothing shown. The first overload flattens the server's bundle into a list; the second
 * sorts that list into flying and revealed rewards and picks the presentation. If a screen is
 * needed but may not open yet, the call is queued in waiting, and Dispatch later repeats it
 * through the same checks. A sequence that starts raises currentlyPlayingRewardsSequence, which
 * RewardSequenceFinished or RewardSequenceInterrupted lowers again.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Rewards;

public sealed partial class AwardedBundleService
{
    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    IFlyingObjectsService flyingObjects = null!;

    public void ShowRewardSequence(
        string? commandId,
        BundleRewards bundleRewards,
        string? returnUrl = null,
        bool immediate = false
    ) =>
        ShowRewardSequence(
            commandId,
            bundleRewards.ToBundleRewardDataList(localisation, cardDataService, cosmeticsService),
            bundleRewards.CardXpGains,
            returnUrl,
            immediate,
            bundleRewards.Packs?.Keys.FirstOrDefault(),
            bundleRewards.WasUnclaimed
        );

    public void ShowRewardSequence(
        string? commandId,
        IReadOnlyList<SingleRewardData> rewards,
        Dictionary<string, CardXpGain>? xpGains,
        string? returnUrl = null,
        bool immediate = false,
        string? openedPack = null,
        bool wasUnclaimed = false
    )
    {
        var flying = rewards.Where(flyingObjects.IsFlyingObjectReward).ToList();
        // Nothing is revealed when every reward can fly, unless the bundle had been left
        // unclaimed. Otherwise flying rewards are revealed as well: if 2 of 3 can fly, all 3 pass
        // through IsRevealed, and the 2 also remain in flying.
        var revealed = flying.Count == rewards.Count && !wasUnclaimed ? [] : rewards.Where(IsRevealed).ToList();
        // Card XP is filtered out of revealed, so gains alone must still be able to call for the
        // screen.
        var needsScreen = revealed.Count > 0 || xpGains is { Count: > 0 };
        if (needsScreen && !immediate && !MayOpenScreen)
        {
            // Queued before anything is registered or marked as playing, so the repeated call does
            // not do those steps twice. An immediate command never waits here.
            waiting.Enqueue(() =>
                ShowRewardSequence(commandId, rewards, xpGains, returnUrl, immediate, openedPack, wasUnclaimed)
            );
            return;
        }

        foreach (var reward in rewards.Where(reward => reward.CosmeticType != CosmeticType.Invalid))
            cosmeticsService.RegisterCosmeticAsNew(reward.CosmeticType, reward.Id);

        currentlyPlayingRewardsSequence.Value = true;
        if (needsScreen)
            OpenRewardScreen(commandId, revealed, flying, xpGains, returnUrl, openedPack, wasUnclaimed);
        else if (flying.Count > 0)
            flying.ForEach(reward => flyingObjects.SpawnFlyingObjects(reward, PointerInViewport(), Finish));
        else
            Finish();

        // Also runs when there is nothing to show, because the command must still be completed, or
        // it would stay in its queue and hold up later rewards.
        void Finish() => RewardSequenceFinished(commandId, immediate);
    }

    /// <summary>
    /// Card XP is left out because it reaches the screen separately, as xpGains.
    /// </summary>
    static bool IsRevealed(SingleRewardData reward) =>
        reward.RewardType is not (RewardType.Invalid or RewardType.CardXp or RewardType.Story);

    /// <summary>
    /// Converts the pointer from pixels to the camera's viewport, and gives null while there is no
    /// flying objects camera.
    /// </summary>
    Vector3? PointerInViewport() =>
        flyingObjects.FlyingObjectsCamera?.ScreenToViewportPoint(Pointers.Position.WithZ(0));

    void OpenRewardScreen(
        string? commandId,
        List<SingleRewardData> revealed,
        List<SingleRewardData> flying,
        Dictionary<string, CardXpGain>? xpGains,
        string? returnUrl,
        string? openedPack,
        bool wasUnclaimed
    )
    {
        var parameters = new Parameters
        {
            [Consts.NavigationParams.IsPopup] = false,
            [Consts.NavigationParams.BundleRewards] = revealed,
            [Consts.NavigationParams.UICommandId] = commandId,
            [Consts.NavigationParams.ReturnURL] = returnUrl,
            [Consts.NavigationParams.NoScreenshot] = true,
            [Consts.NavigationParams.OpenedPack] = openedPack,
            [Consts.NavigationParams.XpChanges] = xpGains,
            [Consts.NavigationParams.WasUnclaimed] = wasUnclaimed,
        };

        // Flying rewards are not spawned while the reveal opens. They are packed, with the pointer
        // position at this moment, into the return parameters.
        if (flying.Count > 0)
        {
            var returnParameters = new Parameters();
            flyingObjects.AddToParameters(flying, returnParameters, PointerInViewport());
            parameters[Consts.NavigationParams.ReturnParams] = returnParameters;
        }

        navigationService.PushState(Routes.GachaRewards, parameters);
    }
}
