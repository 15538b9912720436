/*
 * Gives reward screens a guarded way to upgrade a card. Upgrade checks that nothing is running and
 * that the player can pay, locks the ways out, finishes the reward sequence, waits for the server
 * and calls OnUpgraded, then unlocks whatever the outcome. A derived loader sets CommandId
 * beforehand, since FinishSequence passes it on, and can read UpgradingCard and HasUpgraded to
 * shape its models.
 */
using QuillmoorGames.Velk.Game.Bundles;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>A screen of a reward sequence on which a card can be upgraded on the spot.</summary>
public abstract class CardUpgradingLocationLoader<TViewModel, TModel> : BaseScreenLocationLoader<TViewModel, TModel>
    where TViewModel : Component, IViewModel<TModel>
{
    public CardCollectionFullscreenViewModel? cardCollectionFullscreen;

    /// <summary>The upgrade view's way out, which is shut while an upgrade runs.</summary>
    public Button? closeButton;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    protected ICardCollectionService CardCollectionService => cardCollectionService;
    protected string? CommandId { get; set; }
    protected bool UpgradingCard { get; private set; }
    protected bool HasUpgraded { get; private set; }

    protected async Task Upgrade(string instanceId, CardUpgradeView? upgrade, OnUpgradeCompleted? animation)
    {
        // The flag is set before the first await, so a second press during an upgrade ends here.
        if (UpgradingCard || upgrade is null)
            return;
        if (
            !notEnoughCurrencyService.CanAffordCardUpgrade(
                upgrade.CurrencyId ?? "",
                upgrade.RequiredCurrencyCost,
                sequenceId: null
            )
        )
            return;

        SetUpgrading(true);
        try
        {
            // The sequence is finished before the server answers, so a failed upgrade does not
            // reopen it.
            FinishSequence();
            await cardCollectionService.UpgradeCard(instanceId, animation);
            HasUpgraded = true;
            OnUpgraded();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // The report is not awaited, so the unlocking below does not wait for it. Cancellation
            // is not caught and reaches the caller, but the screen is still unlocked.
            _ = ErrorService.ReportException(
                exception is NoSocketException ? new NoConnectionException("") : exception
            );
        }
        finally
        {
            SetUpgrading(false);
        }
    }

    protected virtual void OnUpgraded() { }

    protected void FinishSequence() => awardedBundleService.RewardSequenceFinished(CommandId);

    /// <summary>
    /// This block has its own reason, so the end of an upgrade, which passes false for UpgradeCard,
    /// does not name it.
    /// </summary>
    protected void BlockBackKey(bool blocked) =>
        sceneNavigator.DisableBackButton(BackButtonDisableReason.GachaRewards, blocked);

    void SetUpgrading(bool upgrading)
    {
        UpgradingCard = upgrading;
        sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, upgrading);
        closeButton.OrNull()?.Interactable = !upgrading;
        cardCollectionFullscreen.OrNull()?.UpdatesGoToNextModel = upgrading;
    }
}
