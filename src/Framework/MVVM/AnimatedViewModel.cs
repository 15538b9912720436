namespace Games.Quillmoor.MVVM;

/// <summary>A view model that can animate to a new model. One with nothing to animate shows the model at once.</summary>
public abstract class AnimatedViewModel<T> : ViewModel<T>, IAnimatedViewModel<T?>
    where T : class
{
    public Task TransitionToModel(T? newModel) => newModel is null ? Task.CompletedTask : Transition(newModel);

    protected virtual Task Transition(T newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }
}

/// <summary>Lets a view await a child that its scene may have left out.</summary>
public static class AnimatedViewModel
{
    public static Task TransitionTo<T>(this IAnimatedViewModel<T>? view, T model) =>
        view?.TransitionToModel(model) ?? Task.CompletedTask;
}
