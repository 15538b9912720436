using Games.Quillmoor.Mappings;

namespace QuillmoorGames.Velk.Game.Audio.Mappings;

/// <summary>A sound switch for each effect id.</summary>
public sealed class IdToWwiseSwitchMapping : BaseMapping<string, SoundSwitch>;
