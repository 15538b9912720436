/*
 * Takes each state of the match to the views of the board, the hands, the statuses and the result.
 * A model set at once goes through OnModelChanged, which shows the parts without waiting; a new
 * state goes through Transition, which animates them group by group. A Part ties a view to the
 * piece of the model that it shows, in both forms, and UpdateLayout serves the views that have no
 * animation. Effects queued along the way are played at fixed points, and the new model is stored
 * only when the whole sequence has ended.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Screens;

/// <summary>The match screen: hands each state's models to the board, the hands and the controls around them.</summary>
public sealed partial class MatchScreenViewModel : HudViewModel<MatchScreenModel>
{
    /// <summary>
    /// The views here are set from outside and may be absent, so the code below reaches them
    /// through null checks or through Part.
    /// </summary>
    public BoardCardsViewModel? boardCards;
    public CardSlotLocatorViewModel? slotGrid;
    public HandCardsContainerViewModel? playerHand;
    public HandCardsContainerViewModel? opponentHand;
    public ActiveCardSelectionViewModel? pickPrompt;
    public LaneHidingViewModel? laneHiding;
    public OffscreenDummyCardsContainerViewModel? offscreenDummyCardsContainer;
    public DummyHandCardsContainerViewModel? opponentDummyHandCards;
    public EffectConflictResultViewModel? effectConflictResultViewModel;
    public EffectActivatedViewModel? effectActivatedViewModel;
    public BoardRevealViewModel? boardReveal;
    public MatchBackgroundViewModel? matchBackground;
    public MatchBackgroundMeshViewModel? matchBackgroundMesh;
    public LocationNameplateViewModel? locationNameplate;
    public MatchLocationDescriptionViewModel? matchLocationDescriptionViewModel;

    public HiddenWorldHudViewModel? hiddenWorldHud;
    public MatchOverlayViewModel? matchOverlay;
    public MatchGoalViewModel? matchGoal;
    public PlayerStatusViewModel? playerStatus;
    public PlayerStatusViewModel? opponentStatus;
    public TurnControlsViewModel? turnControls;
    public ReplayControlViewModel? replayControls;
    public OutOfCardsViewModel? playerOutOfCards;
    public OutOfCardsViewModel? opponentOutOfCards;
    public OutOfTimeViewModel? playerOutOfTime;
    public NextTurnBannerViewModel? nextTurnBanner;
    public InvalidInputBannerViewModel? invalidInputBanner;

    /// <summary>Takes the banner's place in a lesson, where the guide's words would lie beneath it.</summary>
    public InvalidInputBannerViewModel? lessonInvalidInputBanner;
    public LowTimeScreenPulseViewModel? lowTimeScreenPulse;
    public PhaseControlsViewModel? phaseControls;
    public PhaseProgressControllerViewModel? phaseProgress;
    public BloodIndicatorViewModel? playerBlood;
    public BloodIndicatorViewModel? opponentBlood;
    public ScoringViewModel? scoringViewModel;
    public StakeButtonViewModel? stakeButton;
    public FtuePopupControllerViewModel? ftuePopupControllerViewModel;
    public MatchEndScreenViewModel? matchEnd;

    public ServerLocaliseText? locationName;
    public Button? locationButton;
    public SceneObject? locationInfoIcon;

    /// <summary>Shows the opponent's preview while it is held.</summary>
    public Button? opponentPreVis;

    /// <summary>Says what the preview shows, while it does.</summary>
    public SceneObject? opponentPreVisCaption;

    /// <summary>
    /// Without a director no effect graph is played, and PlayQueuedEffects does not publish the
    /// summoned tokens either.
    /// </summary>
    [Inject(Optional = true)]
    IScenePlayableDirector? scenePlayableDirector = null;

    /// <summary>
    /// Cleared as a transition begins and published each time the queued effects are played.
    /// </summary>
    [Inject]
    ISummonTokenVfxController summonTokenVfxController = null!;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    /// <summary>
    /// There are no locations here, so the example shows the default location name.
    /// </summary>
    public static IReadOnlyDictionary<string, MatchScreenModel> StaticTestData =>
        new Dictionary<string, MatchScreenModel>
        {
            ["Example"] = new(GameModel.TestData, locations: null, inputState: null, ftueMatchId: null, null)
            {
                PlayerHandModel = HandCardsContainerViewModel.StaticTestData["Starting hand"],
                OpponentHandModel = HandCardsContainerViewModel.StaticTestData["Starting hand"],
                TurnControlsModel = TurnControlsViewModel.StaticTestData["Example"],
            },
        };

    // The parts of the screen that animate, in the order in which a new state reaches them.
    Part[] Place =>
        [
            Part.Of(matchBackgroundMesh, model => model.MatchBackgroundMeshModel),
            Part.Of(boardReveal, model => model.BoardRevealModel),
        ];

    /// <summary>
    /// The banner for the next turn waits until the goal has finished.
    /// </summary>
    Part[] Announcements =>
        [
            Part.Of(matchGoal, model => model.MatchGoalModel),
            Part.Of(nextTurnBanner, model => model.NextTurnBannerModel),
        ];

    /// <summary>
    /// Kept out of the groups because it is started in the middle of a transition and awaited only
    /// at its end.
    /// </summary>
    Part Popup => Part.Of(ftuePopupControllerViewModel, model => model.FtuePopupControllerModel);

    /// <summary>
    /// Entries are awaited one after another, except that the two hands move together, as do the
    /// two blood indicators, and the stake button holds up nothing. The board's cards come last, so
    /// the hands have finished by the time the cards start to move.
    /// </summary>
    Part[] Table =>
        [
            Part.Unawaited(stakeButton, model => model.StakeButtonModel),
            Part.Of(slotGrid, model => model.GridModel),
            Part.Of(playerOutOfCards, model => model.PlayerOutOfCardsModel),
            Part.Of(opponentOutOfCards, model => model.OpponentOutOfCardsModel),
            Part.Of(playerOutOfTime, model => model.PlayerOutOfTimeModel),
            Part.Of(locationNameplate, model => model.LocationNameplateModel),
            Part.Of(effectActivatedViewModel, model => model.EffectActivatedModel),
            Part.Of(effectConflictResultViewModel, model => model.EffectConflictResultModel),
            Part.Together(
                Part.Of(playerHand, model => model.PlayerHandModel),
                Part.Of(opponentHand, model => model.OpponentHandModel)
            ),
            Part.Of(phaseControls, model => model.PhaseControlsModel),
            Part.Together(
                Part.Of(playerBlood, model => model.PlayerBloodModel),
                Part.Of(opponentBlood, model => model.OpponentBloodModel)
            ),
            Part.Of(boardCards, model => model.BoardCardsModel),
        ];

    /// <summary>
    /// Scoring is last, so the statuses, the turn controls and the overlay have settled before it
    /// begins.
    /// </summary>
    Part[] Standings =>
        [
            Part.Of(playerStatus, model => model.PlayerStatusModel),
            Part.Of(opponentStatus, model => model.OpponentStatusModel),
            Part.Of(turnControls, model => model.TurnControlsModel),
            Part.Of(phaseProgress, model => model.PhaseProgressControllerModel),
            Part.Of(matchOverlay, model => model.MatchOverlayModel),
            Part.Of(scoringViewModel, model => model.ScoringModel),
        ];

    /// <summary>
    /// The result plays to its end, or is skipped, before the lanes and the hidden world's controls
    /// take on the new state.
    /// </summary>
    Part[] Outcome =>
        [
            Part.Of(matchEnd, model => model.MatchEndScreenModel),
            Part.Of(laneHiding, model => model.LaneHidingModel),
            Part.Of(hiddenWorldHud, model => model.HiddenWorldHudModel),
        ];

    protected override void OnStart()
    {
        if (opponentPreVis is not null)
        {
            // A press counts only while the button is usable, which depends on the Interactable
            // that UpdateLayout sets from InInputPhase.
            opponentPreVis
                .Pressed.Where(_ => opponentPreVis.IsUsable)
                .Subscribe(_ => LookAtOpponentPreVis(true))
                .AddTo(this);
            opponentPreVis
                .Released.CombineLatest(opponentPreVis.Exited, (_, _) => Unit.Default)
                .Subscribe(_ => LookAtOpponentPreVis(false))
                .AddTo(this);
        }
        // From here on, what the tutorial posts to dialogueScript can reach the dialogue system,
        // if there is one.
        dialogueSystem?.UseScript(dialogueScript);
    }

    protected override void OnDestroyed()
    {
        // The tutorial has to be ended here because the time scale it may have changed would
        // otherwise stay in force after the screen is gone.
        EndTutorial();
        base.OnDestroyed();
    }

    protected override void OnModelChanged(MatchScreenModel model)
    {
        // Uses the same order as a transition, but nothing is awaited, so the screen is complete
        // when this method returns.
        foreach (var part in (Part[])[.. Place, .. Announcements, Popup, .. Table, .. Standings, .. Outcome])
            part.Show(model);
        UpdateLayout(model);
    }

    /// <summary>
    /// Without a model there is nothing for the invalid input banner to listen to.
    /// </summary>
    protected override void OnModelCleared() => Subscriptions.Clear();

    // The new model is held last: every step may compare it with the one before.
    protected override async Task Transition(MatchScreenModel newModel)
    {
        // Starts the state with a fresh graph, so that nothing left from the previous state is
        // played again.
        scenePlayableDirector?.ResetGraph();
        await PlayTransitionToModel(newModel);
        // Plays what was queued after the flush in TransitionStandings, for example by the parts
        // of Outcome.
        await PlayQueuedEffects();
        StoreModel(newModel);
    }

    async Task PlayTransitionToModel(MatchScreenModel next)
    {
        // Model is the previous state, so the event is posted once, on leaving the resolution
        // phase. At the first state Model is null and nothing is posted.
        if (Model is { InResolutionPhase: true } && !next.InResolutionPhase)
            matchVfxService.PostEvent(MatchEventForVfx.GamePhaseResolutionFinished);
        // Has to come before the parts animate, or tokens gathered for the earlier state would be
        // published with this one.
        summonTokenVfxController.Clear();

        // Looked up once and kept, because BeginStage may complete the stage, while the scoring
        // and the speech below still need the same one.
        var stage = ftueService.FirstOpenStage(next.FtueStages);
        // Darkening and time scale are applied first, so that they are in force for the animations
        // that follow.
        BeginStage(stage, next);
        UpdateLayout(next);

        await Animate(Place, next);
        // Has to run before the new model is stored, since it compares the two to tell a new
        // request from one that goes on.
        UpdateInactivityTimer(next);
        await Animate(Announcements, next);
        // Started but not awaited, so that the popup plays beside the table, the standings and the
        // outcome.
        var popup = Popup.Animate(next);
        await Animate(Table, next);
        await TransitionStandings(next, blocksDuringScoring: stage?.BlockDuringScoring is not null);

        // By now the scoring has finished, so the result of the match does not cover it.
        await Animate(Outcome, next);
        await SpeakStage(stage, next);
        await SpeakPawnQuip(next);
        // Holds the transition open until the popup is done, and surfaces an exception that it may
        // have thrown.
        await popup;
    }

    /// <summary>The board's effects play before the scoring, unless the tutorial is to hold the scoring back.</summary>
    async Task TransitionStandings(MatchScreenModel next, bool blocksDuringScoring)
    {
        // The flush happens once on either path. Normally the effects queued by the table are
        // played before the standings move. With a blocking stage the standings, scoring included,
        // are animated first and the effects follow.
        if (!blocksDuringScoring)
            await FlushEffects();

        await Animate(Standings, next);
        if (blocksDuringScoring)
            await FlushEffects();
    }

    async Task FlushEffects()
    {
        await PlayQueuedEffects();
        // The reset keeps these effects apart from those queued later, which Transition plays at
        // its end.
        scenePlayableDirector?.ResetGraph();
    }

    Task PlayQueuedEffects()
    {
        // A missing director counts as finished, so that transitions go on without effects.
        if (scenePlayableDirector is null)
            return Task.CompletedTask;

        // Publishing is started before the graph is played and is not awaited; only the graph
        // holds up the caller.
        summonTokenVfxController.Publish().Forget();
        return scenePlayableDirector.PlayGraph(waitForNonBlocking: true);
    }

    /// <summary>
    /// The callback is taken from the model held at the time of the call, so during a transition it
    /// is still that of the previous state.
    /// </summary>
    void LookAtOpponentPreVis(bool look)
    {
        opponentPreVisCaption.DoTweenSetActive(look).Forget();
        Invoke(model => look ? model.ShowOpponentPreVis : model.HideOpponentPreVis);
    }

    /// <summary>Shows what has no animated form.</summary>
    void UpdateLayout(MatchScreenModel model)
    {
        // Removes the binding to the former model's banner, which would otherwise go on beside the
        // new one. Whatever else is added to Subscriptions is dropped at the next state too, so
        // subscriptions that must last belong to the screen itself, as in OnStart.
        Subscriptions.Clear();
        (model.FtueStages.Count > 0 ? lessonInvalidInputBanner : invalidInputBanner)
            ?.Bind(model.InvalidInputBannerModelObservable, allowAnimation: true)
            .AddTo(Subscriptions);
        lowTimeScreenPulse?.Model = model.LowTimeScreenPulseModel;
        replayControls?.Model = model.ReplayControlModel;
        pickPrompt?.Model = model.PickPromptModel;
        matchBackground?.Model = model.MatchBackgroundModel;
        ShowLocation(model);
        // The preview can be opened only while this player has input to give.
        opponentPreVis?.Interactable = model.InInputPhase;
        offscreenDummyCardsContainer?.Model = model.OffscreenDummyCardsContainerModel;
        opponentDummyHandCards?.Model = model.OpponentDummyHandCardsContainerModel;
    }

    void ShowLocation(MatchScreenModel model)
    {
        // The rules are the template's modifiers. With two of them the button and the icon appear;
        // with none both are hidden and the description is closed.
        var hasRules = model.Modifiers.Length > 0;
        locationName?.SetKey(model.LocationName);
        locationButton?.SetActive(hasRules);
        locationInfoIcon?.SetActive(hasRules);
        // Filled in even when there are no rules. The asset comes from the nameplate's model, so
        // both show the same one.
        matchLocationDescriptionViewModel?.Model = new()
        {
            LocationHeading = model.LocationHeading,
            LocationDescription = model.LocationDescription,
            LocationClan = model.LocationClan,
            Modifiers = model.Modifiers,
            AssetId = model.LocationNameplateModel.AssetId,
        };
        // Closes a description left open from an earlier state. With rules its visibility is left
        // alone, so a new state does not shut what the player is reading.
        if (!hasRules)
            matchLocationDescriptionViewModel?.SetActive(false);
    }

    /// <summary>
    /// Awaits each part before it starts the next, so the order of an array is the order on the
    /// screen, and a slow part delays those after it.
    /// </summary>
    static async Task Animate(Part[] parts, MatchScreenModel next)
    {
        foreach (var part in parts)
            await part.Animate(next);
    }

    /// <summary>A part of the screen with a model of its own, which it takes on at once or by its animation.</summary>
    sealed record Part(Action<MatchScreenModel> Show, Func<MatchScreenModel, Task> Animate)
    {
        /// <summary>
        /// Show and Animate use the same modelOf, so both ways lead to the same piece of the model.
        /// It is called when the part is used and not when the part is made.
        /// </summary>
        public static Part Of<T>(IAnimatedViewModel<T?>? view, Func<MatchScreenModel, T> modelOf)
            where T : class =>
            new(screen => view?.Model = modelOf(screen), screen => view.TransitionTo(modelOf(screen)));

        /// <summary>A part that plays its models at its own pace, and holds up nothing.</summary>
        public static Part Unawaited<T>(BaseModelQueueViewModel<T>? view, Func<MatchScreenModel, T> modelOf)
            where T : new() =>
            new(
                screen => view?.Model = modelOf(screen),
                screen =>
                {
                    // The queue's task is let go and a finished one is returned, so the group
                    // moves on at once.
                    view?.QueueModel(modelOf(screen)).Forget();
                    return Task.CompletedTask;
                }
            );

        /// <summary>
        /// Animations are started together and the group ends with the slowest: parts of 1 and 3
        /// seconds take 3, not 4. Being a Part itself, the group can stand in an array like a
        /// single view.
        /// </summary>
        public static Part Together(params Part[] parts) =>
            new(
                screen => Array.ForEach(parts, part => part.Show(screen)),
                screen => Wait.All([.. parts.Select(part => part.Animate(screen))])
            );
    }
}
