/*
 * Shows one hand card: its face, overlays, glow and tutorial state, all derived from a
 * HandCardModel. A model set directly arrives through OnModelChanged and one reached by animation
 * through TransitionToModel; both lead to UpdateLayout, which can run again at any time for the
 * same model. Views are pooled, so ResetCard, OnEnabled and OnDisabled have to undo what one card
 * left behind before the view shows another. canShowPreview gates input, glow and most overlays
 * while a card is shown full screen.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One card in a hand, which the player can tap, pick and drag.</summary>
public sealed partial class HandCardViewModel : CardViewModel<HandCardModel>
{
    /// <summary>
    /// The key under which the name is added to the face's visibility, so that removing it leaves
    /// other layers alone.
    /// </summary>
    const string NameLayer = "showPreviewStats";

    public FullCardViewModel? card;

    /// <summary>Holds the face with its overlays, and turns over to hide it.</summary>
    public Transform visuals = null!;
    public SceneObject? playerPendingOverlay;
    public SceneObject? opponentPendingOverlay;
    public SceneObject? discardOverlay;
    public SceneObject? bannedOverlay;
    public Label? bannedNumberText;
    public SceneObject? selectedMulliganOverlay;
    public SceneObject? exchangedOverlay;

    /// <summary>The glow of a card that can be played or picked now.</summary>
    public SceneObject? playableOverlay;
    public SceneObject? selectedOverlay;
    public PreVisViewModel? preVisViewModel;
    public MatchSpeechViewModel? matchSpeechViewModel;
    public SmoothFollowTransform? smoothFollowTransform;
    public BaseTween? mulliganTween;

    /// <summary>Says what the card does while it cannot be opened.</summary>
    public SceneObject? mulliganNote;
    public ServerLocaliseText? mulliganAbilityText;

    /// <summary>Stands in place of the note under a card without an ability.</summary>
    public SceneObject? mulliganPlainText;

    /// <summary>
    /// Belongs to the latest layout only: UpdateLayout clears it and fills it again.
    /// </summary>
    readonly CompositeDisposable modelSubscriptions = [];
    readonly ReactiveProperty<bool> canShowPreview = new(true);
    readonly ReactiveProperty<string?> hoveringOverSlot = new();

    [Inject]
    IHandCardLocator handCardLocator = null!;

    [Inject]
    MatchDialogueSystem matchDialogueSystem = null!;

    [Inject]
    IFtueService ftueService = null!;

    public static IReadOnlyDictionary<string, HandCardModel> StaticTestData =>
        new Dictionary<string, HandCardModel> { ["Player"] = Sample(0) };

    public override FullCardViewModel? FullCard => card;
    public override Transform VisualsTransform => visuals;
    public int IndexInHand { get; set; }
    public ComponentPool<HandCardViewModel>? CardPool { get; set; }

    /// <summary>The slot under the dragged card, if the card may go there.</summary>
    public IObservable<string?> HoveringOverSlot => hoveringOverSlot;

    public static HandCardModel Sample(int cardIndex) =>
        new()
        {
            CardIndex = cardIndex,
            IsPlayerCard = true,
            IsFaceUp = true,
            Interactable = true,
            CardModel = FullCardViewModel.StaticTestData["Example"],
        };

    /// <summary>
    /// A view that came from no pool has nothing to count, so the reference is empty.
    /// </summary>
    public override IDisposable NewReference() => CardPool?.NewReference(this) ?? Disposable.Empty;

    // The scene's locator knows the player's hand and the stand-ins, but not the opponent's fan.
    public override bool IsSpawned() =>
        (this.GetComponentInParent<IHandCardLocator>() ?? handCardLocator).IsHandCardSpawned(this);

    /// <summary>
    /// The drag effect is channelled and goes on until it is stopped, so a card that leaves in
    /// mid-drag has to stop it here.
    /// </summary>
    public override void DisposeCard()
    {
        base.DisposeCard();
        Effects.StopChannellingVFX(DragChannel, VFXTriggerTypes.Dragging);
    }

    /// <summary>Puts a view from the pool back in its resting pose, showing no card.</summary>
    public void ResetCard()
    {
        Model = null;
        // A drag left over from the last card would make the next one, lying at rest, play the
        // dropped sound in FollowDrag.
        lastDrag = default;
        handCardInputController?.ResetDragFollower();
        selectedMulliganOverlay?.SetActive(false);
        visuals.ResetLocalPose();
        // Sampling the clip at its start takes back what the placing animation changed.
        if (animComponent is not null)
            placeAnimation?.Sample(animComponent, 0);
        // Comes after the pose is reset, so that the next card does not glide in from where the
        // last one ended.
        smoothFollowTransform?.SnapToTarget();
    }

    /// <summary>Stands in for a card in an effect, which counts its figures from one model to the other.</summary>
    public void StandIn(HandCardModel before, HandCardModel after)
    {
        // The face has to hold the old figures before its stats are told which ones to count to.
        Model = before;
        NextModel = after;
        card?.GetCardBase()?.PowerStat?.SetNextModel(after.CardModel?.Influence);
        card?.GetCardBase()?.BloodStat?.SetNextModel(after.CardModel?.Blood);
    }

    protected override FullCardModel? FaceOf(HandCardModel model) => model.CardModel;

    /// <summary>
    /// The leaving animations switch the follower off, and a view from the pool needs it again.
    /// </summary>
    protected override void OnEnabled()
    {
        card?.SetActive(true);
        visuals.SetActive(true);
        smoothFollowTransform?.Enabled = true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        leaving.Cancel();
    }

    protected override void OnParentChanged() => this.GetComponentInParent<HandCardsContainerViewModel>()?.Reseat(this);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        modelSubscriptions.Dispose();
    }

    /// <summary>
    /// The direct way, without effects: the face, the layout and the mulligan pose change at once.
    /// </summary>
    protected override void OnModelChanged(HandCardModel model)
    {
        card?.Model = model.CardModel;
        UpdateLayout(model);
        mulliganTween?.Snap(model.InMulliganState);
    }

    /// <summary>How the visuals are turned against the view.</summary>
    internal static Quaternion FacingOf(HandCardModel? model) =>
        model?.IsFaceUp == false ? Quaternion.Euler(0, 180, 0) : Quaternion.Identity;

    /// <summary>
    /// Without a stage nothing is locked. A popup that blocks locks all cards, while a forced card
    /// locks the others: if team 0 must play card 2, only that card stays free.
    /// </summary>
    static bool IsLockedBy(FtueStage? stage, HandCardModel model) =>
        stage?.FtuePopup?.BlockUntilDismissed == true
        || (stage?.ForcedCard is { } forced && (forced.Team != model.TeamIndex || forced.Card != model.CardIndex));

    void UpdateLayout(HandCardModel model)
    {
        // Cleared first, because AllowPreview and Light are subscribed anew below and would
        // otherwise pile up with each layout.
        modelSubscriptions.Clear();
        // Has to come before canShowPreview is read below: a source that emits on subscription,
        // like the model's default, has then already set it.
        model.CanShowPreview.Subscribe(AllowPreview).AddTo(modelSubscriptions);
        hoveringOverSlot.Value = model.HoveringValidSlot ? model.HoveringSlot : null;
        visuals.LocalRotation = FacingOf(model);
        UpdateInHandVisibilityOfStats(model);

        var stage = ftueService.FirstOpenStage(model.FtueStages);
        var isLocked = IsLockedBy(stage, model);
        var isFree = canShowPreview.Value;
        // While another card is dragged InteractingSomewhereElse is true, so the rest of the hand
        // loses its glow.
        var canPlay = !isLocked && model.CanPlace && !model.InteractingSomewhereElse && isFree;
        var canPick = model.CanBeSelected && isFree;
        UpdateSpeaker(stage?.FtueSpeech, model.CardId);
        // A stage that asks for a card to be inspected blocks dragging even on a card that is not
        // locked, which still glows if it can be placed.
        UpdateInput(model, isLocked || stage?.ForceCardInspection == true);
        Light(canPlay || canPick || model.InMulliganState || model.NeverDarken || !model.IsFaceUp);

        // Cards to choose from in the mulligan are lit but do not glow, and a card loses its glow
        // once it is being placed or discarded.
        playableOverlay?.SetActive(!model.Interacting && (canPlay || (canPick && !model.MulliganPhase)));
        playerPendingOverlay?.SetActive(model.IsPlayerCard && model.HoveringValidSlot && isFree);
        opponentPendingOverlay?.SetActive(!model.IsPlayerCard && model.HoveringValidSlot && isFree);
        discardOverlay?.SetActive(isFree && model.CanDiscard && model.Interacting);
        bannedOverlay?.SetActive(model.IsBanned);
        bannedNumberText?.Text = $"{model.BannedCount}";

        // Once the choice is confirmed, the cards that go keep their mark until they are gone.
        if (model.CanBeSelected || !model.MulliganPhase)
            selectedMulliganOverlay?.SetActive(model.IsMulliganSelected);
        // Marks a mulligan card that was in the deck in the state before, once the player's input
        // is no longer awaited.
        exchangedOverlay?.SetActive(model.IsExchanged);
        mulliganNote?.SetActive(model.MulliganDetails?.AbilityText is not null);
        mulliganAbilityText?.SetKey(model.MulliganDetails?.AbilityText);
        // Needs details without a text. Outside the mulligan there are no details, so both this
        // and the note stay hidden.
        mulliganPlainText?.SetActive(model.MulliganDetails is { AbilityText: null });
        selectedOverlay?.SetActive(model.IsSelected && !model.MulliganPhase);
        preVisViewModel?.Model = model.PreVisModel;
        FollowDrag(model);
    }

    /// <summary>
    /// A change of the value runs Relayout through the subscription in OnStart, before the preview
    /// is hidden.
    /// </summary>
    void AllowPreview(bool allow)
    {
        canShowPreview.Value = allow;
        if (!allow)
            handCardPreviewController?.HidePreview().Forget();
    }

    /// <summary>
    /// When another speaker has the line, this card gives up its place in Speakers; when it is the
    /// speaker itself, its bubble is assigned. Without a speech the list is left as it is.
    /// </summary>
    void UpdateSpeaker(FtueSpeech? speech, string? cardId)
    {
        if (speech is null || cardId is null)
            return;

        if (speech.SpeakerId != cardId)
            matchDialogueSystem.Speakers.RemoveAll(speaker => speaker.SpeakerId == cardId);
        else if (matchSpeechViewModel is not null)
            matchDialogueSystem.AssignSpeaker(cardId, matchSpeechViewModel);
    }

    // A darkened card lights up while it speaks, and while the tutorial points at it.
    void Light(bool lit) =>
        (matchSpeechViewModel?.IsActiveObservable ?? Observable.Return(false))
            .CombineLatest(
                card?.ftueDarkenShowAbove?.IsActiveObservable ?? Observable.Return(false),
                (speaks, isShown) => lit || speaks || isShown
            )
            .DistinctUntilChanged()
            .Subscribe(canPlay => card?.GetCardBase()?.SetDarkenLayer(canPlay))
            .AddTo(modelSubscriptions);

    /// <summary>
    /// The name appears throughout the mulligan, and otherwise only once the preview has fully
    /// grown. It is called on each layout and whenever Showing or Finished changes, so it has to
    /// cope with being repeated and with a null model.
    /// </summary>
    void UpdateInHandVisibilityOfStats(HandCardModel? model)
    {
        var preview = handCardPreviewController;
        if (
            model?.MulliganPhase == true
            || (preview?.Finished.Value == true && (preview.Showing.Value || model?.Interacting == true))
        )
            card?.FullCardVisibility.Add(NameLayer, new() { ShowName = true }, priority: 1);
        else
            card?.FullCardVisibility.Remove(NameLayer);
    }
}
