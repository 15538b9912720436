using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A text by id, such as a clan's name or a deck error's message.</summary>
public sealed class IdToLocalizedStringMapping : BaseMapping<string, LocalisedString>;

/// <summary>A currency's name.</summary>
public sealed class CurrencyIdToLocalisationMapping : BaseMapping<string, LocalisedString>;

/// <summary>A rarity's name.</summary>
public sealed class CardRarityToLocalizedStringMapping : BaseMapping<CardRarity, LocalisedString>;

/// <summary>The name of a kind of cosmetic.</summary>
public sealed class CosmeticTypeToLocalizedStringMapping : BaseMapping<CosmeticType, LocalisedString>;

/// <summary>A tooltip by id, such as that of a clan.</summary>
public sealed class IdToLocalizedStringTooltipDefinitionMapping : BaseMapping<string, LocalizedStringTooltipDefinition>;

/// <summary>The title and body of a tooltip.</summary>
public sealed record LocalizedStringTooltipDefinition(LocalisedString Name, LocalisedString Description);
