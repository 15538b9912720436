/*
 * Plays a timeline that moves a card, and settles the card's final state in code rather than
 * trusting the timeline to do it. SetupAsIndex stores the target pose and the view model, an
 * UpdateModelMarker may switch the model midway, and Dispose applies whatever is still due.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>Carries a card to a new place. However it ends, the card is left on its target and on its next model.</summary>
public sealed class VfxGameAction : BaseMatchVfx, IPropertyTableSetter
{
    /// <summary>An anchor that is put on the target, for the timeline to aim at.</summary>
    public Transform? moveToTargetTransform;

    /// <summary>Never holds back the next state.</summary>
    public bool forgetMe;
    public bool evaluateAtStart;

    IDelayedViewModel? delayedViewModel;
    /// <summary>
    /// Set by the first model update of a play, so that Dispose doesn't advance the model a second
    /// time after a marker has done so.
    /// </summary>
    bool updatedModel;
    Transform? targetTransform;
    Vector3 targetPosition;
    Quaternion targetRotation;

    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) =>
        Skip
            ? null
            : director.MakePlayableGraphEntry(
                PlayableDirector,
                new() { DisposeAction = Dispose, ForgetMeObservable = forgetMe ? Observable.Return(true) : null }
            );

    public override void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        base.OnNotify(origin, notification);
        if (notification is UpdateModelMarker)
            UpdateModel();
    }

    public override void Dispose()
    {
        // Snaps the card to the exact pose, wherever the timeline stopped. Clearing the fields
        // below keeps a second Dispose from moving the card again.
        targetTransform.OrNull()?.SetPositionAndRotation(targetPosition, targetRotation);
        if (!updatedModel)
            UpdateModel();
        (targetTransform, delayedViewModel) = (null, null);
        base.Dispose();
    }

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        if (PlayableDirector is not { } player)
            return;

        SetupTargets(parameters, index);
        delayedViewModel = parameters.GetParamSingle<IDelayedViewModel>(VFXParameters.ViewModel, index);
        updatedModel = false;
        Expose(parameters, index);
        player.RebuildGraph();
        if (evaluateAtStart)
            ShowFirstFrame();
    }

    void SetupTargets(Parameters parameters, int index)
    {
        // With no target position, the card isn't moved at the end and the anchor stays where it
        // is.
        if (!parameters.TryGetParamSingle(VFXParameters.TargetPosition, index, out targetPosition))
            return;

        targetTransform = parameters.GetParamSingle<Transform>(VFXParameters.Transform, index);
        // Without a target rotation, the card keeps the one it has now, at setup, and not one that
        // the timeline gives it later.
        if (!parameters.TryGetParamSingle(VFXParameters.TargetRotation, index, out targetRotation))
            targetRotation = targetTransform?.Rotation ?? Quaternion.Identity;
        moveToTargetTransform?.SetPositionAndRotation(targetPosition, targetRotation);
    }

    void UpdateModel()
    {
        updatedModel = true;
        // A view model whose scene node is already destroyed is left alone, since Dispose can run
        // after the card has gone.
        if (delayedViewModel is not ISceneNode { IsDestroyed: true })
            delayedViewModel?.UpdateToNextModel();
    }
}
