using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A colour by id, such as a clan's.</summary>
public sealed class IdToColourMapping : BaseMapping<string, Colour>;

/// <summary>A rarity's colour.</summary>
public sealed class CardRarityToColourMapping : BaseMapping<CardRarity, Colour>;
