using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The effects of one trigger type by effect id. The fallback is the type's default effect.</summary>
public sealed class MatchVfxMapping : BaseMapping<string, ITemplate<BaseMatchVfx>>;

/// <summary>The effects of each trigger type.</summary>
public sealed class AssignedMatchVfxData : BaseMapping<VFXTriggerTypes, MatchVfxMapping>
{
    public bool HasKey(string vfxId) => Data.Any(type => type.Data.GetKeys().Contains(vfxId));

    /// <summary>Every effect by its id, with the default effects under <paramref name="defaultName"/>.</summary>
    public Dictionary<string, List<GroupedVfxData>> GroupDataByName(string defaultName) =>
        Data.SelectMany(type => RowsOf(type.Id, type.Data, defaultName))
            .GroupBy(row => row.VfxId)
            .ToDictionary(group => group.Key, group => group.ToList());

    static IEnumerable<GroupedVfxData> RowsOf(VFXTriggerTypes type, MatchVfxMapping mapping, string defaultName)
    {
        if (mapping.FallbackData is { } fallback)
            yield return new(type, defaultName, fallback);
        foreach (var (id, template) in mapping.Data)
            yield return new(type, id, template);
    }

    public sealed record GroupedVfxData(VFXTriggerTypes Type, string VfxId, ITemplate<BaseMatchVfx> Template);
}
