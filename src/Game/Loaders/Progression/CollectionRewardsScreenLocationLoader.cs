/*
 * Shows the collection's points as a reward track that follows the player's data. CreateModel
 * stores the return address, the span of newly gained points and the load time in fields, then
 * turns every emission of the collection level into a screen model. CreateScreenModel makes one
 * item per level through CreateItem, which in turn makes one segment per point through
 * CreateSegment. These builders read the stored fields, so CreateModel has to run before them.
 * Claiming and the detail card go through the base class.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the collection's reward track, on which the points gained since it was last seen fill in one by one.</summary>
public sealed class CollectionRewardsScreenLocationLoader()
    : RewardTrackLocationLoader<CollectionRewardsScreenViewModel, CollectionRewardsScreenModel>(
        UiCommandProcessReason.CollectionRewardScreen,
        RewardScreenLocation.Collection
    )
{
    const string MetricsLocation = "collection_rewards";
    /// <summary>
    /// Levels kept in view before the focused one: a focus on index 5 starts the track at 3, and a
    /// focus on 1 starts it at 0.
    /// </summary>
    const int LevelsBeforeFocus = 2;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    string? returnUrl;
    Parameters? returnParams;
    bool showsIncrease;
    CollectionLevelIncrease collectionLevelIncrease = new(0, 0);
    DateTime loadedInTime;

    protected override Task<IObservable<CollectionRewardsScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // An address or parameters missing from this navigation leave the earlier ones in force,
        // so Close still leads to the same place.
        returnUrl = parameters?.GetParam<string>(Consts.NavigationParams.ReturnURL) ?? returnUrl;
        returnParams = parameters?.GetParam<Parameters>(Consts.NavigationParams.ReturnParams) ?? returnParams;
        // Once a return address has been passed, this stays true for as long as the loader lives.
        showsIncrease |= parameters?.ContainsKey(Consts.NavigationParams.ReturnURL) == true;
        // Read before anything subscribes, because CreateScreenModel reports the score as seen.
        // Later emissions, such as one after a claim, reuse this span and so keep the same
        // animation.
        collectionLevelIncrease = collectionLevelService.GetCollectionLevelsIncrease();
        loadedInTime = Time.LocalNow;
        return Task.FromResult<IObservable<CollectionRewardsScreenModel>?>(
            collectionLevelService.GetPlayerCollectionLevel().Select(CreateScreenModel)
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopLoadingTimer(MetricsLocation);
        return Task.CompletedTask;
    }

    CollectionRewardsScreenModel CreateScreenModel(PlayerCollectionLevelData player)
    {
        // Without levels there is no track to look at, so the score is not reported as seen.
        if (player.Levels is not [])
            collectionLevelService.SetCollectionLevelsSeen(player.Score);

        var (start, end) = (collectionLevelIncrease.Start, collectionLevelIncrease.End);
        var items = player.Levels.Select((_, index) => CreateItem(player, index)).ToList();
        // With new points the focus is the first level that ends at or after the start of the
        // gain, otherwise the first unclaimed one. FindIndex gives -1 if none fits, which Math.Max
        // below turns into 0.
        var focus = items.FindIndex(item => start < end ? item.Level >= start : !item.Claimed);
        return new(
            new(items, Math.Max(focus - LevelsBeforeFocus, 0), reverse: true),
            player.Score,
            Close,
            showsIncrease
        );
    }

    CollectionRewardTrackItemModel CreateItem(PlayerCollectionLevelData player, int index)
    {
        var level = player.Levels[index];
        // An item covers the points from the previous level's score up to its own. With levels at
        // 10 and 25, the second item has 15 segments, for points 10 to 24. Scores that do not rise
        // give an empty range, where a negative count would make Enumerable.Range throw.
        var (from, to) = (index == 0 ? 0 : player.Levels[index - 1].ScoreRequired, level.ScoreRequired);
        var reached = player.Score >= to;
        return new()
        {
            RewardVisualModel = new(level.BundleVisual),
            MilestoneProgressChunkContainerModel = new([
                .. Enumerable.Range(from, Math.Max(to - from, 0)).Select(point => CreateSegment(point, player.Score)),
            ]),
            RewardLeft = index % 2 == 0,
            Level = to,
            Claimable = reached,
            Claimed = player.IsClaimed(index),
            OnRewardPressed = reached
                ? () => ClaimReward(index)
                : () => ShowDetail(index, level.BundleVisual.ToBundleRewardItem()),
            ShowCurrentLevelMarker = player.Score == to,
            ShowBetweenCurrentLevelMarker = index > 0 && from < player.Score && player.Score < to,
        };
    }

    MilestoneProgressChunkModel CreateSegment(int point, int score)
    {
        var (start, end) = (collectionLevelIncrease.Start, collectionLevelIncrease.End);
        // The end is exclusive. A gain from 12 to 15 animates points 12, 13 and 14 with indexes 0,
        // 1 and 2 and length 3; with equal start and end no point counts as gained.
        var justGained = start <= point && point < end;
        return new(point < score)
        {
            AnimateStartDateTime = loadedInTime,
            AnimationIndex = justGained ? point - start : 0,
            AnimationLength = justGained ? end - start : 0,
        };
    }

    void ClaimReward(int index) =>
        Claim($"level {index}", () => collectionLevelService.ClaimCollectionLevelReward(index));

    void ShowDetail(int index, BundleRewardItem? item)
    {
        // The card follows the live level data, so a claim that changes the data also updates the
        // open card. Emissions with too few levels for this index are skipped, since Detail would
        // read past the end.
        if (item is not null)
            ShowFullscreenItem(
                collectionLevelService
                    .GetPlayerCollectionLevel()
                    .Where(player => index < player.Levels.Length)
                    .Select(Detail)
            );

        ClaimableRewardFullscreenModel Detail(PlayerCollectionLevelData player)
        {
            var required = player.Levels[index].ScoreRequired;
            var model = CreateDetailModel(item, required, player.Score >= required, player.IsClaimed(index));
            model.OnClaimPressed = () => ClaimReward(index);
            return model;
        }
    }

    void Close()
    {
        metricsService.StartLoadingTimer(MetricsLocation);
        // Without a stored address the player goes one step back in the history.
        if (string.IsNullOrEmpty(returnUrl))
            NavigationService.Back();
        else
            NavigationService.PushState(returnUrl, returnParams);
    }
}
