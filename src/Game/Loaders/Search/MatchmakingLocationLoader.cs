using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Decks;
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
public sealed class MatchmakingLocationLoader : BaseScreenLocationLoader<MatchmakingViewModel, MatchmakingModel>
{
    const float SecondsBetweenAttempts = 3;

    public SoundEvent? matchFoundAudio;

    /// <summary>The part of the screen in which the map keeps its markers.</summary>
    public RectTransform? locationContainmentArea;

    /// <summary>The background of the loading screen between the place on the map and the match.</summary>
    public ITemplate<ISceneNode>? loadingScreenTemplate;

    /// <summary>Seconds in which the player may still cancel without having searched.</summary>
    public float gracePeriodWaitSeconds = 2;
    public float cancellationWaitSeconds = 1;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IMatchmakingService matchmakingService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    MatchArt art = null!;

    [Inject]
    ButtonRequests requests = null!;

    readonly ReactiveProperty<MatchmakingStage> stage = new(MatchmakingStage.Preparing);
    readonly ReactiveProperty<string?> lobbyCode = new();

    CancellationToken search;
    MatchMakingOptions options = null!;
    SearchReport report = null!;
    SearchMap map = null!;
    SearchingPlayer player = null!;
    MatchJoiner joiner = null!;
    TutorialSearch tutorial = null!;

    public bool ShouldCancelMatch => search.IsCancellationRequested;

    /// <summary>Where the joined match is played.</summary>
    public string? LocationId => map.LocationId;

    protected override void OnStart()
    {
        matchmakingService.SetMatchmaking(true);
        search = matchmakingService.Search;
        nakamaConnection
            .MatchmakerMatched.ObserveOnMainThread()
            .Subscribe(matched => Begin(FollowMatchmaker(matched)))
            .AddTo(this);
        joiner.MatchFound.Where(found => found).Subscribe(_ => AnnounceMatch()).AddTo(this);
    }

    protected override void OnDestroyed()
    {
        var abandoned = !joiner.MatchFound.Value && !ShouldCancelMatch;
        matchmakingService.SetMatchmaking(false);
        if (!joiner.MatchFound.Value)
            art.Release();
        if (abandoned)
            nakamaConnection
                .CancelMatchmaking()
                .Forget(error => GameLogger.Warning($"Failed to cancel the search: {error.Message}"));

        audioService.StopMusicAndAmbience(AudioSection.OpponentFound);
    }

    protected override Task BeforeLoad(Parameters? parameters)
    {
        report.Start();
        map.Follow(joiner.MatchFound, locationContainmentArea).AddTo(Disposables);
        return Task.CompletedTask;
    }

    protected override Task<IObservable<MatchmakingModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        options =
            parameters?.GetParam<MatchMakingOptions>(NavigationParams.MatchMakingOptions)
            ?? throw new InvalidIdClientException(this);
        lobbyCode.Value = options.LobbyCode;
        return Task.FromResult<IObservable<MatchmakingModel>?>(CreateMatchmakingModel());
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        assetDownloadService.StopOptionalUpdatesDownload();
        joiner.UnrequestedTrainingGames.Subscribe(game => Begin(joiner.JoinTrainingMatch(game))).AddTo(Disposables);
        if (joiner.MatchFound.Value)
            return Task.CompletedTask;

