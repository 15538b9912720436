/*
 * Moves a hand card from one model to the next and plays its ways out of and into the hand.
 * TransitionToModel lays out the new model first, then awaits the effects in turn, and commits the
 * model at the end unless the card transformed. The moves that take a card away each begin a new
 * run of leaving, which cancels the one before, and OnDisabled cancels the last. Position is
 * mostly eased on the visuals and scale on the root, so the two can run side by side.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class HandCardViewModel
{
    const float ShownScale = 3;
    const float PlacedScale = 1.25f;

    public ClipPlayer? animComponent;
    public AnimationClip? placeAnimation;
    public EasingUtils.CurveParams previewCurve = new();
    public EasingUtils.CurveParams placeCurve = new();
    public float discardCurveDelay = 1;
    public IdToWwiseEventMapping? cardPlacedIdAudioMapping;
    public CardRarityToWwiseEventMapping? cardPlacedRarityAudioMapping;

    // Ends when the view goes back to the pool, or it would carry off the next card that the view shows.
    readonly LatestRun leaving = new();

    [Inject]
    ISlotLocator slotLocator = null!;

    public override async Task TransitionToModel(HandCardModel? newModel)
    {
        if (newModel is null)
            return;

        // Kept because the effects below compare the old model with the new one.
        var current = Model;
        var isAnotherCard = current?.Uid != newModel.Uid;
        // The same card also needs its face replaced when it becomes known or unknown, as when an
        // opponent's card is revealed.
        var hasAnotherFace = isAnotherCard || current?.IsKnown != newModel.IsKnown;
        NextModel = newModel;
        if (hasAnotherFace)
            card?.Model = newModel.CardModel;
        UpdateLayout(newModel);
        // A view that takes over another card snaps to its pose; only the same card may be seen
        // moving into or out of the mulligan.
        if (isAnotherCard)
            mulliganTween?.Snap(newModel.InMulliganState);
        else
            mulliganTween?.SetState(newModel.InMulliganState).Forget();

        await HandleSeducedVfx(newModel, current, MakeInitialParameters(newModel));
        await PlayTraitEffect(newModel);
        // A transformation brings its own change of face, so it skips the face's transition and
        // the commit below.
        if (HasTransformed(current, newModel))
        {
            await PlayTransformAnim(current, newModel);
            AwaitEffects();
            return;
        }

        // A face replaced above already shows the new model and has nothing left to animate.
        if (!hasAnotherFace && card is not null)
            await card.TransitionToModel(newModel.CardModel);
        Commit(newModel);
    }

    /// <summary>An opponent's card shows itself, then flies to its slot.</summary>
    public async Task PlayFromHandAnim(string? slotId, Transform? previewPosition, float speed)
    {
        Relayout();
        // Switched off so that the follower does not pull against the ease; OnEnabled switches it
        // on again.
        smoothFollowTransform?.Enabled = false;
        var (from, scale) = (VisualsTransform.Position, Transform.LocalScale);
        // Without a preview position the card grows where it is.
        var to = previewPosition?.Position ?? from;
        await EasingUtils.Ease(previewCurve.WithMultipliedSpeed(speed), Step, leaving.Begin());
        // Not reached if the ease is cancelled, since the await then throws. The null model means
        // that no placing sound is played.
        await PlayPlaceAnim(null, slotId, speed);

        void Step(float t)
        {
            Transform.LocalScale = Maths.Lerp(scale, new(ShownScale), t);
            VisualsTransform.Position = Maths.Lerp(from, to, t);
        }
    }

    /// <summary>
    /// The returned task covers the clip only. The flight to the slot runs beside it under the same
    /// token, and is left out if the locator finds no slot.
    /// </summary>
    public Task PlayPlaceAnim(HandCardModel? model, string? slotId, float speed)
    {
        var token = leaving.Begin();
        PlacedSoundOf(model?.CardModel)?.Post(this);
        if (slotLocator.GetSlot(slotId)?.GetSlot() is { } slot)
            FlyInto(slot, visuals, speed, token).Forget();
        return UiUtils.PlayAnimation(animComponent, placeAnimation, token);
    }

    /// <summary>
    /// Moves the root and not the visuals, unlike the flight to a slot.
    /// </summary>
    public Task GenericRemove(EasingUtils.CurveParams curve, Vector3 target)
    {
        smoothFollowTransform?.Enabled = false;
        var start = Transform.Position;
        return EasingUtils.Ease(curve, t => Transform.Position = Maths.Lerp(start, target, t), leaving.Begin());
    }

    /// <summary>
    /// Waits on the destroy token, so a new run of leaving does not cut it short. A delay of zero
    /// or less hides the overlay again at once.
    /// </summary>
    public async Task PlayForcedDiscardAnim()
    {
        discardOverlay?.SetActive(true);
        if (discardCurveDelay > 0)
            await Wait.Seconds(discardCurveDelay, DestroyToken);
        discardOverlay?.SetActive(false);
    }

    /// <summary>Queues the effect that brings this card from the board to its place in the fan.</summary>
    public Task PlayReturnToHandAnim(ActiveAbility? ability, Vector3 position, Quaternion rotation, Vector3 localScale)
    {
        AwaitEffects();
        var parameters = MakeInitialParameters().Towards(position, rotation, localScale);
        return PlayReturnEffect(ability, ability is null ? parameters : EndingHere(parameters));
    }

    public Task PlaySummonAnim(Vector3 position, Quaternion rotation, Vector3 localScale) =>
        Effects.PlayVFX(
            VFXTriggerTypes.SummonToken,
            KnownModel?.CardId,
            EndingHere(MakeInitialParameters().Towards(position, rotation, localScale))
        );

    /// <summary>
    /// Makes the card visible again and, through OnParentChanged, has the container above it seat
    /// it anew.
    /// </summary>
    protected override void CatchUp()
    {
        base.CatchUp();
        this.SetActive(true);
        card?.SetActive(true);
        OnParentChanged();
    }

    Parameters EndingHere(Parameters parameters)
    {
        parameters[VFXParameters.EndCard] = this;
        parameters[VFXParameters.UseStartEndCards] = true;
        return parameters;
    }

    /// <summary>
    /// A card without an entry in the id mapping is silent. The rarity sound is used only when
    /// there is an entry whose sound is not valid.
    /// </summary>
    SoundEvent? PlacedSoundOf(FullCardModel? face) =>
        face is null || cardPlacedIdAudioMapping?.GetDataForId(face.AudioId) is not { } sound ? null
        : sound.IsValid() ? sound
        : cardPlacedRarityAudioMapping?.GetDataForId(face.Rarity);

    Task FlyInto(CardSlotViewModel slot, Transform face, float speed, CancellationToken token)
    {
        smoothFollowTransform?.Enabled = false;
        // Beside an opponent's card the player's card goes to the sharing offset and ends 0.7
        // above it instead of 0.2. Either offset falls back to the slot's card transform when
        // unset.
        var isShared = slot.Model?.HasOpponentCard == true;
        var anchor = (isShared ? slot.offsets.playerSharing : slot.offsets.defaultTransform) ?? slot.GetCardTransform();
        var (position, rotation, scale) = (face.Position, face.Rotation, Transform.LocalScale);
        var target = anchor.Position + new Vector3(0, isShared ? 0.7f : 0.2f, 0.1f);
        // The quarter turn about x lays the card down, and FacingOf keeps a face-down card face
        // down.
        var lyingFlat = anchor.Rotation * Quaternion.Euler(90, 0, 0) * FacingOf(Model);
        return EasingUtils.Ease(placeCurve.WithMultipliedSpeed(speed), Step, token);

        void Step(float t)
        {
            Transform.LocalScale = Vector3.Lerp(scale, new(PlacedScale), t);
            face.SetPositionAndRotation(Vector3.Lerp(position, target, t), Maths.Lerp(rotation, lyingFlat, t));
        }
    }
}
