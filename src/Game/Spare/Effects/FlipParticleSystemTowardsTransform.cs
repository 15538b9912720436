namespace QuillmoorGames.Velk.Game.Match.VFX.Scripts;

/// <summary>Mirrors emitters so that they face a target on the left or the right.</summary>
public sealed class FlipParticleSystemTowardsTransform : Component
{
    public Transform? myTransform;
    public Transform? targetTransform;
    public ParticleSystemEntry[] particleSystems = [];

    protected override void OnUpdate()
    {
        var facesLeft = myTransform?.Position.X > targetTransform?.Position.X;
        foreach (var (particles, position, normallyFlipped) in particleSystems)
        {
            particles.Shape.Position = position with { X = facesLeft ? -position.X : position.X };
            particles.Flip = particles.Flip with { X = facesLeft != normallyFlipped ? 1 : 0 };
        }
    }

    /// <summary>An emitter as it is when it faces right.</summary>
    public sealed record ParticleSystemEntry(
        ParticleSystem ParticleSystem,
        Vector3 ShapePosition,
        bool NormallyFlipped = false
    );
}
