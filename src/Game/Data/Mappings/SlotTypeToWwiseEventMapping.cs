using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>The sound that each kind of slot makes when the tutorial highlights it.</summary>
public sealed class SlotTypeToWwiseEventMapping : BaseMapping<SlotType, SoundEvent>;
