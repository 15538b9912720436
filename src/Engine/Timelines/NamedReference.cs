namespace Games.Quillmoor.Engine.Timelines;

/// <summary>Objects by name, through which a shared timeline reaches the objects of one play.</summary>
public interface IReferenceTable
{
    void SetReference(string name, object? value);

    /// <summary>The object under a name; null when there is none or it has been destroyed.</summary>
    object? GetReference(string name);

    void ClearReference(string name);
}

/// <summary>An object that is looked up by name at play time, or given directly as the fallback.</summary>
public readonly record struct NamedReference<T>(string? Name, T? Fallback = null)
    where T : class
{
    public T? Resolve(IReferenceTable? table) =>
        References.As<T>(Name is null ? null : table?.GetReference(Name)) ?? References.As<T>(Fallback);

    public static implicit operator NamedReference<T>(string name) => new(name);

    public static implicit operator NamedReference<T>(T? value) => new(null, value);
}

static class References
{
    /// <summary>Reads a live value as a T; a scene node stands for its object and for any component on it.</summary>
    public static T? As<T>(object? value)
        where T : class =>
        value switch
        {
            ISceneNode node when !node.Exists() => null,
            T match => match,
            ISceneNode node => node.SceneObject as T ?? node.GetComponent<T>(),
            _ => null,
        };
}
