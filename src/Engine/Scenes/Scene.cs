namespace Games.Quillmoor.Engine.Scenes;

/// <summary>The recipe of a scene: its name, and code that adds its root objects and bindings.</summary>
public sealed record SceneTemplate(string Name, Action<Scene> Compose)
{
    /// <summary>Makes this scene's container the parent of those of all scenes loaded while it lives.</summary>
    public bool SharesServices { get; init; }

    /// <summary>Composes the scene without loading it: its objects stay dormant, to be looked at.</summary>
    public Scene Draft()
    {
        var scene = new Scene(Name);
        Compose(scene);
        return scene;
    }
}

/// <summary>A loaded scene: ordered root objects, and the container that injects them.</summary>
public sealed class Scene
{
    readonly List<SceneObject> roots = [];
    Container? container;

    internal Scene(string name) => Name = name;

    public string Name { get; }
    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>What the scene adds to its container. It is read once, when composing is over.</summary>
    public Bindings Bindings { get; } = new();
    public Container Container => container ?? throw new EngineException($"Scene {Name} is still being composed.");

    /// <summary>False again once the scene has been unloaded.</summary>
    public bool IsLoaded { get; private set; }

    internal Container? ReadyContainer => container;

    /// <summary>Makes each node's object a root of this scene, wherever it was.</summary>
    public void Add(params IEnumerable<ISceneNode?> nodes)
    {
        foreach (var node in nodes)
            node?.SceneObject.Transform.Move(null, this, keepWorldPose: node.SceneObject.Transform.Parent is not null);
    }

    public List<T> FindAll<T>(bool includeInactive = false)
        where T : class
    {
        List<T> found = [];
        foreach (var root in roots.Where(root => includeInactive || root.ActiveSelf))
            root.GetComponentsInChildren(found, includeInactive);
        return found;
    }

    public override string ToString() => Name;

    internal void AddRoot(SceneObject root) => roots.Add(root);

    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal void Install(Container? parent)
    {
        foreach (var installer in FindAll<IInstaller>(includeInactive: true))
            installer.Install(Bindings);

        container = new Container(Bindings, parent);
    }

    internal void Wake()
    {
        Container.Start();
        foreach (var root in roots.ToArray())
            root.Inject(Container);

        IsLoaded = true;
        foreach (var root in roots.ToArray())
            root.RefreshActivity();
    }

    internal void Close()
    {
        while (roots.Count > 0)
        {
            var root = roots[^1];
            root.Destroy();
            roots.Remove(root);
        }

        IsLoaded = false;
        container?.Dispose();
    }
}
