using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>How far a search for an opponent has come.</summary>
public enum MatchmakingStage
{
    None,
    Preparing,
    Matchmaking,
    Cancelling,
}

/// <summary>Runs one search for an opponent, human or computer, over the world map, and leads into the match.</summary>
public sealed partial class MatchmakingLocationLoader : BaseScreenLocationLoader<MatchmakingViewModel, MatchmakingModel>
{
    public SoundEvent? matchFoundAudio;

    /// <summary>The part of the screen in which the map keeps its markers.</summary>
    public RectTransform? locationContainmentArea;

    /// <summary>Seconds in which the player may still cancel without having searched.</summary>
    public float gracePeriodWaitSeconds = 2;
    public float cancellationWaitSeconds = 1;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ITrainingService trainingService = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IBaseAssetLoaderService<AssetType> assetLoaderService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    readonly ReactiveProperty<MatchmakingStage> stage = new(MatchmakingStage.Preparing);

    /// <summary>Whichever join sets this first is the only one to go on.</summary>
    readonly ReactiveProperty<bool> matchFound = new();

    /// <summary>Ends every wait of the search, when the player cancels or the screen closes.</summary>
    readonly CancellationTokenSource search = new();

    MatchMakingOptions options = null!;

    public bool ShouldCancelMatch => search.IsCancellationRequested;

    bool CanCancel => !matchFound.Value && !requestingTrainingGame;

    protected override void OnStart()
    {
        matchmakingService.SetMatchmaking(true);
        nakamaConnection
            .MatchmakerMatched.ObserveOnMainThread()
            .Subscribe(matched => Begin(JoinMatchmakerMatch(matched)))
            .AddTo(this);
        matchFound.Where(found => found).Subscribe(_ => AnnounceMatch()).AddTo(this);
        FollowMatchLabel();
        FrameRankedLocationsWhileSearching();
    }

    protected override void OnDestroyed()
    {
        var abandoned = !matchFound.Value && !ShouldCancelMatch;
        search.Cancel();
        if (abandoned)
            nakamaConnection
                .CancelMatchmaking()
                .Forget(error => GameLogger.Warning($"Failed to cancel the search: {error.Message}"));

        BlockBackKey(false);
        audioService.StopMusicAndAmbience(AudioSection.OpponentFound);
        matchmakingService.SetMatchmaking(false);
    }

    protected override Task BeforeLoad(Parameters? parameters)
    {
        matchmakingStartTime = Time.UtcNow;
        mapService.SetInMatchmakingView(true);
        return Task.CompletedTask;
    }

