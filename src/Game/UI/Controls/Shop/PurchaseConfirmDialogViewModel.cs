/*
 * Shows a currency pack in a confirm dialog, with its picture, a worded amount and a buy button.
 * Each new model is split between the nested dialog and the button, and the wording is chosen from
 * a table by the currency's id.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The offer of one pack of currency.</summary>
public sealed class PurchaseConfirmDialogModel
{
    public ConfirmDialogModel? ConfirmDialogModel { get; set; }

    /// <summary>The first is the amount in the pack.</summary>
    public object?[] AmountArgs { get; set; } = [];
    public string? PreviewCurrencyId { get; set; }

    /// <summary>Absent when there is nothing to buy.</summary>
    public ShopBuyButtonModel? BuyButtonModel { get; set; }
}

/// <summary>A question dialog whose answer is a price.</summary>
public sealed class PurchaseConfirmDialogViewModel : ViewModel<PurchaseConfirmDialogModel>
{
    public ConfirmDialogViewModel? confirmDialog;
    public DownloadedSprite? previewPackImage;
    public Label? amountLocText;
    /// <summary>
    /// Searched from the top, and a row with an empty AssetId fits every currency, so such a row
    /// belongs last. With rows for GEMS and then empty, GEMS takes the first and COINS the second.
    /// </summary>
    public List<AssetTypeLocalization> rewardLocStrings = [];
    public ShopBuyButtonViewModel? purchaseButton;

    protected override void OnStart() => purchaseButton?.buttonVisual?.SetButtonActive();

    protected override void OnModelChanged(PurchaseConfirmDialogModel model)
    {
        confirmDialog?.Model = model.ConfirmDialogModel;
        purchaseButton?.SetActive(model.BuyButtonModel is not null);
        purchaseButton?.Model = model.BuyButtonModel;
        previewPackImage?.SetActive(!string.IsNullOrEmpty(model.PreviewCurrencyId));
        previewPackImage?.SetAsset(model.PreviewCurrencyId, AssetType.Currency);
        amountLocText?.Text = WordAmount(model);
    }

    /// <summary>
    /// Gives an empty text when no row fits. Without any AmountArgs the wording is still used, with
    /// null as its amount.
    /// </summary>
    string WordAmount(PurchaseConfirmDialogModel model) =>
        rewardLocStrings.Find(row => string.IsNullOrEmpty(row.AssetId) || row.AssetId == model.PreviewCurrencyId)
            is { } wording
            ? new LocTextData(wording.LocalizedString, 1, model.AmountArgs.FirstOrDefault()).MakeLocString().GetText()
            : "";
}
