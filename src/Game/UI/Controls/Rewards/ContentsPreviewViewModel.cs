using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What a bundle holds.</summary>
public sealed class ContentsPreviewModel
{
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }
}

/// <summary>Shows what a bundle holds as reward tiles.</summary>
public sealed class ContentsPreviewViewModel : ViewModel<ContentsPreviewModel>
{
    public RewardVisualContainerViewModel? rewardVisualContainer;

    protected override void OnModelChanged(ContentsPreviewModel model) =>
        rewardVisualContainer?.Model = model.RewardVisualContainerModel;
}