    protected override Task<IObservable<MatchmakingModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        options =
            parameters?.GetParam<MatchMakingOptions>(NavigationParams.MatchMakingOptions)
            ?? throw new InvalidIdClientException(this);
        return Task.FromResult<IObservable<MatchmakingModel>?>(CreateMatchmakingModel());
    }

    protected override async Task AfterLoad(Parameters? parameters)
    {
        assetDownloadService.StopOptionalUpdatesDownload();
        JoinUnrequestedTrainingGames();
        if (matchFound.Value)
            return;

        if (ftueService.HasFtueMatch(out var stepId))
        {
            stage.Value = MatchmakingStage.Matchmaking;
            Begin(PlayFtueMatch(stepId));
        }
        else
            await RejoinOrSearch();
    }

    async Task RejoinOrSearch()
    {
        switch (await nakamaConnection.TryRejoinMatches())
        {
            case RejoinOutcome.Rejoined:
                EnterRejoinedMatch();
                break;
            case RejoinOutcome.NoMatch:
                // A connection that is lost during the search may come back in the match that was found meanwhile.
                nakamaConnection
                    .Match.Skip(1)
                    .WhereNotNull()
                    .ObserveOnMainThread()
                    .Subscribe(_ => EnterRejoinedMatch())
                    .AddTo(this);
                FetchArtOfDeck();

                // The navigator would hold back a cancel for as long as the load lasts.
                Begin(Search());
                break;
            default:
                Begin(Task.FromException(new NoConnectionException()));
                break;
        }
    }

    /// <summary>The line is idle during the search, and the match would otherwise have to wait for these pictures.</summary>
    void FetchArtOfDeck() =>
        deckService
            .GetDeckByKey(options.DeckId)
            ?.Cards.ForEach(new MatchArt(cardDataService, assetLoaderService).AddTo(this).Fetch);

    async Task Search()
    {
        await Wait.Seconds(gracePeriodWaitSeconds, search.Token);
        if (matchFound.Value)
            return;

        stage.Value = MatchmakingStage.Matchmaking;
        var next = await matchmakingService.GetNextMatchData();
        search.Token.ThrowIfCancellationRequested();

        // A private lobby is for playing a friend, whatever the server would have the next match be.
        if (next.TrainingData is { } training && !options.IsPrivateLobby)
        {
            await Wait.For(TimeSpan.FromMilliseconds(training.DelayTimeMs), search.Token);
            await MakeTrainingGameRequest(training);
            return;
        }

        await AddTicket();
        if (!options.AiAllowed || next.MatchmakerData is not { } patience)
            return;

        await Wait.For(TimeSpan.FromMilliseconds(patience.WaitTimeMs), search.Token);
        if (matchFound.Value)
            return;

        GameLogger.Debug("switching to ai");
        await MakeTrainingGameRequest(null);
    }

    async Task AddTicket()
    {
        if (options.IsPrivateLobby && string.IsNullOrEmpty(options.LobbyCode))
        {
            var lobby = await nakamaConnection.Call<CreateLobbyCodeResponse>("create_lobby_code");
            search.Token.ThrowIfCancellationRequested();
            options.LobbyCode = lobby.Code is [_, ..] code ? code : throw new SomethingWentWrong();
            screenChanged.OnNext(Unit.Default);
        }

        matchmakingService.SetLastMatchmakingTicket(options, null);
        await nakamaConnection.FindMatch(options);

        // A cancel that came while the ticket was on its way found nothing to remove.
        if (ShouldCancelMatch && !matchFound.Value)
            await nakamaConnection.CancelMatchmaking();
    }

    async Task Cancel()
    {
        if (!CanCancel || stage.Value == MatchmakingStage.Cancelling)
            return;

        var wasSearching = stage.Value != MatchmakingStage.Preparing;
        stage.Value = MatchmakingStage.Cancelling;
        await CancelMatchmaking();

        // The matchmaker may already have paired the ticket.
        if (wasSearching)
            await Wait.Seconds(cancellationWaitSeconds, DestroyToken);
        if (matchFound.Value || IsDestroyed)
            return;

        metricsService.StartLoadingTimer("matchmaking");
        NavigationService.Back(new() { [NavigationParams.ShowLoadingScreen] = false });
    }

    async Task CancelMatchmaking()
    {
        search.Cancel();
        await nakamaConnection.CancelMatchmaking();
        await SendOutcome(MatchmakingOutcome.Cancelled);
    }

    /// <summary>Lets a step of the search run on. If it fails, the player is told and led back to the hub.</summary>
    void Begin(Task step) =>
        step.SuppressCancellation()
            .Forget(error =>
            {
                if (IsDestroyed)
                {
                    GameLogger.Warning($"A search failed after its screen had closed: {error.Message}");
                    return;
                }

                trainingService.ForgetTrainingGame();
                BlockBackKey(false);
                NavigationService.PushState(Routes.Frontend, new() { [NavigationParams.ShowLoadingScreen] = false });
                ErrorService.ReportException(
                    error.ConvertToClientException() is var failure and not NoAnswer
                        ? failure
                        : new MatchMakingFailed(error)
                );
            });

    void BlockBackKey(bool blocked) =>
        sceneNavigator.DisableBackButton(BackButtonDisableReason.MatchmakerMatched, blocked);

    void AnnounceMatch()
    {
        matchFoundAudio?.Post(this);
        audioService.StartMusicAndAmbience(AudioSection.OpponentFound);
    }
}
