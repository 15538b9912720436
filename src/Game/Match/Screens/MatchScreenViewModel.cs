using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Screens;

/// <summary>The match screen: hands each state's models to the board, the hands and the controls around them.</summary>
public sealed partial class MatchScreenViewModel : HudViewModel<MatchScreenModel>
{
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

    [Inject(Optional = true)]
    IScenePlayableDirector? scenePlayableDirector = null;

    [Inject]
    ISummonTokenVfxController summonTokenVfxController = null!;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    protected override void OnStart()
    {
        opponentPreVis?.SceneObject.Add(
            new HoldReporter(held => Invoke(model => held ? model.ShowOpponentPreVis : model.HideOpponentPreVis))
        );
        dialogueSystem?.UseScript(dialogueScript);
    }

    protected override void OnDestroyed()
    {
        EndTutorial();
        base.OnDestroyed();
    }

    protected override void OnModelChanged(MatchScreenModel model)
    {
        matchBackgroundMesh?.Model = model.MatchBackgroundMeshModel;
        boardReveal?.Model = model.BoardRevealModel;
        locationNameplate?.Model = model.LocationNameplateModel;
        slotGrid?.Model = model.GridModel;
        playerHand?.Model = model.PlayerHandModel;
        opponentHand?.Model = model.OpponentHandModel;
        boardCards?.Model = model.BoardCardsModel;
        laneHiding?.Model = model.LaneHidingModel;
        playerStatus?.Model = model.PlayerStatusModel;
        opponentStatus?.Model = model.OpponentStatusModel;
        nextTurnBanner?.Model = model.NextTurnBannerModel;
        playerOutOfCards?.Model = model.PlayerOutOfCardsModel;
        opponentOutOfCards?.Model = model.OpponentOutOfCardsModel;
        playerOutOfTime?.Model = model.PlayerOutOfTimeModel;
        effectConflictResultViewModel?.Model = model.EffectConflictResultModel;
        effectActivatedViewModel?.Model = model.EffectActivatedModel;
        turnControls?.Model = model.TurnControlsModel;
        matchOverlay?.Model = model.MatchOverlayModel;
        ftuePopupControllerViewModel?.Model = model.FtuePopupControllerModel;
        scoringViewModel?.Model = model.ScoringModel;
        phaseProgress?.Model = model.PhaseProgressControllerModel;
        phaseControls?.Model = model.PhaseControlsModel;
        playerBlood?.Model = model.PlayerBloodModel;
        opponentBlood?.Model = model.OpponentBloodModel;
        matchEnd?.Model = model.MatchEndScreenModel;
        stakeButton?.Model = model.StakeButtonModel;
        matchGoal?.Model = model.MatchGoalModel;
        hiddenWorldHud?.Model = model.HiddenWorldHudModel;
        UpdateLayout(model);
    }

    protected override void OnModelCleared() => Subscriptions.Clear();

    // The new model is held last: every step may compare it with the one before.
    protected override async Task Transition(MatchScreenModel newModel)
    {
        scenePlayableDirector?.ResetGraph();
        await PlayTransitionToModel(newModel);
        await PlayQueuedEffects();
        StoreModel(newModel);
    }

    async Task PlayTransitionToModel(MatchScreenModel next)
    {
        if (Model is { InResolutionPhase: true } && !next.InResolutionPhase)
            matchVfxService.PostEvent(MatchEventForVfx.GamePhaseResolutionFinished);
        summonTokenVfxController.Clear();

        var stage = ftueService.FirstOpenStage(next.FtueStages);
        BeginStage(stage, next);
        UpdateLayout(next);

        await matchBackgroundMesh.TransitionTo(next.MatchBackgroundMeshModel);
        await boardReveal.TransitionTo(next.BoardRevealModel);
        UpdateInactivityTimer(next);
        await matchGoal.TransitionTo(next.MatchGoalModel);
        await nextTurnBanner.TransitionTo(next.NextTurnBannerModel);

        var popup = ftuePopupControllerViewModel.TransitionTo(next.FtuePopupControllerModel);
        stakeButton?.QueueModel(next.StakeButtonModel).Forget();
        await TransitionTable(next);
        await TransitionStandings(next, blocksDuringScoring: stage?.BlockDuringScoring is not null);

        await matchEnd.TransitionTo(next.MatchEndScreenModel);
        await laneHiding.TransitionTo(next.LaneHidingModel);
        await hiddenWorldHud.TransitionTo(next.HiddenWorldHudModel);
        await SpeakStage(stage, next);
        await SpeakPawnQuip(next);
        await popup;
    }

