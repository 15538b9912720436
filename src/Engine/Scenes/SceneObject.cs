using System.Runtime.InteropServices;

namespace Games.Quillmoor.Engine.Scenes;

/// <summary>
/// A named node of the hierarchy that carries components. A new one is dormant: nothing on it runs until it enters a
/// scene, where the whole subtree is injected first and woken second.
/// </summary>
public sealed class SceneObject : ISceneNode
{
    static int lastId;

    readonly List<Component> components = [];
    CompositeDisposable? lifetime;
    bool activeSelf = true;
    bool dying;

    public SceneObject(string name, params ReadOnlySpan<Component> components)
        : this(name, new Transform(), components) { }

    SceneObject(string name, Transform transform, ReadOnlySpan<Component> others)
    {
        Name = name;
        Transform = Add(transform);
        foreach (var component in others)
            Add(component);
    }

    public string Name { get; set; }
    public string? Tag { get; set; }

    /// <summary>From 0 to 31; cameras and rays choose by it.</summary>
    public int Layer { get; set; }
    public int Id { get; } = Interlocked.Increment(ref lastId);
    public Transform Transform { get; }
    public RectTransform RectTransform =>
        Transform as RectTransform ?? throw new EngineException($"{Path} has no rectangle.");
    public IReadOnlyList<Component> Components => components;

    /// <summary>Null while dormant.</summary>
    public Scene? Scene { get; private set; }
    public bool IsDestroyed { get; private set; }
    public CompositeDisposable Lifetime => lifetime ??= Lifetimes.Create(IsDestroyed);
    public string Path => Transform?.Parent is { } parent ? $"{parent.SceneObject.Path}/{Name}" : Name;

    public bool ActiveSelf
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value)
                return;

            activeSelf = value;
            StructureVersion++;
            RefreshActivity();
        }
    }

    /// <summary>Whether it and all its ancestors are active, in a scene that is running.</summary>
    public bool ActiveInHierarchy { get; private set; }

    SceneObject ISceneNode.SceneObject => this;

    /// <summary>
    /// Changes whenever an object takes another place in the hierarchy, or an object or component comes, goes, wakes or
    /// sleeps, so that a search can be remembered till then.
    /// </summary>
    internal static int StructureVersion { get; set; }

    /// <summary>For the walks of every frame, which change nothing on their way.</summary>
    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    public static SceneObject CreateRect(string name, params ReadOnlySpan<Component> components) =>
        new(name, new RectTransform(), components);

    public T Add<T>()
        where T : Component, new() => Add(new T());

    public T Add<T>(T component)
        where T : Component
    {
        component.AttachTo(this);
        components.Add(component);
        StructureVersion++;
        if (Scene?.ReadyContainer is { } container)
        {
            component.Inject(container);
            component.Refresh();
        }

        return component;
    }

    public void SetLayerRecursively(int layer)
    {
        Layer = layer;
        for (var i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].SceneObject.SetLayerRecursively(layer);
    }

    /// <summary>Disables the subtree, destroys it and takes it out of the hierarchy, all before returning.</summary>
    public void Destroy()
    {
        if (dying)
            return;

        dying = true;
        RefreshActivity();
        Finish();
        Transform.Unlink();
    }

    public void DestroyAfter(float seconds) =>
        FrameScheduler.After(TimeSpan.FromSeconds(seconds), realTime: false, Destroy).AddTo(this);

    public override string ToString() => Path;

    internal void Detach(Component component)
    {
        components.Remove(component);
        StructureVersion++;
    }

    /// <summary>Follows a change of parent or scene: joins the scene, is injected if new to it, and wakes or sleeps.</summary>
    internal void Settle(Scene? scene)
    {
        if (scene != Scene)
        {
            Join(scene);
            if (scene?.ReadyContainer is { } container)
                Inject(container);
        }

        RefreshActivity();
    }

    internal void Inject(Container container)
    {
        foreach (var component in this.GetComponentsInChildren<Component>(includeInactive: true))
            component.Inject(container);
    }

    internal void RefreshActivity()
    {
        // All flags change before any hook runs, so a hook sees the whole subtree as it will be.
        if (MarkActivity())
            RunActivityHooks();
    }

    internal void Notify(HierarchyChange change)
    {
        for (var i = 0; i < components.Count; i++)
            components[i].Notify(change);
    }

    void Join(Scene? scene)
    {
        Scene = scene;
        for (var i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].SceneObject.Join(scene);
    }

    bool MarkActivity()
    {
        var active =
            activeSelf && !dying && (Transform.Parent?.SceneObject.ActiveInHierarchy ?? Scene?.IsLoaded ?? false);
        if (active == ActiveInHierarchy)
            return false;

        ActiveInHierarchy = active;
        for (var i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].SceneObject.MarkActivity();
        return true;
    }

    void RunActivityHooks()
    {
        for (var i = 0; i < components.Count; i++)
            components[i].Refresh();

        // A copy, since hooks move and destroy objects.
        using var children = new BorrowedCopy<Transform>(Transform.ChildSpan);
        foreach (var child in children.Items)
        {
            if (child.SceneObject.activeSelf || !ActiveInHierarchy)
                child.SceneObject.RunActivityHooks();
        }
    }

    void Finish()
    {
        if (IsDestroyed)
            return;

        dying = true;
        IsDestroyed = true;
        foreach (var component in components.ToArray())
        {
            component.Disable();
            component.Finish();
        }

        EngineLog.Guard(lifetime, static disposables => disposables?.Dispose());
        foreach (var child in Transform.CopyChildren())
            child.SceneObject.Finish();
    }
}
