using Games.Quillmoor.Navigation;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>A component that fills its scene when a route leads there. The navigator finds and drives it.</summary>
public interface ILocationLoader
{
    /// <summary>Progress from 0 to 1 for the loading screen, if the loader reports any.</summary>
    IObservable<float?>? LoadingProgress { get; }

    IObservable<LocalisedString?>? LoadingText { get; }

    /// <summary>Runs for all loaders of the destination at once.</summary>
    Task NavigateTo(Uri url, Parameters? parameters);

    /// <summary>Runs before the scene is left or covered, with the destination's URL and parameters.</summary>
    Task NavigateAway(Uri url, Parameters? parameters, bool isPopup);

    /// <summary>Runs once every loader's <see cref="NavigateTo"/> has succeeded.</summary>
    void OnLoaded(Uri url, Parameters? parameters);

    void OnFocusGained();

    /// <summary>Runs when a dialog opens over the scene, and before the scene is unloaded.</summary>
    void OnFocusLost();

    /// <summary>Runs in place of <see cref="OnLoaded"/> when any loader of the navigation failed.</summary>
    void OnError(Exception ex);
}
