using System.Runtime.CompilerServices;

namespace Games.Quillmoor.Engine.Animation;

/// <summary>A named set of channels with events, which any number of objects can play or sample.</summary>
public sealed class AnimationClip(string name, params Channel[] channels)
{
    readonly List<(float Time, Action<SceneObject> Raise)> events = [];
    readonly ConditionalWeakTable<SceneObject, Action<float>[]> samplers = [];

    public string Name => name;
    public bool Loops { get; init; }
    public float Length { get; private set; } = channels.Length > 0 ? channels.Max(channel => channel.Duration) : 0;

    /// <summary>Adds an event, which is handed the playing object when playback passes its time.</summary>
    public AnimationClip WithEvent(float time, Action<SceneObject> raise)
    {
        events.Add((time, raise));
        Length = Math.Max(Length, time);
        return this;
    }

    /// <summary>Shows the pose at a time, without raising events.</summary>
    public void Sample(ISceneNode node, float time)
    {
        var target = node.SceneObject;
        if (!samplers.TryGetValue(target, out var bound))
            samplers.Add(target, bound = Bind(target));

        foreach (var sample in bound)
            sample(time);
    }

    /// <summary>Plays a stretch of the clip; times beyond its length wrap when it loops.</summary>
    internal void Advance(SceneObject target, float from, float to)
    {
        var wraps = Loops && Length > 0;
        Sample(target, wraps ? to % Length : to);
        foreach (var (time, raise) in events)
        {
            var due = wraps ? time + MathF.Floor((to - time) / Length) * Length : time;
            if (due >= 0 && due <= to && (due > from || (from == 0 && to > 0)))
                raise(target);
        }
    }

    Action<float>[] Bind(SceneObject target) => Array.ConvertAll(channels, channel => channel.Bind(target));
}
