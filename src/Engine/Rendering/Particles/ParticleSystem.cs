namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A number of particles born together, at a time in each run of a particle system.</summary>
public readonly record struct Burst(int Count, float Time = 0);

/// <summary>Emits, moves and draws small pictures. Sizes and speeds are in local units, so they follow the object's scale.</summary>
public sealed partial class ParticleSystem : Renderer
{
    readonly Random random = new();
    Particle[] particles = [];
    float time;
    float owed;
    bool isPaused;

    /// <summary>The length of one run, in seconds.</summary>
    public float Duration { get; set; } = 1;

    public bool Looping { get; set; }
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Whether a looping system starts as if it had already been running.</summary>
    public bool Prewarm { get; set; }

    public float StartDelay { get; set; }
    public int MaxParticles { get; set; } = 500;

    /// <summary>Particles a second.</summary>
    public float EmissionRate { get; set; }

    public Burst[] Bursts { get; set; } = [];
    public EmitterShape Shape { get; set; } = new();

    /// <summary>Whether particles stay where they were born when the object moves on.</summary>
    public bool WorldSpace { get; set; }

    public FloatRange StartLifetime { get; set; } = 1;
    public FloatRange StartSpeed { get; set; } = 1;
    public FloatRange StartSize { get; set; } = 1;

    /// <summary>Degrees.</summary>
    public FloatRange StartRotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; set; }

    public Colour StartColour { get; set; } = Colour.White;

    /// <summary>Tints each particle with a colour taken from it at random.</summary>
    public Gradient? ColourVariety { get; set; }

    /// <summary>An acceleration, along the local axes or, in world space, the world's.</summary>
    public Vector3 Gravity { get; set; }

    /// <summary>How fast speed dies away, per second.</summary>
    public float Drag { get; set; }

    public int ParticleCount { get; private set; }
    public bool IsEmitting { get; private set; }
    public bool IsAlive => IsEmitting || ParticleCount > 0;
    public bool IsPlaying => IsAlive && !isPaused;

    float WorldScale => Transform.LocalToWorld.X.AsVector3().Length();

    /// <summary>Starts a new run, unless one is under way; resumes a paused one.</summary>
    public void Play(bool withChildren = true) => Apply(withChildren, static system => system.Begin());

    /// <summary>Stops emitting. Living particles finish their lives unless they are cleared.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        Apply(withChildren, static system => (system.IsEmitting, system.isPaused) = (false, false));
        if (clear)
            Clear(withChildren);
    }

    public void Clear(bool withChildren = true) => Apply(withChildren, static system => system.ParticleCount = 0);

    /// <summary>Gives birth to particles at once.</summary>
    public void Emit(int count)
    {
        var total = Math.Min(ParticleCount + count, MaxParticles);
        if (total > particles.Length)
            Array.Resize(ref particles, Math.Max(total, particles.Length * 2));
        while (ParticleCount < total)
            particles[ParticleCount++] = NewParticle();
    }

    /// <summary>Moves the system on by some seconds.</summary>
    public void Simulate(float seconds)
    {
        const float longestStep = 0.05f;
        for (; seconds > 0 && IsAlive; seconds -= longestStep)
        {
            var step = MathF.Min(seconds, longestStep);
            MoveParticles(step);
            if (IsEmitting)
                EmitDuring(step);
        }
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Begin();
    }

    protected override void OnUpdate()
    {
        if (IsPlaying)
            Simulate(Time.Delta);
    }

    protected override void OnDisabled() => Stop(withChildren: false, clear: true);

    void Apply(bool withChildren, Action<ParticleSystem> action)
    {
        if (!withChildren)
        {
            action(this);
            return;
        }

        foreach (var system in this.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
            action(system);
    }

    void Begin()
    {
        isPaused = false;
        if (IsEmitting || !IsActiveAndEnabled)
            return;

        (IsEmitting, time, owed) = (true, -StartDelay, 0);
        if (Prewarm && Looping)
            Simulate(StartDelay + StartLifetime.Max);
    }

    void EmitDuring(float step)
    {
        var from = time;
        time += step;
        owed += EmissionRate * MathF.Max(0, (Looping ? time : MathF.Min(time, Duration)) - MathF.Max(from, 0));
        Emit((int)owed);
        owed %= 1;
        EmitBursts(from, time);
        if (time < Duration)
            return;

        IsEmitting = Looping;
        time -= Duration;
        if (Looping)
            EmitBursts(0, time);
    }

    void EmitBursts(float from, float to)
    {
        foreach (var burst in Bursts)
        {
            if (burst.Time >= from && burst.Time < to)
                Emit(burst.Count);
        }
    }

    Particle NewParticle()
    {
        var (position, direction) = Shape.Pick(random);
        var velocity = direction * StartSpeed.Pick(random);
        return new Particle
        {
            Position = WorldSpace ? Vector3.Transform(position, Transform.LocalToWorld) : position,
            Velocity = WorldSpace ? Vector3.TransformNormal(velocity, Transform.LocalToWorld) : velocity,
            Lifetime = StartLifetime.Pick(random),
            Size = StartSize.Pick(random),
            Rotation = StartRotation.Pick(random),
            Spin = Spin.Pick(random),
            Colour = StartColour * (ColourVariety?.Evaluate(random.NextSingle()) ?? Colour.White),
        };
    }

    void MoveParticles(float step)
    {
        var gained = Gravity * (WorldSpace ? WorldScale * step : step);
        var kept = MathF.Exp(-Drag * step);
        var living = 0;
        foreach (ref var particle in particles.AsSpan(0, ParticleCount))
        {
            particle.Age += step;
            particle.Velocity = (particle.Velocity + gained) * kept;
            particle.Position += particle.Velocity * step;
            particle.Rotation += particle.Spin * step;
            if (particle.Age < particle.Lifetime)
                particles[living++] = particle;
        }
        ParticleCount = living;
    }

    struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public Colour Colour;
        public float Age;
        public float Lifetime;
        public float Size;
        public float Rotation;
        public float Spin;
    }
}
