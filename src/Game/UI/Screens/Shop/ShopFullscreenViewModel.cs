/*
 * Presents a shop item, or one of its rewards, over the whole screen. OnModelChanged feeds the
 * fullscreen control first, then ShowBuyButtons picks the button and ShowRewards arranges the
 * reward parts around it. Enabling and disabling the object shows and hides the control, apart
 * from any change of model. A card upgrade bought here is played on that control through
 * PlayUpgrade, which the card buy button receives as a callback.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The preview of an item on sale, or of one of its rewards.</summary>
public sealed class ShopFullscreenModel
{
    public FullscreenControlModel? FullscreenControlModel { get; set; }
    public ShopBuyButtonModel? BuyButtonModel { get; set; }
    public RewardVisualAmountModel? RewardVisualAmountModel { get; set; }
    public bool ShowContentsPreviewButton { get; set; }
    public ContentsPreviewModel? ContentsPreviewModel { get; set; }
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }
    public bool ShowSingleReward { get; set; }

    /// <summary>Some of the rewards are only earned later, on a track that the item opens.</summary>
    public bool OpensRewardTrack { get; set; }
    public TimeRemainingModel? TimeRemainingModel { get; set; }
    public string? ShopItemId { get; set; }
    public string? ShopDescriptionId { get; set; }

    /// <summary>
    /// True only if a single reward is shown, it has an amount model and its asset is a card. This
    /// decides between the two buy buttons.
    /// </summary>
    public bool ShowSingleCardReward =>
        ShowSingleReward
        && RewardVisualAmountModel is not null
        && FullscreenControlModel?.AssetModel is { IsCardAssetType: true };
}

/// <summary>Shows an item over the whole screen with its buy button, for as long as its object is active.</summary>
public sealed class ShopFullscreenViewModel : ViewModel<ShopFullscreenModel>
{
    public FullscreenControlViewModel? fullscreenControl;
    public ShopBuyButtonViewModel? buyButton;
    public ShopBuyButtonViewModel? buyButtonForCards;

    /// <summary>Takes the place of the price while there is a collection level to see.</summary>
    public Button? collectionLevelButton;
    public RewardVisualAmountViewModel? rewardVisualAmount;
    public Button? contentsPreviewButton;
    public ContentsPreviewViewModel? contentsPreviewViewModel;
    public RewardVisualContainerViewModel? rewardVisualContainer;
    public ServerLocaliseText? bundleTitle;

    /// <summary>Stands where a card's own text would.</summary>
    public ServerLocaliseText? description;
    public SceneObject? rewardVisualContainrCover;
    public SceneObject? rewardTrackHint;
    public TimeRemainingViewModel? timeRemaining;
    public List<SceneObject> singleRewardObjects = [];
    public List<SceneObject> singleCardRewardObjects = [];
    public List<SceneObject> nonSingleRewardObjects = [];

    protected override void OnStart()
    {
        // Only opens the preview; nothing in this class closes it again.
        contentsPreviewButton?.Clicked.Subscribe(_ => contentsPreviewViewModel?.SetActive(true)).AddTo(this);
        // The button has no callback of its own: it closes the fullscreen preview, which returns
        // the player to what lies beneath.
        Forward(collectionLevelButton, model => model.FullscreenControlModel?.OnClosePressed);
    }

    /// <summary>
    /// The animation is started but not waited for.
    /// </summary>
    protected override void OnEnabled() => fullscreenControl?.ShowAnim(true).Forget();

    protected override void OnDisabled() => fullscreenControl.OrNull()?.Show(false);

    protected override void OnModelChanged(ShopFullscreenModel model)
    {
        fullscreenControl?.Model = model.FullscreenControlModel;
        ShowBuyButtons(model);
        ShowRewards(model);
        contentsPreviewButton?.SetActive(model.ShowContentsPreviewButton);
        contentsPreviewViewModel?.Model = model.ContentsPreviewModel;
        description?.SetKey(model.ShopDescriptionId);
        // Hidden when a full card is shown, since the card carries its own text.
        description?.SetActive(model.FullscreenControlModel?.FullCardModel is null);
        bundleTitle?.SetKey(model.ShopItemId);
        // The pattern also fails when RewardVisualAmountModel is null, so the title needs an item
        // id and an amount model whose asset is not a quick upgrade.
        bundleTitle?.SetActive(
            model is { ShopItemId.Length: > 0, RewardVisualAmountModel.AssetType: not AssetType.QuickUpgrade }
        );
    }

    void ShowBuyButtons(ShopFullscreenModel model)
    {
        // One of the three buttons is active at a time: no buy model gives the collection level
        // button, a buy model with a single card gives the card button, and any other buy model
        // gives this one.
        buyButton?.SetActive(model is { BuyButtonModel: not null, ShowSingleCardReward: false });
        buyButton?.Model = model.BuyButtonModel;
        buyButtonForCards?.SetActive(model is { BuyButtonModel: not null, ShowSingleCardReward: true });
        // Set before the model, so that the button already has its animation when the model
        // reaches it.
        buyButtonForCards?.UpgradeCompletedTask = PlayUpgrade;
        buyButtonForCards?.Model = model.BuyButtonModel;
        collectionLevelButton?.SetActive(model.BuyButtonModel is null);
    }

    void ShowRewards(ShopFullscreenModel model)
    {
        rewardVisualAmount?.Model = model.RewardVisualAmountModel;
        singleRewardObjects.SetAllActive(model.ShowSingleReward);
        singleCardRewardObjects.SetAllActive(model.ShowSingleCardReward);
        // A track turns these off even when several rewards are shown, because the hint below
        // takes over.
        nonSingleRewardObjects.SetAllActive(model is { ShowSingleReward: false, OpensRewardTrack: false });
        rewardVisualContainer?.SetActive(model.RewardVisualContainerModel is not null);
        rewardVisualContainer?.Model = model.RewardVisualContainerModel;
        // The cover lies over the container only while one of its rewards is singled out. With a
        // container, a single reward and no track it is on; with a track it is off.
        rewardVisualContainrCover?.SetActive(
            model is { RewardVisualContainerModel: not null, ShowSingleReward: true, OpensRewardTrack: false }
        );
        rewardTrackHint?.SetActive(model.OpensRewardTrack);
        timeRemaining?.SetActive(model.TimeRemainingModel is not null);
        timeRemaining?.Model = model.TimeRemainingModel;
    }

    /// <summary>
    /// Without a control there is nothing to animate, and a completed task lets the caller's wait
    /// end at once.
    /// </summary>
    Task PlayUpgrade(UpgradeAnimationParameters parameters) =>
        fullscreenControl.OrNull()?.UpgradeCardVisuals(parameters) ?? Task.CompletedTask;
}
