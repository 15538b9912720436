/*
 * Keeps the visited entries in one list, with an index that marks the current one and is -1 while
 * the list is empty. Back, Forward and PushState all end in Go, which moves the index, announces
 * the entry and then drops the one it left if that was marked to be forgotten. LoadState swaps in
 * a whole history and announces it itself. New URLs are resolved against the current entry, or
 * against the scheme's base URL when there is none.
 */
using Newtonsoft.Json;

namespace Games.Quillmoor.Navigation;

/// <inheritdoc cref="INavigationService"/>
public sealed class NavigationService(INavigationCustomScheme customScheme) : INavigationService
{
    List<HistoryState> history = [];
    int currentIndex = -1;

    public event LocationChanged? OnLocationChanged;

    bool HasCurrent => IsInHistory(currentIndex);

    public List<Uri> GetHistory(out int currentIndex)
    {
        currentIndex = this.currentIndex;
        return history.ConvertAll(entry => entry.URL);
    }

    public HistoryState GetCurrentHistoryState() => history[currentIndex];

    public void Back(Parameters? parameters = null) => Go(-1, parameters);

    public void Forward(Parameters? parameters = null) => Go(1, parameters);

    public void PushState(string url, Parameters? parameters = null)
    {
        // Resolved before anything is removed, because the current entry is the base and a
        // malformed URL must throw while the history is still intact.
        var entry = new HistoryState(ResolveURL(url), parameters);
        // With five entries and index 2 this removes two from position 3. With an empty history it
        // removes none from position 0.
        history.RemoveRange(currentIndex + 1, history.Count - currentIndex - 1);
        history.Add(entry);
        Go(1);
    }

    public void ReplaceState(string url, Parameters? parameters = null)
    {
        if (HasCurrent)
            history[currentIndex] = new HistoryState(ResolveURL(url), parameters);
    }

    /// <summary>Moves through the history. The given parameters are laid over the entry's own.</summary>
    public void Go(int offset, Parameters? parameters = null)
    {
        var oldIndex = currentIndex;
        var newIndex = oldIndex + offset;
        if (!IsInHistory(newIndex))
        {
            GoOutsideHistory(offset, newIndex);
            return;
        }

        var forgetOld = offset != 0 && HasCurrent && history[oldIndex].ForgetWhenLeaving;
        var left = forgetOld ? history[oldIndex] : default;
        // The index moves before the announcement, so a listener that asks for the current entry
        // gets the new one.
        currentIndex = newIndex;
        OnLocationChanged?.Invoke(history[newIndex].URL, Merge(history[newIndex].Parameters, parameters));

        // A listener may have rewritten the history, so the old index alone does not prove that the entry is still there.
        if (forgetOld && IsInHistory(oldIndex) && history[oldIndex] == left)
            RemoveAt(oldIndex);
    }

    public void DeleteHistoryExceptCurrent() => DeleteHistoryWhere(_ => true);

    public void DeleteHistoryWhere(Func<HistoryState, bool> predicate)
    {
        // RemoveAt shifts later entries down, so i steps back to test the one that took the free
        // place. It also lowers currentIndex when needed, which keeps the comparison true to the
        // same entry.
        for (var i = 0; i < history.Count; i++)
            if (i != currentIndex && predicate(history[i]))
                RemoveAt(i--);
    }

    public void DeleteHistoryBackwardUntil(Func<HistoryState, bool> predicate)
    {
        // Going downwards, a removal shifts only entries that were already tested. The accepted
        // entry stays as well.
        for (var i = currentIndex - 1; i >= 1 && !predicate(history[i]); i--)
            RemoveAt(i);
    }

    public void ForgetCurrent() => history[currentIndex] = history[currentIndex] with { ForgetWhenLeaving = true };

    public void RememberCurrent() => history[currentIndex] = history[currentIndex] with { ForgetWhenLeaving = false };

    public string SaveState() => JsonConvert.SerializeObject(new State(history, currentIndex));

    public void LoadState(string state)
    {
        // The checks come before the assignment, so refused text leaves the present history in
        // place. An empty history, whose index is -1, is refused too.
        var saved = JsonConvert.DeserializeObject<State>(state);
        if (saved?.History is null || saved.CurrentIndex < 0 || saved.CurrentIndex >= saved.History.Count)
            throw new JsonSerializationException("The text is not a saved navigation history.");

        (history, currentIndex) = saved;
        OnLocationChanged?.Invoke(history[currentIndex].URL, history[currentIndex].Parameters);
    }

    public Uri ResolveURL(string url)
    {
        var baseUrl = HasCurrent ? history[currentIndex].URL : new Uri(customScheme.GetBaseUrl(), UriKind.Absolute);

        // Outside Windows, Uri would take "/init" for an absolute file path.
        var reference = new Uri(url, url.StartsWith('/') ? UriKind.Relative : UriKind.RelativeOrAbsolute);

        // A saved history holds each URL's original text, which must therefore be the absolute one.
        return new Uri(new Uri(baseUrl, reference).AbsoluteUri);
    }

    void GoOutsideHistory(int offset, int newIndex)
    {
        // Only a single step back from an existing entry may lead to the backup path; other moves
        // out of range are just logged.
        var backupPath = offset == -1 && HasCurrent ? customScheme.GetBackupPath() : null;
        if (string.IsNullOrEmpty(backupPath))
        {
            EngineLog.Warning($"newIndex was out of range {newIndex}. Not navigating anywhere....");
            return;
        }

        EngineLog.Warning($"newIndex was out of range {newIndex}. Navigating to default url {backupPath}...");
        // The index is 0 here, so the backup entry becomes the first. Raising the index to 1 keeps
        // it on the same entry, and Go(-1) then makes an ordinary move back.
        history.Insert(currentIndex, new HistoryState(ResolveURL(backupPath)));
        currentIndex++;
        Go(-1);
    }

    bool IsInHistory(int index) => index >= 0 && index < history.Count;

    /// <summary>
    /// Moving from 0 to 1 and forgetting 0 lowers the index to 0, still the same entry. Moving from
    /// 2 to 1 and forgetting 2 leaves it at 1.
    /// </summary>
    void RemoveAt(int index)
    {
        history.RemoveAt(index);
        if (currentIndex >= index)
            currentIndex--;
    }

    /// <summary>
    /// Given values win over stored ones with the same key. The merge goes into a copy, so the
    /// history entry keeps its own values.
    /// </summary>
    static Parameters? Merge(Parameters? stored, Parameters? given)
    {
        if (stored is null || given is null)
            return stored ?? given;

        var merged = new Parameters(stored);
        foreach (var (key, value) in given)
            merged[key] = value;
        return merged;
    }

    /// <summary>The saved form of a history.</summary>
    public sealed record State(List<HistoryState> History, int CurrentIndex);
}
