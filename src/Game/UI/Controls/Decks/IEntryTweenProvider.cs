namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A child of a list that has an entrance of its own.</summary>
public interface IEntryTweenProvider
{
    /// <summary>Takes the pose in which the entrance begins.</summary>
    void EvaluateSequenceStart();

    /// <summary>The entrance, if there is one, and how long the next child must wait.</summary>
    Tween? GenerateSequence(out float nonBlockingDuration);
}

/// <summary>A view whose entrance is one tween.</summary>
public abstract class EnteringViewModel<TModel> : ViewModel<TModel>, IEntryTweenProvider
    where TModel : class
{
    public TweenPlayer? entryTweenTimeline;

    public void EvaluateSequenceStart()
    {
        var tween = entryTweenTimeline?.Generate();
        tween?.GoTo(0);
        tween?.Kill();
    }

    public Tween? GenerateSequence(out float nonBlockingDuration)
    {
        var tween = entryTweenTimeline?.Generate();
        nonBlockingDuration = tween?.FullDuration ?? 0;
        return tween;
    }
}
