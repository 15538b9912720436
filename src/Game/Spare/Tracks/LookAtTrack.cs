/*
 * Turns a bound transform to face a named target on each processed frame. The behaviour works out
 * the full rotation, and the base clip writes only the axes that are switched on, a step that
 * other turning clips can share.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Turns the bound transform towards targets.</summary>
public sealed class LookAtTrack : Track;

/// <summary>A clip that turns its transform about some of the axes only.</summary>
public abstract class TurningClip : TimelineClip
{
    public bool rotateX = true;
    public bool rotateY = true;
    public bool rotateZ = true;

    internal void Turn(Transform transform, Quaternion rotation)
    {
        // Mixes Euler angles axis by axis: with only rotateY set, the wanted Y replaces the old
        // one while X and Z stay.
        var (old, wanted) = (transform.EulerAngles, rotation.EulerAngles);
        transform.EulerAngles = new(rotateX ? wanted.X : old.X, rotateY ? wanted.Y : old.Y, rotateZ ? wanted.Z : old.Z);
    }
}

/// <summary>Keeps the transform facing one target.</summary>
public sealed class LookAtClip : TurningClip
{
    public NamedReference<Transform> lookTarget;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new LookAtBehaviour(this, lookTarget.Resolve(player));

    sealed class LookAtBehaviour(LookAtClip clip, Transform? target) : ClipBehaviour
    {
        public override void ProcessFrame()
        {
            // Equal positions leave no direction to look in, so the rotation is kept.
            if (target.Exists() && Binding<Transform>() is { } transform && target.Position != transform.Position)
                clip.Turn(transform, Quaternion.LookRotation(target.Position - transform.Position));
        }
    }
}
