namespace Games.Quillmoor.Engine.Timelines;

public sealed partial class TimelinePlayer : IReferenceTable
{
    readonly Dictionary<object, object?> bindings = [];
    readonly Dictionary<string, object?> references = [];

    /// <summary>Binds a track or a clip for this player alone.</summary>
    public void Bind(object trackOrClip, object? target) => bindings[trackOrClip] = target;

    /// <summary>This player's binding, else the one that the track names or holds.</summary>
    public object? GetBinding(object trackOrClip)
    {
        if (bindings.TryGetValue(trackOrClip, out var bound))
            return bound;
        if (trackOrClip is not Track track)
            return null;
        return (track.BindingName is { } name ? GetReference(name) : null) ?? track.Binding;
    }

    public void SetReference(string name, object? value) => references[name] = value;

    public object? GetReference(string name) => References.As<object>(references.GetValueOrDefault(name));

    public void ClearReference(string name) => references.Remove(name);
}
