using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.MVVM;

/// <summary>
/// The usual view model: a component that keeps its model and redraws whenever one is set. It disposes a model that it
/// lets go of, so that a stale one never calls back.
/// </summary>
public abstract class ViewModel<T> : Component, IViewModel<T?>
    where T : class
{
    [Model]
    T? model;

    public virtual T? Model
    {
        get => model;
        set
        {
            StoreModel(value);
            if (value is null)
                OnModelCleared();
            else
                OnModelChanged(value);
        }
    }

    /// <summary>Pushes the model into the view.</summary>
    protected abstract void OnModelChanged(T model);

    /// <summary>Called when the model is set to null. By default the view keeps what it shows.</summary>
    protected virtual void OnModelCleared() { }

    /// <summary>Keeps a model without redrawing, for a transition that has already shown it.</summary>
    protected void StoreModel(T? newModel)
    {
        if (model != newModel)
            (model as IDisposable)?.Dispose();
        model = newModel;
    }

    /// <summary>Passes a button's clicks to a callback of whichever model is held at the time.</summary>
    protected void Forward(Button? button, Func<T, Action?> callback) =>
        button?.Clicked.Subscribe(_ => Invoke(callback)).AddTo(this);

    protected void Invoke(Func<T, Action?> callback)
    {
        if (Model is { } model)
            callback(model)?.Invoke();
    }

    protected override void OnDestroyed() => (model as IDisposable)?.Dispose();
}

/// <summary>Binds streams of models to view models.</summary>
public static class ViewModel
{
    [return: NotNullIfNotNull(nameof(models))]
    public static IDisposable? Bind<T>(this IViewModel<T> viewModel, IObservable<T>? models) =>
        models?.Subscribe(model => viewModel.Model = model);

    /// <summary>With animation, every model starts a transition at once, even while another is running.</summary>
    [return: NotNullIfNotNull(nameof(models))]
    public static IDisposable? Bind<T>(
        this IAnimatedViewModel<T> viewModel,
        IObservable<T>? models,
        bool allowAnimation
    ) =>
        allowAnimation
            ? models?.Subscribe(model => viewModel.TransitionToModel(model).Forget())
            : viewModel.Bind(models);

    /// <summary>Binds to the public "Model" property of a view model whose model type is known only at run time.</summary>
    [return: NotNullIfNotNull(nameof(models))]
    public static IDisposable? BindReflective(object viewModel, IObservable<object?>? models)
    {
        var type = viewModel.GetType();
        var property = type.GetProperty(nameof(IViewModel<>.Model));
        return models?.Subscribe(model =>
            (property ?? throw new MissingMemberException(type.FullName, nameof(IViewModel<>.Model))).SetValue(
                viewModel,
                model
            )
        );
    }
}
