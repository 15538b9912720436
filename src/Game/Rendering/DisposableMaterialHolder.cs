namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>A copy of a material, and the instance id of the material that it was made from.</summary>
public sealed record DisposableMaterialEntry(int InstanceId, Material GeneratedMaterial);

/// <summary>A view's material copies, one for each id, destroyed together.</summary>
public sealed class DisposableMaterialHolder : Dictionary<string, DisposableMaterialEntry>, IDisposable
{
    /// <summary>The id's copy, which is made anew when its base material has changed.</summary>
    public Material GetMaterial(string id, Material baseMaterial)
    {
        if (TryGetValue(id, out var entry) && entry.InstanceId == baseMaterial.InstanceId)
            return entry.GeneratedMaterial;

        entry?.GeneratedMaterial.Destroy();
        var copy = new Material(baseMaterial) { Name = $"[DisposableMaterialHolder] {baseMaterial.Name}" };
        this[id] = new DisposableMaterialEntry(baseMaterial.InstanceId, copy);
        return copy;
    }

    public void Dispose()
    {
        foreach (var entry in Values)
            entry.GeneratedMaterial.Destroy();
        Clear();
    }
}
