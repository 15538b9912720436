/*
 * Wraps the contents of text and binary files as IDestroyable, which the loader's request
 * containers require of an asset; Destroy only sets a flag and leaves the contents readable.
 */
namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A downloaded text file.</summary>
public sealed class TextAsset(string text) : IDestroyable
{
    public string Text { get; } = text;
    public bool IsDestroyed { get; private set; }

    public void Destroy() => IsDestroyed = true;
}

/// <summary>A downloaded binary file.</summary>
public sealed class BinaryFileAsset(byte[] data) : IDestroyable
{
    public byte[] Data { get; } = data;
    public bool IsDestroyed { get; private set; }

    public void Destroy() => IsDestroyed = true;
}
