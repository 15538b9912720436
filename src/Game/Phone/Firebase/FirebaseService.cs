/*
 * Starts the Firebase SDK, then passes analytics calls, push messages and engine log entries
 * through it. The state field ties this together: StartSdk moves it to Initialising and then to
 * Initialised or Failed, while WhenInitialised holds analytics calls back until one of those two
 * is reached. Log forwarding begins once the dependencies are resolved and stops on Dispose.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Firebase;

/// <summary>How far the SDK has got with starting.</summary>
public enum FirebaseInitialisationState
{
    NotInitialised,
    Initialising,
    Initialised,
    Failed,
}

/// <inheritdoc cref="IFirebaseService"/>
public sealed class FirebaseService(IFirebaseSdk sdk) : IFirebaseService, IDisposable
{
    readonly CompositeDisposable disposables = [];

    FirebaseInitialisationState state;
    string? pushNotificationToken;

    public async Task Initialise()
    {
        switch (state)
        {
            case FirebaseInitialisationState.Initialised:
                GameLogger.Warning("Firebase was asked to initialise twice");
                break;
            case FirebaseInitialisationState.Initialising:
                GameLogger.Warning("Firebase was asked to initialise twice; waiting for the running initialisation");
                // Returns when the running attempt settles, even if it failed; the caller gets no
                // exception from that attempt here.
                await UntilSettled();
                break;
            // Covers Failed as well as NotInitialised, so calling again after a failure makes a
            // new attempt.
            default:
                await StartSdk();
                break;
        }
    }

    public async Task<string?> GetPushNotificationToken()
    {
        // A null or empty answer does not count as cached, so the next call asks the SDK again.
        if (string.IsNullOrEmpty(pushNotificationToken))
        {
            pushNotificationToken = await sdk.RequestPushToken();
            GameLogger.Info("Received a push token");
        }
        return pushNotificationToken;
    }

    public void SetUserId(string userId) => WhenInitialised(() => sdk.SetUserId(userId)).Forget();

    public void LogEvent(string eventName) => WhenInitialised(() => sdk.LogEvent(eventName)).Forget();

    public void SetUserProperty(string name, string? value) =>
        WhenInitialised(() => sdk.SetUserProperty(name, value)).Forget();

    public void Dispose()
    {
        // The event would otherwise keep calling this object, and keep it alive, after disposal.
        // Removing a handler that was not added is harmless.
        EngineLog.Written -= Forward;
        disposables.Dispose();
    }

    static void LogPushMessage(PushMessage message) =>
        GameLogger.Info(
            $"Push message received - id: {message.Id} type: {message.Type} title: {message.Title} body: {message.Body}"
        );

    async Task StartSdk()
    {
        state = FirebaseInitialisationState.Initialising;
        // Assumes failure, so that both the early return and an exception leave the state at
        // Failed.
        var outcome = FirebaseInitialisationState.Failed;
        try
        {
            if (!await sdk.CheckAndFixDependencies())
            {
                GameLogger.Error("Firebase's dependencies could not be resolved");
                return;
            }

            sdk.MessageReceived.Subscribe(LogPushMessage).AddTo(disposables);
            sdk.SetUserProperty("install_source", sdk.InstallerName);
            sdk.ReportUncaughtExceptionsAsFatal();
            EngineLog.Written += Forward;
            outcome = FirebaseInitialisationState.Initialised;
        }
        finally
        {
            // Set last, so that waiting calls reach the SDK after its setup. Leaving it at
            // Initialising would make them wait forever.
            state = outcome;
        }
    }

    Task UntilSettled() =>
        Wait.Until(() => state is FirebaseInitialisationState.Initialised or FirebaseInitialisationState.Failed);

    async Task WhenInitialised(Action call)
    {
        // A call made before Initialise waits here too. If the attempt fails, the call is dropped
        // without an error.
        await UntilSettled();
        if (state == FirebaseInitialisationState.Initialised)
            call();
    }

    void Forward(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception)
            sdk.ReportNonFatal(new LogException(entry.Message, entry.Exception?.StackTrace), CrashReportUtils.Metadata);
        else
            sdk.AddBreadcrumb($"{entry.Kind}: {entry.Message}\n{entry.Exception?.StackTrace}");
    }
}
