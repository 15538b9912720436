using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.Data.Mappings;

/// <summary>A slot's shapes, by its display id.</summary>
public sealed class SlotIdToSlotMeshListMapping : BaseMapping<string, SlotMeshList>;

/// <summary>The look of each kind of ability line.</summary>
public sealed class LineEffectTypeToLineEffectDefinitionMapping : BaseMapping<LineEffectType, LineEffectDefinition>;

/// <summary>The shape of the glow on each kind of target.</summary>
public sealed class LineEffectTargetToMeshMapping : BaseMapping<LineEffectTarget, Mesh>;
