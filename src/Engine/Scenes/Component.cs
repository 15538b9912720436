namespace Games.Quillmoor.Engine.Scenes;

/// <summary>
/// A behaviour on a scene object. Its life runs: injected, created, enabled, started, updated, disabled, destroyed.
/// It is created when its object is first active in a scene, so its fields are always wired by then.
/// </summary>
public abstract class Component : ISceneNode
{
    SceneObject? owner;
    CompositeDisposable? lifetime;
    CancellationTokenSource? destruction;
    bool enabled = true;
    bool injected;
    bool created;

    public SceneObject SceneObject =>
        owner ?? throw new EngineException($"{GetType().Name} has not been added to a scene object.");
    public Transform Transform => SceneObject.Transform;
    public RectTransform RectTransform => SceneObject.RectTransform;
    public bool IsAttached => owner is not null;
    public bool IsDestroyed { get; private set; }

    /// <summary>True from the enabled hook until the disabled hook.</summary>
    public bool IsActiveAndEnabled
    {
        get;
        private set
        {
            field = value;
            SceneObject.StructureVersion++;
        }
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    public CompositeDisposable Lifetime => lifetime ??= Lifetimes.Create(IsDestroyed);

    /// <summary>Cancelled when this component is destroyed.</summary>
    public CancellationToken DestroyToken => IsDestroyed ? new(canceled: true) : (destruction ??= new()).Token;

    internal bool HasStarted { get; private set; }

    /// <summary>The per-frame lists that hold this component; they drop it lazily once it is disabled.</summary>
    internal FrameHooks Listed { get; set; }

    /// <summary>Removes this component alone, at once. Its object stays.</summary>
    public void Remove()
    {
        Disable();
        Finish();
        owner?.Detach(this);
    }

    public override string ToString() => $"{GetType().Name} on {owner?.Path ?? "nothing"}";

    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Runs once, before the first update.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnFixedUpdate() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDisabled() { }

    /// <summary>Runs once it has been in a scene, even if it never woke there, so it may release whatever it was given.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>The object, or one of its ancestors, has a new parent.</summary>
    protected virtual void OnParentChanged() { }

    /// <summary>A direct child was added, removed or moved among its siblings.</summary>
    protected virtual void OnChildrenChanged() { }

    protected virtual void OnRectSizeChanged() { }

    internal void AttachTo(SceneObject sceneObject)
    {
        if (owner is not null)
            throw new EngineException($"{this} cannot be added to a second object.");
        owner = sceneObject;
    }

    internal void Inject(Container container)
    {
        if (injected || IsDestroyed)
            return;

        injected = true;
        container.Inject(this);
    }

    /// <summary>Runs whichever hooks bring the component in line with its flags.</summary>
    internal void Refresh()
    {
        if (!created && CanRun)
        {
            created = true;
            EngineLog.Guard(this, static self => self.OnCreated());
        }

        if (!CanRun || !enabled)
        {
            Disable();
        }
        else if (!IsActiveAndEnabled)
        {
            IsActiveAndEnabled = true;
            Application.Current.Components.Add(this);
            EngineLog.Guard(this, static self => self.OnEnabled());
        }
    }

    internal void Disable()
    {
        if (!IsActiveAndEnabled)
            return;

        IsActiveAndEnabled = false;
        EngineLog.Guard(this, static self => self.OnDisabled());
    }

    internal void Finish()
    {
        if (IsDestroyed)
            return;

        IsDestroyed = true;
        if (injected)
            EngineLog.Guard(this, static self => self.OnDestroyed());
        EngineLog.Guard(destruction, static source => source?.Cancel());
        EngineLog.Guard(lifetime, static disposables => disposables?.Dispose());
    }

    internal void Run(FrameHooks hook)
    {
        if (!IsActiveAndEnabled)
            return;

        if (!HasStarted)
        {
            HasStarted = true;
            EngineLog.Guard(this, static self => self.OnStart());
        }

        if (IsActiveAndEnabled && hook != FrameHooks.Start)
            EngineLog.Guard((Self: this, Hook: hook), static call => call.Self.Update(call.Hook));
    }

    internal void Notify(HierarchyChange change)
    {
        if (created && !IsDestroyed)
            EngineLog.Guard((Self: this, Change: change), static call => call.Self.React(call.Change));
    }

    bool CanRun => injected && !IsDestroyed && owner is { ActiveInHierarchy: true };

    void Update(FrameHooks hook)
    {
        if (hook == FrameHooks.Update)
            OnUpdate();
        else if (hook == FrameHooks.LateUpdate)
            OnLateUpdate();
        else
            OnFixedUpdate();
    }

    void React(HierarchyChange change)
    {
        if (change == HierarchyChange.Parent)
            OnParentChanged();
        else if (change == HierarchyChange.Children)
            OnChildrenChanged();
        else
            OnRectSizeChanged();
    }
}

enum HierarchyChange
{
    Parent,
    Children,
    RectSize,
}

static class Lifetimes
{
    /// <summary>A lifetime that has already ended disposes whatever is added to it.</summary>
    public static CompositeDisposable Create(bool ended)
    {
        CompositeDisposable lifetime = [];
        if (ended)
            lifetime.Dispose();
        return lifetime;
    }
}
