namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A match control.</summary>
public abstract class HudViewModel<T> : ViewModel<T>, IAnimatedViewModel<T?>
    where T : class
{
    /// <summary>What the control follows for the model that it shows.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];

    public Task TransitionToModel(T? newModel) => newModel is null ? Task.CompletedTask : Transition(newModel);

    /// <summary>A control with nothing to animate shows the new model at once.</summary>
    protected virtual Task Transition(T newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }

    protected override void OnDestroyed()
    {
        Subscriptions.Dispose();
        base.OnDestroyed();
    }
}
