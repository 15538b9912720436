/*
 * Shows the full-screen preview of one shop offer, as a whole or for one of its rewards.
 * ShowPreview subscribes to the collection level and wallet streams, and their values rebuild the
 * model through CreatePreview, which gathers the reward tiles, the card view and the buttons. A
 * tile calls ShowPreview again with its own index, and OnClosePressed walks back from the reward
 * to the whole offer and then out. The subscription sits in shopDetails, so a newly shown offer
 * takes over from the last.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class ShopLocationLoader
{
    /// <summary>
    /// Stands in rewardIndex for the offer as a whole. It is no valid array index, so CreatePreview
    /// clamps it before looking up a reward.
    /// </summary>
    const int WholeItem = -1;

    public ShopFullscreenViewModel? shopFullscreenViewModel;

    /// <summary>
    /// Assigning a new subscription disposes the one before it, so an offer shown earlier cannot
    /// overwrite the current model.
    /// </summary>
    readonly SerialDisposable shopDetails = new();

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    OwnedRewards ownedRewards = null!;

    protected override void OnDestroyed() => shopDetails.Dispose();

    void ShowPreview(ShopItemResponse offer, int rewardIndex)
    {
        if (shopFullscreenViewModel is { } preview)
        {
            // The wallet's value is dropped: it takes part only so that a new balance rebuilds the
            // model. Nothing is built until both streams have given a value.
            shopDetails.Disposable = collectionLevelService
                .OnUnseenCollectionLevelsUpdated.CombineLatest(walletService.Wallet, (levelsWait, _) => levelsWait)
                .Subscribe(levelsWait => preview.Model = CreatePreview(offer, rewardIndex, levelsWait));
            preview.SetActive(true);
        }

        SendShopAnalytics("preview_item", offer.Item);
    }

    /// <summary>
    /// The model stays in place after the preview is hidden, so the id alone would not tell whether
    /// the item is still on screen.
    /// </summary>
    bool IsOpen(ShopItemData item) =>
        shopFullscreenViewModel is { IsActiveAndEnabled: true } preview && preview.Model?.ShopItemId == item.Id;

    ShopFullscreenModel CreatePreview(ShopItemResponse offer, int rewardIndex, bool levelsWait)
    {
        // Tiles pass positions in this joined array. With two rewards now and three later, index 3
        // is the second of the later ones.
        BundleRewardItem[] rewards = [.. offer.BundleReward, .. offer.LaterRewards];
        // WholeItem becomes 0 and so picks the first reward; an offer without rewards gives null.
        var reward = rewards.ElementAtOrDefault(Math.Max(rewardIndex, 0));
        var hasOneReward = rewards.Length == 1;
        // A lone reward is shown as such even under WholeItem. With three rewards, index -1 gives
        // false and index 2 gives true.
        var single = hasOneReward || rewardIndex != WholeItem;
        var possibleCards = PossibleCards(offer);

        var control = CreateControl(reward, showRarity: single);
        control.OnClosePressed = () => OnClosePressed(offer, rewardIndex, levelsWait);
        return new()
        {
            FullscreenControlModel = control,
            BuyButtonModel = levelsWait ? null : CreateBuyButtonModel(offer, showPreview: false),
            RewardVisualAmountModel = reward is null ? null : new(reward, multiplier: 1),
            ShowContentsPreviewButton = possibleCards.Count > 0,
            ContentsPreviewModel = possibleCards is []
                ? null
                : new() { RewardVisualContainerModel = new(possibleCards) },
            ShowSingleReward = single,
            ShopItemId = offer.Item.Id,
            ShopDescriptionId = offer.Item.DescriptionId,
            RewardVisualContainerModel = hasOneReward ? null : new(RewardTiles(offer, rewards)),
            OpensRewardTrack = offer.LaterRewards is not [],
            TimeRemainingModel = !single && offer.Item.EndTime is { } end ? new() { Deadline = end } : null,
        };
    }

    /// <summary>
    /// Missing odds or rolls give an empty list, for which CreatePreview hides the contents button
    /// and leaves its model null.
    /// </summary>
    static List<RewardVisualModel> PossibleCards(ShopItemResponse offer) =>
        [
            .. from roll in offer.GachaOddsResponse?.Rolls ?? []
            where roll is { Type: "card", HideFromPreview: false }
            select new RewardVisualModel(roll),
        ];

    /// <summary>
    /// Once an offer has later rewards, a reward without a season level counts as level 0; in other
    /// offers the level stays null on all tiles.
    /// </summary>
    List<RewardVisualModel> RewardTiles(ShopItemResponse offer, BundleRewardItem[] rewards) =>
        [
            .. rewards.Select(
                (reward, index) =>
                    new RewardVisualModel(reward)
                    {
                        OnClick = () => ShowPreview(offer, index),
                        SeasonLevel = offer.LaterRewards is [] ? null : reward.SeasonLevel ?? 0,
                        IsOwned = ownedRewards.Contains(reward),
                    }
            ),
        ];

    FullscreenControlModel CreateControl(BundleRewardItem? reward, bool showRarity)
    {
        // Only an upgrade of an owned card fills both data and instance, which the card controller
        // needs. A character has data but no instance, so its asset is built from the reward
        // itself.
        var card = CreateFullCardModel(reward, out var data, out var instance);
        card?.DrawOverUI = true;
        return new()
        {
            AssetModel =
                data is not null && instance is not null ? new(new CardBaseControllerModel(data, instance))
                : reward is not null ? new(reward, useCurrencyStacks: false) { ShowBackground = true }
                : null,
            FullCardModel = card,
            CardRarityTextModel = showRarity && card is not null ? new(card.Rarity) : null,
            CardDetailsModel = new(data),
            AutoClose = false,
        };
    }

    FullCardModel? CreateFullCardModel(BundleRewardItem? reward, out CardData? data, out CardInstanceView? instance)
    {
        (data, instance) = (null, null);
        switch (reward?.AssetType)
        {
            case AssetType.Character or AssetType.SpecificCardExperience:
                data = cardDataService.GetCard(reward.AssetId, out var variantId);
                return new(
                    data,
                    variantId,
                    chronicleUpgradeView: false,
                    CardLocationType.Fullscreen,
                    upgradeState: CardUpgradeView.Default
                );
            // If the collection has no such card, the guard fails and the default case returns
            // null. Otherwise the newest edition is shown, not necessarily the instance the reward
            // names.
            case AssetType.QuickUpgrade
                when cardCollectionService.GetCardFromCardInstanceId(reward.AssetId) is { } owned:
                var shown = cardCollectionService.GetNewestEdition(owned);
                (data, instance) = (shown.CardData, shown.CardInstance);
                return new(shown, chronicleUpgradeView: false, CardLocationType.Fullscreen);
            default:
                return null;
        }
    }

    void OnClosePressed(ShopItemResponse offer, int rewardIndex, bool levelsWait)
    {
        // The order matters: waiting levels come first, then the contents list closes on top of
        // the preview, then a reward leads back to its offer, and only the whole offer hides the
        // screen.
        if (levelsWait)
            collectionLevelService.ShowCollectionLevelIncrease(returnUrl: null, returnParams: null);
        else if (shopFullscreenViewModel?.contentsPreviewViewModel is { IsActiveAndEnabled: true } contents)
            contents.SetActive(false);
        else if (rewardIndex != WholeItem)
            ShowPreview(offer, WholeItem);
        else
            shopFullscreenViewModel?.SetActive(false);
    }
}
