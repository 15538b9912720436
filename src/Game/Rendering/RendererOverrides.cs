namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Single shader inputs of one renderer, set through its property block so that no material is copied.</summary>
public static class RendererOverrides
{
    static readonly PropertyBlock Block = new();

    /// <summary>The renderer's overrides if they hold that input, or else its material. Read it at once.</summary>
    public static ShaderInputs InputsWith(this Renderer renderer, string name)
    {
        renderer.GetPropertyBlock(Block);
        return Block.Has(name) ? Block : renderer.SharedMaterial ?? (ShaderInputs)Block;
    }

    public static void Override(this Renderer renderer, string name, float value)
    {
        renderer.GetPropertyBlock(Block);
        Block.SetFloat(name, value);
        renderer.SetPropertyBlock(Block);
    }

    public static void Override(this Renderer renderer, string name, Vector4 value)
    {
        renderer.GetPropertyBlock(Block);
        Block.SetVector(name, value);
        renderer.SetPropertyBlock(Block);
    }

    public static void Override(this Renderer renderer, string name, Colour value)
    {
        renderer.GetPropertyBlock(Block);
        Block.SetColour(name, value);
        renderer.SetPropertyBlock(Block);
    }
}
