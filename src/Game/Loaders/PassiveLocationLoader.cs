using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>A loader with nothing to load, which only reacts to its scene's arrival or departure.</summary>
public abstract class PassiveLocationLoader : Component, ILocationLoader
{
    public IObservable<float?>? LoadingProgress => null;

    public IObservable<LocalisedString?>? LoadingText => null;

    public Task NavigateTo(Uri url, Parameters? parameters) => Task.CompletedTask;

    public virtual Task NavigateAway(Uri url, Parameters? parameters, bool isPopup) => Task.CompletedTask;

    public virtual void OnLoaded(Uri url, Parameters? parameters) { }

    public void OnFocusGained() { }

    public void OnFocusLost() { }

    public void OnError(Exception ex) { }
}
