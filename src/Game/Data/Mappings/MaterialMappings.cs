using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A material by id, such as a clan's frame or an art layer's look.</summary>
public sealed class IdToMaterialMapping : BaseMapping<string, Material>;

/// <summary>A card's frame at each upgrade level.</summary>
public sealed class CardLevelToMaterialMapping : BaseMapping<int, Material>;

/// <summary>The style in which each card level is written.</summary>
public sealed class CardLevelToFontMaterialMapping : BaseMapping<int, FontStyle>;

/// <summary>The style of a rarity's label.</summary>
public sealed class CardRarityToMaterialMapping : BaseMapping<CardRarity, FontStyle>;

/// <summary>The lettering for an id, such as a clan's.</summary>
public sealed class IdToFontMaterialMapping : BaseMapping<string, FontStyle>;
