using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A rarity's name.</summary>
public sealed class CardRarityToLocalizedStringMapping : BaseMapping<CardRarity, LocalisedString>;

/// <summary>The name of a kind of cosmetic.</summary>
public sealed class CosmeticTypeToLocalizedStringMapping : BaseMapping<CosmeticType, LocalisedString>;
