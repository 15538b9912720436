/*
 * Builds the lookup tables that give card rarities and cosmetic types their names and colours, and
 * collects them for injection. A property makes a new table whenever it is read, and All finds the
 * public static ones by reflection, so a table added to any part of the class joins in without
 * being listed.
 */
using System.Reflection;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Scenes.Tables;

/// <summary>The designer data that is injected by type: each public property here, in a file for each feature, is bound in the entry scene.</summary>
public static partial class SharedTables
{
    public static CardRarityToLocalizedStringMapping RarityNames =>
        new()
        {
            FallbackData = Strings.RarityUnknown,
            [CardRarity.Common] = Strings.RarityCommon,
            [CardRarity.Rare] = Strings.RarityRare,
            [CardRarity.Epic] = Strings.RarityEpic,
            [CardRarity.Legendary] = Strings.RarityLegendary,
        };

    /// <summary>
    /// The rows come from the enum itself, so a new rarity gets its row here by itself, whereas
    /// RarityNames needs an entry written by hand.
    /// </summary>
    public static CardRarityToColourMapping RarityColours =>
        new() { Rows = Enum.GetValues<CardRarity>().Select(rarity => (rarity, Palette.Of(rarity))) };

    public static CosmeticTypeToLocalizedStringMapping CosmeticTypeNames =>
        new()
        {
            FallbackData = Strings.CosmeticTypeOther,
            [CosmeticType.Avatar] = Strings.CosmeticTypeAvatar,
            [CosmeticType.Title] = Strings.CosmeticTypeTitle,
            [CosmeticType.CardBack] = Strings.CosmeticTypeCardBack,
        };

    /// <summary>
    /// The query is lazy: each enumeration reads the properties again and makes new tables.
    /// </summary>
    public static IEnumerable<object> All() =>
        typeof(SharedTables)
            .GetProperties(BindingFlags.Public | BindingFlags.Static)
            .Select(property => property.GetValue(null)!);
}
