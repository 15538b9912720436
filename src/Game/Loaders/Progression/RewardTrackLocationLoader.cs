/*
 * Gives reward tracks a common way to claim a reward and to show one on a fullscreen card. Derived
 * loaders call Claim with a key and a request, and ShowFullscreenItem with either a fixed item or
 * a stream of card models. The stream's subscription is held in detailCard, so at most one card is
 * live at a time. While the loader has focus, it allows UI commands for the reason given by the
 * derived class.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What the screens with a track of rewards share: claiming one, and looking at one in detail.</summary>
public abstract class RewardTrackLocationLoader<TViewModel, TModel>(
    UiCommandProcessReason commandReason,
    RewardScreenLocation location
) : BaseScreenLocationLoader<TViewModel, TModel>
    where TViewModel : Component, IViewModel<TModel>
{
    public ClaimableRewardFullscreenViewModel? claimableRewardFullscreen;

    /// <summary>
    /// Assigning a new subscription disposes the one before it, and null just ends the current one.
    /// </summary>
    readonly SerialDisposable detailCard = new();

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    protected OwnedRewards OwnedRewards { get; set; } = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    protected ButtonRequests Requests { get; set; } = null!;

    protected IUiCommandService UiCommandService => uiCommandService;

    public override void OnFocusGained() => uiCommandService.AllowUICommandsProcess(commandReason, true);

    public override void OnFocusLost() => uiCommandService.AllowUICommandsProcess(commandReason, false);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        detailCard.Dispose();
    }

    /// <summary>
    /// The request is started inside the callback, so nothing is sent and no spinner is counted
    /// until Requests runs it.
    /// </summary>
    protected void Claim(string reward, Func<Task> claim) =>
        Requests.Claim(reward, () => claim().WithCounter(loadingSpinnerOverlay.Counter));

    /// <param name="item">The reward.</param>
    /// <param name="unlockedAt">The level, score or rank that the texts name.</param>
    /// <param name="claimable">Whether the player has reached it.</param>
    /// <param name="claimed">Whether the player has taken it.</param>
    protected ClaimableRewardFullscreenModel CreateDetailModel(
        BundleRewardItem item,
        int unlockedAt,
        bool claimable,
        bool claimed
    )
    {
        // Both results are null for a reward that is not a card.
        var card = CreateFullCardModel(item, out var cardData);
        return new(item, card, location, cardData)
        {
            TitleParameters = [unlockedAt],
            UnlockAtParameters = [unlockedAt],
            Claimable = claimable,
            Claimed = claimed,
            IsOwned = OwnedRewards.Contains(item),
            Show = true,
            FullscreenControlModel = { OnClosePressed = HideFullscreenItem },
        };
    }

    protected void ShowFullscreenItem(BundleRewardItem? item, int unlockedAt, bool claimable, bool claimed)
    {
        // This card is a snapshot and does not follow later changes; callers that need that pass a
        // stream to the other overload.
        if (item is not null)
            ShowFullscreenItem(Observable.Return(CreateDetailModel(item, unlockedAt, claimable, claimed)));
    }

    protected void ShowFullscreenItem(IObservable<ClaimableRewardFullscreenModel> models)
    {
        // Without a view, or during its transition, the press is dropped and the current card
        // keeps its subscription.
        if (claimableRewardFullscreen is not { Animating: false } view)
            return;

        detailCard.Disposable = models.Subscribe(model => view.TransitionToModel(model).Forget());
    }

    void HideFullscreenItem()
    {
        if (claimableRewardFullscreen is not { Animating: false, Model: { } model } view)
            return;

        // The subscription has to end before the card is hidden, because models from
        // CreateDetailModel have Show set, and the next emission would open the card again.
        detailCard.Disposable = null;
        // The model on display is reused with Show turned off, so the card keeps its content while
        // it closes.
        model.Show = false;
        view.TransitionToModel(model).Forget();
    }

    FullCardModel? CreateFullCardModel(BundleRewardItem item, out CardData? card)
    {
        // Set before the early return, because an out parameter needs a value on every path. Only
        // characters and experience for a specific card have a card to look up.
        card = null;
        if (item.AssetType is not (AssetType.Character or AssetType.SpecificCardExperience))
            return null;

        card = cardDataService.GetCard(item.AssetId, out var variantId);
        return new(
            card,
            variantId,
            chronicleUpgradeView: false,
            CardLocationType.Fullscreen,
            upgradeState: CardUpgradeView.Default
        )
        {
            DrawOverUI = true,
        };
    }
}
