namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Reusable copies of a template. A copy stays out of the pool for as long as anyone holds a reference to it.</summary>
public sealed class ComponentPool<T>(Transform poolContainer, ITemplate<T> template) : IDisposable
    where T : Component
{
    const int MaxSpares = 10_000;

    readonly Dictionary<T, int> refCounts = [];
    readonly Stack<T> spares = new();
    bool isDisposed;

    public Action<T>? OnInstanceFetchedFromPool { get; set; }
    public Action<T>? OnInstancePooled { get; set; }

    /// <summary>Takes the latest spare or a new copy, and returns the caller's reference to it.</summary>
    public IDisposable GetInstance(out T instance)
    {
        instance = TakeSpare() ?? template.Instantiate(poolContainer);
        if (!refCounts.ContainsKey(instance))
            OnInstanceFetchedFromPool?.Invoke(instance);
        return NewReference(instance);
    }

    /// <summary>Makes and starts so many spares, one in each frame, so that the frame which needs them all need not.</summary>
    public async Task Stock(int count)
    {
        using var taken = new CompositeDisposable();
        while (taken.Count < count && !isDisposed)
        {
            taken.Add(GetInstance(out var spare));
            await Wait.NextFrame();
            if (spare.Exists())
                spare.SetActive(false);
        }
    }

    public IDisposable NewReference(T? instance)
    {
        if (!instance.Exists())
            return Disposable.Empty;

        refCounts[instance] = refCounts.GetValueOrDefault(instance) + 1;
        return Disposable.Create(instance, Release);
    }

    public void PoolInstance(T instance)
    {
        refCounts.Remove(instance);
        if (!instance.Exists() || spares.Contains(instance))
            return;

        if (isDisposed || spares.Count >= MaxSpares)
        {
            instance.SceneObject.Destroy();
            return;
        }

        OnInstancePooled?.Invoke(instance);
        instance.SetActive(false);
        if (poolContainer.Exists())
            instance.Transform.SetParent(poolContainer);
        spares.Push(instance);
    }

    public void Dispose()
    {
        isDisposed = true;
        refCounts.Clear();
        while (TakeSpare() is { } spare)
            spare.SceneObject.Destroy();
    }

    T? TakeSpare()
    {
        while (spares.TryPop(out var spare))
        {
            if (spare.Exists())
                return spare;
        }
        return null;
    }

    void Release(T instance)
    {
        if (refCounts.ContainsKey(instance) && --refCounts[instance] < 1)
            PoolInstance(instance);
    }
}
