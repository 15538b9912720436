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

/// <summary>Covers a match while the connection is lost, and finds the way back into the match or the search for one.</summary>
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

    const int SecondsBetweenReturns = 3;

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

    readonly CompositeDisposable disposables = [];
    readonly SerialDisposable disconnectFlow = new();
    readonly SerialDisposable forcedReturn = new();
    readonly CancellationDisposable lifetime = new();
    UnheardRetreat retreat = null!;
    bool inMatch;
    bool inLesson;
    bool inMatchmaking;
    string reconnectMatchId = "";

    /// <summary>What a player was told who was taken out of a match, or a search, that may yet go on.</summary>
    ClientException? interruption;
    bool isReturning;

    /// <summary>Whether the server may have found a rival without the player hearing of it.</summary>
    bool mayHaveRival;

    bool WasCutOff => connection.GetUserMatchState() == UserMatchStates.DisconnectedFromMatch;

    [Inject]
    void Initialise(Container container)
    {
        retreat = container.Create<UnheardRetreat>().AddTo(disposables);
        disconnectFlow.AddTo(disposables);
        forcedReturn.AddTo(disposables);
        lifetime.AddTo(disposables);
        connection
            .Connected.DistinctUntilChanged()
            .ObserveOnMainThread()
            .Subscribe(connected => OnConnectionChanged(connected).Forget())
            .AddTo(disposables);
        connection.Match.Subscribe(Follow).AddTo(disposables);
        matchmakingService.Matchmaking.Subscribe(Follow).AddTo(disposables);
    }

    public void Dispose() => disposables.Dispose();

    void Follow(IMatch? match) =>
        (inMatch, inLesson, reconnectMatchId) = (
            match is not null,
            !string.IsNullOrEmpty(WireJson.Read<MatchLabel>(match?.Label)?.FtueMatchId),
            match?.Id ?? ""
        );

    // A search finds its own way into the match of the last one.
    void Follow(bool isSearching) => (inMatchmaking, mayHaveRival) = (isSearching, mayHaveRival && !isSearching);

    async Task OnConnectionChanged(bool connected)
    {
        disconnectFlow.Disposable = null;
        SendReconnectionAnalyticEvent(connected).Forget();
        if (connected)
            await FollowReconnectFlow();
        else
            disconnectFlow.Disposable = Streams.Timer(GracePeriod).Subscribe(_ => FollowDisconnectFlow());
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
        if (inMatchmaking)
        {
            navigationService.PushState(Routes.Frontend);
            interruption = new NoConnectionException();
            errorService.ReportException(interruption);
            mayHaveRival = true;
        }
        else if (inMatch && !matchService.HasEndState())
            ShowReconnectingScreen();
    }

    async Task FollowReconnectFlow()
    {
        if (inMatchmaking)
            await ResumeMatchmaking();
        else if (inMatch)
            await ResumeMatch();
        else
        {
            mayHaveRival |= connection.GetUserMatchState() == UserMatchStates.FindingMatch;
            await connection.CancelMatchmaking();
            await retreat.Deliver();
            await ReturnToMatch();
        }
    }

    async Task ResumeMatchmaking()
    {
        await connection.CancelMatchmaking();
        if (await connection.TryRejoinMatches() == RejoinOutcome.NoMatch)
            matchmakingService.RestartMatchmakingFlow();
    }

    async Task ResumeMatch()
    {
        try
        {
            // Another device keeps the match until the player takes it back.
            if (!connection.IsMatchElsewhere.Current())
                await connection.ReconnectToMatch(reconnectMatchId);
        }
        finally
        {
            // Lost again: the overlay waits for the next attempt.
            if (connection.Connected.Current())
                HideReconnectingScreen();
        }
    }

    /// <summary>
    /// Leads a player back who was taken out of a match, and told to wait in the hub for it, or whose rival already waits.
    /// Others decide for themselves when to go back, but hear of it if there is no match to go back to.
    /// </summary>
    async Task ReturnToMatch()
    {
        // An attempt that outlasts its connection goes on with the next one.
        if (isReturning)
            return;

        isReturning = true;
        try
        {
            while ((mayHaveRival || WasCutOff) && !await TryReturnToMatch())
                await Wait.Seconds(SecondsBetweenReturns, lifetime.Token);
        }
        finally
        {
            isReturning = false;
        }
    }

    /// <summary>False if it is worth another try on this connection.</summary>
    async Task<bool> TryReturnToMatch()
    {
        if (!connection.Connected.Current())
            return true;

        var wasCutOff = WasCutOff;
        var mayReturn = (mayHaveRival || interruption is not null) && navigationService.IsAt(Routes.Frontend);
        var outcome =
            mayReturn ? await connection.TryRejoinMatches()
            : await connection.CheckForMatches() is null ? RejoinOutcome.NoMatch
            : RejoinOutcome.Unsettled;
        if (outcome == RejoinOutcome.Unsettled)
            return !mayReturn;

        // What failed as the line was lost again says nothing about the match.
        if (outcome == RejoinOutcome.NoMatch && !connection.Connected.Current())
            return true;

        mayHaveRival = false;
        if (interruption is not null && (wasCutOff || outcome == RejoinOutcome.Rejoined))
            errorService.Withdraw(interruption.ErrorInstance);
        interruption = null;
        if (outcome == RejoinOutcome.Rejoined)
            navigationService.OpenRejoinedMatch(matchService);
        else if (wasCutOff)
        {
            await connection.LeaveMatch();
            _ = errorService.ReportException(new MatchEnded());
        }
        return true;
    }

    void ShowReconnectingScreen()
    {
        if (settings.ConnectionStatusScreen is not { } screen)
            return;

        // A lesson has no way back from the hub, which its player may never have seen.
        var mayLeave = settings.EnableForceReturnFrontendFlow && !inLesson;

        // Whoever retreats sees that already, and has no match to wait for.
        screen.SetActive(!retreat.IsPending);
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
        if (!settings.EnableForceReturnFrontendFlow)
            return;

        HideReconnectingScreen();
        if (reconnectMatchId.Length == 0)
            return;

        connection.SetMatchAside(forGood: retreat.IsPending);
        navigationService.PushState(Routes.Frontend);
        interruption = displayError && !retreat.IsPending ? new MatchCutOff() : null;
        if (interruption is not null)
            errorService.ReportException(interruption);
    }
}
