using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A texture, sprite, mesh or material: something that its owner ends, and that then counts as missing.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }

    /// <summary>Does nothing the second time.</summary>
    void Destroy();
}

public static class DestroyableExtensions
{
    /// <summary>False for null, and for what has been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this IDestroyable? asset) => asset is { IsDestroyed: false };
}
