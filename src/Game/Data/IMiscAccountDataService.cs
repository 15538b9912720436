namespace QuillmoorGames.Velk.Game.Data;

/// <summary>The flags that follow a player from device to device.</summary>
public sealed class AccountData
{
    public List<string> SeenInAppMessages { get; set; } = [];
    public List<string> TimelinesPlayed { get; set; } = [];
    public bool ShowHiddenCards { get; set; }
    public HashSet<string> SeenCards { get; set; } = [];
}

/// <summary>Owns the <see cref="AccountData"/> in server storage: publishes every change, and writes it ten seconds after the last.</summary>
public interface IMiscAccountDataService
{
    /// <summary>The record after the load and after every change; null before the load.</summary>
    IObservable<AccountData?> OnChanged { get; }

    bool ShowHiddenCards { get; set; }

    /// <summary>Starts reading at once; the stream fires when the record has been published.</summary>
    IObservable<Unit> Load();

    /// <summary>Starts writing at once; the stream fires when the server has acknowledged it.</summary>
    IObservable<Unit> Save();

    void SeeInAppMessage(string? id);

    /// <summary>True for an empty id.</summary>
    bool HasSeenInAppMessage(string? id);

    List<string> GetCompletedTimelines();

    /// <summary>True for an empty id.</summary>
    bool HasPlayedTimeline(string? id);
    void SetTimelinePlayed(string? id, bool played = true);
    void ClearTimelinesPlayed();

    void SeeCard(string cardId);
    bool HasSeenCard(string cardId);
    void ClearSeenCards();
}
