/*
 * Moves the card's view and plays its effects for reveals, summons, moves, falls and returns to
 * hand. The LerpToPosition methods take their tokens from one shared LatestRun, which a fall
 * cancels before its own effect begins. The hide turn and the waits in a reveal depend on
 * DestroyToken instead, so cancelling a move does not end them. The effects receive a set of
 * parameters that starts from the card's pose and is extended for each case.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Match.VFX;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class BoardCardViewModel
{
    const float ArtWaitSeconds = 0.5f;

    public EasingUtils.CurveParams revealCurve = new();
    public SceneObject? revealedEarly;
    public float revealedEarlyDisplayTime;
    public PlacementParticleSystem[] placementParticleSystems = [];
    public ParticleSystem? impactVfx;
    public SoundEvent? deathAudio;
    public IdToWwiseEventMapping? cardMovedIdToWwiseEventMapping;
    public IdToWwiseEventMapping? cardSummonedIdToWwiseEventMapping;

    /// <summary>
    /// Issues the token for each move, so that a fall can cancel one still under way.
    /// </summary>
    readonly LatestRun movement = new();

    [Inject]
    ISummonTokenVfxController summonTokenVfxController = null!;

    public Task LerpToPosition(Vector3 start, Vector3 end, EasingUtils.CurveParams curve, float speed) =>
        Move(curve, speed, t => Transform.Position = Maths.Lerp(start, end, t));

    /// <summary>
    /// One eased t drives both the position and the rotation, so they arrive together.
    /// </summary>
    public Task LerpToPosition(
        Vector3 start,
        Vector3 end,
        Quaternion startRotation,
        Quaternion endRotation,
        EasingUtils.CurveParams curve,
        float speed
    ) =>
        Move(
            curve,
            speed,
            t =>
                Transform.SetPositionAndRotation(
                    Maths.Lerp(start, end, t),
                    Quaternion.Slerp(startRotation, endRotation, t)
                )
        );

    /// <summary>Tweens to a pose, and jumps there if that takes twice as long as it should.</summary>
    public async Task LerpToPosition(Vector3 end, Quaternion endRotation, Ease ease, float seconds, float speed)
    {
        // The first limit is a squared distance, so it means closer than 0.00001 units; the dot
        // product allows about 0.16 degrees. Returning here begins no new run.
        if (
            Vector3.DistanceSquared(Transform.Position, end) < 1e-10f
            && Quaternion.Dot(Transform.Rotation, endRotation) > 0.999999f
        )
            return;

        var token = movement.Begin();
        var tween = Tween
            .Sequence()
            .Append(this.TweenTo(Animate.Position, end, seconds).WithEase(ease))
            .Join(this.TweenTo(Animate.Rotation, endRotation, seconds).WithEase(ease))
            .WithTimeScale(speed);
        // Cancelling the token kills the tween where it stands, unlike the timeout below, which
        // completes it.
        using var stop = token.Register(() => tween.Kill());
        try
        {
            // With seconds at 0.4 the limit is 0.8 s, not scaled by speed. A cancelled run ends
            // quietly here, while a timeout still reaches the catch.
            await tween.WaitForEnd(token).Timeout(TimeSpan.FromSeconds(2 * seconds)).SuppressCancellation();
        }
        catch (TimeoutException timeout)
        {
            GameLogger.Exception(new TimeoutException("Timed Out while doing a BoardCard DoTween", timeout));
            tween.Kill(complete: true);
        }
    }

    /// <summary>Plays the heaviest burst that the card's cost allows.</summary>
    public void PlayPlacementVfx(BoardCardModel model) =>
        placementParticleSystems
            .Where(burst => burst.Weight <= model.CardWeight)
            .MaxBy(burst => burst.Weight)
            ?.ParticleSystem.Play();

    public Task PlayImpactAnim()
    {
        // The returned task is already complete, so awaiting it does not wait for the particles to
        // finish.
        impactVfx?.Play();
        return Task.CompletedTask;
    }

    protected override Parameters BasicParameters(BoardCardModel model)
    {
        var parameters = base.BasicParameters(model);
        parameters[VFXParameters.SlotId] = model.SlotID;
        return parameters;
    }

    protected override Parameters InPlaceParameters(BoardCardModel model, Vector3 position, Quaternion rotation)
    {
        var parameters = base.InPlaceParameters(model, position, rotation);
        // An effect played in place ends in the slot where the card already is.
        parameters[VFXParameters.EndSlotId] = model.SlotID;
        return parameters;
    }

    /// <summary>
    /// Speeds up the curve and runs it under a new movement token. Cancellation does not throw, so
    /// callers need no catch for a move that is cut short.
    /// </summary>
    Task<bool> Move(EasingUtils.CurveParams curve, float speed, Action<float> step) =>
        EasingUtils.Ease(curve.WithMultipliedSpeed(speed), step, movement.Begin()).SuppressCancellation();

    Task PlayHideAnim(Quaternion target, float speed)
    {
        var start = Transform.LocalRotation;
        // A difference below 1 skips the curve and sets the target at once. Anything larger eases
        // from the rotation read above, which must be captured before the first step changes it.
        if (Quaternion.Angle(start, target) >= 1)
            return EasingUtils.Ease(
                revealCurve.WithMultipliedSpeed(speed),
                t => Transform.LocalRotation = Quaternion.Slerp(start, target, t),
                DestroyToken
            );

        Transform.LocalRotation = target;
        return Task.CompletedTask;
    }

    async Task PlayRevealAnim(BoardCardModel model, Vector3 position, Quaternion rotation)
    {
        // Dragging stays off when this method ends; UpdateInput sets it again from a model.
        draggableElement?.Enabled = false;
        Raise(true);
        if (revealedEarly is not null && model.RevealedEarly)
        {
            revealedEarly.SetActive(true);
            await Wait.Seconds(revealedEarlyDisplayTime, DestroyToken);
            revealedEarly.SetActive(false);
        }

        // Continues at whichever comes first: FullCard reports that it is not loading, or 0.5 s
        // pass. Without the timer, art that never loads would hold up the reveal for good.
        if (FullCard is not null)
            await FullCard
                .IsLoading.Where(loading => !loading)
                .AsUnit()
                .Merge(Streams.Timer(TimeSpan.FromSeconds(ArtWaitSeconds)).AsUnit())
                .FirstValue(DestroyToken);

        var parameters = PoseParameters(model).Towards(position, rotation);
        parameters[VFXParameters.InConflict] = model.IsInConflict;
        parameters[VFXParameters.AudioId] = FaceOf(model)?.AudioId;
        parameters[VFXParameters.FullCardModel] = FaceOf(model);
        await Effects.PlayVFX(VFXTriggerTypes.Reveal, model.GenericVfxIds, parameters);
    }

    Task PlaySummonAnim(BoardCardModel model, Vector3 position, Quaternion rotation)
    {
        cardSummonedIdToWwiseEventMapping?.GetDataForId(FaceOf(model)?.AudioId)?.Post(this);
        FullCard?.SetActive(false);
        if (model.ActiveAbility is not { } ability)
            return Effects.PlayVFX(
                VFXTriggerTypes.SummonToken,
                model.TemplateId,
                InPlaceParameters(model, position, rotation)
            );

        // With an active ability the summon is handed to the controller together with the card's
        // target pose and current scale. The task returned is complete, so the caller does not
        // wait for that summon, as it does for the effect above.
        summonTokenVfxController.AddEntry(
            ability,
            new(this, model.SlotID, model.IsPlayerCard, position, rotation, Transform.LocalScale),
            speed: 1
        );
        return Task.CompletedTask;
    }

    Task PlayMovementAnim(BoardCardModel model, Vector3 position, Quaternion rotation)
    {
        cardMovedIdToWwiseEventMapping?.GetDataForId(FaceOf(model)?.AudioId)?.Post(this);
        return PlayAbilityEffect(
            VFXTriggerTypes.MoveFromAbility,
            model,
            PoseParameters(model).Towards(position, rotation)
        );
    }

    /// <param name="type">A defeat or a death.</param>
    async Task PlayFallAnim(VFXTriggerTypes type, BoardCardModel model, Vector3 end)
    {
        shadow?.ShowShadow(false);
        Raise(true);
        await Wait.NextFrame(DestroyToken);
        // Cancelled after the frame's wait, so that a move begun during that frame is ended too
        // and cannot keep writing the position while the fall plays.
        movement.Cancel();
        deathAudio?.Post(this);

        var parameters = PoseParameters(model).Towards(end, Facing);
        parameters[VFXParameters.FullCardModel] = card.Model?.FullCardModel;
        if (type == VFXTriggerTypes.Defeat)
            parameters[VFXParameters.CardUid] = model.Uid;
        await Effects.PlayVFX(type, model.TemplateId, parameters);
    }

    Task PlayReturnToHandAnim(BoardCardModel model, Vector3 end)
    {
        var parameters = PoseParameters(model).Towards(end, Transform.Rotation, Transform.LocalScale);
        // The card is going to a hand and not to a slot, so the effect must not be given one.
        parameters.Remove(VFXParameters.SlotId);
        return PlayReturnEffect(model.ActiveAbility, parameters);
    }

    /// <summary>The burst of a landing card that costs at least <paramref name="Weight"/>.</summary>
    public sealed record PlacementParticleSystem(int Weight, ParticleSystem ParticleSystem);
}
