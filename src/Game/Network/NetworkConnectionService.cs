using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Loaders;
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

    /// <summary>The latest attempt to give the match up.</summary>
    Task retreat = Task.CompletedTask;
    bool hasStoppedWaiting;

    bool WasCutOff => connection.GetUserMatchState() == UserMatchStates.DisconnectedFromMatch;
    bool IsSearching => matchmakingService.Matchmaking.Current();

    /// <summary>Whether the server has yet to say where the player stands. A search finds that out by itself.</summary>
    IObservable<bool> IsUndecided =>
        connection
            .UserMatchState.CombineLatest(
                matchmakingService.Matchmaking,
                (standing, searching) =>
                    !searching && standing is not (UserMatchStates.NotInMatch or UserMatchStates.InMatch)
            )
            .DistinctUntilChanged();

    /// <summary>Whether the player has given the match up, and the server may not have heard of it.</summary>
    bool HasRetreated => !retreat.IsCompletedSuccessfully && retreat.Exception?.InnerException is not InvalidInput;

    // A lesson has no way back from the hub, which its player may never have seen.
    bool IsInLesson => !string.IsNullOrEmpty(WireJson.Read<MatchLabel>(connection.Match.Current()?.Label)?.FtueMatchId);

    [Inject]
    void Initialise()
    {
        flow.AddTo(disposables);
        forcedReturn.AddTo(disposables);
        connection
            .Connected.DistinctUntilChanged()
            .ObserveOnMainThread()
            .Subscribe(connected => OnConnectionChanged(connected).Forget())
            .AddTo(disposables);
        errorService
            .ReportedError.Where(error => error.Code is "account_deleted" or "failed_reconnect")
            .Subscribe(_ => StopWaiting())
            .AddTo(disposables);
        matchService.Surrendering.Subscribe(attempt => retreat = attempt).AddTo(disposables);
        connection
            .UserMatchState.Where(standing => standing == UserMatchStates.NotInMatch)
            .Subscribe(_ => (retreat, hasStoppedWaiting) = (Task.CompletedTask, false))
            .AddTo(disposables);
    }

    public void Dispose() => disposables.Dispose();

    async Task OnConnectionChanged(bool connected)
    {
        var change = new CancellationDisposable();
        flow.Disposable = change;
        SendReconnectionAnalyticEvent(connected).Forget();
        if (connected)
        {
            await FollowReconnectFlow(change.Token);
            return;
        }

        await Wait.For(GracePeriod, change.Token);
        FollowDisconnectFlow();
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

    void FollowDisconnectFlow()
    {
        if (IsSearching)
            LeadOut(new NoConnectionException());
        else if (connection.GetUserMatchState() == UserMatchStates.InMatch && !matchService.HasEndState())
            ShowReconnectingScreen();
    }

    /// <summary>Asks the server where the player stands for as long as that is undecided, now or later on this connection.</summary>
    async Task FollowReconnectFlow(CancellationToken lost)
    {
        var storedResults = connection.OfflineNotificationList.Skip(1).FirstValue(lost);
        var interrupted = connection.Match.Current();
        while (true)
        {
            var wasCutOff = WasCutOff;
            RejoinOutcome outcome;
            while ((outcome = await Resume(interrupted, lost)) is RejoinOutcome.Unanswered or RejoinOutcome.Refused)
                await Wait.Seconds(SecondsBetweenAttempts, lost);

            HideReconnectingScreen();
            if (wasCutOff && outcome == RejoinOutcome.NoMatch)
            {
                // The hub shows the result of a match that has ended.
                await storedResults;
                if (!postMatchService.CheckForPostMatches(out _))
                    _ = errorService.ReportException(new MatchEnded());
            }

            // The next result may be that of a match from which the player stays away.
            var results = postMatchService.Waiting.Skip(1).Select(result => result is not null && WasCutOff);
            await IsUndecided
                .Skip(outcome == RejoinOutcome.LeftAlone ? 1 : 0)
                .Merge(results)
                .Where(mustAsk => mustAsk)
                .ObserveOnMainThread()
                .FirstValue(lost);
        }
    }

    /// <summary>Makes one attempt to take up what was interrupted.</summary>
    async Task<RejoinOutcome> Resume(IMatch? interrupted, CancellationToken lost)
    {
        // Before anything else, a new search included.
        if (connection.GetUserMatchState() == UserMatchStates.RetreatedFromMatch)
            return await Concede(lost);

        // The player may have got into a match by themselves between two attempts.
        if (connection.Match.Current() is { } current && current != interrupted)
            return RejoinOutcome.LeftAlone;

        if (IsSearching)
        {
            var outcome = await connection.TryRejoinMatches();
            lost.ThrowIfCancellationRequested();
            if (outcome == RejoinOutcome.NoMatch)
                matchmakingService.RestartMatchmakingFlow();
            return outcome;
        }

        switch (connection.GetUserMatchState())
        {
            case UserMatchStates.NotInMatch:
                return RejoinOutcome.NoMatch;

            // Another device keeps the match until the player takes it back.
            case UserMatchStates.InMatch when connection.IsMatchElsewhere.Current():
                return RejoinOutcome.LeftAlone;

            case UserMatchStates.InMatch:
                var rejoined = await connection.ReconnectToMatch(connection.Match.Current()?.Id);
                lost.ThrowIfCancellationRequested();
                return rejoined;

            default:
                var found = await connection.TryRejoinMatches(() => WantsToReturn(lost));
                lost.ThrowIfCancellationRequested();
                if (found == RejoinOutcome.Rejoined)
                    navigationService.OpenRejoinedMatch(matchService);
                return found;
        }
    }

    /// <summary>
    /// The player goes back from the hub at once, as promised, unless they did not want to wait. On any other screen, they
    /// first read of the match.
    /// </summary>
    async Task<bool> WantsToReturn(CancellationToken lost)
    {
        if (hasStoppedWaiting || navigationService.IsAt(Routes.Frontend))
            return !hasStoppedWaiting;

        var notice = new MatchWaiting();
        using var _ = Disposable.Create(() => errorService.Withdraw(notice.ErrorInstance));
        await errorService.ReportException(notice).FirstValue(lost);
        return true;
    }

    /// <summary>Tells the server from outside the match that it was given up.</summary>
    async Task<RejoinOutcome> Concede(CancellationToken lost)
    {
        var outcome = await connection.TryRejoinMatches(toConcede: true);
        lost.ThrowIfCancellationRequested();
        if (outcome != RejoinOutcome.Rejoined)
            return outcome;

        await matchService.ConcedeGame();
        lost.ThrowIfCancellationRequested();
        if (HasRetreated)
            return RejoinOutcome.Unanswered;

        await connection.LeaveMatch();
        return RejoinOutcome.NoMatch;
    }

    /// <summary>The game is about to start over, and its player reads why.</summary>
    void StopWaiting()
    {
        flow.Disposable = null;
        HideReconnectingScreen();
    }

    void ShowReconnectingScreen()
    {
        if (settings.ConnectionStatusScreen is not { } screen)
            return;

        var mayLeave = settings.EnableForceReturnFrontendFlow && !IsInLesson;

        // Whoever retreats sees that already, and has no match to wait for.
        screen.SetActive(!HasRetreated);
        screen.Model = new ConnectionStatusScreenModel
        {
            AllowDismissing = mayLeave,
            HintLocString = settings.ReconnectingLocString,
            OnDismissPressed = () => ForceReturnToFrontend(displayError: false),
        };
        forcedReturn.Disposable = mayLeave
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
        if (connection.GetUserMatchState() == UserMatchStates.InMatch)
            LeadOut(displayError && !HasRetreated ? new MatchCutOff() : null);
    }

    /// <summary>Leads the player to the hub. Without a word, they have chosen to go there.</summary>
    void LeadOut(Exception? reason)
    {
        hasStoppedWaiting = reason is null;
        connection.SetMatchAside(forGood: HasRetreated);
        navigationService.PushState(Routes.Frontend);
        if (reason is not null)
            errorService.ReportException(reason);
    }
}
