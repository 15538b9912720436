namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Upgrades owned cards on the server.</summary>
public interface ICardXpService
{
    /// <summary>The instance that has just become upgradeable, until a screen has announced it.</summary>
    string? CardUpgradeAvailable { get; set; }

    Task UpgradeCard(string cardInstanceId, OnUpgradeCompleted? upgradeAnimation);

    Task PurchaseChronicleUpgrade(string cardInstanceId, string chronicleUpgradeId);

    Task SelectChronicleUpgrades(string cardInstanceId, string[] chronicleUpgradeIds);
}
