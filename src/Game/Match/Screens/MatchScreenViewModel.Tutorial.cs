/*
 * Runs the tutorial's side of a match: darkening, slowed time, speeches and the reminder to an
 * idle player. Each transition calls BeginStage before the animations, UpdateInactivityTimer among
 * them, and SpeakStage and SpeakPawnQuip after them. The timer counts down in OnUpdate between
 * these calls. EndTutorial undoes the darkening and the time scale when the screen is destroyed.
 */
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Screens;

public sealed partial class MatchScreenViewModel
{
    readonly DynamicDialogueScript dialogueScript = new();
    readonly CompositeDisposable darkening = [];
    /// <summary>
    /// Indexes of the cards whose OnlyOnce quip has been spoken during the present request for
    /// input.
    /// </summary>
    readonly HashSet<int> cardQuipFtueSpeechShown = [];

    [Inject]
    IFtueService ftueService = null!;

    [Inject(Optional = true)]
    IFtueDarkenOverlay? ftueDarkenOverlay = null;

    [Inject(Optional = true)]
    BaseDialogueSystem? dialogueSystem = null;

    /// <summary>Seconds until the player is reminded to move; null while no reminder is due.</summary>
    float? untilReminder;
    bool changedTimeScale;

    protected override void OnUpdate()
    {
        // While the timer is null the subtraction leaves it null and the comparison is false. With
        // 0.1 left and a frame of 0.2 it falls to -0.1, and the reminder is due.
        untilReminder -= Time.Delta;
        if (untilReminder <= 0)
            HandleInactivityTimeout();
    }

    void BeginStage(FtueStage? stage, MatchScreenModel model)
    {
        if (model.MatchEndScreenModel.Show)
            darkening.Clear();
        // Darkening comes first, so the time scale of a stage that has both is not applied. A
        // TimeScale of 0 counts as not set. A stage with neither returns here and is not completed
        // by this method.
        if (stage?.DarkenScreen is { } darken)
            Darken(darken, model);
        else if (stage is { TimeScale: > 0 })
            (Time.Scale, changedTimeScale) = (stage.TimeScale, true);
        else
            return;

        ftueService.CompleteMatchStage(model.FTUEMatchId, stage);
    }

    void Darken(FtueDarkenScreen darken, MatchScreenModel model)
    {
        // A stage that turns darkening off needs no overlay, so the clearing comes before the
        // overlay is looked for.
        if (!darken.Enabled)
            darkening.Clear();
        if (!darken.Enabled || ftueDarkenOverlay is not { } overlay)
            return;

        // The activation and the subscription both go into darkening, so that one Clear ends them
        // together.
        overlay.SetActive().AddTo(darkening);
        (model.InspectedCardsObservable ?? Observable.Return<IReadOnlyList<CharacterRef>>([]))
            .Subscribe(inspected => overlay.SetVisibleObjects(darken.GenerateObjects(inspected)))
            .AddTo(darkening);
    }

    void EndTutorial()
    {
        // Time.Scale outlives this screen, so it is put back, but only if a stage here has changed
        // it.
        darkening.Dispose();
        if (changedTimeScale)
            Time.Scale = 1;
    }

    async Task SpeakStage(FtueStage? stage, MatchScreenModel model)
    {
        if (stage?.FtueSpeech is not { } speech)
            return;

        // The stage is completed only after the speech's blocking time has passed.
        await Speak(speech, overrideCurrent: false);
        ftueService.CompleteMatchStage(model.FTUEMatchId, stage);
    }

    async Task SpeakPawnQuip(MatchScreenModel model)
    {
        // A quip without OnlyOnce is not remembered and can be spoken again at the next state. The
        // card is reported as returned even when there is no speech, but not when the quip is held
        // back as already spoken.
        if (model.CardPlayedAsPawn is { } pawn && !cardQuipFtueSpeechShown.Contains(model.CardPlayedAsPawnIndex))
        {
            if (pawn.OnlyOnce)
                cardQuipFtueSpeechShown.Add(model.CardPlayedAsPawnIndex);
            if (pawn.FtueSpeech is { } quip)
                await Speak(quip, overrideCurrent: true);
            model.CardReturnedToHand?.Invoke();
        }

        // The request for input is over, so the next one may speak the same quips again.
        if (model.CurrentInputPayload is null)
            cardQuipFtueSpeechShown.Clear();
    }

    Task Speak(FtueSpeech speech, bool overrideCurrent)
    {
        dialogueScript.PostFtueSpeech(speech, overrideCurrent, forceShow: true);
        // The speech is posted without waiting. Only a positive BlockingTime delays the caller,
        // and the destruction of the screen cuts that wait short.
        return speech.BlockingTime > 0 ? Wait.Seconds(speech.BlockingTime, DestroyToken) : Task.CompletedTask;
    }

    /// <summary>One request for input keeps one timer, however many states it lasts.</summary>
    void UpdateInactivityTimer(MatchScreenModel next)
    {
        // Model is still the previous state here, so a timer starts only when a request begins.
        // With a timeout of 20, a new state after 5 seconds leaves 15 on it. Having no playable
        // card stops the timer.
        if (next.CurrentInputPayload is not { } payload || next.PlayerHandModel.PlayableHandCards.Count == 0)
            untilReminder = null;
        else if (Model?.CurrentInputPayload is null && payload.InactivityTimeout > 0)
            untilReminder = payload.InactivityTimeout;
    }

    void HandleInactivityTimeout()
    {
        // Cleared before anything else, so that the reminder comes once and not at every frame
        // from now on.
        untilReminder = null;
        if (Model?.CurrentInputPayload?.InactivitySpeech is not { } speech)
            return;

        dialogueScript.PostFtueSpeech(speech, overrideCurrent: true, forceShow: true);
        GameLogger.Debug($"Inactivity timeout reached. Showing inactivity speech: {speech.ContentLocString}");
    }
}
