namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Named numbers, colours and textures for a shader. An input that was never set reads as zero or none.</summary>
public abstract class ShaderInputs
{
    readonly Dictionary<string, Vector4> numbers = [];
    readonly Dictionary<string, Texture?> textures = [];

    public virtual bool Has(string name) => numbers.ContainsKey(name) || textures.ContainsKey(name);

    public float GetFloat(string name) => GetVector(name).X;

    public Vector4 GetVector(string name) => numbers.GetValueOrDefault(name);

    public Colour GetColour(string name)
    {
        var value = GetVector(name);
        return new Colour(value.X, value.Y, value.Z, value.W);
    }

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public void SetColour(string name, Colour value) => SetVector(name, value.ToVector4());

    public void SetVector(string name, Vector2 value) => SetVector(name, new Vector4(value, 0, 0));

    public void SetVector(string name, Vector4 value) => numbers[name] = value;

    public void SetTexture(string name, Texture? value) => textures[name] = value;

    internal bool TryGetVector(string name, out Vector4 value) => numbers.TryGetValue(name, out value);

    /// <summary>Replaces every input with those of another set, or with none.</summary>
    internal void CopyInputs(ShaderInputs? other)
    {
        if (other == this)
            return;

        numbers.Clear();
        textures.Clear();
        if (other is null)
            return;

        foreach (var (name, value) in other.numbers)
            numbers[name] = value;
        foreach (var (name, value) in other.textures)
            textures[name] = value;
    }
}

/// <summary>Inputs that override a material's for one renderer, without a copy of the material.</summary>
public sealed class PropertyBlock : ShaderInputs;
