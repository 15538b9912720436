namespace Games.Quillmoor.Engine.Animation;

/// <summary>Chained settings of tweens, and tweens of the properties in <see cref="Animate"/>.</summary>
public static class TweenExtensions
{
    extension<T>(T tween)
        where T : Tween
    {
        public T WithDelay(float seconds)
        {
            tween.Delay = seconds;
            return tween;
        }

        public T WithLoops(int loops, LoopMode mode = LoopMode.Restart)
        {
            (tween.Loops, tween.LoopMode) = (loops, mode);
            return tween;
        }

        public T WithTimeScale(float scale)
        {
            tween.TimeScale = scale;
            return tween;
        }

        public T WithTarget(object? target, string? id = null)
        {
            (tween.Target, tween.Id) = (target, id);
            return tween;
        }

        /// <summary>Keeps the tween after it completes, to be restarted or played backwards.</summary>
        public T KeptAlive()
        {
            tween.AutoKill = false;
            return tween;
        }

        public T Paused()
        {
            tween.Pause();
            return tween;
        }

        public T OnComplete(Action action)
        {
            tween.AddCompleted(action);
            return tween;
        }
    }

    /// <summary>Tweens a property of the node's object, which becomes the tween's target.</summary>
    public static ValueTween<T> TweenTo<T>(this ISceneNode node, AnimatedProperty<T> property, T end, float seconds)
        where T : struct
    {
        var target = node.SceneObject;
        return Tween
            .To(() => property.Get(target), value => property.Set(target, value), end, seconds)
            .WithTarget(target);
    }
}
