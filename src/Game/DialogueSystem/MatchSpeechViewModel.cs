/*
 * Runs one speech bubble through its opening, text and closing. A transition stores the line,
 * waits out any closing still under way, then plays the voice, opens the container and animates
 * the text until its time is up or its token is cancelled. Dismissing cancels that token and hides
 * the container. The two meet in the dismissing flag and the reveal run. A transition that ends by
 * itself leaves the bubble open, so its caller has to dismiss it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>One line, as a bubble shows it.</summary>
public sealed class MatchSpeechModel(DialogueLine? line = null)
{
    public string? ServerLocKey { get; init; } = line?.ContentLocString;

    /// <summary>In seconds; without one the line stays for as long as it takes to read.</summary>
    public float CustomDisplayDuration { get; init; } = line?.CustomDisplayDuration ?? 0;
    public SpeechAudio? SpeechAudio { get; init; } = line?.SpeechAudio;
}

/// <summary>A speaker's bubble. Only a transition shows it.</summary>
public sealed class MatchSpeechViewModel : ViewModel<MatchSpeechModel>, IAnimatedViewModel<MatchSpeechModel>
{
    public SceneObject? container;
    public Label? text;
    public SpeechAudioConfig? speechAudioConfig;

    readonly ReactiveProperty<bool> isActive = new();
    readonly LatestRun reveal = new();

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    bool dismissing;

    public SpeechTimingConfig SpeechTimingConfig { get; set; } = new();
    public IObservable<bool> IsActiveObservable => isActive;

    /// <summary>Ends when the line has been held long enough, or is dismissed.</summary>
    public async Task TransitionToModel(MatchSpeechModel newModel)
    {
        StoreModel(newModel);
        // With no label the model is still stored, but nothing is shown and the caller can move on
        // at once.
        if (text is null)
            return;

        // Dismiss ends by setting isActive to false, which would otherwise land on top of the new
        // line.
        while (dismissing)
            await Wait.NextFrame(DestroyToken);

        var token = reveal.Begin();
        GameLogger.Debug("[Dialogue] MatchSpeechViewModel Shown!");
        speechAudioConfig?.TryPlayDialogue(this, newModel.SpeechAudio);
        isActive.Value = true;
        container.DoTweenSetActive(true).Forget();
        // The token ends only this wait: AnimateTextLegacy takes none, so its own hold runs on
        // unobserved.
        await SpeechTimingConfig
            .AnimateTextLegacy(
                text,
                serverLocalisationService.GetString(newModel.ServerLocKey),
                newModel.CustomDisplayDuration
            )
            .WaitAsync(token)
            .SuppressCancellation();
    }

    public async Task Dismiss()
    {
        if (dismissing)
            return;

        // Raised before the cancel, which can resume a waiting transition and its caller; a
        // Dismiss from there then returns at once.
        dismissing = true;
        CancelCurrentAnimations();
        if (container.DoTweenIsActiveSelf())
        {
            GameLogger.Debug("[Dialogue] MatchSpeechViewModel Dismissed!");
            await container.DoTweenSetActive(false);
        }
        dismissing = isActive.Value = false;
    }

    public void CancelCurrentAnimations() => reveal.Cancel();

    protected override void OnCreated()
    {
        container?.SetActive(false);
        speechAudioConfig?.LoadSoundBank().AddTo(this);
    }

    protected override void OnModelChanged(MatchSpeechModel model) => container?.SetActive(false);

    protected override void OnDestroyed() => CancelCurrentAnimations();
}
