namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Keeps a component's object, and everything below it, out of <see cref="SceneObjectUtils.ChangeLayer"/>.</summary>
public interface IIgnoreObjectChangeLayer;

/// <summary>Operations on trees of scene objects.</summary>
public static class SceneObjectUtils
{
    public static void ChangeLayer(this SceneObject sceneObject, int layer, bool includeChildren = true)
    {
        sceneObject.Layer = layer;
        if (!includeChildren)
            return;

        foreach (var child in sceneObject.Transform.Children)
            if (child.GetComponent<IIgnoreObjectChangeLayer>() is null)
                child.SceneObject.ChangeLayer(layer);
    }
}
