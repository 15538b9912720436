namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// The parts that every template is composed from. A new part fills its parent until it is given a size or a place,
/// or is put into a row, a column, a stack or a grid. A null child is left out.
/// </summary>
public static partial class Kit
{
    static Kit() => Theme.Apply();

    /// <summary>A plain rect. Its children place themselves, and it has no size of its own to offer a layout.</summary>
    public static SceneObject Box(params IEnumerable<ISceneNode?> children) => Node(nameof(Box)).WithChildren(children);

    /// <summary>A plain rect that carries a new component, which is what it returns.</summary>
    public static T Part<T>(T component, params IEnumerable<ISceneNode?> children)
        where T : Component => Node(typeof(T).Name).WithChildren(children).Add(component);

    static SceneObject Node(string name, params ReadOnlySpan<Component> components)
    {
        var node = SceneObject.CreateRect(name, components);
        node.RectTransform.Stretch();
        return node;
    }
}
