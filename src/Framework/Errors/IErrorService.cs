namespace Games.Quillmoor.Errors;

/// <summary>Keeps the stack of failures that wait for the player, and shows the newest.</summary>
public interface IErrorService
{
    /// <summary>One value for every error that is put on the stack.</summary>
    IObservable<ErrorDisplay> ReportedError { get; }

    /// <summary>Whether the player has read every failure.</summary>
    IObservable<bool> IsClear { get; }

    /// <summary>Logs and shows a failure. The stream fires once, when the error leaves the stack.</summary>
    IObservable<Unit> ReportException(Exception? exception);

    /// <summary>Dismisses the error if it is the one on top; the next is shown after the delay.</summary>
    bool DismissError(string instance, int delayMilliseconds = 0);

    /// <summary>Takes back an error that no longer holds, even if another lies on it.</summary>
    void Withdraw(string instance);

    void DismissAllErrors();

    void DismissAllNameResolutionErrors(bool includingCurrent);

    bool DoesNameResolutionFailureErrorsExist();
}

/// <summary>Puts an error in front of the player.</summary>
public interface IErrorHandler
{
    /// <summary>False when the error cannot be shown; it then counts as dismissed.</summary>
    bool ShowException(ErrorDisplay error);

    /// <summary>Takes an error away that has been dismissed, if it is the one on show.</summary>
    void HideException(ErrorDisplay error);
}
