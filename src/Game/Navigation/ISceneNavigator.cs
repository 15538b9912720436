using Games.Quillmoor.Navigation;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Why the back key is ignored.</summary>
[Flags]
public enum BackButtonDisableReason
{
    None = 0,
    MatchmakerMatched = 1,
    UpgradeCard = 2,
    GachaRewards = 4,
}

/// <summary>Why the back key opens the settings at the start of the history.</summary>
[Flags]
public enum AllowSettingsReason
{
    None = 0,
    Frontend = 1,
}

/// <summary>Why the back key offers to quit at the start of the history.</summary>
[Flags]
public enum AllowQuitReason
{
    None = 0,
    Settings = 1,
}

/// <summary>Turns routes into loaded scenes, one navigation at a time, and answers the back key.</summary>
public interface ISceneNavigator
{
    /// <summary>True while a scene change is running or waiting.</summary>
    IObservable<bool> IsBusyObservable { get; }
    bool IsBusy { get; }

    /// <summary>Whether the loading screen still hides the next one, which it lets through a moment before the change is over.</summary>
    bool IsCovered { get; }

    /// <summary>
    /// Cancelled as soon as the player asks for another screen, or leaves the dialog that was asked for last. A dialog that
    /// opens over a screen leaves them there.
    /// </summary>
    CancellationToken Visit { get; }

    void AddExternalSceneController(IExternalSceneController externalSceneController);
    void RemoveExternalSceneController(IExternalSceneController externalSceneController);
    void DisableBackButton(BackButtonDisableReason reason, bool disable);

    /// <summary>Has the back key close a menu instead of going back, for as long as no newer one is open.</summary>
    void RegisterMenu(string menuName, Action? closeAction);
    void UnregisterMenu(string menuName);
    void AllowQuit(AllowQuitReason reason, bool allow);
    void AllowSettings(AllowSettingsReason reason, bool allow);

    /// <summary>Prepares a route's scene, which is held back until a navigation asks for it.</summary>
    void PreloadScene(string url);
    void CancelPreloadScene();
}

/// <summary>Marks the navigator for development tools.</summary>
public interface ISceneNavigatorEditor;

/// <summary>The owner of a scene that lives across navigations. The navigator awaits its hooks in every scene change.</summary>
public interface IExternalSceneController
{
    /// <summary>Whether the loaders in <see cref="Scene"/> are driven along with the destination's.</summary>
    bool ReadyToProcessLoaders { get; }
    Scene? Scene { get; }

    Task BeforeSceneNavigation(Uri url, Parameters? parameters);
    Task AfterMainSceneLoaded(Uri url, Parameters? parameters);
    Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters);
}
