using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A level of a chronicle, with the reward for winning it.</summary>
/// <param name="Level">As text, since the last stands for every level after it too.</param>
/// <param name="Claimed">Whether the player has taken the reward, and with it left the level behind.</param>
/// <param name="Current">Whether the player stands here, to play the level or to take its reward.</param>
public sealed record ChronicleLevelRewardModel(string Level, RewardVisualModel Reward, bool Claimed, bool Current);

/// <summary>Shows one rewarded level.</summary>
public sealed class ChronicleLevelRewardViewModel : ViewModel<ChronicleLevelRewardModel>
{
    public Label? levelText;
    public RewardVisualViewModel? reward;
    public SceneObject? claimedMark;
    public SceneObject? currentMark;

    protected override void OnModelChanged(ChronicleLevelRewardModel model)
    {
        levelText?.Text = model.Level;
        reward?.Model = model.Reward;
        claimedMark?.SetActive(model.Claimed);
        currentMark?.SetActive(model.Current);
    }
}

/// <summary>A chronicle's rewarded levels, from the first, and how far the player has come.</summary>
public sealed class ChronicleLevelRewardContainerModel : BaseContainerModel<ChronicleLevelRewardModel>
{
    public ChronicleLevelRewardContainerModel(
        ChronicleData chronicle,
        ChronicleProgress progress,
        IBundleService bundleService
    )
    {
        var claimed = progress.ClaimedLevel;
        var current = chronicle.GetUnclaimedRewardLevel(progress.NextLevel, claimed) ?? progress.NextLevel;
        var levels = chronicle.Rewards?.Levels ?? [];
        Models =
        [
            .. levels.Select(level => new ChronicleLevelRewardModel(
                $"{level.Level}",
                Picture(level),
                level.Level <= claimed,
                level.Level == current
            )),
        ];
        if (chronicle.Rewards?.FinalReward is { } final)
            Models.Add(new($"{levels.Length + 1}+", Picture(final), Claimed: false, current > levels.Length));

        RewardVisualModel Picture(BundleOrBundleId reward) =>
            new(reward.GetBundleVisual(bundleService).ToBundleRewardItem());
    }
}

/// <summary>Shows the rewarded levels side by side.</summary>
public sealed class ChronicleLevelRewardContainerViewModel
    : BaseContainerViewModel<
        ChronicleLevelRewardViewModel,
        ChronicleLevelRewardContainerModel,
        ChronicleLevelRewardModel
    >;
