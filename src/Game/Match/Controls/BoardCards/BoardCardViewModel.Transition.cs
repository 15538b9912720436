/*
 * Plays one card's step from the model it shows to the next one. TransitionToModel refreshes the
 * layout, starts the face change and awaits TurnAndMove, which turns or reveals the card and then
 * moves it on the board or away from it. The result is a Switch: after ByTransition the new model
 * is committed here, while after ByEffect the method calls AwaitEffects and returns without
 * committing. Until then Model still holds the old state, and the comparisons with newModel depend
 * on that.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class BoardCardViewModel
{
    const float GlideSeconds = 0.25f;

    public EasingUtils.CurveParams removeCurve = new();
    public EasingUtils.CurveParams swapCurve = new();
    public EasingUtils.CurveParams discardCurve = new();
    public EasingUtils.CurveParams attackCurve = new();

    /// <summary>Seconds between the opponent's cards as they arrive.</summary>
    public float placementDelay;

    /// <summary>Seconds that the opponent's first card waits before it moves.</summary>
    public float opponentPlacementOffset;
    public SoundEvent? genericDiscardAudio;
    public SoundEvent? replacedAudio;
    public SoundEvent? playerPlacedAudio;
    public SoundEvent? opponentPlacedAudio;
    public SoundEvent? onPowerDecreaseAudio;

    [Inject]
    INeverBeforeSeenService neverBeforeSeenService = null!;

    /// <summary>
    /// The preview slot last acted on, so that an unchanged preview starts no second movement.
    /// OnCardFetched clears it for the next card.
    /// </summary>
    string? lastPreviewSlotId;

    /// <summary>Who makes the new model current.</summary>
    enum Switch
    {
        ByTransition,
        ByEffect,
    }

    public override async Task TransitionToModel(BoardCardModel? newModel)
    {
        if (newModel is null)
            return;

        StopAwaitingEffects();
        NextModel = newModel;
        // Sets faceUp, which Facing reads in TurnAndMove, so it must come before the rotation is
        // worked out.
        UpdateLayout(newModel);
        CheckForPowerChangesAndPlayAudio(newModel);
        await PlayTraitEffect(newModel);
        if (newModel.WillDie && Model?.WillDie != true)
            QueueWillDieOverlay();

        // Started but not awaited yet, so the face can change while the card moves. The
        // ByTransition path waits for it before committing.
        var faceChange = ChangeFace(newModel);
        Raise(newModel.IsInConflict || newModel.Interacting);
        if (await TurnAndMove(newModel) == Switch.ByEffect)
        {
            AwaitEffects();
            return;
        }

        supportGained.Value = newModel.SlotID is null ? null : newModel.IsSupported && newModel.IsFaceUp == true;
        await HandleSeducedVfx(newModel, Model, MakeInitialParameters(newModel));
        await faceChange;
        lastSlotId = newModel.SlotID;
        Commit(newModel);
    }

    void CheckForPowerChangesAndPlayAudio(BoardCardModel newModel)
    {
        // Both figures must be known, since a comparison with null is false and posts nothing. A
        // player's card that goes from 5 to 3 in a conflict posts the sound; from 3 to 5 it does
        // not.
        if (
            Model is { IsPlayerCard: true }
            && newModel.IsInConflict
            && FaceOf(newModel)?.Influence?.Value < FaceOf(Model)?.Influence?.Value
        )
            onPowerDecreaseAudio?.Post(this);
    }

    void QueueWillDieOverlay()
    {
        if (willDieOverlay is null)
            return;

        willDieOverlay.Stop();
        willDieOverlay.Time = 0;
        willDieOverlay.SetActive(true);
        EffectQueue.AddPlayableGraphEntry(
            EffectQueue.MakePlayableGraphEntry(willDieOverlay, new() { ForgetMeObservable = Observable.Return(true) })
        );
    }

    /// <summary>
    /// Swaps the face at once for a card that was not seated or whose figures become known or
    /// hidden, and otherwise lets the face animate. A transformed card keeps its old face here;
    /// Stay runs PlayTransformAnim for it.
    /// </summary>
    Task ChangeFace(BoardCardModel newModel)
    {
        // The figures of a hidden card are unknown, so there is nothing to count them from or to.
        if (Model?.SlotID is null || lastSlotId is null || Model.IsKnown != newModel.IsKnown)
            card.Model = newModel.CardModel;
        else if (!HasTransformed(Model, newModel))
            return card.TransitionToModel(newModel.CardModel);
        return Task.CompletedTask;
    }

    async Task<Switch> TurnAndMove(BoardCardModel newModel)
    {
        var offset = GetTargetOffset(newModel);
        var rotation = offset.Rotation * Facing;
        // The first case that fits wins, so a card spawned with a known side takes its rotation at
        // once, with no hiding or reveal.
        if (newModel is { IsFaceUp: not null, JustSpawned: true })
            Transform.Rotation = rotation;
        else if (newModel.IsFaceUp == false)
        {
            highlight?.SetActive(false);
            if (newModel.NextLocation != CardLocation.Hand)
                await PlayHideAnim(rotation, newModel.AbilityComboSpeed);
        }
        else if (newModel is { IsFaceUp: true, RevealedThisState: true })
        {
            // The reveal starts face down, whatever rotation the card had. PlayRevealAnim is given
            // the final pose; without an anchor the sum is null and the card's present position is
            // used instead.
            Transform.LocalRotation = offset.Rotation * FaceDown;
            await PlayRevealAnim(
                newModel,
                AnchorOf(newModel.SlotID)?.Position + offset.Position ?? Transform.Position,
                rotation
            );
            if (
                newModel is { IsPlayerCard: false, IsToken: false, CardId: { } cardId }
                && newModel.CardModel?.FullCardModel is not { IsObscured: true }
            )
                neverBeforeSeenService.RequestNewCard(cardId);
            return Switch.ByEffect;
        }

        return newModel.SlotID is not null
            ? await CardAnimsOnBoard(newModel, offset.Position, rotation)
            : await HandleCardOffBoard(newModel, offset.Position);
    }

    async Task<Switch> CardAnimsOnBoard(BoardCardModel newModel, Vector3 offset, Quaternion rotation)
    {
        if (AnchorOf(newModel.SlotID) is { } anchor)
        {
            var seat = new Seat(anchor, anchor.Position + offset, rotation);
            if (await (HasMoved(newModel) ? Arrive(newModel, seat) : Stay(newModel, seat)) == Switch.ByEffect)
                return Switch.ByEffect;
        }

        if (lastPreviewSlotId != newModel.PreviewSlotID)
        {
            lastPreviewSlotId = newModel.PreviewSlotID;
            // When AnchorOf finds nothing for the preview, the card heads for its own parent, the
            // anchor that it is seated under.
            if ((AnchorOf(lastPreviewSlotId) ?? Transform.Parent) is { } preview)
                await LerpToPosition(Transform.Position, preview.Position, swapCurve, newModel.AbilityComboSpeed);
        }
        return Switch.ByTransition;
    }

    /// <summary>
    /// A change of state within one slot counts too. A card pending on 1_1 that becomes seated on
    /// 1_1 has moved, and Arrive then sets it down there.
    /// </summary>
    bool HasMoved(BoardCardModel newModel) =>
        newModel.SlotID != lastSlotId
        || Model is null
        || Model.PendingPlacement != newModel.PendingPlacement
        || Model.LeavingPlacement != newModel.LeavingPlacement
        || Model.IsPlayerCard != newModel.IsPlayerCard;

    /// <summary>
    /// Chooses the entrance by where the card comes from, in this order: the hand, the same slot or
    /// an undoable placement, another slot, the discard pile, nowhere. A move from another slot and
    /// a summon end in ByEffect; the rest finish here and may add the placement effect.
    /// </summary>
    async Task<Switch> Arrive(BoardCardModel newModel, Seat seat)
    {
        if (newModel.PreviousLocation == CardLocation.Hand)
        {
            if (newModel is not { Phase: GamePhase.Turns, IsPlayerCard: true })
                await FlyFromHand(newModel, seat);
            Take(seat, keepWorldPose: false);
        }
        else if (lastSlotId == newModel.SlotID || (lastSlotId is not null && newModel.CanUndoPlacement))
            Take(seat);
        else if (lastSlotId is not null)
        {
            MoveUnder(seat.Anchor);
            await PlayMovementAnim(newModel, seat.Position, seat.Rotation);
            // TransitionToModel returns on ByEffect before it records the slot, so it is recorded
            // here. Otherwise the next model would count as another move.
            lastSlotId = newModel.SlotID;
            return Switch.ByEffect;
        }
        else if (newModel.CanBeReplaced)
            await ReturnFromDiscard(newModel, seat);
        else
        {
            Take(seat, keepWorldPose: false);
            lastSlotId = newModel.SlotID;
            await PlaySummonAnim(newModel, seat.Position, seat.Rotation);
            return Switch.ByEffect;
        }

        if (newModel.JustPlaced)
            PlayPlacementVfx(newModel);
        return Switch.ByTransition;
    }

    /// <summary>
    /// Parents first and poses second: the seat is in world space, so it holds whatever the
    /// parenting did to the position.
    /// </summary>
    void Take(Seat seat, bool keepWorldPose = true)
    {
        MoveUnder(seat.Anchor, keepWorldPose);
        Transform.SetPositionAndRotation(seat.Position, seat.Rotation);
    }

    Task Glide(BoardCardModel newModel, Vector3 position, Quaternion rotation) =>
        LerpToPosition(position, rotation, Ease.InOutQuad, GlideSeconds, newModel.AbilityComboSpeed);

    async Task FlyFromHand(BoardCardModel newModel, Seat seat)
    {
        var hand = slotLocator.GetFakeHandTransform(newModel.IsPlayerCard) ?? Transform;
        // A view that has a slot glides to the hand first. One without appears there at the hand's
        // scale and waits opponentPlacementOffset. The index then multiplies placementDelay: with
        // an offset of 0.1, a delay of 0.2 and index 2, such a card sets off after 0.5 seconds.
        if (lastSlotId is not null)
            await Glide(newModel, hand.Position, seat.Rotation);
        else
        {
            (Transform.Position, Transform.LocalScale) = (hand.Position, hand.LocalScale);
            await Wait.Seconds(opponentPlacementOffset, DestroyToken);
        }

        (newModel.IsPlayerCard ? playerPlacedAudio : opponentPlacedAudio)?.Post(this);
        if (newModel.PlacementIndex > 0)
            await Wait.Seconds(placementDelay * newModel.PlacementIndex, DestroyToken);
        this.TweenTo(Animate.Scale, 1, GlideSeconds);
        await Glide(newModel, seat.Position, seat.Rotation);
    }

    async Task ReturnFromDiscard(BoardCardModel newModel, Seat seat)
    {
        var pile = slotLocator.GetDiscardTransform(newModel.IsPlayerCard)?.Position ?? seat.Position;
        Take(seat with { Position = pile });
        Transform.LocalScale = Vector3.One;
        await LerpToPosition(pile, seat.Position, discardCurve, newModel.AbilityComboSpeed);
        smoothFollowTransform?.SnapToTarget(snapY: false);
    }

    async Task<Switch> Stay(BoardCardModel newModel, Seat seat)
    {
        if (newModel.CanUndoPlacement)
            return Switch.ByTransition;

        var before = Model;
        // The attack curve serves both the start and the end of an attack; Glide serves while
        // IsAttacking stays the same.
        if (before?.IsAttacking == newModel.IsAttacking)
            await Glide(newModel, seat.Position, seat.Rotation);
        else
            await LerpToPosition(Transform.Position, seat.Position, attackCurve, newModel.AbilityComboSpeed);

        if (!HasTransformed(before, newModel))
            return Switch.ByTransition;

        await PlayTransformAnim(before, newModel);
        return Switch.ByEffect;
    }

    async Task<Switch> HandleCardOffBoard(BoardCardModel newModel, Vector3 offset)
    {
        if (newModel.Replaced && Model?.Replaced == false)
            replacedAudio?.Post(this);
        draggableElement?.Enabled = false;

        // DestinationOf also writes Discard into a model whose NextLocation is None.
        // PlayLeavingEffect reads NextLocation afterwards and relies on this: such a card gets the
        // Defeat effect unless it was replaced.
        var anchor = DestinationOf(newModel) switch
        {
            CardLocation.Discard or CardLocation.Dead => slotLocator.GetDiscardTransform(Model?.IsPlayerCard ?? true),
            CardLocation.Hand or CardLocation.Seduced => slotLocator.GetRecallTransform(player: false),
            _ => null,
        };
        if (anchor is not null)
        {
            if (PlayLeavingEffect(newModel, anchor.Position + offset) is { } queueing)
            {
                await queueing;
                return Switch.ByEffect;
            }
            await SlideAway(anchor, newModel.AbilityComboSpeed);
        }

        Transform.LocalScale = Vector3.One;
        draggableElement?.Enabled = true;
        return Switch.ByTransition;
    }

    /// <summary>
    /// Null means that no effect fits, and the caller slides the card to its anchor. A discarded
    /// card with no TransitionState falls with Defeat, while the reason Replaced gives null.
    /// </summary>
    Task? PlayLeavingEffect(BoardCardModel newModel, Vector3 end) =>
        newModel switch
        {
            { NextLocation: CardLocation.Discard } when newModel.TransitionState?.Reason != TransitionReason.Replaced =>
                PlayFallAnim(VFXTriggerTypes.Defeat, newModel, end),
            { NextLocation: CardLocation.Dead } => PlayFallAnim(VFXTriggerTypes.Destroy, newModel, end),
            { NextLocation: CardLocation.Hand, IsPlayerCard: false }
            or { NextLocation: CardLocation.Seduced, IsPlayerCard: true } => PlayReturnToHandAnim(newModel, end),
            _ => null,
        };

    async Task SlideAway(Transform anchor, float speed)
    {
        Transform.SetParent(anchor);
        var start = Transform.LocalPosition;
        // A card within 0.00001 units counts as already there (that distance squared is 1e-10), so
        // it neither sounds nor moves.
        if (start.LengthSquared() < 1e-10f)
            return;

        genericDiscardAudio?.Post(this);
        await Move(removeCurve, speed, t => Transform.LocalPosition = Maths.Lerp(start, Vector3.Zero, t));
    }

    /// <summary>
    /// A place to settle: the anchor to be parented to, and a world pose with the offset already
    /// added.
    /// </summary>
    readonly record struct Seat(Transform Anchor, Vector3 Position, Quaternion Rotation);
}
