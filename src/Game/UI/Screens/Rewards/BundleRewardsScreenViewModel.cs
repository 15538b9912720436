/*
 * Turns a batch of granted rewards into a summary line, tiles and sounds. The model's constructor
 * reads the reward list for the descriptions and the flags, while the tiles are handed over
 * separately. When a model arrives, OnModelChanged refreshes the view from it and posts the sounds
 * that its flags call for. Button clicks go back to the model's callbacks.
 */
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Granted rewards in words, and the kinds that are among them.</summary>
public sealed class BundleRewardsScreenModel(params IReadOnlyList<SingleRewardData> rewards)
{
    public List<string> Rewards { get; init; } = [.. rewards.Select(reward => reward.Description)];

    /// <summary>
    /// The flags come from the constructor's rewards alone. Setting Rewards in an initialiser, as
    /// StaticTestData does, changes the text but leaves them false.
    /// </summary>
    public bool CanView { get; } = rewards.Any(reward => reward.CanView);
    public bool HasCurrency { get; } = rewards.Any(reward => reward.RewardType == RewardType.Currency);
    public bool HasCosmetic { get; } = rewards.Any(reward => reward.RewardType == RewardType.Cosmetic);
    public bool HasSeasonXp { get; } = rewards.Any(reward => reward.RewardType == RewardType.SeasonPassXp);

    /// <summary>All of them in pictures, with the experience that cards gained.</summary>
    public RewardVisualContainerModel Tiles { get; init; } = new([]);
    public Action? OnContinuePressed { get; set; }
    public Action? OnViewPressed { get; set; }
}

/// <summary>Sums up granted rewards at a glance, with a sound for each kind.</summary>
public sealed class BundleRewardsScreenViewModel : ViewModel<BundleRewardsScreenModel>
{
    public LocaliseText? rewardsSummaryLocText;
    public Button? continueButton;
    public Button? viewButton;
    public RewardVisualContainerViewModel? tiles;

    /// <summary>Stands in for the tiles when there are none.</summary>
    public SceneObject? emblem;
    public LocalisedString? rewardsSummaryLocString;
    public LocalisedString? noRewardsLocString;
    public SoundEvent? currencyGainedAudio;
    public SoundEvent? cosmeticGainedAudio;
    public SoundEvent? seasonPassXpGainedAudio;

    public static IReadOnlyDictionary<string, BundleRewardsScreenModel> StaticTestData =>
        new Dictionary<string, BundleRewardsScreenModel>
        {
            ["Example"] = new() { Rewards = ["Reward 1", "Reward 2", "Reward 3"] },
        };

    protected override void OnStart()
    {
        Forward(continueButton, model => model.OnContinuePressed);
        Forward(viewButton, model => model.OnViewPressed);
    }

    protected override void OnModelChanged(BundleRewardsScreenModel model)
    {
        // The nobr tags hold the words of one reward together, so that a long list wraps between
        // rewards. An empty list picks the other string, with an empty argument.
        rewardsSummaryLocText?.Set(
            model.Rewards is [] ? noRewardsLocString : rewardsSummaryLocString,
            string.Join(", ", model.Rewards.Select(reward => $"<nobr>{reward}</nobr>"))
        );
        viewButton?.SetActive(model.CanView);
        tiles?.Model = model.Tiles;
        emblem?.SetActive(model.Tiles.Models is []);
        // The three tests are independent: a batch with currency and a cosmetic posts both sounds,
        // but three currency rewards post theirs once.
        if (model.HasCurrency)
            currencyGainedAudio?.Post(this);
        if (model.HasCosmetic)
            cosmeticGainedAudio?.Post(this);
        if (model.HasSeasonXp)
            seasonPassXpGainedAudio?.Post(this);
    }
}
