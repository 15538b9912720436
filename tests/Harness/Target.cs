namespace QuillmoorGames.Velk.Harness;

/// <summary>What a gesture aims at: the text of a visible label or an object's name, a scene node, or a point of the screen.</summary>
public sealed class Target
{
    readonly string? text;
    readonly SceneObject? node;

    Target(string? text = null, SceneObject? node = null, Vector2? point = null) =>
        (this.text, this.node, Point) = (text, node, point);

    internal Vector2? Point { get; }

    public static implicit operator Target(string text) => new(text);

    public static implicit operator Target(SceneObject? node) =>
        new(node: node ?? throw new ArgumentNullException(nameof(node)));

    public static implicit operator Target(Component? node) => node?.SceneObject;

    public static implicit operator Target(Vector2 point) => new(point: point);

    public override string ToString() => text is not null ? $"\"{text}\"" : node?.Path ?? $"{Point}";

    /// <summary>Labels come before names.</summary>
    internal List<SceneObject> Matches()
    {
        if (text is null)
            return node is null ? [] : [node];

        var objects = Sight.ActiveObjects().ToList();
        var labelled = objects.Where(found =>
            found.GetComponent<Label>() is { } label
            && Sight.IsDrawn(label)
            && Sight.TextOf(label).Equals(text, StringComparison.OrdinalIgnoreCase)
        );
        return [.. labelled.Union(objects.Where(found => found.Name == text))];
    }
}
