/*
 * Lays out one track reward in full screen and passes on the player's claim. The constructor of
 * the model derives the picture, card and amount models from the reward item, while the caller
 * fills in the claim state, texts and callback. The view takes a model through Transition, which
 * animates, or OnModelChanged, which shows or hides directly, and both share UpdateLayout. A click
 * ends in Claim, which leaves the actual claiming to the model's callback.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The track that a reward is shown from.</summary>
public enum RewardScreenLocation
{
    Collection,
    Season,
    Ranked,
}

/// <summary>One reward of a track in detail, and whether the player can have it yet.</summary>
public sealed class ClaimableRewardFullscreenModel(
    BundleRewardItem item,
    FullCardModel? card,
    RewardScreenLocation location,
    CardData? cardData = null
)
{
    /// <summary>
    /// Without a card there is no rarity line, whereas missing card data gives an empty details
    /// model instead of null.
    /// </summary>
    public FullscreenControlModel FullscreenControlModel { get; } =
        new()
        {
            AssetModel = new(item, useCurrencyStacks: false),
            CardRarityTextModel = card is null ? null : new(card.Rarity),
            CardDetailsModel = cardData is null ? new() : new(cardData),
            AutoClose = false,
            FullCardModel = card,
        };
    /// <summary>
    /// The settable members are plain values read during layout, so fill them in before the model
    /// is handed to the view.
    /// </summary>
    public object[] TitleParameters { get; set; } = [];
    public object[] UnlockAtParameters { get; set; } = [];

    /// <summary>Reached, on a track that is open to the player, whether or not it is claimed.</summary>
    public bool Claimable { get; set; }
    public bool Claimed { get; set; }

    /// <summary>The player has it from elsewhere: the server gives experience for a card, and coins for anything else.</summary>
    public bool IsOwned { get; set; }
    public RewardVisualAmountModel RewardVisualAmountModel { get; } = new(item, multiplier: 1);
    public bool Show { get; set; }
    public RewardScreenLocation Location { get; } = location;
    public Action? OnClaimPressed { get; set; }
    public bool AwaitsClaim => Claimable && !Claimed;
}

/// <summary>Lays one reward of a track over the whole screen.</summary>
public sealed class ClaimableRewardFullscreenViewModel : AnimatedViewModel<ClaimableRewardFullscreenModel>
{
    public FullscreenControlViewModel? fullscreenControl;
    public LocaliseText? titleLocText;
    public LocaliseText? unlockAtLocText;
    public LocaliseText? ownedNote;
    public Button? claimButton;
    public ButtonVisual? claimButtonVisual;
    public RewardVisualAmountViewModel? rewardVisualAmount;
    public LocalisedString? collectionTitleLocString;
    public LocalisedString? seasonTitleLocString;
    public LocalisedString? rankedTitleLocString;
    public LocalisedString? unlockAtLocString;
    public LocalisedString? claimLocString;
    public LocalisedString? alreadyClaimedLocString;
    public LocalisedString? ownedCardLocString;
    public LocalisedString? ownedLookLocString;
    public SoundEvent? onClaimCardAudio;
    public SoundEvent? onClaimXpGenericAudio;
    public SoundEvent? onClaimXpSpecificAudio;
    public SoundEvent? onClaimOtherAudio;

    public bool Animating => fullscreenControl?.Animating == true;

    protected override async Task Transition(ClaimableRewardFullscreenModel newModel)
    {
        // The new content is in place before the animation starts, and the model is stored once
        // the animation has ended.
        UpdateLayout(newModel);
        // Awaiting a null task would throw, so a missing control counts as an animation already
        // done.
        await (fullscreenControl?.ShowAnim(newModel.Show) ?? Task.CompletedTask);
        StoreModel(newModel);
    }

    protected override void OnStart() => claimButton?.Clicked.Subscribe(_ => Claim()).AddTo(this);

    protected override void OnModelChanged(ClaimableRewardFullscreenModel model)
    {
        UpdateLayout(model);
        fullscreenControl?.Show(model.Show);
    }

    void UpdateLayout(ClaimableRewardFullscreenModel model)
    {
        fullscreenControl?.Model = model.FullscreenControlModel;
        rewardVisualAmount?.Model = model.RewardVisualAmountModel;
        titleLocText?.Set(TitleOf(model.Location), model.TitleParameters);
        // Claimed matters here only for a reward that is claimable; one not yet reached shows its
        // unlock text with the parameters.
        if (model.Claimable)
            unlockAtLocText?.Set(model.Claimed ? alreadyClaimedLocString : claimLocString);
        else
            unlockAtLocText?.Set(unlockAtLocString, model.UnlockAtParameters);

        ownedNote?.SetActive(model is { IsOwned: true, Claimed: false });
        // Only a Character reward uses the card wording. The text is set even while the note is
        // hidden.
        ownedNote?.Set(
            model.RewardVisualAmountModel.AssetType == AssetType.Character ? ownedCardLocString : ownedLookLocString
        );
        // Season and ranked rewards get no claim button here. An unreached collection reward shows
        // it, but disabled.
        claimButton?.SetActive(model is { Location: RewardScreenLocation.Collection, Claimed: false });
        claimButton?.Interactable = model.AwaitsClaim;
        if (model.AwaitsClaim)
            claimButtonVisual?.SetButtonActive();
        else
            claimButtonVisual?.SetButtonInactive();
    }

    /// <summary>
    /// Collection is the fallback, so a new location needs its own case here to get another title.
    /// </summary>
    LocalisedString? TitleOf(RewardScreenLocation location) =>
        location switch
        {
            RewardScreenLocation.Ranked => rankedTitleLocString,
            RewardScreenLocation.Season => seasonTitleLocString,
            _ => collectionTitleLocString,
        };

    void Claim()
    {
        // The sound comes before the callback, so it matches the reward on show even if the
        // callback replaces the model. A model that doesn't await a claim makes no sound.
        if (Model is { AwaitsClaim: true })
            ClaimSoundOf(Model.RewardVisualAmountModel.AssetType)?.Post(this);
        Model?.OnClaimPressed?.Invoke();
    }

    SoundEvent? ClaimSoundOf(AssetType type) =>
        type switch
        {
            AssetType.SpecificCardExperience => onClaimXpSpecificAudio,
            AssetType.GenericCardExperience => onClaimXpGenericAudio,
            AssetType.Character => onClaimCardAudio,
            _ => onClaimOtherAudio,
        };
}
