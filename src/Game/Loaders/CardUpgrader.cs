using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Upgrades the card that a screen shows large. No way leads out of the screen until the upgrade is over.</summary>
sealed class CardUpgrader(CardCollectionFullscreenViewModel? largeCard, Button? closeButton) : IDisposable
{
    readonly ReactiveProperty<bool> hasUpgraded = new();

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    ButtonRequests requests = null!;

    public bool IsBusy { get; private set; }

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
                if (
                    upgrade is null or { IsSplit: true }
                    || !notEnoughCurrencyService.CanAffordCardUpgrade(
                        upgrade.CurrencyId ?? "",
                        upgrade.RequiredCurrencyCost,
                        sequenceId: null
                    )
                )
                    return;

                LockScreen(true);
                try
                {
                    onStarted?.Invoke();
                    await cardCollectionService.UpgradeCard(instanceId, animation);
                    hasUpgraded.Value = true;
                }
                finally
                {
                    LockScreen(false);
                }
            }
        );

    public void Dispose() => sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, false);

    void LockScreen(bool locked)
    {
        IsBusy = locked;
        sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, locked);
        closeButton.OrNull()?.Interactable = !locked;
        largeCard.OrNull()?.UpdatesGoToNextModel = locked;
    }
}
