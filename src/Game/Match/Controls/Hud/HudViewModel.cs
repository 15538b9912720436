namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A match control. It disposes each model that it lets go of, so that a stale one never calls the loader.</summary>
public abstract class HudViewModel<T> : ViewModel<T>, IAnimatedViewModel<T?>
    where T : class
{
    public override T? Model
    {
        set
        {
            Release(value);
            base.Model = value;
        }
    }

    /// <summary>What the control follows for the model that it shows.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];

    public Task TransitionToModel(T? newModel) => newModel == null ? Task.CompletedTask : Transition(newModel);

    /// <summary>A control with nothing to animate shows the new model at once.</summary>
    protected virtual Task Transition(T newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }

    /// <summary>Keeps a model that a transition has already shown.</summary>
    protected void Hold(T newModel)
    {
        Release(newModel);
        StoreModel(newModel);
    }

    /// <summary>Passes a button's clicks to a callback of whichever model is held at the time.</summary>
    protected void Forward(Button? button, Func<T, Action?> callback) =>
        button?.Clicked.Subscribe(_ => Invoke(callback)).AddTo(this);

    protected void Invoke(Func<T, Action?> callback)
    {
        if (Model is { } model)
            callback(model)?.Invoke();
    }

    protected override void OnDestroyed()
    {
        Subscriptions.Dispose();
        Release(successor: null);
    }

    void Release(T? successor)
    {
        if (Model != successor)
            (Model as IDisposable)?.Dispose();
    }
}
