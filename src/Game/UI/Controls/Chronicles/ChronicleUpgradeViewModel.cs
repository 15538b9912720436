/*
 * Presents one upgrade as an icon, a price, connectors to its neighbours and a selection marker,
 * all refreshed whenever a model arrives. The price is a live subscription to the wallet service,
 * so its text can change between models. Clicks on the icon and on the purchase button both lead
 * to the model's OnUpgradeSelected, so the receiver of that callback decides what a click means.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One of a card's chronicle upgrades.</summary>
public sealed class ChronicleUpgradeModel
{
    /// <summary>The upgrade's id, which is also that of its icon.</summary>
    public string? UpgradeIconId { get; set; }
    public int Cost { get; set; }
    public string? CurrencyId { get; set; }
    public bool Purchasable { get; set; }
    public bool Owned { get; set; }
    public bool Selected { get; set; }

    /// <summary>For upgrades that are bought in order: whether one comes before this.</summary>
    public bool UpgradeBefore { get; set; }
    public bool UpgradeAfter { get; set; }
    public Action? OnUpgradeSelected { get; set; }
}

/// <summary>Shows a chronicle upgrade, with its price while it can be bought.</summary>
public sealed class ChronicleUpgradeViewModel : ViewModel<ChronicleUpgradeModel>
{
    public DownloadedSprite? icon;
    public Button? iconButton;
    public Button? purchaseButton;
    public LocaliseText? priceText;
    public LocalisedString? priceLocString;
    public DownloadedSprite? currencyIcon;
    public SceneObject? leftConnector;
    public SceneObject? rightConnector;
    public SceneObject? selectedMarker;

    /// <summary>
    /// Holds the price subscription of the current model only: assigning a new one disposes the one
    /// before.
    /// </summary>
    readonly SerialDisposable price = new();

    [Inject]
    IWalletService walletService = null!;

    /// <summary>
    /// Ties the holder to the view's lifetime, so the last price subscription ends with the view.
    /// </summary>
    public ChronicleUpgradeViewModel() => price.AddTo(this);

    protected override void OnStart()
    {
        Forward(iconButton, model => model.OnUpgradeSelected);
        Forward(purchaseButton, model => model.OnUpgradeSelected);
    }

    protected override void OnModelChanged(ChronicleUpgradeModel model)
    {
        icon?.SetAsset(model.UpgradeIconId, AssetType.Icon);
        // Replacing the subscription keeps a former upgrade's price from being written over this
        // one's. It is made even when the upgrade is not purchasable; only the button's visibility
        // depends on that.
        price.Disposable = walletService
            .WordPrice(model.CurrencyId, model.Cost)
            .Subscribe(cost => priceText?.Set(priceLocString, cost));
        currencyIcon?.SetAsset(model.CurrencyId, AssetType.Currency);
        purchaseButton?.SetActive(model.Purchasable);
        leftConnector?.SetActive(model.UpgradeBefore);
        rightConnector?.SetActive(model.UpgradeAfter);
        selectedMarker?.SetActive(model.Selected);
    }
}
