namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>The first active component of a kind, to aim at its parts.</summary>
    public T View<T>()
        where T : Component =>
        Sight.ActiveObjects().Select(node => node.GetComponent<T>()).FirstOrDefault(view => view is not null)
        ?? throw new InvalidOperationException($"No {typeof(T).Name} is active.{Describe()}");
}
