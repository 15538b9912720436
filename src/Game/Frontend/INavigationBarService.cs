namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Loads and shows the navigation bar for the screens that reserve room for it.</summary>
public interface INavigationBarService
{
    IObservable<bool> IsShowing { get; }
    IObservable<NavigationBarConfig> NavigationBarConfig { get; }

    /// <summary>The URL of the screen that is opening or open. A dialog over it changes nothing.</summary>
    IObservable<Uri?> CurrentUrl { get; }

    void SetNavigationBarConfig(NavigationBarConfig navigationBarConfig);

    /// <summary>Keeps the bar loaded until the handle is disposed, and shown unless <paramref name="hide"/> is set.</summary>
    IDisposable UseNavigationBar(bool hide);
}
