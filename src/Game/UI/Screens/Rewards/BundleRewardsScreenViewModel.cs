using QuillmoorGames.Velk.Game.Bundles;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Granted rewards in words, and the kinds that are among them.</summary>
public sealed class BundleRewardsScreenModel(params IReadOnlyList<SingleRewardData> rewards)
{
    public List<string> Rewards { get; init; } = [.. rewards.Select(reward => reward.Description)];

    /// <summary>The experience that cards gained, by their names.</summary>
    public List<(string Card, int Amount)> CardXp { get; init; } = [];

    public bool CanView { get; } = rewards.Any(reward => reward.CanView);
    public bool HasCurrency { get; } = rewards.Any(reward => reward.RewardType == RewardType.Currency);
    public bool HasCosmetic { get; } = rewards.Any(reward => reward.RewardType == RewardType.Cosmetic);
    public bool HasSeasonXp { get; } = rewards.Any(reward => reward.RewardType == RewardType.SeasonPassXp);

    /// <summary>The cards among them, to look at one by one.</summary>
    public RewardVisualContainerModel Cards { get; init; } = new([]);
    public Action? OnContinuePressed { get; set; }
    public Action? OnViewPressed { get; set; }
}

/// <summary>Sums up granted rewards in one line, with a sound for each kind.</summary>
public sealed class BundleRewardsScreenViewModel : ViewModel<BundleRewardsScreenModel>
{
    public LocaliseText? rewardsSummaryLocText;
    public Button? continueButton;
    public Button? viewButton;
    public RewardVisualContainerViewModel? cards;

    /// <summary>Stands in for the cards when there are none.</summary>
    public SceneObject? emblem;
    public LocalisedString? rewardsSummaryLocString;
    public LocalisedString? cardXpLocString;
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
        List<string> lines =
        [
            .. model.Rewards,
            .. model.CardXp.Select(gain => cardXpLocString?.GetText(gain.Card, gain.Amount) ?? gain.Card),
        ];
        if (lines is [])
            rewardsSummaryLocText?.Set(noRewardsLocString);
        else
            rewardsSummaryLocText?.Set(rewardsSummaryLocString, string.Join('\n', lines));

        viewButton?.SetActive(model.CanView);
        cards?.Model = model.Cards;
        emblem?.SetActive(model.Cards.Models is []);
        if (model.HasCurrency)
            currencyGainedAudio?.Post(this);
        if (model.HasCosmetic)
            cosmeticGainedAudio?.Post(this);
        if (model.HasSeasonXp)
            seasonPassXpGainedAudio?.Post(this);
    }
}
