/*
 * Moves a particle system's emission rate between two values as a clip plays. The clip resolves
 * its named target once, when the behaviour is created, and the behaviour sets the rate from the
 * clip's eased progress.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>A track of <see cref="ParticleEmissionRateClip"/>s.</summary>
public sealed class ParticleEmissionRateTrack : Track;

/// <summary>Ramps the rate at which a particle system emits.</summary>
public sealed class ParticleEmissionRateClip : TimelineClip
{
    public NamedReference<ParticleSystem> targetParticle;
    public float startEmissionRate;
    public float endEmissionRate = 10;
    public Ease ease = Ease.Linear;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new ParticleEmissionRateBehaviour(this, targetParticle.Resolve(player));

    sealed class ParticleEmissionRateBehaviour(ParticleEmissionRateClip clip, ParticleSystem? particles) : ClipBehaviour
    {
        /// <summary>
        /// With a start of 0, an end of 10 and a linear ease, progress 0.25 gives 2.5.
        /// </summary>
        public override void ProcessFrame() =>
            particles?.EmissionRate = Maths.Lerp(
                clip.startEmissionRate,
                clip.endEmissionRate,
                clip.ease.Evaluate(Progress)
            );
    }
}
