/*
 * Ties a cut-scene to the tutorial by its id. On injection it offers the id as available and
 * follows the timeline that is due, which drives wantsToPlay and so ShouldPlay. Derived classes
 * supply the player and the playback, and raise the shared PlayingCount while they run, from which
 * IsPlaying is read. An after-match sequence also needs leave through SetCanPlay before ShouldPlay
 * turns true.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

/// <summary>A tutorial cut-scene, which the tutorial can make due for as long as it is in a loaded scene.</summary>
public abstract class BaseTimelineSequence : FrontendTimelineNotificationReceiver
{
    public string id = "";

    static ReactiveProperty<int>? playingCount;

    readonly ReactiveProperty<bool> wantsToPlay = new();

    public static bool IsPlaying => PlayingCount.Value > 0;
    public static IObservable<bool> IsPlayingObservable =>
        PlayingCount.Select(count => count > 0).DistinctUntilChanged();

    public string Id => id;
    public bool WaitingToPlay => wantsToPlay.Value;
    public virtual IObservable<bool> ShouldPlay => wantsToPlay;
    public abstract TimelinePlayer? PlayableDirector { get; }

    /// <summary>How many cut-scenes are playing. Each run of the game starts a count of its own.</summary>
    protected static ReactiveProperty<int> PlayingCount
    {
        get
        {
            // The count is static, so it is dropped when the application's lifetime ends; the next
            // read makes a new one.
            if (playingCount is null)
                Application.Current.Lifetime.Add(Disposable.Create(() => playingCount = null));
            return playingCount ??= new();
        }
    }

    [CheatGUI("Frontend Timelines")]
    public static void CheatGUI(
        IMiscAccountDataService miscAccountDataService,
        CheatMenu cheatMenu,
        IFtueService ftueService
    )
    {
        var played = miscAccountDataService.GetCompletedTimelines();
        var sequences = Application.Current.Scenes.FindAll<BaseTimelineSequence>(includeInactive: true);
        // The union also lists played ids whose sequence is in no loaded scene; those can be
        // cleared but not played. The copy keeps the loop steady when Clear changes the record.
        foreach (var id in played.Union(sequences.Select(sequence => sequence.Id)).ToList())
        {
            using var row = Gui.Row();
            Gui.Label(id);
            if (sequences.Find(sequence => sequence.Id == id) is { } present && Gui.Button("Play"))
            {
                Streams.EveryFrame().Take(1).Subscribe(_ => cheatMenu.Enabled = false);
                present.DebugPlay();
            }
            if (played.Contains(id) && Gui.Button("Clear"))
                miscAccountDataService.SetTimelinePlayed(id, false);
        }

        string? next = null;
        // Subscribing and disposing at once reads only a value that is delivered during the
        // subscription; without one, next stays null.
        ftueService.CurrentTimelineToPlay.Subscribe(due => next = due).Dispose();
        Gui.Label(next is null ? "Nothing to play" : "Next to play: " + next);
    }

    public abstract void DebugPlay();

    [Inject]
    void OfferToTutorial()
    {
        // Exactly one id can be due at a time, so a change to another id also takes this
        // sequence's turn away.
        FtueService.CurrentTimelineToPlay.Subscribe(due => wantsToPlay.Value = due == id).AddTo(this);
        FtueService.SetTimelineAvailable(id).AddTo(this);
    }
}

/// <summary>A cut-scene that the match flow plays after a tutorial match.</summary>
public abstract class AfterMatchTimelineSequence : BaseTimelineSequence
{
    readonly ReactiveProperty<bool> canPlay = new();

    /// <summary>
    /// Leave starts as false, so a sequence that is due still waits until SetCanPlay(true).
    /// </summary>
    public override IObservable<bool> ShouldPlay =>
        base.ShouldPlay.CombineLatest(canPlay, (isDue, isAllowed) => isDue && isAllowed);

    public void SetCanPlay(bool value) => canPlay.Value = value;

    public abstract Task PlayAsync();
}
