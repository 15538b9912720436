/*
 * Lets the player skip ahead in the cut-scene, one skip marker at a time. A marker may ask for a
 * second press, which counts only while the prompt's timer runs. A jump that reaches the end sets
 * skipped, which ends the wait in RunTimeline; a shorter one just plays on from there.
 */
using QuillmoorGames.Velk.Game.Playables;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

public sealed partial class FrontendTimelineSequence
{
    public Button? skipButton;
    public SceneObject? pressAgainToSkip;
    public float pressAgainToSkipTimeout = 3;

    IDisposable? skipPromptTimer;
    bool skipped;

    protected override void OnCreated() => HideSkipPrompt();

    protected override void OnStart() => skipButton?.Clicked.Subscribe(_ => OnSkipPressed()).AddTo(this);

    void OnSkipPressed()
    {
        if (playableDirector is not { } director || IsFinished(director))
        {
            this.SetActive(false);
            return;
        }
        // Only markers later than the current time count: with markers at 5 and 12 and the time at
        // 5, the next is 12.
        var next = director
            .Timeline?.Markers.OfType<NextSkipMarker>()
            .FirstOrDefault(marker => marker.Time > director.Time);
        // A running timer means that the prompt is already up, so this press is the confirmation.
        if (next is { requireConfirm: true } && skipPromptTimer is null)
        {
            ShowSkipPrompt();
            return;
        }

        HideSkipPrompt();
        if (next is not null)
            SkipTo(next.Time, director);
    }

    void SkipTo(double time, TimelinePlayer director)
    {
        // It may have been waiting for the player to read a line.
        StopWaiting();
        // Here the timeline is only paused, as RunTimeline does the rest once it sees the flag.
        skipped = time >= director.Duration;
        if (skipped)
        {
            director.Pause();
        }
        else
        {
            director.Time = time;
            director.Resume();
        }
    }

    void ShowSkipPrompt()
    {
        pressAgainToSkip?.SetActive(true);
        skipPromptTimer = Streams
            .Timer(TimeSpan.FromSeconds(pressAgainToSkipTimeout))
            .Subscribe(_ => HideSkipPrompt())
            .AddTo(this);
    }

    void HideSkipPrompt()
    {
        skipPromptTimer?.Dispose();
        skipPromptTimer = null;
        pressAgainToSkip?.SetActive(false);
    }
}
