namespace Games.Quillmoor.Errors;

/// <summary>The stack of pending errors: the newest is shown, and the one beneath returns when it is dismissed.</summary>
public class ErrorService : IErrorService
{
    /// <summary>What the message of a failed look-up of a host's name contains.</summary>
    public const string NameResolutionFailure = "NameResolutionFailure";

    // The top of the stack is the end of the list.
    readonly List<PendingException> pendingExceptions = [];
    readonly Subject<ErrorDisplay> reportedError = new();
    readonly ReactiveProperty<bool> isClear = new(true);

    [Inject]
    Container container = null!;

    [Inject]
    ErrorHandlerMapping errorHandlerMapping = null!;

    public IObservable<ErrorDisplay> ReportedError => reportedError;
    public IObservable<bool> IsClear => isClear;

    /// <summary>What is returned for a failure that nobody has to dismiss.</summary>
    protected static IObservable<Unit> AlreadyDismissed { get; } = Observable.Return(Unit.Default);

    public virtual IObservable<Unit> ReportException(Exception? exception)
    {
        if (exception is null)
            return AlreadyDismissed;

        GameLogger.Exception(exception);
        return Push(ErrorDisplay.FromException(exception));
    }

    public bool DismissError(string instance, int delayMilliseconds = 0)
    {
        if (pendingExceptions is not [.., var current] || current.ErrorDisplay.Instance != instance)
            return false;

        PopCurrentError();
        Streams.Timer(TimeSpan.FromMilliseconds(delayMilliseconds)).Subscribe(_ => AttemptShowNextError());
        return true;
    }

    public void Withdraw(string instance)
    {
        if (DismissError(instance) || pendingExceptions.Find(IsMeant) is not { } covered)
            return;

        pendingExceptions.Remove(covered);
        Release(covered);

        bool IsMeant(PendingException pending) => pending.ErrorDisplay.Instance == instance;
    }

    public void DismissAllErrors()
    {
        while (pendingExceptions.Count > 0)
            PopCurrentError();
    }

    public void DismissAllNameResolutionErrors(bool includingCurrent)
    {
        var current = pendingExceptions.LastOrDefault();
        var candidates = pendingExceptions.SkipLast(includingCurrent ? 0 : 1);
        var discarded = candidates.Where(pending => pending.IsNameResolutionFailure).Reverse().ToList();

        // Waiters may report again at once, so the stack is settled before any of them hears.
        pendingExceptions.RemoveAll(discarded.Contains);
        var isUncovered = pendingExceptions.LastOrDefault() != current;
        discarded.ForEach(Release);
        if (isUncovered)
            AttemptShowNextError();
    }

    public bool DoesNameResolutionFailureErrorsExist() =>
        pendingExceptions.Exists(pending => pending.IsNameResolutionFailure);

    /// <summary>Stacks and shows an error; the stream fires when it leaves the stack.</summary>
    protected IObservable<Unit> Push(ErrorDisplay display)
    {
        var pending = new PendingException(display);
        reportedError.OnNext(display);
        pendingExceptions.Add(pending);
        isClear.Value = false;
        AttemptShowNextError();
        return pending.Subject;
    }

    void AttemptShowNextError()
    {
        while (pendingExceptions is [.., var current] && !Show(current.ErrorDisplay))
            PopCurrentError();
    }

    bool Show(ErrorDisplay display) => HandlerOf(display) is { } handler && handler.ShowException(display);

    IErrorHandler? HandlerOf(ErrorDisplay display) =>
        errorHandlerMapping.GetErrorHandlerForErrorCode(display.Code) is { } row
            ? container.TryResolve<IErrorHandler>(row.Handler)
            : null;

    void PopCurrentError()
    {
        var current = pendingExceptions[^1];
        pendingExceptions.RemoveAt(pendingExceptions.Count - 1);
        Release(current);
    }

    /// <summary>Ends an error that has left the stack.</summary>
    void Release(PendingException pending)
    {
        // Hidden first: a caller that retries on dismissal may fail again, and show its new error, inside the call.
        HandlerOf(pending.ErrorDisplay)?.HideException(pending.ErrorDisplay);
        pending.Complete();
        isClear.Value = pendingExceptions is [];
    }

    sealed class PendingException(ErrorDisplay errorDisplay)
    {
        public ErrorDisplay ErrorDisplay => errorDisplay;
        public AsyncSubject<Unit> Subject { get; } = new();

        public bool IsNameResolutionFailure =>
            errorDisplay.Description.Contains(NameResolutionFailure, StringComparison.Ordinal);

        public void Complete()
        {
            Subject.OnNext(Unit.Default);
            Subject.OnCompleted();
        }
    }
}
