namespace Games.Quillmoor.Engine.Scenes;

/// <summary>Brings templates to life, injected by the container of the scene that they enter.</summary>
public static class ZenjectUtils
{
    /// <summary>Builds a copy under the parent, or as a root of the active scene. It is injected and awake on return.</summary>
    public static T Instantiate<T>(this ITemplate<T> template, ISceneNode? parent = null)
        where T : class, ISceneNode
    {
        var copy = template.Build();
        var root = copy.SceneObject.Transform.Root;
        if (parent is not null)
            root.SetParent(parent.SceneObject.Transform, keepWorldPose: false);
        else
            Application.Current.Scenes.Active.Add(root);
        return copy;
    }
}
