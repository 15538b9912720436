namespace Games.Quillmoor.Engine.Scenes;

public enum LoadMode
{
    Additive,

    /// <summary>Unloads every other scene first.</summary>
    Single,
}

/// <summary>Loads and unloads the application's scenes by name. The same scene may be loaded more than once.</summary>
public sealed class SceneLoader
{
    readonly List<SceneTemplate> templates;
    readonly List<Scene> loaded = [];
    readonly Subject<Scene> sceneLoaded = new();
    Scene? active;
    Scene? shared;

    internal SceneLoader(IEnumerable<SceneTemplate> templates)
    {
        this.templates = [.. templates];
        Persistent.Install(null);
        Persistent.Wake();
    }

    /// <summary>In the order they were loaded.</summary>
    public IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>Holds objects that outlive every load. What enters it unwired gets no services.</summary>
    public Scene Persistent { get; } = new("Persistent");

    /// <summary>Where objects without a parent go. It falls back to the oldest loaded scene.</summary>
    public Scene Active
    {
        get => active ?? loaded.FirstOrDefault() ?? Persistent;
        set => active = value;
    }

    /// <summary>The container that new scenes inherit, if a loaded scene shares its services.</summary>
    public Container? Services => shared?.Container;
    public IObservable<Scene> SceneLoaded => sceneLoaded;

    /// <summary>The priority asked for loading work. Scenes are composed on the main thread, so it is only kept.</summary>
    public ThreadPriority BackgroundPriority { get; set; } = ThreadPriority.BelowNormal;

    public Scene? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>Searches every loaded scene, and the persistent objects.</summary>
    public List<T> FindAll<T>(bool includeInactive = false)
        where T : class => [.. loaded.Append(Persistent).SelectMany(scene => scene.FindAll<T>(includeInactive))];

    public Scene Load(string name, LoadMode mode = LoadMode.Additive) => Load(TemplateOf(name), mode);

    /// <summary>Composes, injects and wakes a scene before returning. A scene that fails is not left half loaded.</summary>
    public Scene Load(SceneTemplate template, LoadMode mode = LoadMode.Additive)
    {
        if (mode == LoadMode.Single)
            UnloadAll();

        var scene = new Scene(template.Name);
        loaded.Add(scene);
        try
        {
            template.Compose(scene);
            scene.Install(Services);
            if (template.SharesServices)
                shared = scene;
            scene.Wake();
        }
        catch
        {
            Unload(scene);
            throw;
        }

        sceneLoaded.OnNext(scene);
        return scene;
    }

    /// <summary>Loads on a later frame. A held load does not wake its scene until it is allowed to.</summary>
    public SceneLoad LoadAsync(string name, LoadMode mode = LoadMode.Additive, bool held = false)
    {
        var template = TemplateOf(name);
        return new SceneLoad(() => Load(template, mode), held);
    }

    public void Unload(Scene scene)
    {
        if (!loaded.Remove(scene))
            return;

        if (active == scene)
            active = null;
        scene.Close();
        if (shared == scene)
            shared = null;
    }

    public async Task UnloadAsync(Scene scene)
    {
        await Wait.NextFrame();
        Unload(scene);
    }

    internal void Close()
    {
        Persistent.Close();
        UnloadAll();
    }

    void UnloadAll()
    {
        while (loaded.Count > 0)
            Unload(loaded[^1]);
    }

    SceneTemplate TemplateOf(string name) =>
        templates.Find(template => template.Name == name)
        ?? throw new ArgumentException(
            $"There is no scene '{name}'. The scenes are: {string.Join(", ", templates.Select(known => known.Name))}."
        );
}

/// <summary>A scene on its way in.</summary>
public sealed class SceneLoad
{
    readonly CancellationTokenSource cancellation = new();

    internal SceneLoad(Func<Scene> load, bool held)
    {
        AllowActivation = !held;
        Completion = Run(load);
    }

    public bool AllowActivation { get; set; }

    /// <summary>Ends once the scene's components are enabled.</summary>
    public Task<Scene> Completion { get; }

    /// <summary>Calls off a load that has not woken its scene yet.</summary>
    public void Cancel() => cancellation.Cancel();

    async Task<Scene> Run(Func<Scene> load)
    {
        await Wait.Until(() => AllowActivation, cancellation.Token);
        return load();
    }
}
