namespace Games.Quillmoor.Engine.Scenes;

/// <summary>A factory for a piece of hierarchy, known by the component or object at its root.</summary>
public interface ITemplate<out T>
    where T : class, ISceneNode
{
    /// <summary>Makes a dormant copy, to nest in another template or to add to a scene.</summary>
    T Build();
}

/// <summary>A template whose layout wires the fields of a new view. The view is added to the layout's root, unless the layout placed it.</summary>
public sealed class Template<TView>(Func<TView, ISceneNode> layout) : ITemplate<TView>
    where TView : Component, new()
{
    public TView Build()
    {
        var view = new TView();
        var root = layout(view).SceneObject;
        return view.IsAttached ? view : root.Add(view);
    }
}

/// <summary>Makes templates from plain factories.</summary>
public static class Template
{
    public static ITemplate<T> From<T>(Func<T> build)
        where T : class, ISceneNode => new Factory<T>(build);

    sealed class Factory<T>(Func<T> build) : ITemplate<T>
        where T : class, ISceneNode
    {
        public T Build() => build();
    }
}
