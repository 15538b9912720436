using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A card of the collection shown large, with everything that can be done to it.</summary>
public sealed class CardCollectionFullscreenModel
{
    const string ChronicleCurrencyId = "PRESTIGE_1";

    public CardCollectionFullscreenModel() { }

    public CardCollectionFullscreenModel(
        CardCollectionCardData card,
        IReadOnlyDictionary<string, int>? wallet,
        bool showChronicleUpgrades,
        Action<bool>? onChronicleViewToggle,
        SelectChronicleUpgrade? selectChronicleUpgrade,
        CardCollectionFullScreenMode mode,
        CardXpGain? cardXpGain = null
    )
    {
        ShowMissingNotice = !card.Owned && !showChronicleUpgrades;
        var upgrading = mode == CardCollectionFullScreenMode.Upgrade;
        FullscreenControlModel = new(card, showChronicleUpgrades, mode) { AutoClose = false };
        if (card.CardInstance is { } instance)
        {
            UpgradeCardButtonModel = new(instance, wallet, upgrading, cardXpGain);
            CallToActionModel = Badge(instance.UpgradeView.IsUpgradeableXp());
            CanEnterUpgradeMode = instance.UpgradeView is not { IsSplit: true };
        }

        ChronicleUpgradeContainerModel = new(card, selectChronicleUpgrade);
        ChronicleCurrencyModel = new(
            ChronicleCurrencyId,
            wallet?.GetValueOrDefault(ChronicleCurrencyId) ?? 0,
            AssetType.Currency
        );
        ChronicleViewModeToggleModel = new(showChronicleUpgrades, onChronicleViewToggle);
        ShowChronicleUpgrades = showChronicleUpgrades;
        ShowUpgradeLoreButtons = !upgrading;
    }

    public FullscreenControlModel FullscreenControlModel { get; set; } = new();
    public LoreScreenModel? LoreScreenModel { get; set; }
    public CollectionAddToDeckButtonsModel CollectionAddToDeckButtonsModel { get; set; } = new();

    /// <summary>Tells where cards come from that the player does not own. The chronicle's upgrades take its room, and tell it too.</summary>
    public bool ShowMissingNotice { get; set; }

    /// <summary>Absent for a card that is not owned.</summary>
    public UpgradeCardButtonModel? UpgradeCardButtonModel { get; set; }
    public ChronicleUpgradeContainerModel? ChronicleUpgradeContainerModel { get; set; }
    public InventoryItemModel? ChronicleCurrencyModel { get; set; }
    public ChronicleViewModeToggleModel? ChronicleViewModeToggleModel { get; set; }
    public bool Show { get; set; }
    public bool ShowChronicleUpgrades { get; set; }
    public bool CanEnterUpgradeMode { get; set; }

    /// <summary>The badge on the button that leads to the upgrade view.</summary>
    public CallToActionModel CallToActionModel { get; set; } = Badge(false);
    public CallToActionModel? CallToActionUnlockLoreModel { get; set; } = Badge(false);
    public bool ShowUpgradeLoreButtons { get; set; }
    public bool ShowLoreScreenButton { get; set; }
    public Action? OnUpgradeModePressed { get; set; }
    public Action? OnLorePressed { get; set; }

    /// <summary>An upgrade has raised the collection score, and the button that leads on from it is shown.</summary>
    public bool HasUpgradedCard { get; set; }
    public Action? OnCardUpgradeCompletePressed { get; set; }

    static CallToActionModel Badge(bool show) => new() { Show = Observable.Return(show) };
}
