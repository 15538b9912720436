/*
 * Carries out an upgrade as a ButtonRequests.Spend, which ignores a repeated press and reports
 * failures. The running counter covers both the server call and the animation, and each change of
 * it locks or unlocks the screen through LockScreen. The object must be injected before use,
 * because Initialise makes that subscription, and its owner disposes it.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Upgrades the card that a screen shows large. No way leads out of the screen until the upgrade is over.</summary>
sealed class CardUpgrader(CardCollectionFullscreenViewModel? largeCard, Button? closeButton) : IDisposable
{
    readonly ReactiveProperty<bool> hasUpgraded = new();
    /// <summary>
    /// The animation is counted on its own within a counted upgrade, so the count can go from 1 to
    /// 2. The screen unlocks at 0, when the later of the two has ended.
    /// </summary>
    readonly ReactiveProperty<int> running = new();

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    ButtonRequests requests = null!;

    public bool IsBusy => running.Value > 0;

    /// <summary>Whether an upgrade has been made on this screen.</summary>
    public IReadOnlyReactiveProperty<bool> HasUpgraded => hasUpgraded;

    /// <summary>Offers currency instead if the player is short of it.</summary>
    public void Upgrade(
        string instanceId,
        CardUpgradeView? upgrade,
        OnUpgradeCompleted? animation,
        Action? onStarted = null
    ) =>
        requests.Spend(
            "upgrade",
            async () =>
            {
                // A missing or split upgrade ends the request before the currency check, so no
                // offer is made for it. In none of these cases is onStarted called.
                if (
                    upgrade is null or { IsSplit: true }
                    || !notEnoughCurrencyService.CanAffordCardUpgrade(
                        upgrade.CurrencyId ?? "",
                        upgrade.RequiredCurrencyCost,
                        sequenceId: null
                    )
                )
                    return;

                // The upgrade is started and counted before onStarted runs, so that callback
                // already finds IsBusy true. A failure surfaces at the await below.
                var end = Upgrade(instanceId, animation).WithCounter(running);
                onStarted?.Invoke();
                await end;
            }
        );

    /// <summary>
    /// Frees the back key if the screen goes away during an upgrade.
    /// </summary>
    public void Dispose() => sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, false);

    /// <summary>
    /// Skip drops the initial 0, so the screen is left alone until the first upgrade starts.
    /// </summary>
    [Inject]
    void Initialise() => running.Skip(1).Subscribe(count => LockScreen(count > 0));

    async Task Upgrade(string instanceId, OnUpgradeCompleted? animation)
    {
        await cardCollectionService.UpgradeCard(instanceId, Play);
        hasUpgraded.Value = true;

        // The answer may come so late that the player has turned to another card.
        async Task Play(UpgradeAnimationParameters upgrade)
        {
            if (animation is null || !IsShown(upgrade.StartCardModel))
                return;

            await animation(upgrade).WithCounter(running);
            // Also set here, so that the screen need not wait for the service call to return once
            // the animation has ended. If the animation is skipped, the line after UpgradeCard
            // sets it.
            hasUpgraded.Value = true;
        }
    }

    /// <summary>
    /// The same card must still be open with its upgrade button showing. A closed view, or one
    /// without a card, counts as not shown.
    /// </summary>
    bool IsShown(FullCardModel card) =>
        largeCard.OrNull()?.Model is { Show: true, UpgradeCardButtonModel.ShowUpgradeButton: true } shown
        && shown.FullscreenControlModel.FullCardModel?.CardId == card.CardId;

    void LockScreen(bool locked)
    {
        sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, locked);
        closeButton.OrNull()?.Interactable = !locked;
        largeCard.OrNull()?.UpdatesGoToNextModel = locked;
    }
}
