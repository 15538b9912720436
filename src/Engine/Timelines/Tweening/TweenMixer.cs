namespace Games.Quillmoor.Engine.Timelines;

/// <summary>The parameters of a tween clip.</summary>
public abstract class TweenBehaviour<TBinding> : ClipBehaviour
    where TBinding : class
{
    /// <summary>Records the binding's initial values, on the first frame that has one.</summary>
    public abstract void OnTweenInitialise(TBinding binding);

    internal ClipBehaviour Copy() => (ClipBehaviour)MemberwiseClone();
}

/// <summary>A clip whose plays are copies of its <see cref="Template"/>.</summary>
public class TweenClip<TBinding, TBehaviour> : TimelineClip
    where TBinding : class
    where TBehaviour : TweenBehaviour<TBinding>, new()
{
    public TBehaviour Template { get; init; } = new();

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) => Template.Copy();
}

/// <summary>Blends a track's tween clips into its binding. Between clips, the last finished one holds its end.</summary>
public abstract class TweenMixer<TBinding, TBehaviour> : TrackMixer
    where TBinding : class
    where TBehaviour : TweenBehaviour<TBinding>
{
    TBinding? initialised;

    public override void ProcessFrame()
    {
        if (Binding<TBinding>() is not { } binding)
            return;

        TBehaviour? lastPassed = null;
        foreach (var input in Inputs)
        {
            if (input is not TBehaviour tween)
                continue;
            if (initialised != binding)
                tween.OnTweenInitialise(binding);

            if (tween.Weight > 0)
                Blend(binding, tween, tween.Weight, tween.Progress);
            else if (tween.IsPassed && !(lastPassed?.Clip.End > tween.Clip.End))
                lastPassed = tween;
        }

        initialised = binding;
        if (lastPassed is not null && ActiveInput is null)
            Blend(binding, lastPassed, weight: 1, progress: 1);
        Apply(binding);
    }

    protected abstract void Blend(TBinding binding, TBehaviour behaviour, float weight, float progress);

    protected abstract void Apply(TBinding binding);
}
