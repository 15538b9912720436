/*
 * Runs card upgrades and fills the dialog for chronicle upgrades. Upgrade checks that the card can
 * be upgraded and paid for, locks the controls through SetUpgrading, waits for the service and
 * unlocks them again. SetChronicleUpgradeConfirmation starts no purchase itself; that happens in
 * the dialog's confirm callback. Failures in both paths go to Report.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    public PurchaseConfirmDialogViewModel? confirmChronicleUpgradeViewModel;
    public ConfirmDialogSettings? confirmChronicleUpgradeSettings;
    public ConfirmDialogSettings? previewChronicleUpgradeSettings;

    [Inject]
    INotEnoughCurrencyService notEnoughCurrencyService = null!;

    bool upgradingCard;

    async Task Upgrade(CardCollectionCardData card, OnUpgradeCompleted? animation)
    {
        // No await stands between this test and SetUpgrading(true), so a second press during a
        // running upgrade ends here.
        if (upgradingCard || !card.Owned || card.CardInstance.UpgradeView is not { } upgrade)
            return;

        var (currency, cost) = (upgrade.CurrencyId ?? "", upgrade.RequiredCurrencyCost);
        if (!notEnoughCurrencyService.CanAffordCardUpgrade(currency, cost, sequenceId: null))
            return;

        SetUpgrading(true);
        try
        {
            await cardCollectionService.UpgradeCard(card.CardInstanceId, animation);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // Cancellation is not caught and passes on to the caller, but the finally block still
            // unlocks the controls.
            Report(exception);
        }
        finally
        {
            SetUpgrading(false);
        }
    }

    /// <summary>
    /// Has to be called in pairs, true and then false, or the back and close buttons stay locked.
    /// </summary>
    void SetUpgrading(bool upgrading)
    {
        upgradingCard = upgrading;
        sceneNavigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, upgrading);
        closeButton.OrNull()?.Interactable = !upgrading;
        cardCollectionFullscreen.OrNull()?.UpdatesGoToNextModel = upgrading;
    }

    /// <summary>Offers a chronicle upgrade, or only describes one that cannot be bought now.</summary>
    void SetChronicleUpgradeConfirmation(
        string? cardInstanceId,
        string upgradeId,
        string? titleKey,
        string? descriptionKey,
        string? currencyId,
        int price,
        bool preview
    )
    {
        if (confirmChronicleUpgradeViewModel is not { } dialog)
            return;

        // The model is set before the dialog is activated, so the dialog does not appear with the
        // texts of an earlier upgrade.
        dialog.Model = new()
        {
            PreviewCurrencyId = preview ? null : currencyId,
            ConfirmDialogModel = new()
            {
                ConfirmDialogSettings = preview ? previewChronicleUpgradeSettings : confirmChronicleUpgradeSettings,
                TitleArgs = [serverLocalisationService.GetString(titleKey)],
                DescArgs = [serverLocalisationService.GetString(descriptionKey)],
                ConfirmArgs = [price],
                OnCancel = () => dialog.SetActive(false),
                OnConfirm = Confirm,
            },
        };
        dialog.SetActive(true);

        void Confirm()
        {
            // The purchase is started but not awaited, so the dialog closes at once. In a preview,
            // or without a card instance, confirming only closes it.
            if (!preview && cardInstanceId is not null)
                cardCollectionService.PurchaseChronicleUpgrade(cardInstanceId, upgradeId).Forget(Report);
            dialog.SetActive(false);
        }
    }
}
