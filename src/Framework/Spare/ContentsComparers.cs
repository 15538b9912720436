using System.Runtime.CompilerServices;

namespace Games.Quillmoor.UIFramework.Comparers;

/// <summary>Compares arrays element by element; a missing array equals an empty one.</summary>
public sealed class ArrayContentsComparer<T> : IEqualityComparer<T[]?>
{
    public bool Equals(T[]? x, T[]? y) => Enumerable.SequenceEqual(x ?? [], y ?? []);

    public int GetHashCode(T[]? array) => RuntimeHelpers.GetHashCode(this);
}

/// <summary>Compares lists element by element; a missing list equals an empty one.</summary>
public sealed class ListContentsComparer<T> : IEqualityComparer<List<T>?>
{
    public bool Equals(List<T>? x, List<T>? y) => (x ?? []).SequenceEqual(y ?? []);

    public int GetHashCode(List<T>? list) => RuntimeHelpers.GetHashCode(this);
}
