namespace Games.Quillmoor.MVVM;

/// <summary>Feeds a view model from a stream that is bound in the scene's container.</summary>
public sealed class ViewModelBinding : Component
{
    public Component? viewModel;

    /// <summary>The id of the stream's binding; empty for the binding without an id.</summary>
    public string bindingName = "";

    [Inject]
    Container container = null!;

    protected override void OnStart()
    {
        if (viewModel is null)
            return;

        var contract = viewModel
            .GetType()
            .GetInterfaces()
            .First(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IViewModel<>));
        var streamType = typeof(IObservable<>).MakeGenericType(contract.GenericTypeArguments);
        var stream = container.Resolve(streamType, bindingName is "" ? null : bindingName);
        if (stream is not IObjectObservable models)
            throw new InvalidOperationException(
                $"Type {stream.GetType().FullName} is not an object observable, call AsObjectObservable!"
            );

        ViewModel.BindReflective(viewModel, models.AsObjectObservable()).AddTo(this);
    }
}

/// <summary>A stream that can be followed without knowing its element type.</summary>
public interface IObjectObservable
{
    IObservable<object?> AsObjectObservable();
}

/// <summary>Wraps a stream of models so that a <see cref="ViewModelBinding"/> can follow it.</summary>
public sealed class ObjectObservable<T>(IObservable<T> source) : IObservable<T>, IObjectObservable
{
    public IDisposable Subscribe(IObserver<T> observer) => source.Subscribe(observer);

    public IObservable<object?> AsObjectObservable() => source.Select(value => (object?)value);
}
