using QuillmoorGames.Velk.Game.Loaders;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Puts screens and their loaders together.</summary>
public static class Loading
{
    /// <summary>
    /// The root of a routed scene: the loader, with the view that it fills beneath it. The view stays out of sight until
    /// it has a model, as not every scene comes in under cover of the loading screen.
    /// </summary>
    public static SceneObject LoadedBy<TView, TModel>(this TView view, BaseScreenLocationLoader<TView, TModel> loader)
        where TView : Component, IViewModel<TModel>
    {
        (loader.viewModel, loader.canvas) = (view, view.GetComponent<Canvas>());
        loader.canvas?.Enabled = false;
        return new SceneObject(loader.GetType().Name, loader).WithChildren(view);
    }
}
