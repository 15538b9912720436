namespace Games.Quillmoor.Engine.Animation;

public abstract partial class Tween
{
    public static TweenSequence Sequence() => new();

    /// <summary>Hands a progress from 0 to 1 to a callback; linear unless given an ease.</summary>
    public static ValueTween<float> Progress(float seconds, Action<float> apply) =>
        To(() => 0f, apply, 1f, seconds).WithEase(Ease.Linear);

    /// <summary>Moves a number, vector, colour or rotation from where it is when the tween begins.</summary>
    public static ValueTween<T> To<T>(Func<T> get, Action<T> set, T end, float seconds)
        where T : struct => new(get, set, end, seconds);

    /// <summary>Kills the tweens that match the target and the id, where given.</summary>
    public static void KillAll(object? target = null, string? id = null, bool complete = false)
    {
        foreach (var tween in TweenSystem.Current.Find(target, id))
            tween.Kill(complete);
    }

    public static bool AnyPlaying(object? target = null, string? id = null) =>
        TweenSystem.Current.Find(target, id).Exists(tween => tween.IsPlaying);
}
