using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>An effect id and the effect that plays for it.</summary>
public sealed record MatchVfxMappingDataPair(string Id, ITemplate<BaseMatchVfx> Data)
    : BaseIdDataPair<string, ITemplate<BaseMatchVfx>>(Id, Data);

/// <summary>The effects of one trigger type by effect id. The fallback is the type's default effect.</summary>
public sealed class MatchVfxMapping : BaseMapping<string, ITemplate<BaseMatchVfx>>
{
    protected override MatchVfxMappingDataPair MakeRow(string id, ITemplate<BaseMatchVfx> value) => new(id, value);
}

/// <summary>A trigger type and its effects.</summary>
public sealed record AssignedMatchVfxDataPair(VFXTriggerTypes Id, MatchVfxMapping Data)
    : BaseIdDataPair<VFXTriggerTypes, MatchVfxMapping>(Id, Data)
{
    internal IEnumerable<AssignedMatchVfxData.GroupedVfxData> Effects(string defaultName)
    {
        if (Data.FallbackData is { } fallback)
            yield return new(Id, new(defaultName, fallback));
        foreach (var effect in Data.Data.Cast<MatchVfxMappingDataPair>())
            yield return new(Id, effect);
    }
}

/// <summary>The effects of each trigger type.</summary>
public sealed class AssignedMatchVfxData : BaseMapping<VFXTriggerTypes, MatchVfxMapping>
{
    public bool HasKey(string vfxId) => Data.Any(type => type.Data.GetKeys().Contains(vfxId));

    /// <summary>Every effect by its id, with the default effects under <paramref name="defaultName"/>.</summary>
    public Dictionary<string, List<GroupedVfxData>> GroupDataByName(string defaultName) =>
        Data.Cast<AssignedMatchVfxDataPair>()
            .SelectMany(type => type.Effects(defaultName))
            .GroupBy(row => row.MatchVfxMappingDataPair.Id)
            .ToDictionary(group => group.Key, group => group.ToList());

    protected override AssignedMatchVfxDataPair MakeRow(VFXTriggerTypes id, MatchVfxMapping value) => new(id, value);

    public sealed record GroupedVfxData(VFXTriggerTypes Type, MatchVfxMappingDataPair MatchVfxMappingDataPair);
}
