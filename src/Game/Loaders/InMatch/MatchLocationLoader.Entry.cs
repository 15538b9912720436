using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class MatchLocationLoader
{
    const string DefaultFtueMatchId = "tutorial_match";

    /// <summary>On a slow line the match starts without the rest of its pictures, which go on arriving.</summary>
    const float SecondsForArt = 2.5f;

    static readonly TimeSpan ShortLimit = TimeSpan.FromSeconds(10);
    static readonly TimeSpan LongLimit = TimeSpan.FromSeconds(30);

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IBaseAssetLoaderService<AssetType> assetLoaderService = null!;

    [Inject]
    IMatchDebugService matchDebugService = null!;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    string? returnUrl;
    bool isReplay;
    bool isFtue;
    bool isReconnecting;
    bool testMode;
    bool disconnectedReconnection;
    TrainingData? trainingData;
    int replayLength;
    bool surrendered;
    bool staked;

    bool InReplay => isReplay && !testMode;

    public async Task NavigateTo(Uri url, Parameters? parameters)
    {
        using var spinner = loadingSpinnerOverlay.MakeDisposable();
        assetDownloadService.StopOptionalUpdatesDownload();
        ReadParameters(parameters ?? []);
        loadingProgress.OnNext(null);

        Stop();
        cancellationTokenSource = new();
        var token = cancellationTokenSource.Token;
        try
        {
            PrepareScene();
            await FindSeats(parameters?.GetParam<int>(NavigationParams.TeamID) ?? 0, token);
            await ReceiveFirstStates(token);
            await Preload(token);
            spinner.Dispose();
            await FetchArt(token);
            await StartShowingStates(token);
        }
        catch (Exception exception)
        {
            Stop();
            if (exception is MatchLoadTimeout)
                throw;
            throw new LoaderException(this, exception);
        }
    }

    void ReadParameters(Parameters parameters)
    {
        Read(NavigationParams.ReturnURL, ref returnUrl);
        Read(NavigationParams.IsReplay, ref isReplay);
        Read(NavigationParams.IsFtue, ref isFtue);
        Read(NavigationParams.Reconnecting, ref isReconnecting);
        Read(NavigationParams.TestMode, ref testMode);
        Read(NavigationParams.ForcedMatchRules, ref trainingData);
        Read(NavigationParams.DisconnectedReconnection, ref disconnectedReconnection);

        void Read<T>(string key, ref T field)
        {
            if (parameters.TryGetParam<T>(key, out var value))
                field = value;
        }
    }

    void PrepareScene()
    {
        if (matchUICamera is not null)
            cameraService.ActivateUICamera(matchUICamera, CameraLayers.UI);
        HideInteractionPanel();
        ftueService
            .FtueSequenceStatus.Subscribe(_ =>
                ftueService.RegisterPotentialStageConditionPassed(FtuePassConditionTypes.MatchEndDismissed)
            )
            .AddTo(disposables);
        neverBeforeSeenService.OnRequestReceived.Subscribe(neverBeforeSeenQueue.Enqueue).AddTo(disposables);

        (playerIndex, opponentIndex) = (-1, -1);
        (deltaSkipIndex, canSkip) = (0, true);
        (surrendered, staked, endingDismissed) = (false, false, false);
        (gameState, displayedState, lastState) = (null, null, null);
        pendingStates.Clear();
        loadingProgress.OnNext(0);
        EventSystem.Current.MultiTouch = false;
    }

    async Task FindSeats(int replayTeam, CancellationToken token)
    {
        if (InReplay)
            TakeReplaySeat(replayTeam);

        var label = matchService.MatchLabel.ObserveOnMainThread().FirstValue(token);
        await Within(LongLimit, "Failed to get match label", label);
        PlanTurns(FindFtueMatch(await label));

        matchService
            .LatestGameDeltaIndex.ObserveOnMainThread()
            .Subscribe(index => deltaSkipIndex = index)
            .AddTo(disposables);
        FollowDragging();
        if (!InReplay)
            matchService
                .PlayerTeams.WhereNotNull()
                .ObserveOnMainThread()
                .Subscribe(teams => (playerIndex, opponentIndex) = teams)
                .AddTo(disposables);

        await Within(LongLimit, "Failed to get team indices", () => playerIndex >= 0 && opponentIndex >= 0, token);
        loadingProgress.OnNext(0.25f);
    }

    void TakeReplaySeat(int team)
    {
        if (disconnectedReconnection)
        {
            (playerIndex, opponentIndex, matchId) = (team, 1 - team, nakamaConnection.ReconnectMatchId);
            return;
        }

        replayService
            .ReplayData.Subscribe(replay =>
            {
                if (replay is null)
                {
                    ReturnToFrontend();
                    return;
                }

                (playerIndex, opponentIndex, matchId) = (team, 1 - team, replay.MatchId);
                replayLength = replay.StatePatchMessage?.Patches?.Length ?? 0;
            })
            .AddTo(disposables);
    }

    string? FindFtueMatch(string? labelText) =>
        !string.IsNullOrEmpty(labelText) && WireJson.Read<MatchLabel>(labelText) is { } label ? label.FtueMatchId
        : isFtue ? DefaultFtueMatchId
        : null;

    void PlanTurns(string? ftueMatchId)
    {
        stages = container.Inject(new TutorialStages(ftueMatchId));
        stages.Load();
        var isLearning = trainingData is not null || isFtue;
        plan = container.Inject(new PlannedTurn(stages, playOneCardString, isLearning)).AddTo(disposables);
        plan.Changed.Subscribe(_ => Reassess()).AddTo(disposables);
    }

    async Task ReceiveFirstStates(CancellationToken token)
    {
        matchService.GameState.WhereNotNull().ObserveOnMainThread().Subscribe(Admit).AddTo(disposables);
        ftueService.CompletedMatchStages.Subscribe(_ => Reassess()).AddTo(disposables);
        await ActivateDeltaStore();

        await Within(ShortLimit, "Failed to get first state", () => gameState is not null, token);
        loadingProgress.OnNext(0.5f);

        if (!InReplay)
        {
            var id = matchService
                .MatchId.Where(id => !string.IsNullOrEmpty(id))
                .ObserveOnMainThread()
                .FirstValue(token);
            await Within(ShortLimit, "Failed to get match ID", id);
            matchId = await id;
            loadingProgress.OnNext(0.6f);
        }

        matchService.Surrendered.ObserveOnMainThread().Subscribe(_ => OnSurrendered()).AddTo(disposables);
        matchService.Staked.DistinctUntilChanged().ObserveOnMainThread().Subscribe(OnStakedChanged).AddTo(disposables);
        matchService.LastOpponentEmote.ObserveOnMainThread().Subscribe(OnOpponentEmote).AddTo(disposables);

        await Within(ShortLimit, "Failed to populate pending states", () => pendingStates.Count > 0, token);
        loadingProgress.OnNext(1);
    }

    async Task ActivateDeltaStore()
    {
        var catchingUp = matchService.SetDeltaStoreActive(true);
        if (InReplay)
        {
            catchingUp.Forget();
            return;
        }

        var latestIndex = await catchingUp;
        if (isReconnecting)
            deltaSkipIndex = latestIndex;
        loadingProgress.OnNext(0.3f);
    }

    void OnStakedChanged(bool hasStaked)
    {
        staked = hasStaked;
        if (hasStaked)
            Reassess();
    }

    async Task Preload(CancellationToken token)
    {
        await Within(LongLimit, "Failed to get card data", () => cardDataService.Initialised, token);
        await Within(
            LongLimit,
            "Failed to get character templates",
            () => gameState?.StaticGameState?.CharacterTemplates is not null,
            token
        );
        await matchVfxService.PreloadVfx(gameState!);
    }

    Task FetchArt(CancellationToken token)
    {
        var art = new MatchArt(cardDataService, assetLoaderService).AddTo(disposables);
        foreach (var (_, team) in gameState!.Teams.Index().OrderBy(team => team.Index != playerIndex))
            team.Cards.ForEach(art.Fetch);

        // The turn's clock may be running for a player who is rejoining.
        var patienceEnds = Time.RealNow + SecondsForArt;
        return isReconnecting
            ? Task.CompletedTask
            : Wait.Until(() => art.IsLoaded || Time.RealNow > patienceEnds, token);
    }

    async Task StartShowingStates(CancellationToken token)
    {
        if (disconnectedReconnection)
            deltaSkipIndex = StatePacing.ResumeIndex([.. pendingStates.Select(pending => pending.GameState)]);
        neverBeforeSeenService.UpdateConfig();
        loadingSpinnerOverlay.AllowShow(false);

        StateHandlerTask(token).Forget();
        GameLogger.Info("StateHandler started!");
        ShowWhile(matchDebugService.ShowUI, hideableUIObjects);
        ShowWhile(matchDebugService.ShowHands, hideableHandObjects);

        // The loop stops taking states when it fails, and the loading screen must not wait for it then.
        await Wait.Until(() =>
            token.IsCancellationRequested || !pendingStates.TryPeek(out var next) || next.GameState.SetupFinished
        );
        gameStartAudio?.Post(this);
    }

    void ShowWhile(IObservable<bool> shown, List<SceneObject> objects) =>
        shown
            .Subscribe(show =>
            {
                foreach (var item in objects.Where(item => item.Exists()))
                    item.SetActive(show);
            })
            .AddTo(disposables);

    static Task Within(TimeSpan limit, string failure, Func<bool> condition, CancellationToken token) =>
        condition() ? Task.CompletedTask : Within(limit, failure, Wait.Until(condition, token));

    static async Task Within(TimeSpan limit, string failure, Task wait)
    {
        try
        {
            await wait.Timeout(limit);
        }
        catch (TimeoutException timeout)
        {
            throw new MatchLoadTimeout(failure, timeout);
        }
    }
}
