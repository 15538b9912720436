using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Offers a chronicle upgrade, or only describes one that cannot be bought now.</summary>
sealed class ChronicleUpgradeDialog(
    PurchaseConfirmDialogViewModel? dialog,
    ConfirmDialogSettings? confirmSettings,
    ConfirmDialogSettings? previewSettings
)
{
    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    [Inject]
    IErrorService errorService = null!;

    public void SetChronicleUpgradeConfirmation(
        string? cardInstanceId,
        string upgradeId,
        string? titleKey,
        string? descriptionKey,
        string? currencyId,
        int price,
        bool preview
    )
    {
        if (dialog is null)
            return;

        dialog.Model = new()
        {
            PreviewCurrencyId = preview ? null : currencyId,
            ConfirmDialogModel = new()
            {
                ConfirmDialogSettings = preview ? previewSettings : confirmSettings,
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
            if (!preview && cardInstanceId is not null)
                cardCollectionService
                    .PurchaseChronicleUpgrade(cardInstanceId, upgradeId)
                    .Forget(exception => errorService.ReportException(exception));
            dialog.SetActive(false);
        }
    }
}
