/*
 * Reveals a single reward that is not shown as a card, or a container of several rewards.
 * TransitionToModel picks a timeline and an extra template by reward type, fills the views, plays
 * the timelines to their end and then either offers the continue button or waits for a press.
 * OnModelChanged does the filling and is also called directly by the transition, which stores the
 * model only when it is done. Presses arrive through the model's trigger and are judged by
 * NextRequest.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A reward that is no card, or several rewards together.</summary>
public sealed class AssetRevealModel
{
    public AssetRevealModel() { }

    public AssetRevealModel(SingleRewardData reward, bool hasNextReward)
    {
        (RewardType, HasNextReward) = (reward.RewardType, hasNextReward);
        AssetModel = new(reward);
        RewardVisualAmountModel = new(reward, multiplier: 1);
        // An amount of 1 is not worth telling, so 50 coins show their amount and no name, while a
        // single item shows its name and no amount.
        ShowRewardVisualAmount = reward.Amount > 1;
        Name = ShowRewardVisualAmount || reward.CosmeticType == CosmeticType.Title ? null : reward.Name;
    }

    /// <summary>
    /// AssetModel stays null here, which keeps the single reward's container hidden.
    /// </summary>
    public AssetRevealModel(List<RewardVisualModel> rewards) => RewardVisualContainerModel = new(rewards);

    public AssetModel? AssetModel { get; set; }
    public RewardVisualAmountModel? RewardVisualAmountModel { get; set; }
    public RewardType RewardType { get; set; }

    /// <summary>For what has no amount to tell. A title's picture is its name.</summary>
    public string? Name { get; set; }

    /// <summary>Each event asks for the next reward.</summary>
    public IObservable<Unit>? NextAnimationTrigger { get; set; }
    public bool ShowRewardVisualAmount { get; set; }
    public bool HasNextReward { get; set; }

    /// <summary>Absent for a single reward.</summary>
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }
}

/// <summary>Reveals a reward in the way of its kind and, when more follow, waits for the player.</summary>
public sealed class AssetRevealViewModel : ViewModel<AssetRevealModel>, IAnimatedViewModel<AssetRevealModel>
{
    public AssetViewModel? assetViewModel;
    public RewardVisualAmountViewModel? rewardVisualAmountViewModel;
    public SceneObject? nameContainer;
    public Label? nameText;
    public Label? kindText;
    public SceneObject? singleRewardContainer;
    public RewardVisualContainerViewModel? rewardVisualContainerViewModel;
    public SceneObject? nextButton;
    public SceneObject? continueButton;
    public Transform? rewardTypeElementsContainer;
    public TimelinePlayer? genericElementsTimeline;
    public RewardTypeToTimelineMapping? rewardTypeToTimelineMapping;
    public RewardTypeToTemplateMapping? rewardTypeToTemplateMapping;

    readonly NextRequest next = new();

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    /// <summary>
    /// What was instantiated for the current reward type. It is owned here and must be destroyed
    /// before another takes its place.
    /// </summary>
    Component? typeElements;

    public async Task TransitionToModel(AssetRevealModel newModel)
    {
        // Subscribes before anything plays. Presses during the reveal are noted but do not count
        // later, since WaitForPress accepts only those made some time after it begins.
        next.Follow(newModel.NextAnimationTrigger);
        genericElementsTimeline?.Timeline = rewardTypeToTimelineMapping?.GetDataForId(newModel.RewardType);
        // Rewinds to the first frame before the new content is filled in, so it is not seen in the
        // pose the last reveal ended in.
        genericElementsTimeline?.ShowStart();
        OnModelChanged(newModel);
        DestroyTypeElements();
        typeElements = rewardTypeToTemplateMapping
            ?.GetDataForId(newModel.RewardType)
            ?.Instantiate(rewardTypeElementsContainer);
        genericElementsTimeline?.Play();
        // Waits for the shared timeline and for that of the instantiated elements, where there is
        // one. The token ends the wait when this object is destroyed.
        await GachaUtils.WaitForAllTimelinesFinished(
            [genericElementsTimeline, typeElements?.GetComponent<TimelinePlayer>()],
            DestroyToken
        );

        continueButton?.SetActive(!newModel.HasNextReward);
        // Without a next reward the method ends here, and the type's elements stay on view until
        // another transition removes them.
        if (newModel.HasNextReward)
        {
            nextButton.DoTweenSetActive(true).Forget();
            await WaitForInput();
            nextButton.DoTweenSetActive(false).Forget();
            DestroyTypeElements();
        }
        StoreModel(newModel);
    }

    public Task WaitForInput() => next.WaitForPress(DestroyToken);

    protected override void OnModelChanged(AssetRevealModel model)
    {
        assetViewModel?.Model = model.AssetModel;
        rewardVisualAmountViewModel?.Model = model.RewardVisualAmountModel;
        rewardVisualAmountViewModel?.SetActive(model.ShowRewardVisualAmount);
        nameContainer?.SetActive(model.Name is not null);
        nameText?.Text = model.Name ?? "";
        // Several rewards have no AssetModel, so the kind is Invalid and its label is hidden, as
        // for a reward that is no cosmetic.
        var kind = model.AssetModel?.CosmeticType ?? CosmeticType.Invalid;
        kindText?.SetActive(kind != CosmeticType.Invalid);
        kindText?.Text = cosmeticsService.GetCosmeticTypeLocString(kind)?.GetText() ?? "";
        // The single container needs an asset and the absence of a group, so an empty model shows
        // neither container.
        singleRewardContainer?.SetActive(model.RewardVisualContainerModel is null && model.AssetModel is not null);
        rewardVisualContainerViewModel?.SetActive(model.RewardVisualContainerModel is not null);
        rewardVisualContainerViewModel?.Model = model.RewardVisualContainerModel;
    }

    protected override void OnDestroyed() => next.Dispose();

    void DestroyTypeElements()
    {
        typeElements?.SceneObject.Destroy();
        // Cleared so that a second call, as at the start of the next transition, does not destroy
        // the same object again.
        typeElements = null;
    }
}
