/*
 * Plays the sequence after the first match: an optional card introduction with speech, then the
 * opening of the pack, then the sign that the next match is being prepared. The introduction
 * depends on a config that FetchConfig requests from the time of injection and retries until it
 * arrives, while PlayAsync goes straight to the pack if it is still missing. Enabling the object
 * raises PlayingCount, and FinishPlaying gives that up and completes the timeline, whether the
 * sequence ends or the object is disabled first.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>After the first match: a character speaks, and the player's deck flies out of a pack. Its dialogue system is beside it.</summary>
public sealed class FancyFtueGachaPackSequenceController : AfterMatchTimelineSequence
{
    const string ConfigFlag = "FTUEAfterMatch1Config";
    const string Transition = "ftue_match_transition";
    const float RetrySeconds = 10;
    const int HighestLevel = 7;

    public FancyFtueGachaPackScreenViewModel? fancyFtueGachaPackScreen;
    public FullscreenControlViewModel? fullscreenCardScreen;
    public SceneObject? tapToContinueAfterFullscreen;
    public SceneObject? preparingNextMatchIndicator;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    /// <summary>
    /// Null until a fetch has succeeded.
    /// </summary>
    FtueAfterMatch1Config? config;
    /// <summary>
    /// Held from enabling until FinishPlaying. Being non-null means that the timeline is still to
    /// be completed.
    /// </summary>
    IDisposable? counted;

    public override TimelinePlayer? PlayableDirector => fancyFtueGachaPackScreen?.playableDirector;

    public override void DebugPlay() => PlayAsync().Forget(GameLogger.Exception);

    public override async Task PlayAsync()
    {
        // The cards are fetched while the guide speaks.
        fancyFtueGachaPackScreen?.Model = new(Deck(), PlayTimeline: false);
        // Switching the object on runs OnEnabled, which raises the count that FinishPlaying later
        // releases.
        await this.DoTweenSetActive(true);
        FtueService.SendFtueAnalytic(Transition, $"loaded_{Transition}");
        if (config is null)
            GameLogger.Error($"failed to fetch config {ConfigFlag} before it was needed!");
        else if (
            fullscreenCardScreen is not null
            && cardDataService.FindCard(config.FullscreenCardId ?? "") is { } card
        )
            await Introduce(card, fullscreenCardScreen, config);

        await OpenPack();
        preparingNextMatchIndicator.DoTweenSetActive(true).Forget();
        FinishPlaying();
        FtueService.SendFtueAnalytic(Transition, $"exited_{Transition}");
    }

    protected override void OnEnabled()
    {
        PlayableDirector?.RebuildGraph();
        counted = PlayingCount.Raise();
    }

    protected override void OnDisabled()
    {
        FinishPlaying();
        // The indicator may already be gone when the scene is torn down.
        preparingNextMatchIndicator.OrNull()?.SetActive(false);
    }

    [Inject]
    void Initialise()
    {
        ShouldPlay.DistinctUntilChanged().Subscribe(play => this.DoTweenSetActive(play).Forget()).AddTo(this);
        FetchConfig().Forget();
    }

    void FinishPlaying()
    {
        if (counted is null)
            return;

        counted.Dispose();
        // Cleared before CompleteTimeline, so that if completing disables this object, the nested
        // call returns at the check above and the timeline is completed once.
        counted = null;
        FtueService.CompleteTimeline(id);
    }

    async Task FetchConfig()
    {
        await nakamaConnection.Connected.Where(connected => connected).FirstValue(DestroyToken);
        // A missing flag, a failed request and unreadable content all come back as null and lead
        // to another try after RetrySeconds. Destruction cancels the wait and so ends the loop.
        while ((config = await ReadConfig()) is null)
            await Wait.Seconds(RetrySeconds, DestroyToken);
        GameLogger.Info($"Fetched {ConfigFlag} Successfully!");
    }

    async Task<FtueAfterMatch1Config?> ReadConfig()
    {
        // Cancellation is let through, since turning it into null would start another retry.
        try
        {
            if (await nakamaConnection.GetFlag(ConfigFlag) is { } flag)
                return WireJson.Read<FtueAfterMatch1Config>(flag.Value);
            GameLogger.Error($"{ConfigFlag} flag was not found! Retrying...");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Exception(error);
        }
        return null;
    }

    async Task Introduce(CardData card, FullscreenControlViewModel screen, FtueAfterMatch1Config content)
    {
        var script = new DynamicDialogueScript();
        var dialogue = this.GetOrAdd<MatchDialogueSystem>();
        dialogue.UseScript(script);

        // A level left out of the config is 0 and becomes 1, and 9 becomes 7. A press on close
        // dismisses the first speaker's speech and leaves the card up, as the script's end is what
        // closes it.
        var model = new FullscreenControlModel(card, null, Math.Clamp(content.FullscreenCardLevel, 1, HighestLevel))
        {
            ShowCloseButton = false,
            AutoClose = false,
            OnClosePressed = () => dialogue.Speakers.FirstOrDefault()?.MatchSpeechViewModel.Dismiss().Forget(),
        };
        model
            .FullCardModel
            ?.FullCardVisibility = new()
            {
                Id = "FtueAfterMatch1",
                ShowCost = false,
                ShowPower = false,
            };
        screen.Model = model;
        await screen.ShowAnim(true);
        await Wait.Seconds(content.DelayBeforeStart, DestroyToken);

        tapToContinueAfterFullscreen.DoTweenSetActive(true).Forget();
        var speaker = dialogue.Speakers.FirstOrDefault();
        // The speaker and the automatic dismissal are written into the config's own line objects,
        // over whatever the config gave. The lines do not override one another, so they can all be
        // posted before the wait.
        foreach (var line in content.FullscreenCardIdDialogueLines)
        {
            (line.SpeakerId, line.AutoDismiss) = (speaker?.SpeakerId, true);
            script.PostFtueSpeech(line, overrideCurrent: false, forceShow: true);
        }
        await Wait.Until(() => script.IsComplete, DestroyToken);

        tapToContinueAfterFullscreen.DoTweenSetActive(false).Forget();
        await screen.ShowAnim(false);
    }

    Task OpenPack()
    {
        // Without a screen nobody would call back, so the wait has to be over from the start.
        var finished = fancyFtueGachaPackScreen is null;
        // The screen's view model calls back once its timeline has finished, which ends the wait
        // below.
        fancyFtueGachaPackScreen?.Model = new(Deck(), PlayTimeline: true, () => finished = true);
        return Wait.Until(() => finished, DestroyToken);
    }

    /// <summary>
    /// Read afresh for each model. A missing deck gives no cards, and OfType drops cards for which
    /// the collection returns null.
    /// </summary>
    FancyGachaCardContainerModel Deck() =>
        new()
        {
            Models =
            [
                .. (deckService.GetDeckByKey(deckService.GetSelectedDeckId())?.Cards ?? [])
                    .Select(card => cardCollectionService.GetCardFromCardInstanceId(card.InstanceId))
                    .OfType<CardCollectionCardData>()
                    .Select(card => new FancyGachaCardModel(card)),
            ],
        };
}
