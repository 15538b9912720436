namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>A table of named objects that belongs to no timeline player.</summary>
public sealed class ExposedPropertyDictionary : Dictionary<string, object?>, IReferenceTable
{
    public void SetReference(string name, object? value) => this[name] = value;

    public object? GetReference(string name) =>
        TryGetValue(name, out var value) && value is not ISceneNode { IsDestroyed: true } ? value : null;

    public void ClearReference(string name) => Remove(name);
}
