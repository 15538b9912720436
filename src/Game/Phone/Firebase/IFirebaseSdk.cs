namespace QuillmoorGames.Velk.Game.Firebase;

/// <summary>The platform's crash-reporting, product-analytics and push-messaging SDK.</summary>
public interface IFirebaseSdk
{
    IObservable<PushMessage> MessageReceived { get; }

    /// <summary>The store that installed the game.</summary>
    string InstallerName { get; }

    /// <summary>Whether everything that the SDK needs is there, after it has fixed what it can.</summary>
    Task<bool> CheckAndFixDependencies();

    Task<string?> RequestPushToken();

    /// <summary>For both the analytics and the crash reporter.</summary>
    void SetUserId(string userId);

    void SetUserProperty(string name, string? value);

    void LogEvent(string eventName);

    void ReportUncaughtExceptionsAsFatal();

    /// <summary>Any thread may call this.</summary>
    void AddBreadcrumb(string line);

    /// <summary>Any thread may call this.</summary>
    void ReportNonFatal(Exception exception, IReadOnlyDictionary<string, string> customKeys);
}

/// <summary>A message pushed to the device.</summary>
public sealed record PushMessage(string Id, string Type, string? Title, string? Body);

/// <summary>An entry of the engine's log as a crash report, with the stack trace of the failure that was logged.</summary>
public sealed class LogException(string message, string? stackTrace) : Exception(message)
{
    public override string? StackTrace => stackTrace;
}

/// <summary>For a desktop, which has no such SDK: it answers at once and sends nothing anywhere.</summary>
public sealed class OfflineFirebaseSdk : IFirebaseSdk
{
    public IObservable<PushMessage> MessageReceived => Observable.Never<PushMessage>();

    public string InstallerName => "";

    public Task<bool> CheckAndFixDependencies() => Task.FromResult(true);

    public Task<string?> RequestPushToken() => Task.FromResult<string?>("");

    public void SetUserId(string userId) => GameLogger.Debug("Product analytics: user id set");

    public void SetUserProperty(string name, string? value) => GameLogger.Debug($"Product analytics: {name} = {value}");

    public void LogEvent(string eventName) => GameLogger.Debug($"Product analytics: {eventName}");

    public void ReportUncaughtExceptionsAsFatal() => GameLogger.Debug("Crash reports stay on this machine");

    // These two are fed by the log, which already holds what they are given.
    public void AddBreadcrumb(string line) { }

    public void ReportNonFatal(Exception exception, IReadOnlyDictionary<string, string> customKeys) { }
}
