namespace Games.Quillmoor.Engine;

/// <summary>The stages of a frame, in the order they run.</summary>
public enum FramePhase
{
    Input,
    FixedUpdate,

    /// <summary>Frame waits and stream timers resume.</summary>
    Tasks,
    Update,
    Animation,
    LateUpdate,
    Layout,

    /// <summary>Everything has moved; what will be drawn is settled.</summary>
    Render,
    EndOfFrame,
}

/// <summary>A part of the engine that exists once in an application. It is made on first use, then ticked every frame.</summary>
public abstract class EngineSystem : IDisposable
{
    public abstract FramePhase Phase { get; }

    protected internal abstract void Tick();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
