/*
 * Keeps small per-account facts, such as seen cards and played timelines, in one mutable
 * AccountData object and answers queries from it. Each setter or clearing method first checks that
 * it would alter something, and only then reaches Changed, which publishes the object and requests
 * a save. Repeating a call therefore causes neither a notification nor a save.
 */
namespace QuillmoorGames.Velk.Game.Data;

/// <inheritdoc cref="IMiscAccountDataService"/>
public sealed partial class MiscAccountDataService : IMiscAccountDataService, IDisposable
{
    /// <summary>
    /// A subscriber that comes before the first change receives null, and must accept it.
    /// </summary>
    readonly BehaviorSubject<AccountData?> onChanged = new(null);

    AccountData accountData = new();

    public IObservable<AccountData?> OnChanged => onChanged;

    public bool ShowHiddenCards
    {
        get => accountData.ShowHiddenCards;
        set
        {
            if (value == accountData.ShowHiddenCards)
                return;

            accountData.ShowHiddenCards = value;
            Changed();
        }
    }

    public void SeeInAppMessage(string? id) => AddOnce(accountData.SeenInAppMessages, id);

    /// <summary>
    /// A missing id counts as seen, so a message without one is not shown as new; AddOnce likewise
    /// refuses to store it.
    /// </summary>
    public bool HasSeenInAppMessage(string? id) =>
        string.IsNullOrEmpty(id) || accountData.SeenInAppMessages.Contains(id);

    /// <summary>
    /// ClearTimelinesPlayed swaps in a new list, so a list fetched here earlier keeps its old ids.
    /// </summary>
    public List<string> GetCompletedTimelines() => accountData.TimelinesPlayed;

    public bool HasPlayedTimeline(string? id) => string.IsNullOrEmpty(id) || accountData.TimelinesPlayed.Contains(id);

    public void SetTimelinePlayed(string? id, bool played = true)
    {
        if (played)
            AddOnce(accountData.TimelinesPlayed, id);
        else if (!string.IsNullOrEmpty(id) && accountData.TimelinesPlayed.Remove(id))
            Changed();
    }

    public void ClearTimelinesPlayed()
    {
        if (accountData.TimelinesPlayed.Count == 0)
            return;

        accountData.TimelinesPlayed = [];
        Changed();
    }

    public void SeeCard(string cardId)
    {
        if (accountData.SeenCards.Add(cardId))
            Changed();
    }

    public bool HasSeenCard(string cardId) => accountData.SeenCards.Contains(cardId);

    public void ClearSeenCards()
    {
        if (accountData.SeenCards.Count == 0)
            return;

        accountData.SeenCards.Clear();
        Changed();
    }

    void AddOnce(List<string> ids, string? id)
    {
        if (string.IsNullOrEmpty(id) || ids.Contains(id))
            return;

        ids.Add(id);
        Changed();
    }

    /// <summary>
    /// Observers receive the live object, not a snapshot, so they can't compare it with an earlier
    /// value to find what changed.
    /// </summary>
    void Changed()
    {
        onChanged.OnNext(accountData);
        RequestSave();
    }
}
