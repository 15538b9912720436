using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.MVVM;

/// <summary>The usual view model: a component that keeps its model and redraws whenever one is set.</summary>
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
            model = value;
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
    protected void StoreModel(T? newModel) => model = newModel;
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
