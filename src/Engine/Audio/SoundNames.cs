using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>Ids of named sound objects. Names ignore case.</summary>
public static class SoundId
{
    /// <summary>The 32-bit FNV-1 hash of the name in lower case.</summary>
    public static uint Of(string name) =>
        Encoding
            .UTF8.GetBytes(name.ToLowerInvariant())
            .Aggregate(2166136261u, (hash, next) => unchecked(hash * 16777619u) ^ next);
}

/// <summary>Something for the sound engine to do. Posting one that no loaded bank defines is silent.</summary>
public sealed record SoundEvent(string Name)
{
    public uint Id { get; } = SoundId.Of(Name);

    /// <summary>Posts the event on an object; false when no loaded bank defines it.</summary>
    public bool Post(ISceneNode? emitter = null) => SoundEngine.Current.Post(this, emitter?.SceneObject);

    /// <summary>Posts what goes with a movement that may outlast its page: what the player has left is not heard any more.</summary>
    public void PostWhileActive(Component emitter)
    {
        if (emitter.IsActiveAndEnabled)
            Post(emitter);
    }

    public static implicit operator SoundEvent(string name) => new(name);
}

/// <summary>One of a group of global states, of which one is set at a time.</summary>
public sealed record SoundState(string Group, string Name)
{
    internal uint GroupId { get; } = SoundId.Of(Group);
    public uint Id { get; } = SoundId.Of(Name);

    public void Set() => SoundEngine.Current.Set(this);
}

/// <summary>One of a group of choices that an object makes for the events posted on it.</summary>
public sealed record SoundSwitch(string Group, string Name)
{
    public void Set(ISceneNode emitter) => SoundEngine.Current.Set(this, emitter.SceneObject);
}

/// <summary>A number that sounds follow, set for all objects or for one.</summary>
public sealed record SoundParameter(string Name)
{
    public uint Id { get; } = SoundId.Of(Name);

    public void Set(float value, ISceneNode? emitter = null) =>
        SoundEngine.Current.Set(this, value, emitter?.SceneObject);

    /// <summary>The object's value, else the global one; null when neither has been set.</summary>
    public float? Get(ISceneNode? emitter = null) => SoundEngine.Current.Get(this, emitter?.SceneObject);
}

/// <summary>Tests of events that may be unset.</summary>
public static class SoundEventExtensions
{
    public static bool IsValid([NotNullWhen(true)] this SoundEvent? sound) => sound is { Name.Length: > 0 };
}
