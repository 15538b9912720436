namespace Games.Quillmoor.Errors;

/// <summary>Routes the failures of a stream to the error service.</summary>
public static partial class ErrorObservableExtensions
{
    /// <summary>
    /// Reports a failure instead of passing it on. With <paramref name="retry"/> the source is subscribed
    /// again once the error is dismissed; without it the stream completes.
    /// </summary>
    public static IObservable<T> UseErrorService<T>(this IObservable<T> source, IErrorService errorService, bool retry)
    {
        if (retry)
            return source.RetryWhen(failures => failures.SelectMany(errorService.ReportException));

        return source.Catch(
            (Exception exception) =>
            {
                errorService.ReportException(exception);
                return Observable.Empty<T>();
            }
        );
    }
}
