using System.Diagnostics;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>How the models after the first load reach an animated view model.</summary>
public enum ChangeModelType
{
    Transition,
    Set,
}

/// <summary>
/// The base of screen loaders. It binds the stream from <see cref="CreateModel"/> to the view model on the main
/// thread, limits the time that takes, and leads the player elsewhere when it fails.
/// </summary>
public abstract class BaseScreenLocationLoader<TViewModel, TModel> : Component, ILocationLoader
    where TViewModel : Component, IViewModel<TModel>
{
    public ChangeModelType changeModelType = ChangeModelType.Set;
    public TViewModel? viewModel;

    /// <summary>Shown and hidden in place of the view model's object, when set.</summary>
    public Canvas? canvas;
    public string? navigationOverrideOnError;
    public bool navigateBackOnError;
    public bool logTimings;

    [Inject(Optional = true)]
    INavigationService? navigationService = null;

    [Inject(Optional = true)]
    IErrorService? errorService = null;

    Exception? queuedError;
    bool handlesErrors;

    protected BaseScreenLocationLoader() => Disposables.AddTo(this);

    public virtual IObservable<float?>? LoadingProgress => null;
    public virtual IObservable<LocalisedString?>? LoadingText => null;

    /// <summary>What the current load has subscribed. It is cleared by the next load, a failure and destruction.</summary>
    protected CompositeDisposable Disposables { get; } = [];

    /// <summary>True until a load has completed with a model.</summary>
    protected bool FirstLoad { get; private set; } = true;

    protected Uri? Url { get; private set; }
    protected INavigationService NavigationService => navigationService ?? throw Missing(nameof(navigationService));
    protected IErrorService ErrorService => errorService ?? throw Missing(nameof(errorService));

    /// <summary>Seconds of game time that a load may take, when not the usual limit.</summary>
    protected virtual float? CustomTimeout => null;

    public async Task NavigateTo(Uri url, Parameters? parameters)
    {
        Url = url;
        var stopwatch = Stopwatch.StartNew();
        var load = Load(url, parameters);
        try
        {
            await load.Timeout(TimeSpan.FromSeconds(CustomTimeout ?? Consts.Loader.LoaderTimeoutSeconds));
        }
        catch (Exception exception)
        {
            if (!load.IsCompleted)
                load.Forget(late => GameLogger.Warning($"{GetType().Name} failed after it had timed out: {late}"));
            Disposables.Clear();

            // A load only reads, so a lost answer leaves nothing for the player to look into.
            var cause =
                exception.ConvertToClientException() is NoAnswer
                    ? new ServerConnectionFailed("", exception)
                    : exception;
            throw new LoaderException(this, cause);
        }

        if (logTimings)
            GameLogger.DebugFormat("{0} took: {1}ms", GetType().Name, stopwatch.ElapsedMilliseconds);
    }

    public virtual Task NavigateAway(Uri url, Parameters? parameters, bool isPopup) => Task.CompletedTask;

    public virtual void OnLoaded(Uri url, Parameters? parameters)
    {
        handlesErrors = true;
        Disposable.Create(() => handlesErrors = false).AddTo(Disposables);
        HandleQueuedError();
    }

    public virtual void OnFocusGained() { }

    public virtual void OnFocusLost() { }

    public void OnError(Exception ex)
    {
        if (ex is not LoaderException failure || failure.SourceLoader == this)
            HandleError(ex);
    }

    /// <summary>The screen's models. No stream at all hides the screen.</summary>
    protected abstract Task<IObservable<TModel>?> CreateModel(Uri url, Parameters? parameters);

    protected virtual Task BeforeFirstLoad(Parameters? parameters) => Task.CompletedTask;

    protected virtual Task BeforeLoad(Parameters? parameters) => Task.CompletedTask;

    protected virtual Task AfterLoad(Parameters? parameters) => Task.CompletedTask;

    async Task Load(Uri url, Parameters? parameters)
    {
        Disposables.Clear();
        _ = (NavigationService, ErrorService);
        if (viewModel is not { IsDestroyed: false } view)
            throw new InvalidFieldClientException(nameof(viewModel), this);

        if (FirstLoad)
            await BeforeFirstLoad(parameters);
        await BeforeLoad(parameters);

        if (await CreateModel(url, parameters) is not { } models)
        {
            Show(view, false);
            return;
        }

        await Bind(view, models);
        Show(view, true);
        await AfterLoad(parameters);
        FirstLoad = false;
    }

    async Task Bind(TViewModel view, IObservable<TModel> models)
    {
        var bound = models.ObserveOnMainThread().Do(model => Apply(view, model)).Replay(1);
        bound.Connect().AddTo(Disposables);
        await bound.FirstValue();
        bound.Subscribe(static _ => { }, QueueError).AddTo(Disposables);
    }

    void Apply(TViewModel view, TModel model)
    {
        if (!FirstLoad && changeModelType == ChangeModelType.Transition && view is IAnimatedViewModel<TModel> animated)
        {
            animated.TransitionToModel(model).Forget();
            return;
        }

        try
        {
            view.Model = model;
        }
        catch (EngineException exception)
        {
            // A fault in drawing one model is no reason to leave the screen.
            GameLogger.Exception(exception);
        }
    }

    void Show(TViewModel view, bool show)
    {
        if (canvas.Exists())
            canvas.Enabled = show;
        else
            view.SetActive(show);
    }

    void QueueError(Exception ex)
    {
        queuedError = ex;
        HandleQueuedError();
    }

    void HandleQueuedError()
    {
        if (!handlesErrors || queuedError is not { } error)
            return;
        queuedError = null;
        HandleError(error);
    }

    void HandleError(Exception ex)
    {
        if (navigationService is null)
        {
            errorService?.ReportException(ex);
            Application.Current.Quit();
            return;
        }

        if (!string.IsNullOrEmpty(navigationOverrideOnError))
            navigationService.PushState(navigationOverrideOnError);
        else if (navigateBackOnError)
            navigationService.Back();
        else
            navigationService.PushState(Routes.Init);

        if (ex is not ExpiredDataException)
            errorService?.ReportException(ex);
        Disposables.Clear();
    }

    InvalidInjectionClientException Missing(string service) => new(service, this);
}
