using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>The player's avatars, titles and card backs.</summary>
public interface ICosmeticsService
{
    IObservable<CosmeticInventoryState> Cosmetics { get; }
    IObservable<EquippedCosmetics> OnEquippedChanged { get; }
    EquippedCosmetics Equipped { get; }

    /// <summary>The ids of the cosmetics received but not yet looked at.</summary>
    IObservable<Dictionary<CosmeticType, List<string>>> NewCosmetics { get; }

    /// <summary>Rereads the inventory, and the account that holds the equipped choice.</summary>
    Task UpdateCosmetics();

    void RegisterCosmeticAsNew(CosmeticType type, string id);

    /// <summary>Equips at once, and goes back to the server's choice if it refuses.</summary>
    void EquipCosmetics(EquippedCosmetics request);

    void EquipCosmetic(CosmeticType type, string id);

    void UnequipCosmetic(CosmeticType type);

    /// <summary>Clears the new marks of a kind.</summary>
    void ViewCosmeticsOfType(CosmeticType type);

    CosmeticState? GetCosmetic(CosmeticType type, string? id);

    LocalisedString? GetCosmeticTypeLocString(CosmeticType type);

    /// <summary>Unlocks the rewarded cosmetics ahead of the server's confirmation.</summary>
    void ProcessDummyAward(IReadOnlyList<SingleRewardData> rewards);
}
