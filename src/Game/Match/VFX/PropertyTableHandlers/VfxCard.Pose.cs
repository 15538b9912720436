/*
 * Works out where the linked card, this object and the target stand, and moves the card into the
 * effect. SetParameters calls PlaceTarget, which stores a scale for TakeLinkedCard to apply.
 * TakeLinkedCard runs on enabling and before the play starts; it copies the card's pose and then
 * lifts the card, unless takeType is DoNotTake. A card that is not taken can be followed in
 * OnLateUpdate instead.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.Utils;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

public sealed partial class VfxCard
{
    static readonly Quaternion LayFlat = Quaternion.Euler(90, 0, 0);
    static readonly Quaternion StandUp = Quaternion.Euler(-90, 0, 0);

    bool IsBoardCard => linkedCard is BoardCardViewModel;

    bool IsWhole => takeType == TakeType.WholeCard;

    /// <summary>From the linked transform's rotation to this object's, which the two inner transforms undo.</summary>
    Quaternion Correction => IsBoardCard != IsWhole ? StandUp : Quaternion.Identity;

    protected override void OnLateUpdate()
    {
        if (takeType != TakeType.DoNotTake || !syncToCardPosition || LinkedTransform is not { } card)
            return;

        if (applyScaleToCard && !IsBoardCard)
            card.SetWorldScale(adjustTransform.WorldScale);
        else
            adjustTransform.LocalScale = card.WorldScale;
        CopyPose(card);
    }

    void PlaceTarget(Transform target, Parameters parameters, int index)
    {
        if (parameters.TryGetParamSingle(VFXParameters.TargetPosition, index, out Vector3 position))
            target.Position = position;
        // The parameter is treated as the view's rotation, so the visuals' own turn within it is
        // added: 90 degrees and a resting turn of 10 about the same axis give 100 before
        // Correction.
        if (parameters.TryGetParamSingle(VFXParameters.TargetRotation, index, out Quaternion rotation))
            target.Rotation = rotation * RestingTurn() * Correction;

        // Per axis, a target scale of 1.5 over a view scale of 0.5 gives 3; if either parameter is
        // missing, TakeLinkedCard uses one.
        targetLossyScale =
            parameters.TryGetParamSingle(VFXParameters.TargetLocalScale, index, out Vector3 scale)
            && parameters.GetParamSingle<Transform>(VFXParameters.Transform, index) is { } view
                ? scale / view.LocalScale
                : null;
    }

    /// <summary>How the linked transform lies within its view when no effect has it.</summary>
    Quaternion RestingTurn()
    {
        if (IsWhole || linkedCard is not { VisualsTransform: var visuals } view)
            return Quaternion.Identity;

        // Visuals on loan turn with the effect that holds them, so their resting rotation is
        // rebuilt from the old parent and local rotation.
        var resting = visuals.GetComponent<VfxCardAttachment>()
            is { IsTaken: true, OriginalValues: { Parent: { } home } original }
            ? home.Rotation * original.LocalRotation
            : visuals.Rotation;
        return Quaternion.Inverse(view.Transform.Rotation) * resting;
    }

    void TakeLinkedCard()
    {
        if (linkedCard is not { } view || LinkedTransform is not { } card)
            return;

        // The card is already in the effect, so its present pose no longer tells where it came
        // from; it is only seated in the container again.
        if (loan is not null)
        {
            card.SetParent(container, keepWorldPose: false);
            card.ResetLocalPose();
            return;
        }

        initialTransform?.SetPositionAndRotation(card.Position, card.Rotation * Correction);
        initialTransform?.LocalScale = Vector3.One;
        targetTransform?.LocalScale = targetLossyScale ?? Vector3.One;
        Transform.LocalScale = Vector3.One;
        adjustTransform.LocalScale = card.WorldScale;
        // Must come before Lift, which gives the card the container's pose: unless that matches
        // the old one, the card jumps.
        CopyPose(card);
        if (takeType != TakeType.DoNotTake)
            Lift(view, card);
        FullCard?.SetActive(true);
    }

    void Lift(BaseCardViewModel view, Transform card)
    {
        loan = card.GetOrAdd<VfxCardAttachment>().Take(container, shouldResetAfter: !IsWhole || resetAfter);
        card.SetActive(true);
        card.ResetLocalPose();
        // ReleaseLinkedCard clears the references on disabling, so each new loan adds its own.
        view.NewReference().AddTo(references);
        if (!IsWhole)
            FullCard?.GetComponent<SmoothFollowTransform>()?.Enabled = false;
    }

    /// <summary>
    /// The turns about X cancel out, so a lifted card keeps its world rotation: board visuals get
    /// -90 here and +90 in adjustTransform, a whole board card 0, +90 and then -90 in the
    /// container.
    /// </summary>
    void CopyPose(Transform card)
    {
        Transform.SetPositionAndRotation(card.Position, card.Rotation * Correction);
        adjustTransform.LocalRotation = IsWhole || IsBoardCard ? LayFlat : Quaternion.Identity;
        if (IsWhole)
            container.LocalRotation = IsBoardCard ? StandUp : Quaternion.Identity;
    }
}
