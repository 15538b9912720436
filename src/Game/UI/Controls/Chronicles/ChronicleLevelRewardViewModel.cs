using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A level of a chronicle, with the reward for winning it.</summary>
/// <param name="Level">As text, since the last stands for every level after it too.</param>
public sealed record ChronicleLevelRewardModel(string Level, RewardVisualModel Reward, bool Claimed);

/// <summary>Shows one rewarded level.</summary>
public sealed class ChronicleLevelRewardViewModel : ViewModel<ChronicleLevelRewardModel>
{
    public Label? levelText;
    public RewardVisualViewModel? reward;
    public SceneObject? claimedMark;

    protected override void OnModelChanged(ChronicleLevelRewardModel model)
    {
        levelText?.Text = model.Level;
        reward?.Model = model.Reward;
        claimedMark?.SetActive(model.Claimed);
    }
}

/// <summary>A chronicle's rewarded levels, from the first.</summary>
public sealed class ChronicleLevelRewardContainerModel : BaseContainerModel<ChronicleLevelRewardModel>;

/// <summary>Shows the rewarded levels side by side.</summary>
public sealed class ChronicleLevelRewardContainerViewModel
    : BaseContainerViewModel<
        ChronicleLevelRewardViewModel,
        ChronicleLevelRewardContainerModel,
        ChronicleLevelRewardModel
    >;
