/*
 * Reads card and upgrade views that may be null, falling back to level 1 or to no variant, and
 * tests a card's experience and currency against what its next upgrade takes.
 */
namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>What an owned card shows, and whether it can be upgraded.</summary>
public static class CardInstanceExtensions
{
    public static string GetVariantId(this CardInstanceView? instance) => instance?.VariantId ?? VariantData.None;

    public static int GetCardLevel(this CardInstanceView? instance) => instance?.UpgradeView?.Level ?? 1;

    public static int GetCardVisualLevel(this CardInstanceView? instance) =>
        CardDataService.ForceCardLevelEnabled
            ? CardDataService.ForcedCardLevel
            : instance?.UpgradeView?.VisualLevel ?? 1;

    public static bool IsUpgradeableXp(this CardUpgradeView? upgrade) => upgrade.HasXpForUpgrade(0);

    /// <summary>
    /// With 8 of 10 experience, an added 2 is enough. A null or split upgrade gives false.
    /// </summary>
    public static bool HasXpForUpgrade(this CardUpgradeView? upgrade, int addedXp) =>
        upgrade is { IsSplit: false } && upgrade.Xp + addedXp >= upgrade.RequiredXp;

    /// <summary>
    /// A cost of 0 passes without any currency. A null wallet fails otherwise, since comparing null
    /// with &gt;= is false.
    /// </summary>
    public static bool HasCurrencyForUpgrade(this CardUpgradeView upgrade, IReadOnlyDictionary<string, int>? wallet) =>
        upgrade.RequiredCurrencyCost == 0
        || (upgrade.CurrencyId is { } currency && wallet?.GetValueOrDefault(currency) >= upgrade.RequiredCurrencyCost);

    public static bool IsUpgradeable(this CardUpgradeView? upgrade, IReadOnlyDictionary<string, int>? wallet) =>
        upgrade is not null && upgrade.IsUpgradeableXp() && upgrade.HasCurrencyForUpgrade(wallet);
}
