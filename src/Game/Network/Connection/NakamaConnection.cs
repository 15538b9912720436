using Games.Quillmoor.Config;
using Games.Quillmoor.Navigation;
using Games.Quillmoor.Notifications;
using Nakama;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The connection to the game server and to the live-operations service of the selected cluster.</summary>
public sealed partial class NakamaConnection : INakamaConnection, IDisposable
{
    static readonly TimeSpan BackgroundTimeout = TimeSpan.FromSeconds(Consts.Reconnect.BackgroundTimeoutSeconds);

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject(Optional = true)]
    INativeLoginService? nativeLoginService = null;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    INotificationsService notificationsService = null!;

    [Inject]
    IConfigService configService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    ISettingsService settingsService = null!;

    [Inject]
    IFirebaseService firebaseService = null!;

    readonly CompositeDisposable disposables = [];
    readonly CancellationTokenSource lifetime = new();
    DateTime lastBackgroundedTime = Time.UtcNow;

    /// <summary>A developer's switch: while on, every connect, sign-in and refresh fails at once.</summary>
    public static ReactiveProperty<bool> ForceDisconnection { get; } = new(false);

    [Inject]
    void Initialise()
    {
        WatchCluster();
        WatchSocket();
        WatchForLostConnection();
        WatchMatch();
        ForwardPushToken();
        WatchReachability();
        Application.Current.Paused.Subscribe(CheckBackgroundedTime).AddTo(disposables);
    }

    public void Dispose()
    {
        disposables.Dispose();
        lifetime.Cancel();
        reconnection.Dispose();
        if (socket.Value is { } open)
            Close(open).Forget();
    }

    void CheckBackgroundedTime(bool paused)
    {
        if (paused)
            lastBackgroundedTime = Time.UtcNow;
        else if (Time.UtcNow - lastBackgroundedTime >= BackgroundTimeout)
            GameUtils.RestartGame("background_timeout_reached");
    }

    /// <summary>Shows an error, and acts once the player has dismissed it.</summary>
    void Report(Exception error, Action onDismissed) =>
        errorService.ReportException(error).Take(1).Subscribe(_ => onDismissed()).AddTo(disposables);

    static void ThrowIfDisconnectionIsForced()
    {
        if (ForceDisconnection.Value)
            throw new FakeDisconnection();
    }
}
