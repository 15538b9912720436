using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The idle players of one trigger type, by effect id. All its players are its children.</summary>
public sealed class VfxPool : Component
{
    public const string DefaultId = "";

    readonly MatchVfxMapping mapping;
    readonly Dictionary<string, Stack<BaseMatchVfx>> idle;

    VfxPool(MatchVfxMapping mapping)
    {
        this.mapping = mapping;
        idle = mapping.GetKeys().Prepend(DefaultId).ToDictionary(id => id, _ => new Stack<BaseMatchVfx>());
    }

    /// <exception cref="ArgumentException">An id of the mapping is empty or repeated.</exception>
    public static VfxPool Create(string name, MatchVfxMapping mapping) =>
        new SceneObject($"VFX Pool {name}").Add(new VfxPool(mapping));

    /// <summary>Sees that a player for the id, or else a default one, is ready.</summary>
    public void Preload(string? id = DefaultId)
    {
        if (id is null || !idle.ContainsKey(id))
            id = DefaultId;
        if (idle[id].Count == 0 && MakeNew(id) is { } vfx)
            ReturnToPool(vfx);
    }

    /// <summary>A player for the first id that has an effect; or else a default one, with no id selected.</summary>
    public BaseMatchVfx? FetchFromPool(IEnumerable<string?> ids, out string? selectedId)
    {
        foreach (var id in ids)
        {
            if (FetchFromPool(id) is not { } vfx)
                continue;

            selectedId = id;
            return vfx;
        }

        selectedId = null;
        return FetchFromPool(DefaultId);
    }

    public BaseMatchVfx? FetchFromPool(string? id) =>
        id is null || !idle.TryGetValue(id, out var stack) ? null
        : stack.TryPop(out var vfx) ? vfx
        : MakeNew(id);

    public void ReturnToPool(BaseMatchVfx vfx)
    {
        if (!idle.TryGetValue(vfx.GetOrAdd<PooledVfx>().Id, out var stack))
        {
            vfx.SceneObject.Destroy();
            return;
        }

        vfx.SetActive(false);
        vfx.Transform.SetParent(Transform);
        if (!stack.Contains(vfx))
            stack.Push(vfx);
    }

    BaseMatchVfx? MakeNew(string id)
    {
        var vfx = mapping.GetDataForId(id)?.Instantiate(this);
        vfx?.GetOrAdd<PooledVfx>().Id = id;
        return vfx;
    }
}

/// <summary>Remembers the effect id that a pooled player was made for.</summary>
public sealed class PooledVfx : Component
{
    public string Id { get; set; } = VfxPool.DefaultId;
}
