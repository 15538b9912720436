using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A timeline by id, such as the animation of a split upgrade.</summary>
public sealed class IdToTimelineMapping : BaseMapping<string, Timeline>;

/// <summary>The animation of an upgrade to each level.</summary>
public sealed class CardLevelToTimelineMapping : BaseMapping<int, Timeline>;

/// <summary>The animation that reveals each kind of reward.</summary>
public sealed class RewardTypeToTimelineMapping : BaseMapping<RewardType, Timeline>;
