/*
 * Fills and shows the dialog for a chronicle upgrade, and sends the purchase when the player
 * confirms. In a preview it adds the reason why the upgrade cannot be bought, found by
 * WhatIsMissing, and confirming merely closes the dialog. The texts and the price are worked out
 * when the dialog is opened and do not follow later changes to the wallet or the card.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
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
    const string OutOfTurnKey = "CHRONICLE_UPGRADE_OUT_OF_TURN";

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    ButtonRequests requests = null!;

    /// <summary>
    /// The price is worded against the amount in the wallet; a missing currency id is looked up as
    /// an empty string.
    /// </summary>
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
                DescArgs = [Describe()],
                ConfirmArgs = [Prices.Word(price, walletService.GetCurrencyAmount(currencyId ?? ""))],
                OnCancel = () => dialog.SetActive(false),
                OnConfirm = Confirm,
            },
        };
        dialog.SetActive(true);

        // The reason follows the description after a blank line. Outside a preview, or for an
        // upgrade already owned, the description stands alone.
        string? Describe()
        {
            var description = serverLocalisationService.GetString(descriptionKey);
            return preview && WhatIsMissing(cardInstanceId, upgradeId) is { } missing
                ? $"{description}\n\n{serverLocalisationService.GetString(missing)}"
                : description;
        }

        void Confirm()
        {
            dialog.SetActive(false);
            // The key joins both ids, so card a1 with upgrade u2 gives "a1 u2", and two upgrades
            // of one card remain separate requests.
            if (!preview && cardInstanceId is not null)
                requests.Spend(
                    $"{cardInstanceId} {upgradeId}",
                    () => cardCollectionService.PurchaseChronicleUpgrade(cardInstanceId, upgradeId)
                );
        }
    }

    /// <summary>The key of the text that says what has to come before the upgrade; none for one that is owned.</summary>
    string? WhatIsMissing(string? cardInstanceId, string upgradeId)
    {
        // Covers both an unknown card and one without an instance: the card itself has to be
        // obtained first, so the text says where it comes from.
        if (cardCollectionService.GetCardFromCardInstanceId(cardInstanceId)?.CardInstance is not { } instance)
            return AssetModel.CardSourceKey;

        // Comparing with true makes a missing upgrade state count as not owned.
        var isOwned = instance.ChronicleUpgradeState?.OwnedUpgrades.ContainsKey(upgradeId) == true;
        return isOwned ? null : OutOfTurnKey;
    }
}
