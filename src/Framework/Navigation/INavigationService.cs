namespace Games.Quillmoor.Navigation;

/// <summary>One entry of the navigation history.</summary>
/// <param name="URL">The absolute location.</param>
/// <param name="Parameters">What was given when the entry was pushed or replaced.</param>
/// <param name="ForgetWhenLeaving">The entry is removed as soon as a move leaves it.</param>
public readonly record struct HistoryState(Uri URL, Parameters? Parameters = null, bool ForgetWhenLeaving = false);

/// <summary>Announces the location that navigation has moved to.</summary>
public delegate void LocationChanged(Uri url, Parameters? parameters);

/// <summary>Where an application's routes are rooted.</summary>
public interface INavigationCustomScheme
{
    /// <summary>The absolute URL against which the first route is resolved.</summary>
    string GetBaseUrl();

    /// <summary>Where going back from the first entry leads, if anywhere.</summary>
    string? GetBackupPath();
}

/// <summary>The history of visited routes, kept as a browser keeps it.</summary>
public interface INavigationService
{
    event LocationChanged? OnLocationChanged;

    List<Uri> GetHistory(out int currentIndex);

    HistoryState GetCurrentHistoryState();

    void Back(Parameters? parameters = null);

    void Forward(Parameters? parameters = null);

    /// <summary>Drops the forward history, adds an entry and moves to it.</summary>
    void PushState(string url, Parameters? parameters = null);

    /// <summary>Overwrites the current entry without announcing it.</summary>
    void ReplaceState(string url, Parameters? parameters = null);

    void DeleteHistoryExceptCurrent();

    /// <summary>Removes the accepted entries, other than the current one.</summary>
    void DeleteHistoryWhere(Func<HistoryState, bool> predicate);

    /// <summary>Removes entries before the current one until one is accepted. The first entry always stays.</summary>
    void DeleteHistoryBackwardUntil(Func<HistoryState, bool> predicate);

    void ForgetCurrent();

    void RememberCurrent();

    string SaveState();

    /// <summary>Replaces the history with a saved one and announces its current entry.</summary>
    void LoadState(string state);

    Uri ResolveURL(string url);
}
