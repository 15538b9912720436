/*
 * Presents the result of a season: the old and new rank, and rewards left unclaimed. The model
 * turns the transition data into display models and works without data too, giving empty defaults.
 * The view switches its root on with a model and off when the model is cleared, so a click on the
 * close button hides nothing by itself but runs the model's callback.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How a season ended for the player, and where they start the next.</summary>
public sealed class SeasonTransitionModel(SeasonTransitionData? data = null)
{
    public RankedIconModel OldRank { get; set; } = new(data?.OldRank);
    public RankedIconModel NewRank { get; set; } = new(data?.NewRank);
    /// <summary>
    /// The view takes its note and button from this flag and its tiles from Rewards, so the two
    /// have to agree.
    /// </summary>
    public bool UnclaimedRewards { get; set; } = data?.HasUnclaimedRewards == true;
    /// <summary>
    /// No data, or no unclaimed list, gives an empty container.
    /// </summary>
    public RewardVisualContainerModel Rewards { get; set; } = new([.. (data?.Unclaimed ?? []).Select(Tile)]);
    public bool StarterSeason { get; set; } = data?.StarterSeason == true;
    public Action? OnClosePressed { get; set; }

    /// <summary>How many packs there are stands beside what is in each.</summary>
    static RewardVisualModel Tile(BundleVisualItem unclaimed)
    {
        // A pack item with Count 3 gets multiplier 3, while 500 of a currency keep multiplier 1
        // and the amount 500. The initialiser runs after the constructor and so replaces the
        // amount model made there, whose multiplier is 1.
        var item = new BundleRewardItem(unclaimed);
        var packs = item.AssetType == AssetType.Pack ? item.Count : 1;
        return new(item) { RewardVisualAmountModel = new(item, multiplier: packs) };
    }
}

/// <summary>Announces the end of a season. It is hidden without a model.</summary>
public sealed class SeasonTransitionViewModel : ViewModel<SeasonTransitionModel>
{
    public SceneObject? root;
    public SceneObject? starterSeasonPanel;
    public SceneObject? regularSeasonPanel;
    public RankedIconViewModel? oldRank;
    public RankedIconViewModel? newRank;
    public SceneObject? unclaimedRewardsNote;
    public RewardVisualContainerViewModel? unclaimedRewards;
    public ServerLocaliseText? rankName;
    public LocaliseText? title;
    public LocaliseText? buttonText;
    public Button? closeButton;
    public ButtonVisual? buttonVisual;
    public LocalisedString? starterTitleLocString;
    public LocalisedString? regularTitleLocString;
    public LocalisedString? claimRewardsLocString;
    public LocalisedString? noRewardsLocString;

    public static IReadOnlyDictionary<string, SeasonTransitionModel> StaticTestData =>
        new Dictionary<string, SeasonTransitionModel>
        {
            ["Starter Season"] = new() { StarterSeason = true },
            ["No Rewards"] = new(),
            ["Unclaimed Rewards"] = new() { UnclaimedRewards = true },
        };

    protected override void OnStart() => Forward(closeButton, model => model.OnClosePressed);

    protected override void OnModelCleared() => root?.SetActive(false);

    protected override void OnModelChanged(SeasonTransitionModel model)
    {
        // OnModelCleared may have switched the root off, so a new model has to bring it back.
        root?.SetActive(true);
        starterSeasonPanel?.SetActive(model.StarterSeason);
        regularSeasonPanel?.SetActive(!model.StarterSeason);
        oldRank?.Model = model.OldRank;
        newRank?.Model = model.NewRank;
        unclaimedRewardsNote?.SetActive(model.UnclaimedRewards);
        unclaimedRewards?.Model = model.Rewards;
        // The name shown is that of the old rank, and a rank without a name key hides the line.
        rankName?.SetKey(model.OldRank.RankNameLocId);
        rankName?.SetActive(!string.IsNullOrEmpty(model.OldRank.RankNameLocId));
        title?.Set(model.StarterSeason ? starterTitleLocString : regularTitleLocString);
        buttonText?.Set(model.UnclaimedRewards ? claimRewardsLocString : noRewardsLocString);
        buttonVisual?.SetClaimState(claimable: model.UnclaimedRewards, claimed: false);
    }
}
