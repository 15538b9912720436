using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A template by id, such as a reward's bespoke picture.</summary>
public sealed class IdToTemplateMapping : BaseMapping<string, ITemplate<Component>>;

/// <summary>The body of a card at each upgrade level.</summary>
public sealed class CardLevelToTemplateMapping : BaseMapping<int, ITemplate<Component>>;

/// <summary>The animation of each emote.</summary>
public sealed class EmoteToEmoteDefinitionMapping : BaseMapping<Emote, ITemplate<Component>>;

/// <summary>What is shown when a kind of reward is revealed.</summary>
public sealed class RewardTypeToTemplateMapping : BaseMapping<RewardType, ITemplate<Component>>;
