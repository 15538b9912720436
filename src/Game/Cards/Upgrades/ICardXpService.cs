using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Upgrades owned cards on the server.</summary>
public interface ICardXpService
{
    /// <summary>The tutorial parameter that names the card on show, while it can be upgraded.</summary>
    const string UpgradableInFullscreenParameter = "card_upgradable_in_fullscreen";

    /// <summary>The instance that has just become upgradeable, until a screen has announced it or the player has upgraded it.</summary>
    string? CardUpgradeAvailable { get; set; }

    Task UpgradeCard(string cardInstanceId, OnUpgradeCompleted? upgradeAnimation);

    Task PurchaseChronicleUpgrade(string cardInstanceId, string chronicleUpgradeId);

    Task SelectChronicleUpgrades(string cardInstanceId, string[] chronicleUpgradeIds);

    /// <summary>The upgrade view of an owned card that has gained experience.</summary>
    CardUpgradeNotificationScreenModel CreateCardUpgradeNotificationScreenModel(
        string cardInstanceId,
        IReadOnlyDictionary<string, int> wallet,
        CardXpGain? xpGain,
        Action? onClose,
        Action? onUpgradeCompleted,
        Action<OnUpgradeCompleted?>? onUpgrade
    );
}
