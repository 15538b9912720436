using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A picture by id, such as a clan's icon.</summary>
public sealed class IdToSpriteMapping : BaseMapping<string, Sprite>;

/// <summary>The icon of a trait's trigger.</summary>
public sealed class CardTriggerToSpriteMapping : BaseMapping<CardTrigger, Sprite>;

/// <summary>The jewel that a card of each rarity wears.</summary>
public sealed class CardRarityToSpriteMapping : BaseMapping<CardRarity, Sprite>;
