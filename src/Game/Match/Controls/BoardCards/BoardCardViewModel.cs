/*
 * Lays out one pooled card view and puts it in its place at once, while the transition methods of
 * the same class use the same helpers to animate the way there. OnModelChanged runs UpdateLayout,
 * sets the face, then stands the card on its slot or at its resting place off the board.
 * GetTargetOffset gives the pose on the slot, and Facing adds the side that shows. lastSlotId and
 * faceUp carry over from one model to the next; OnCardPooled and OnCardFetched clear the slot, the
 * model and the preview between cards.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Rendering;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One card on the board: its face, its overlays and its place on a slot.</summary>
public sealed partial class BoardCardViewModel : CardViewModel<BoardCardModel>
{
    static readonly Quaternion FaceDown = Quaternion.Euler(0, 0, 180);
    /// <summary>
    /// Animator flags, of which GetTargetOffset sets one and clears the rest. An icon name missing
    /// from this list would leave them all false.
    /// </summary>
    static readonly string[] PowerIconStates = ["On", "InConflict", "IsSharing", "Idle", "Off"];

    public ActiveCardViewModel card = null!;
    public CardShadow? shadow;
    public MeshRenderer? highlight;
    public Colour interactiveColour = new(0, 1, 1, 1);
    public SceneObject? playerPendingOverlay;
    public SceneObject? opponentPendingOverlay;
    public SceneObject? playerInConflictOverlay;
    public SceneObject? opponentInConflictOverlay;

    /// <summary>What lies on a card after the match: the light of the winners, or the dark of the losers.</summary>
    public SceneObject? light;
    public SceneObject? shade;

    /// <summary>The rims that tell whose card this is, face up or down.</summary>
    public SceneObject? playerRim;
    public SceneObject? opponentRim;
    public SceneObject? selectedOverlay;
    public SceneObject? replacementNote;
    public SceneObject? guardedSign;
    public TimelinePlayer? willDieOverlay;
    public Transform? effectOverlayTransform;
    public PreVisViewModel? preVisViewModel;
    public MatchSpeechViewModel? matchSpeechViewModel;
    public SetSortingOrderInChildren? setSortingOrderInChildren;
    public int normalOrderInLayer;
    public int aboveOrderInLayer = 2;
    public Offsets offsets = new();
    public SoundEvent? supportGainedAudio;
    public SoundEvent? supportLostAudio;

    readonly ReactiveProperty<bool?> supportGained = new();

    [Inject]
    ISlotLocator slotLocator = null!;

    [Inject]
    IBoardCardLocator boardCardLocator = null!;

    [Inject]
    MatchDialogueSystem matchDialogueSystem = null!;

    /// <summary>
    /// The slot that the view last settled on, or null when it has none. Null makes the next slot
    /// count as an entrance instead of a move.
    /// </summary>
    string? lastSlotId;
    /// <summary>
    /// The last side known. A model whose IsFaceUp is null leaves it unchanged.
    /// </summary>
    bool faceUp;

    public static IReadOnlyDictionary<string, BoardCardModel> StaticTestData =>
        new Dictionary<string, BoardCardModel>
        {
            ["Player Middle Column"] = Sample("1_0", isPlayer: true),
            ["Player Middle Row and Column"] = Sample("1_1", isPlayer: true),
            ["Opponent Middle Row"] = Sample("1_1", isPlayer: false),
        };

    public override FullCardViewModel? FullCard => card.FullCard;
    public override Transform VisualsTransform => card.Transform;
    public FullCardVisibility? FullCardVisibility => FullCard?.FullCardVisibility;

    Quaternion Facing => faceUp ? Quaternion.Identity : FaceDown;

    public Offsets GetOffsets() => offsets;

    public Transform GetEffectOverlayTransform() => effectOverlayTransform ?? Transform;

    public override IDisposable NewReference() => boardCardLocator.CardPool.NewReference(this);

    public override bool IsSpawned() => boardCardLocator.IsBoardCardSpawned(this);

    /// <summary>Makes a view from the pool forget the card that it showed last.</summary>
    public void OnCardFetched()
    {
        Model = null;
        // Null separates two cards: true for the last card and true for the next would otherwise
        // be no change, and the sound would be missed.
        supportGained.Value = null;
        lastPreviewSlotId = null;
        ResetCard();
        ShowVisuals();
        shadow?.ShowShadow(true);
    }

    public void OnCardPooled()
    {
        movement.Cancel();
        smoothFollowTransform?.SnapToTarget();
        lastSlotId = null;
    }

    public override Parameters MakeInitialParameters(BoardCardModel model)
    {
        var parameters = base.MakeInitialParameters(model);
        // Taken from the face now shown, not from the model passed in, so the result depends on
        // whether the face was changed before the call.
        parameters[VFXParameters.FullCardModel] = card.Model?.FullCardModel;
        parameters[VFXParameters.IsAttacking] = model.IsAttacking;
        return parameters;
    }

    static BoardCardModel Sample(string slotId, bool isPlayer) =>
        new()
        {
            IsPlayerCard = isPlayer,
            SlotID = slotId,
            CardModel = ActiveCardViewModel.StaticTestData["Player"],
        };

    protected override FullCardModel? FaceOf(BoardCardModel model) => model.CardModel?.FullCardModel;

    protected override void OnStart()
    {
        WireInput();
        // Nulls are dropped only after the repeats, so they still count as a change: true, true
        // posts once, but true, null, true posts supportGainedAudio twice.
        supportGained
            .DistinctUntilChanged()
            .Where(gained => gained is not null)
            .Subscribe(gained => (gained == true ? supportGainedAudio : supportLostAudio)?.Post(this))
            .AddTo(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        dragEffect = Stop(dragEffect);
        pendingEffect = Stop(pendingEffect);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        movement.Cancel();
    }

    protected override void OnModelChanged(BoardCardModel model)
    {
        // Must come first, as Facing below depends on the faceUp that it sets.
        UpdateLayout(model);
        ShowVisuals();
        card.Model = model.CardModel;
        Raise(model.IsInConflict);

        var offset = GetTargetOffset(model);
        var rotation = Facing * offset.Rotation;
        if (model.SlotID is not null)
            StandOnSlot(model.SlotID, offset.Position, rotation);
        else if (RestingPlaceOf(model) is { } place)
            Transform.Position = place.Position + offset.Position;

        // A known side sets the local rotation over the one from StandOnSlot. With an unknown
        // side, a card that has a slot keeps the rotation it got there, and one off the board lies
        // face down.
        if (model.IsFaceUp is not null)
            Transform.LocalRotation = rotation;
        else if (model.SlotID is null)
            Transform.LocalRotation = FaceDown;
        // Recorded last, because StandOnSlot compares the new slot with the old one.
        lastSlotId = model.SlotID;
    }

    void ShowVisuals()
    {
        FullCard?.SetActive(true);
        card.SetActive(true);
    }

    void Raise(bool above) => setSortingOrderInChildren?.OrderInLayer = above ? aboveOrderInLayer : normalOrderInLayer;

    Transform? AnchorOf(string? slotId) => slotLocator.GetSlot(slotId)?.GetCardTransform();

    void StandOnSlot(string slotId, Vector3 offset, Quaternion rotation)
    {
        if (AnchorOf(slotId) is not { } anchor)
            return;

        // Parents only on a change of slot. A view that comes from no slot drops its old world
        // pose; one from another slot keeps it, and MoveUnder then snaps the follower.
        if (slotId != lastSlotId)
            MoveUnder(anchor, keepWorldPose: lastSlotId is not null);
        Transform.SetPositionAndRotation(anchor.Position + offset, rotation);
    }

    void MoveUnder(Transform anchor, bool keepWorldPose = true)
    {
        Transform.SetParent(anchor, keepWorldPose);
        if (keepWorldPose)
            smoothFollowTransform?.SnapToTarget(snapY: false);
    }

    /// <summary>
    /// A seduced card rests at the other side's recall point, so a player's card goes to
    /// GetRecallTransform(false), while a card bound for the hand rests at its own side's.
    /// DestinationOf turns None into Discard first.
    /// </summary>
    Transform? RestingPlaceOf(BoardCardModel model) =>
        DestinationOf(model) switch
        {
            CardLocation.Seduced => slotLocator.GetRecallTransform(!model.IsPlayerCard),
            CardLocation.Hand => slotLocator.GetRecallTransform(model.IsPlayerCard),
            CardLocation.Discard or CardLocation.Dead => slotLocator.GetDiscardTransform(model.IsPlayerCard),
            _ => null,
        };

    /// <summary>A card that has no destination is discarded, and its model told so.</summary>
    static CardLocation DestinationOf(BoardCardModel model) =>
        model.NextLocation == CardLocation.None ? model.NextLocation = CardLocation.Discard : model.NextLocation;

    /// <summary>The card's pose against its slot's centre. Also tells the power icon what the card is doing.</summary>
    (Vector3 Position, Quaternion Rotation) GetTargetOffset(BoardCardModel model)
    {
        var isPlayer = model.IsPlayerCard;
        // The first case that fits wins: a card in conflict that has also used support gets the
        // conflict pose and InConflict. Backup being given and support already used share one pose
        // and differ only in the icon, On or Off.
        var (anchor, icon) = model switch
        {
            { IsInConflict: true } => (
                isPlayer ? offsets.playerConflicting : offsets.opponentConflicting,
                "InConflict"
            ),
            { IsProvidingBackup: true } => (offsets.usedSupport, "On"),
            { IsSharingSpace: true } => (isPlayer ? offsets.playerSharing : offsets.opponentSharing, "IsSharing"),
            { UsedSupport: true } => (offsets.usedSupport, "Off"),
            _ => (null, "Idle"),
        };
        foreach (var state in PowerIconStates)
            FullCard?.GetCardBase()?.powerIconAnimator?.SetBool(state, state == icon);

        // In a conflict the card placed first is lifted by 0.5 and the later one by 0.75, which
        // adds 0.25 between them. Outside a conflict, an opponent's card in a shared space gets
        // 0.8 only while it is pending or in the turn it was placed.
        var lift =
            model.IsInConflict ? (model.PlacedBeforeOtherCard ? 0.5f : 0.75f)
            : model.IsSharingSpace && !isPlayer && (model.WasPlacedThisTurn || model.PendingPlacement) ? 0.8f
            : 0;
        // Without an anchor the lift is ignored too, and the card lies at the slot's centre.
        return anchor is null
            ? (Vector3.Zero, Quaternion.Identity)
            : (anchor.LocalPosition + Vector3.Up * lift, anchor.LocalRotation);
    }

    /// <summary>
    /// Brings everything that shows the card's state up to date without moving the card, for both
    /// the immediate path and the animated one.
    /// </summary>
    void UpdateLayout(BoardCardModel model)
    {
        UpdateChannels(model);
        faceUp = model.IsFaceUp ?? faceUp;
        UpdateInput(model);

        // A model without a face leaves the rims as they were, as for a removed card that Trace
        // could not find.
        if (model.CardModel is not null)
            ShowForSide(playerRim, opponentRim, true);
        ShowForSide(playerPendingOverlay, opponentPendingOverlay, model.ShowPendingOverlay);
        ShowForSide(playerInConflictOverlay, opponentInConflictOverlay, model.IsInConflict && !model.IsDefeated);
        // IsLit has three states: true shows the light, false the shade, null neither.
        light.DoTweenSetActive(model.IsLit == true).Forget();
        shade.DoTweenSetActive(model.IsLit == false).Forget();
        selectedOverlay?.SetActive(model.IsSelected);
        replacementNote?.SetActive(model.Removing);
        guardedSign?.SetActive(model.IsGuarded);
        if (model.CardId is not null && matchSpeechViewModel is not null)
            matchDialogueSystem.AssignSpeaker(model.CardId, matchSpeechViewModel);

        highlight?.Override(Material.ColourInput, interactiveColour);
        // InteractingSomewhereElse rules out only moving and undoing; a card that can be selected
        // stays highlighted.
        highlight?.SetActive(
            model.CanBeSelected || ((model.CanMove || model.CanUndoPlacement) && !model.InteractingSomewhereElse)
        );
        // This only hides the overlay. QueueWillDieOverlay shows it, when WillDie turns true in a
        // transition.
        if (!model.WillDie)
            willDieOverlay?.SetActive(false);
        preVisViewModel?.Model = model.PreVisModel;

        void ShowForSide(SceneObject? player, SceneObject? opponent, bool show)
        {
            // Both sides are set each time, so a card that changes owner loses the old owner's
            // object.
            player.DoTweenSetActive(show && model.IsPlayerCard).Forget();
            opponent.DoTweenSetActive(show && !model.IsPlayerCard).Forget();
        }
    }

    /// <summary>Where a card stands on its slot, by what it is doing there.</summary>
    public sealed class Offsets
    {
        public Transform? defaultTransform;
        public Transform? playerSharing;
        public Transform? opponentSharing;
        public Transform? playerConflicting;
        public Transform? opponentConflicting;
        public Transform? usedSupport;
    }
}
