/*
 * Stands in for the error display by keeping reported errors on a stack. ReportException pushes an
 * error and returns an observable that fires when a test dismisses it, so code waiting for the
 * player goes on at a moment the test picks.
 */
namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>An error service whose errors stay up until the test dismisses them.</summary>
sealed class PendingErrors : IErrorService
{
    readonly Stack<(Exception? Error, AsyncSubject<Unit> Dismissed)> shown = [];

    public Exception? Top => shown.TryPeek(out var top) ? top.Error : null;
    public string? Code => (Top as ClientException)?.ErrorCode;
    public IObservable<ErrorDisplay> ReportedError => Observable.Never<ErrorDisplay>();
    public IObservable<bool> IsClear => Observable.Return(true);

    public IObservable<Unit> ReportException(Exception? exception)
    {
        shown.Push((exception, new()));
        return shown.Peek().Dismissed;
    }

    /// <summary>
    /// Takes the newest error whatever the arguments say, and throws when none is up.
    /// </summary>
    public bool DismissError(string instance = "", int delayMilliseconds = 0)
    {
        var dismissed = shown.Pop().Dismissed;
        dismissed.OnNext(Unit.Default);
        // An AsyncSubject hands out its value only on completion, so OnNext alone would release
        // nobody.
        dismissed.OnCompleted();
        return true;
    }

    public void Withdraw(string instance)
    {
        if ((Top as ClientException)?.ErrorInstance == instance)
            DismissError(instance);
    }

    public void DismissAllErrors() => shown.Clear();

    public void DismissAllNameResolutionErrors(bool includingCurrent) { }

    public bool DoesNameResolutionFailureErrorsExist() => false;
}