        // The navigator would hold back a cancel for as long as the load lasts.
        if (ftueService.HasFtueMatch(out var stepId))
        {
            stage.Value = MatchmakingStage.Matchmaking;
            Begin(tutorial.PlayFtueMatch(stepId, options, search));
        }
        else
            Begin(RejoinOrSearch());
        return Task.CompletedTask;
    }

    [Inject]
    void Initialise(Container container)
    {
        report = container.Create<SearchReport>();
        map = container.Create<SearchMap>();
        player = container.Create<SearchingPlayer>();
        joiner = container.Create<MatchJoiner>(map, report).AddTo(this);
        joiner.PlaceTemplate = loadingScreenTemplate;
        tutorial = container.Create<TutorialSearch>(joiner, report);
    }

    IObservable<MatchmakingModel> CreateMatchmakingModel() =>
        Observable.CombineLatest(
            player.Nameplates(options.GameMode),
            joiner.Opponent,
            joiner.MatchFound,
            tutorial.IsExplaining,
            stage,
            lobbyCode,
            (nameplate, opponent, found, explaining, currentStage, code) =>
                new MatchmakingModel
                {
                    NameplateModel = nameplate,
                    OpponentNameplateModel = opponent is null
                        ? new() { Searching = true, MatchmakingStage = currentStage }
                        : new(opponent),
                    ShowOpponentNameplate = !explaining,
                    CanCancel = !found,
                    MatchmakingPrivateLobbyInfoModel = new()
                    {
                        Show = options.IsPrivateLobby && !found,
                        IsHost = options.IsHost,
                        Code = code,
                    },
                    OnCancelMatchmakingPressed = () => requests.Ask("cancel", () => Cancel().WarnOnFailure()),
                }
        );

    /// <summary>Searches on after a lost connection that is soon back. One that stays away closes the screen.</summary>
    async Task RejoinOrSearch()
    {
        // The connection may come back in the match that was found meanwhile.
        nakamaConnection.Returned().Subscribe(_ => joiner.EnterRejoinedMatch()).AddTo(this);
        while (!joiner.MatchFound.Value)
        {
            try
            {
                await TryRejoinOrSearch();
                return;
            }
            catch (Exception failure) when (failure.IsOffline())
            {
                GameLogger.Debug($"The search was broken off: {failure.Message}");
            }

            if (joiner.MatchFound.Value)
                return;

            search.ThrowIfCancellationRequested();

            // This begins from the start, so the connection has nothing to repeat.
            matchmakingService.SetLastMatchmakingTicket(null, null);
            joiner.StartOver();
            await nakamaConnection.Connected.Where(connected => connected).FirstValue(search);
            await Wait.Seconds(SecondsBetweenAttempts, search);
        }
    }

    async Task TryRejoinOrSearch()
    {
        switch (await nakamaConnection.TryRejoinMatches(search))
        {
            case RejoinOutcome.Rejoined:
                joiner.EnterRejoinedMatch();
                break;
            case RejoinOutcome.NoMatch:
                // The line is idle during the search, and the match would otherwise have to wait for these pictures.
                deckService.GetDeckByKey(options.DeckId)?.Cards.ForEach(art.Fetch);
                await Search();
                break;
            case RejoinOutcome.Unanswered or RejoinOutcome.Refused:
                throw new NoConnectionException();
        }
    }

    async Task Search()
    {
        await Wait.Seconds(gracePeriodWaitSeconds, search);
        if (joiner.MatchFound.Value)
            return;

        stage.Value = MatchmakingStage.Matchmaking;
        await deckService.StoreUnsaved().WarnOnFailure();
        var next = await matchmakingService.GetNextMatchData();
        search.ThrowIfCancellationRequested();

        // A private lobby is for playing a friend, whatever the server would have the next match be.
        if (next.TrainingData is { } training && !options.IsPrivateLobby)
        {
            await Wait.For(TimeSpan.FromMilliseconds(training.DelayTimeMs), search);
            await MakeTrainingGameRequest(training);
            return;
        }

        await AddTicket();
        if (!options.AiAllowed || next.MatchmakerData is not { } patience)
            return;

        await Wait.For(TimeSpan.FromMilliseconds(patience.WaitTimeMs), search);
        if (joiner.MatchFound.Value)
            return;

        GameLogger.Debug("switching to ai");
        await MakeTrainingGameRequest(null);
    }

    async Task AddTicket()
    {
        if (options.IsPrivateLobby && string.IsNullOrEmpty(options.LobbyCode))
        {
            var lobby = await nakamaConnection.Call<CreateLobbyCodeResponse>("create_lobby_code");
            search.ThrowIfCancellationRequested();
            lobbyCode.Value = lobby.Code is [_, ..] code ? code : throw new SomethingWentWrong();
            options.LobbyCode = lobbyCode.Value;
        }

        matchmakingService.SetLastMatchmakingTicket(options, null);
        await nakamaConnection.FindMatch(options, search);
    }

    async Task FollowMatchmaker(IMatchmakerMatched matched)
    {
        var rival = matched.Users.FirstOrDefault(user => user.Presence.UserId != matched.Self.Presence.UserId);
        if (rival is null)
        {
            // The player has met themselves: on another device, or by a ticket that was left on a lost socket.
            await Wait.Seconds(SecondsBetweenAttempts, search);
            if (!joiner.MatchFound.Value)
                matchmakingService.RestartMatchmakingFlow();
        }
        else if (!string.IsNullOrEmpty(matched.MatchId))
            await joiner.JoinMatchmakerMatch(matched, rival);
        else if (!joiner.MatchFound.Value && !ShouldCancelMatch)
            throw new MatchMakingFailed();
    }

    async Task MakeTrainingGameRequest(TrainingData? training)
    {
        var request = new CreateTrainingGameRequest(options) { ForcedMatchId = training?.TrainingMatchId };
        matchmakingService.SetLastMatchmakingTicket(null, request);

        // A rival may have been found just before the ticket was removed, and the news of it lost with the connection. They
        // would win if the player began another match.
        await nakamaConnection.CancelMatchmaking();
        var isPaired = await nakamaConnection.CheckForMatches() is not null;
        if (ShouldCancelMatch || joiner.MatchFound.Value)
            return;

        if (isPaired)
            await TryRejoinOrSearch();
        else
            await joiner.PlayTrainingGame(request, training, search);
    }

    async Task Cancel()
    {
        var hasSearched = stage.Value != MatchmakingStage.Preparing;
        stage.Value = MatchmakingStage.Cancelling;
        matchmakingService.SetMatchmaking(false);
        await nakamaConnection.CancelMatchmaking();
        report.MatchmakingCancelled().Forget();
        if (hasSearched)
            await Wait.Seconds(cancellationWaitSeconds, DestroyToken);

        // The matchmaker may already have paired the ticket, and somebody waits in that match.
        await joiner.MatchFound.Where(found => !found).FirstValue(DestroyToken);
        metricsService.StartLoadingTimer("matchmaking");
        Leave();
    }

    /// <summary>Goes back to where the search began, unless something else has led away from it.</summary>
    void Leave()
    {
        if (NavigationService.IsAt(Routes.Matchmaking))
            NavigationService.Back(new() { [NavigationParams.ShowLoadingScreen] = false });
    }

    /// <summary>Lets a step of the search run on. If it fails, the player is told and leaves the screen.</summary>
    void Begin(Task step) =>
        step.SuppressCancellation()
            .Forget(error =>
            {
                if (IsDestroyed)
                {
                    GameLogger.Warning($"A search failed after its screen had closed: {error.Message}");
                    return;
                }

                joiner.GiveUp();
                Leave();
                ErrorService.ReportException(
                    error.ConvertToClientException() is var failure and not NoAnswer
                        ? failure
                        : new MatchMakingFailed(error)
                );
            });

    void AnnounceMatch()
    {
        matchFoundAudio?.Post(this);
        audioService.StartMusicAndAmbience(AudioSection.OpponentFound);
    }
}