    async Task TransitionTable(MatchScreenModel next)
    {
        await slotGrid.TransitionTo(next.GridModel);
        await playerOutOfCards.TransitionTo(next.PlayerOutOfCardsModel);
        await opponentOutOfCards.TransitionTo(next.OpponentOutOfCardsModel);
        await playerOutOfTime.TransitionTo(next.PlayerOutOfTimeModel);
        await locationNameplate.TransitionTo(next.LocationNameplateModel);
        await effectActivatedViewModel.TransitionTo(next.EffectActivatedModel);
        await effectConflictResultViewModel.TransitionTo(next.EffectConflictResultModel);
        await Wait.All(
            playerHand.TransitionTo(next.PlayerHandModel),
            opponentHand.TransitionTo(next.OpponentHandModel)
        );
        await phaseControls.TransitionTo(next.PhaseControlsModel);

        // A played card that has left the hand must not be out of sight while its blood is counted off.
        await Wait.All(
            playerBlood.TransitionTo(next.PlayerBloodModel),
            opponentBlood.TransitionTo(next.OpponentBloodModel),
            boardCards.TransitionTo(next.BoardCardsModel)
        );
    }

    /// <summary>The board's effects play before the scoring, unless the tutorial is to hold the scoring back.</summary>
    async Task TransitionStandings(MatchScreenModel next, bool blocksDuringScoring)
    {
        if (!blocksDuringScoring)
            await FlushEffects();

        await playerStatus.TransitionTo(next.PlayerStatusModel);
        await opponentStatus.TransitionTo(next.OpponentStatusModel);
        await turnControls.TransitionTo(next.TurnControlsModel);
        await phaseProgress.TransitionTo(next.PhaseProgressControllerModel);
        await matchOverlay.TransitionTo(next.MatchOverlayModel);
        await scoringViewModel.TransitionTo(next.ScoringModel);

        if (blocksDuringScoring)
            await FlushEffects();
    }

    async Task FlushEffects()
    {
        await PlayQueuedEffects();
        scenePlayableDirector?.ResetGraph();
    }

    Task PlayQueuedEffects()
    {
        if (scenePlayableDirector is null)
            return Task.CompletedTask;

        summonTokenVfxController.Publish().Forget();
        return scenePlayableDirector.PlayGraph(waitForNonBlocking: true);
    }

    /// <summary>Shows what has no animated form.</summary>
    void UpdateLayout(MatchScreenModel model)
    {
        Subscriptions.Clear();
        invalidInputBanner?.Bind(model.InvalidInputBannerModelObservable, allowAnimation: true).AddTo(Subscriptions);
        lowTimeScreenPulse?.Model = model.LowTimeScreenPulseModel;
        replayControls?.Model = model.ReplayControlModel;
        pickPrompt?.Model = model.PickPromptModel;
        matchBackground?.Model = model.MatchBackgroundModel;
        ShowLocation(model);
        opponentPreVis?.Interactable = model.InInputPhase;
        offscreenDummyCardsContainer?.Model = model.OffscreenDummyCardsContainerModel;
        opponentDummyHandCards?.Model = model.OpponentDummyHandCardsContainerModel;
    }

    void ShowLocation(MatchScreenModel model)
    {
        var hasRules = model.Modifiers.Length > 0;
        locationName?.SetKey(model.LocationName);
        locationNameplate?.SetActive(hasRules);
        locationButton?.SetActive(hasRules);
        locationInfoIcon?.SetActive(hasRules);
        matchLocationDescriptionViewModel?.Model = new()
        {
            LocationHeading = model.LocationHeading,
            LocationDescription = model.LocationDescription,
            Modifiers = model.Modifiers,
        };
        if (!hasRules)
            matchLocationDescriptionViewModel?.SetActive(false);
    }

    /// <summary>Tells when the pointer goes down on its object, and each time that it lifts or slips off.</summary>
    sealed class HoldReporter(Action<bool> report)
        : Component,
            IPointerDownHandler,
            IPointerUpHandler,
            IPointerExitHandler
    {
        public void OnPointerDown(PointerEvent pointer) => report(true);

        public void OnPointerUp(PointerEvent pointer) => report(false);

        public void OnPointerExit(PointerEvent pointer) => report(false);
    }
}
