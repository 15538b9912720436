namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>The numbered parts of an effect, which stay under their container from one play to the next.</summary>
static class VfxParts
{
    /// <summary>Shows exactly so many parts, making those that are missing from the templates in turn.</summary>
    public static List<T> Show<T>(Transform container, int count, params IReadOnlyList<ITemplate<T>> templates)
        where T : IndexedBaseMatchVfx
    {
        var parts = container.Children.Select(child => child.GetComponent<T>()).OfType<T>().ToList();
        for (var made = 0; parts.Count < count; made++)
            parts.Add(templates[made % templates.Count].Instantiate(container));

        foreach (var (i, part) in parts.Index())
            part.SetActive(i < count);
        return parts[..count];
    }

    /// <summary>Whether the part is in use, even while the effect around it is still hidden.</summary>
    public static bool IsShown(this IndexedBaseMatchVfx part) => part.Exists() && part.SceneObject.ActiveSelf;

    public static Task ShowAndSetup(this IndexedBaseMatchVfx part, Parameters parameters, int index = 0)
    {
        part.SetActive(true);
        return part.Setup(parameters, index);
    }

    public static void PostOnStart(this PlayableGraphEntry entry, SoundEvent? sound, ISceneNode emitter)
    {
        if (sound.IsValid())
            entry.Options.BeforeStartAction += () => sound.Post(emitter);
    }
}
