/*
 * Shows a milestone's reward together with indicators and a claim button that reflect whether it
 * is locked, claimable or claimed. The flags come ready-made in the model, and a press on the
 * button is passed to the model's OnClaimPressed.
 */
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The reward of a ranked milestone.</summary>
public sealed class RankedScreenRewardModel
{
    public RewardVisualModel? RewardVisualModel { get; set; }
    public bool Claimable { get; set; }
    public bool Claimed { get; set; }
    public bool Locked { get; set; }
    public Action? OnClaimPressed { get; set; }
}

/// <summary>A milestone's reward with its claim button.</summary>
public sealed class RankedScreenRewardViewModel
    : ViewModel<RankedScreenRewardModel>,
        IAnimatedViewModel<RankedScreenRewardModel?>
{
    public RewardVisualViewModel? rewardVisual;
    public Button? claimButton;
    public ButtonVisual? claimButtonVisual;
    public List<SceneObject> claimableIndicators = [];
    public List<SceneObject> lockedIndicators = [];
    public List<SceneObject> claimedIndicators = [];

    /// <summary>
    /// There is no animation here: the model is applied at once and the finished task lets a
    /// waiting caller go on.
    /// </summary>
    public Task TransitionToModel(RankedScreenRewardModel? newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }

    protected override void OnStart() => Forward(claimButton, model => model.OnClaimPressed);

    protected override void OnModelChanged(RankedScreenRewardModel model)
    {
        rewardVisual?.Model = model.RewardVisualModel;
        // Each flag drives its own list, so nothing here keeps two kinds of indicator from showing
        // together.
        claimableIndicators.ForEach(indicator => indicator.SetActive(model.Claimable));
        lockedIndicators.ForEach(indicator => indicator.SetActive(model.Locked));
        claimedIndicators.ForEach(indicator => indicator.SetActive(model.Claimed));

        // Claimed is tested first and wins if Claimable is also set. Locked has no say in the
        // button's look.
        if (model.Claimed)
            claimButtonVisual?.TweenButtonInactive();
        else if (model.Claimable)
            claimButtonVisual?.TweenButtonActive();
        else
            claimButtonVisual?.TweenButtonDefault();
    }
}
