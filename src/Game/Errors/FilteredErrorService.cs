using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Errors;

/// <summary>
/// The game's error service. Expected failures are only warned about, and unknown or network failures can be kept from
/// the player, until the same one comes so often that the game has to restart.
/// </summary>
public sealed class FilteredErrorService : ErrorService
{
    const int MaxSimilarExceptions = 5;

    static readonly TimeSpan SimilarExceptionTimeWindow = TimeSpan.FromSeconds(60);

    readonly SlidingBuffer<SuppressedException> suppressedExceptions = new(10);
    readonly ErrorCodeMapping errorCodeMapping;

    public FilteredErrorService(FilteredErrorSettings settings, ErrorCodeMapping errorCodeMapping)
    {
        Settings = settings;
        this.errorCodeMapping = errorCodeMapping;
        CrashReportUtils.SetMetadata("popup_shown", "false");
    }

    public FilteredErrorSettings Settings { get; }

    public override IObservable<Unit> ReportException(Exception? exception)
    {
        if (exception is null)
            return AlreadyDismissed;

        var display = ErrorDisplay.FromException(exception.ConvertToClientException());
        Log(exception, display);
        if (!IsSuppressed(display))
            return Push(display);

        RecordSuppressed(exception);
        return AlreadyDismissed;
    }

    static void DescribeForCrashReport(ErrorDisplay? display)
    {
        CrashReportUtils.SetMetadata("error_description", display?.Description);
        CrashReportUtils.SetMetadata("error_code", display?.Code);
        CrashReportUtils.SetMetadata("popup_shown", display is null ? "false" : "true");
    }

    void Log(Exception exception, ErrorDisplay display)
    {
        if (
            exception is ClientException { ErrorCode: { } code }
            && Settings.FriendlyErrorCodes?.ErrorCodes.Contains(code) == true
        )
        {
            GameLogger.Warning(exception);
            return;
        }

        DescribeForCrashReport(display);
        GameLogger.Exception(exception);
        DescribeForCrashReport(null);
    }

    bool IsSuppressed(ErrorDisplay display) =>
        (Settings.SuppressUnknownErrors && errorCodeMapping.IsUnknownError(display))
        || (Settings.SuppressNetworkErrors && errorCodeMapping.IsNetworkError(display));

    void RecordSuppressed(Exception exception)
    {
        var now = Time.UtcNow;
        suppressedExceptions.Add(new(exception, now));
        var similar = suppressedExceptions.Count(other =>
            other.Time > now - SimilarExceptionTimeWindow && other.Exception.Message == exception.Message
        );
        if (similar < MaxSimilarExceptions)
            return;

        suppressedExceptions.Drain();
        ReportException(new SomethingWentWrongRestart(exception.Message, exception));
    }

    readonly record struct SuppressedException(Exception Exception, DateTime Time);

    /// <summary>What the filter lets through. The two switches follow the configuration.</summary>
    public sealed class FilteredErrorSettings
    {
        public FriendlyErrorCodes? FriendlyErrorCodes { get; init; }
        public bool SuppressUnknownErrors { get; set; }
        public bool SuppressNetworkErrors { get; set; }
    }
}

/// <summary>The codes of failures that are part of normal play, and are logged only as warnings.</summary>
public sealed record FriendlyErrorCodes(params IReadOnlyList<string> ErrorCodes);
