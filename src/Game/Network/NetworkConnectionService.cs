using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Decides what the player sees when the connection drops and comes back. It acts by itself.</summary>
public interface INetworkConnectionService;

/// <summary>Covers a match while the connection is lost, and takes up what was interrupted when it is back.</summary>
public sealed class NetworkConnectionService(NetworkConnectionService.Settings settings)
    : INetworkConnectionService,
        IDisposable
{
    /// <summary>What the entry scene supplies.</summary>
    public sealed class Settings
    {
        public ConnectionStatusScreenViewModel? ConnectionStatusScreen { get; set; }
        public LocalisedString? ReconnectingLocString { get; set; }

        /// <summary>Whether the overlay can be dismissed, and gives up by itself.</summary>
        public bool EnableForceReturnFrontendFlow { get; set; }
    }

    const int SecondsBetweenAttempts = 3;

    static readonly TimeSpan GracePeriod = TimeSpan.FromSeconds(10);
    static readonly TimeSpan OverlayPatience = TimeSpan.FromSeconds(15);
    static readonly TimeSpan TimeBetweenLooks = TimeSpan.FromSeconds(10);

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IPostMatchService postMatchService = null!;

    readonly CompositeDisposable disposables = [];

    /// <summary>What follows from the latest change of the connection. The next change ends it.</summary>
    readonly SerialDisposable flow = new();
    readonly SerialDisposable forcedReturn = new();

    bool IsSearching => matchmakingService.Matchmaking.Current();

    [Inject]
    void Initialise()
    {
        flow.AddTo(disposables);
        forcedReturn.AddTo(disposables);
        var changes = connection.Connected.DistinctUntilChanged().ObserveOnMainThread();
        changes.Subscribe(connected => SendReconnectionAnalyticEvent(connected).Forget()).AddTo(disposables);

        // Nothing can be interrupted before the first connection, and after it the start screen looks for a match.
        changes.SkipWhile(connected => !connected).Skip(1).Subscribe(Follow).AddTo(disposables);

        // It may be that of the match to which the player could return.
        postMatchService
            .Waiting.Skip(1)
            .Where(result => result is not null)
            .ObserveOnMainThread()
            .Where(_ => connection.GetUserMatchState() == UserMatchStates.DisconnectedFromMatch)
            .Subscribe(_ => Follow(connected: true))
            .AddTo(disposables);

        // One that the player never came to ends without a result.
        connection
            .UserMatchState.Select(standing =>
                standing == UserMatchStates.DisconnectedFromMatch
                    ? Streams.Interval(TimeBetweenLooks)
                    : Observable.Never<long>()
            )
            .Switch()
            .Where(_ => connection.Connected.Current() && !IsSearching)
            .Subscribe(_ => LookForMatch().Forget())
            .AddTo(disposables);
    }

    public void Dispose() => disposables.Dispose();

    void Follow(bool connected)
    {
        var change = new CancellationDisposable();
        flow.Disposable = change;
        (connected ? FollowReconnectFlow(change.Token) : FollowDisconnectFlow(change.Token)).Forget();
    }

    Task SendReconnectionAnalyticEvent(bool connected) =>
        analyticService.SendAnalyticEvent(
            "reconnect_banner",
            new()
            {
                ["action"] = connected ? "cleared" : "show",
                ["resolution"] = connected ? "connected" : "",
                ["trigger_condition"] = (int)Reachability.Current,
            }
        );

    async Task FollowDisconnectFlow(CancellationToken restored)
    {
        await Wait.For(GracePeriod, restored);
        if (navigationService.IsAt(Routes.Matchmaking))
            LeadOut(displayError: true);
        else if (connection.Match.Current() is not null)
            ShowReconnectingScreen();
    }

    async Task FollowReconnectFlow(CancellationToken lost)
    {
        var interrupted = connection.Match.Current();
        while (!await TakeUp(interrupted, lost))
            await Wait.Seconds(SecondsBetweenAttempts, lost);
        HideReconnectingScreen();
    }

    /// <summary>Goes on with the search or the match on screen. False if the server has yet to say how things stand.</summary>
    async Task<bool> TakeUp(IMatch? interrupted, CancellationToken lost)
    {
        var match = connection.Match.Current();

        // The player has got into a match since, or has taken this one to another device.
        if (match is not null && (match != interrupted || connection.IsMatchElsewhere.Current()))
            return true;
        if (match is null && !IsSearching)
            return await LookForMatch();

        using var wait = new CancellationDisposable();
        var isAwaited = match is null
            ? matchmakingService.Matchmaking
            : connection.Match.Select(current => current is not null);
        using var end = isAwaited.Where(waits => !waits).Subscribe(_ => wait.Dispose());
        RejoinOutcome outcome;
        try
        {
            outcome = await (
                match is null
                    ? connection.TryRejoinMatches(wait.Token)
                    : connection.ReconnectToMatch(match.Id, wait.Token)
            );
        }
        catch (OperationCanceledException) when (wait.Token.IsCancellationRequested)
        {
            // Whoever has stopped waiting comes back when they like.
            return await LookForMatch();
        }

        lost.ThrowIfCancellationRequested();
        if (match is null && outcome == RejoinOutcome.NoMatch)
            matchmakingService.RestartMatchmakingFlow();
        return outcome is not (RejoinOutcome.Unanswered or RejoinOutcome.Refused);
    }

    /// <summary>Asks whether a match goes on without the player, who may then return to it. False without an answer.</summary>
    async Task<bool> LookForMatch()
    {
        try
        {
            await connection.CancelMatchmaking();
            var goesOn = await connection.CheckForMatches() is not null;
            if (!IsSearching)
                connection.NoteStanding(goesOn ? UserMatchStates.DisconnectedFromMatch : UserMatchStates.NotInMatch);
            return true;
        }
        catch (Exception failure)
        {
            GameLogger.Debug($"The server did not say whether there is a match: {failure.Message}");
            return false;
        }
    }

    void ShowReconnectingScreen()
    {
        if (settings.ConnectionStatusScreen is not { } screen)
            return;

        screen.SetActive(true);
        screen.Model = new ConnectionStatusScreenModel
        {
            AllowDismissing = settings.EnableForceReturnFrontendFlow,
            HintLocString = settings.ReconnectingLocString,
            OnDismissPressed = () => ForceReturnToFrontend(displayError: false),
        };
        forcedReturn.Disposable = settings.EnableForceReturnFrontendFlow
            ? Streams.Timer(OverlayPatience).Subscribe(_ => ForceReturnToFrontend(displayError: true))
            : null;
    }

    void HideReconnectingScreen()
    {
        forcedReturn.Disposable = null;
        settings.ConnectionStatusScreen?.SetActive(false);
    }

    void ForceReturnToFrontend(bool displayError)
    {
        HideReconnectingScreen();
        if (connection.Match.Current() is not null)
            LeadOut(displayError);
    }

    void LeadOut(bool displayError)
    {
        connection.SetMatchAside(matchService);
        navigationService.PushState(Routes.Frontend);
        if (displayError)
            errorService.ReportException(new NoConnectionException());
    }
}
