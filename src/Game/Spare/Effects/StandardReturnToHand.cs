/*
 * Moves a card from where it is to the target pose in the parameters, with a trail attached to it.
 * Play attaches the trail, awaits Fly and then detaches the trail even if the flight failed, so
 * that its particles can fade out by themselves.
 */
using Games.Quillmoor.UIFramework;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Legacy;

/// <summary>Flies a card back to a hand, with a trail that lingers behind it.</summary>
public sealed class StandardReturnToHand : BaseMatchVfxAsset
{
    public EasingUtils.CurveParams curve = new();
    public ITemplate<SceneObject>? vfxTemplateOnCard;
    public float vfxDestroyDelay;

    public override async Task Play(Parameters parameters, int index = 0)
    {
        var card = parameters.Require<Transform>(VFXParameters.Transform);
        var trail = vfxTemplateOnCard?.Instantiate(
            parameters.GetParam<Transform>(VFXParameters.VisualsTransform).OrNull() ?? card
        );
        try
        {
            await Fly(card, parameters);
        }
        finally
        {
            // The trail hangs under the card, and so may have been destroyed along with it during
            // the flight.
            if (trail.Exists())
                LeaveBehind(trail);
        }
    }

    Task Fly(Transform card, Parameters parameters)
    {
        // Captured once, because each step interpolates from the starting pose and not from the
        // current one.
        var (position, rotation, scale) = (card.Position, card.Rotation, card.LocalScale);
        return EasingUtils.Ease(
            curve.WithMultipliedSpeed(parameters.GetSpeed()),
            t =>
            {
                if (card.IsDestroyed)
                    return;

                // The targets are read again at each step, so a change to them in the parameters
                // bends the flight while it is under way.
                card.Position = Maths.Lerp(position, parameters.GetParam<Vector3>(VFXParameters.TargetPosition), t);
                card.Rotation = Maths.Slerp(rotation, parameters.GetParam<Quaternion>(VFXParameters.TargetRotation), t);
                card.LocalScale = Maths.Lerp(scale, parameters.GetParam<Vector3>(VFXParameters.TargetLocalScale), t);
            }
        );
    }

    void LeaveBehind(SceneObject trail)
    {
        // Detached first, so that destroying the card no longer takes the trail with it.
        // vfxDestroyDelay has to cover the time that the remaining particles need to fade.
        trail.Transform.SetParent(null);
        trail.GetComponent<ParticleSystem>()?.Stop();
        trail.DestroyAfter(vfxDestroyDelay);
    }
}
