/*
 * Shows a container of rewards over the screen, in a layout for one reward or for several.
 * OnModelChanged fills the view but doesn't call Show, which is left to the owner; the close
 * button runs the model's callback and may then hide the view.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Rewards to lay over the whole screen.</summary>
public sealed class RewardsFullscreenModel : IDisposable
{
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }
    public bool ShowSingleReward { get; set; }

    /// <summary>The close button also hides the view.</summary>
    public bool AutoClose { get; set; } = true;
    public Action? OnClosePressed { get; set; }

    /// <summary>
    /// Drops the callback, after which a click on the close button no longer reaches its owner.
    /// </summary>
    public void Dispose() => OnClosePressed = null;
}

/// <summary>Lays a list of rewards over the screen.</summary>
public sealed class RewardsFullscreenViewModel : ViewModel<RewardsFullscreenModel>
{
    public RewardVisualContainerViewModel? rewardVisualContainer;
    public SceneObject? rewardVisualContainerCover;
    public List<SceneObject> singleRewardObjects = [];
    public List<SceneObject> nonSingleRewardObjects = [];
    public Button? closeButton;

    public void Show(bool show) => this.SetActive(show);

    protected override void OnStart() => closeButton?.Clicked.Subscribe(_ => Close()).AddTo(this);

    protected override void OnModelChanged(RewardsFullscreenModel model)
    {
        singleRewardObjects.SetAllActive(model.ShowSingleReward);
        nonSingleRewardObjects.SetAllActive(!model.ShowSingleReward);
        rewardVisualContainer?.SetActive(model.RewardVisualContainerModel is not null);
        rewardVisualContainer?.Model = model.RewardVisualContainerModel;
        rewardVisualContainerCover?.SetActive(
            model is { RewardVisualContainerModel: not null, ShowSingleReward: true }
        );
    }

    void Close()
    {
        // Model is read again after the callback, so a model put in by the callback decides about
        // hiding. With no model at all the view hides.
        Model?.OnClosePressed?.Invoke();
        if (Model is not { AutoClose: false })
            Show(false);
    }
}
