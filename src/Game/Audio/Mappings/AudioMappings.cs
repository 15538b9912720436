using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Audio.Mappings;

/// <summary>The start and end sounds of each section.</summary>
public sealed class AudioSectionToWwiseEventMapping : BaseMapping<AudioSection, StartEndWwiseEvent>;

/// <summary>Start and end sounds by location id or scene name.</summary>
public sealed class IdToWwiseStartEndMapping : BaseMapping<string, StartEndWwiseEvent>;

/// <summary>A sound for each shop item or card audio id.</summary>
public sealed class IdToWwiseEventMapping : BaseMapping<string, SoundEvent>;

/// <summary>The sound of placing a card of each rarity.</summary>
public sealed class CardRarityToWwiseEventMapping : BaseMapping<CardRarity, SoundEvent>;
