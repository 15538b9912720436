/*
 * Brings the player into a match, from the navigation parameters to the first state on screen.
 * NavigateTo ends the previous visit, finds the tutorial stages and the teams, builds the parts of
 * the match, receives and preloads the first states, and then starts the state loop. The order is
 * fixed: PutTogether creates states, pacing and loop, and the steps after it read them. What must
 * end with the match is registered on visit, and an exception on the way disposes of it and leaves
 * as a LoaderException. The timed waits go through Within, which allows for a lost connection.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class MatchLocationLoader
{
    /// <summary>
    /// Stands in only when no label could be read and the parameters say this is a lesson.
    /// </summary>
    const string DefaultFtueMatchId = "tutorial_match";

    static readonly TimeSpan ShortLimit = TimeSpan.FromSeconds(10);
    static readonly TimeSpan LongLimit = TimeSpan.FromSeconds(30);

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMatchDebugService matchDebugService = null!;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    [Inject]
    INakamaConnection connection = null!;

    string? returnUrl;
    bool isReplay;
    bool isFtue;
    bool isReconnecting;
    bool testMode;
    bool disconnectedReconnection;
    TrainingData? trainingData;

    /// <summary>
    /// A replay in test mode counts as a live match here: its teams come from the match service and
    /// it gets no ReplayPlayer. StatePacing and Surrender are still given the plain isReplay.
    /// </summary>
    bool InReplay => isReplay && !testMode;

    public async Task NavigateTo(Uri url, Parameters? parameters)
    {
        using var spinner = loadingSpinnerOverlay.MakeDisposable();
        assetDownloadService.StopOptionalUpdatesDownload();
        ReadParameters(parameters ?? []);
        loadingProgress.OnNext(null);

        // The old visit goes first, while its own token and art are still the ones it is tied to.
        // Only then do fresh objects take its place.
        visit.Dispose();
        (visit, cancellationTokenSource, entered) = ([], new(), new());
        // From here on, disposing of visit is enough to cancel each wait that holds this visit's
        // token. The delegate is bound to this source, so replacing the field later does not
        // redirect it.
        Disposable.Create(cancellationTokenSource.Cancel).AddTo(visit);
        Disposable.Create(art.Release).AddTo(visit);
        var token = cancellationTokenSource.Token;
        try
        {
            PrepareScene();
            var stages = await FindStages(token);
            var teams = await FindTeams(parameters?.GetParam<int>(NavigationParams.TeamID) ?? 0, token);
            PutTogether(stages, teams, token);
            await ReceiveFirstStates(token);
            // Needs the waiting states, so it can run only after ReceiveFirstStates has seen at
            // least one in the queue.
            stages.Resume([.. states.Waiting]);
            await Preload(token);
            // Taken down before the art is requested and the states start. The using disposes of
            // it on the paths that throw earlier.
            spinner.Dispose();
            FetchArt(teams.Value);
            await StartShowingStates(token);
        }
        catch (Exception exception)
        {
            visit.Dispose();
            throw new LoaderException(this, exception);
        }
    }

    /// <summary>
    /// A key that is missing leaves its field as it was, so the fields' earlier values act as the
    /// defaults.
    /// </summary>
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

    /// <summary>
    /// Runs before the first wait, so that the exit exists and the screen is empty while the rest
    /// is still loading. The exit takes the round timer, which is therefore created first.
    /// </summary>
    void PrepareScene()
    {
        rounds = container.Create<RoundTimer>();
        exit = Add(new MatchExit(returnUrl, rounds, visit) { LoadingScreenTemplate = wayToOutcome });
        if (matchUICamera is not null)
            cameraService.ActivateUICamera(matchUICamera, CameraLayers.UI);
        shown.OnNext(null);
        // A live match reports 0, 0.25, 0.3, 0.5, 0.6 and 1. A replay skips 0.3 and 0.6, as it
        // waits neither for the delta store nor for a match ID.
        loadingProgress.OnNext(0);
        EventSystem.Current.MultiTouch = false;
    }

    async Task<TutorialStages> FindStages(CancellationToken token)
    {
        var label = matchService.MatchLabel.ObserveOnMainThread().FirstValue(token);
        // Within only guards the time. The same task is awaited again below for its value, which
        // is there by then.
        await Within(LongLimit, "Failed to get match label", label);
        var ftueMatch = FindFtueMatch(await label);

        // The way back into a match does not know whether that is a lesson.
        isFtue |= ftueService.GetFtueMatch(ftueMatch) is { PlayAsTrainingMatch: false };
        // Comes after isFtue is settled, because the stages are built with it. The label can turn
        // the flag on but never off.
        var stages = Add(new TutorialStages(ftueMatch, isFtue));
        stages.Load();
        return stages;
    }

    /// <summary>
    /// A label that can be read decides alone, even if its FtueMatchId is null. Without one, a
    /// lesson falls back to the default match and any other match gets null.
    /// </summary>
    string? FindFtueMatch(string? labelText) =>
        !string.IsNullOrEmpty(labelText) && WireJson.Read<MatchLabel>(labelText) is { } label ? label.FtueMatchId
        : isFtue ? DefaultFtueMatchId
        : null;

    /// <summary>Who plays which team. The developers' panel can change it in the middle of a match.</summary>
    async Task<BehaviorSubject<PlayerTeams>> FindTeams(int replayTeam, CancellationToken token)
    {
        // A replay has no service to ask, so its teams are worked out from the parameter: 0 gives
        // the pair 0 and 1, and 1 gives 1 and 0. Other values would not name two teams.
        var declared = InReplay
            ? Observable.Return(new PlayerTeams(replayTeam, 1 - replayTeam))
            : matchService.PlayerTeams.WhereNotNull().ObserveOnMainThread();
        var first = declared.FirstValue(token);
        await Within(LongLimit, "Failed to get team indices", first);

        var teams = new BehaviorSubject<PlayerTeams>(await first);
        // Passes on later changes to those who hold teams. Only OnNext is forwarded, so a replay's
        // source, which ends after one value, does not complete the subject.
        declared.Subscribe(teams.OnNext).AddTo(visit);
        loadingProgress.OnNext(0.25f);
        return teams;
    }

    /// <summary>
    /// Builds the parts in the order in which they need each other: the plan and the stake before
    /// the queue, the queue before what reads states, and the loop last. Nothing is shown yet, as
    /// the loop is only started by StartShowingStates.
    /// </summary>
    void PutTogether(TutorialStages stages, BehaviorSubject<PlayerTeams> teams, CancellationToken token)
    {
        var refusals = new Subject<InvalidInputBannerModel>();
        // One subject shared by the parts that can refuse an input and by the models, which
        // receive it to show the banner.
        var stake = Add(new MatchStake(refusals, token));
        var isLearning = isFtue || trainingData is not null;
        var plan = Add(new PlannedTurn(stages, playOneCardString, isLearning, refusals) { Entered = entered.Task });
        pacing = Add(new StatePacing(teams, isReplay));
        states = Add(new MatchStateQueue(teams, plan, stake));

        var openCard = Add(
            new InspectedCard(detailCardScreen, states, stages, shown)
            {
                EnterState = enterState,
                ExitState = exitState,
            }
        );
        // Tied to this loader and not to the visit, which is why it does not go through Add.
        var ending = container.Inject(new MatchEnding(states, isFtue)).AddTo(this);
        if (!InReplay)
            Add(new OtherDevice(otherDeviceSettings ?? new(), exit));
        var replay = InReplay ? Add(new ReplayPlayer(states, exit, visit, disconnectedReconnection)) : null;
        var tutorial = Add(new TutorialGate(stages, afterMatchTimelineSequences, states, stake, exit));
        // The parts named here without Add were created above because others need them too. Those
        // created in place are reached only through this list.
        List<IMatchControl> controls =
        [
            plan,
            Add(new CardDragging(plan, states, stages, shown, refusals)),
            Add(new CardPicks(states)),
            openCard,
            stake,
            Add(new MatchEmotes(emotes, playerInteractions, isFtue)),
            Add(new RivalInsight(states)),
            Add(new Surrender(confirmSurrenderDialog, confirmSurrenderSettings, exit, isReplay, refusals)),
            new OpenDialogs(dialogs),
            ending,
            exit,
            tutorial,
            Add(new TutorialPrompts(stages, states)),
        ];
        // Joins before the list is handed to MatchModels, and only if there is a replay, so the
        // list holds no null.
        if (replay is not null)
            controls.Add(replay);

        var models = Add(
            new MatchModels(teams, plan, stages, openCard, replay, refusals, controls)
            {
                AbilityComboSpeedCurve = abilityComboSpeedCurve,
            }
        );
        var firstSightCards = Add(new FirstSightCards(neverBeforeSeenScreen, openCard));
        loop = Add(
            new MatchStateLoop(
                matchScreen,
                states,
                pacing,
                models,
                shown,
                openCard,
                firstSightCards,
                ending,
                rounds,
                tutorial
            )
            {
                IsTest = testMode,
            }
        );
    }

    /// <summary>Gives a part of the match its services, and ends it with the visit.</summary>
    T Add<T>(T part)
        where T : class
    {
        // Injection follows construction, so a part cannot use its injected services in its
        // constructor.
        container.Inject(part);
        if (part is IDisposable disposable)
            visit.Add(disposable);
        return part;
    }

    async Task ReceiveFirstStates(CancellationToken token)
    {
        await ActivateDeltaStore();
        // The state and the queue are awaited separately: a server state can be there before
        // anything waits to be shown.
        await Within(ShortLimit, "Failed to get first state", () => states.ServerState is not null, token);
        loadingProgress.OnNext(0.5f);

        if (!InReplay)
        {
            // Over a slow line the match may come only now, and each frame brings one state.
            var latestIndex = await matchService.SetDeltaStoreActive(true);
            // Only a returning player is moved ahead, to the index the store has just reported.
            // With an index of 40, pacing resumes at 40 and not at the start of the match.
            if (isReconnecting)
                pacing.ResumeAt(latestIndex);

            // The ID may be empty at first, so empty values are passed over until a real one
            // comes.
            var id = matchService
                .MatchId.Where(id => !string.IsNullOrEmpty(id))
                .ObserveOnMainThread()
                .FirstValue(token);
            await Within(ShortLimit, "Failed to get match ID", id);
            loadingProgress.OnNext(0.6f);
        }

        await Within(ShortLimit, "Failed to populate pending states", () => states.Waiting.Any(), token);
        loadingProgress.OnNext(1);
    }

    /// <summary>
    /// A live match waits until the store has caught up, and a failure there fails the loading. A
    /// replay lets the call run on and relies on the wait for the first state instead.
    /// </summary>
    async Task ActivateDeltaStore()
    {
        var catchingUp = matchService.SetDeltaStoreActive(true);
        if (InReplay)
        {
            catchingUp.Forget();
            return;
        }

        await catchingUp;
        loadingProgress.OnNext(0.3f);
    }

    async Task Preload(CancellationToken token)
    {
        await Within(LongLimit, "Failed to get card data", () => cardDataService.Initialised, token);
        await Within(
            LongLimit,
            "Failed to get character templates",
            () => states.ServerState?.StaticGameState?.CharacterTemplates is not null,
            token
        );
        // The wait above passes only with a server state present, which is what makes the
        // null-forgiving operator hold.
        await matchVfxService.PreloadVfx(states.ServerState!);
    }

    /// <summary>
    /// Requests the art without awaiting it, so loading is not held up. It relies on the server
    /// state that Preload has waited for.
    /// </summary>
    void FetchArt(PlayerTeams teams)
    {
        // What is dealt first is fetched first.
        var own = states.ServerState!.Teams[teams.PlayerIndex];
        // The hand holds indices into the team's own cards, not the cards themselves.
        own.Hand.ForEach(index => art.Fetch(own.Cards[index]));
        // False sorts before true, so the player's team leads: with PlayerIndex 1, team 1 comes
        // before team 0.
        foreach (var (_, team) in states.ServerState.Teams.Index().OrderBy(team => team.Index != teams.PlayerIndex))
            team.Cards.ForEach(art.Fetch);

        if (states.ServerState.StaticGameState is { } match)
        {
            art.FetchTable(match.Location);
            foreach (var cosmetics in match.PlayerCosmetics.Values)
                art.FetchBack(cosmetics);
        }

        // Who the rival's cards are comes with the round in which they turn over, a moment before they do.
        matchService
            .GameState.WhereNotNull()
            .ObserveOnMainThread()
            .Subscribe(state => state.Teams.ForEach(team => team.Cards.ForEach(art.Fetch)))
            .AddTo(visit);
    }

    async Task StartShowingStates(CancellationToken token)
    {
        // Must precede the start of the loop. It also follows the ResumeAt in ReceiveFirstStates,
        // so this index is set last when both apply.
        if (disconnectedReconnection)
            pacing.ResumeAt(StatePacing.ResumeIndex([.. states.Waiting]));
        loadingSpinnerOverlay.AllowShow(false);

        // Not awaited, because the loop runs on beside the rest of the loading.
        ShowStates(token).Forget(GameLogger.Exception);
        GameLogger.Info("StateHandler started!");
        ShowWhile(matchDebugService.ShowUI, hideableUIObjects);
        ShowWhile(matchDebugService.ShowHands, hideableHandObjects);

        // The loop stops taking states when it fails, and the loading screen must not wait for it then.
        await Wait.Until(() =>
            token.IsCancellationRequested || states.Waiting.FirstOrDefault() is null or { SetupFinished: true }
        );
        // Reached once the queue is empty, its next state has finished setup, or the visit was
        // cancelled.
        gameStartAudio?.Post(this);
    }

    async Task ShowStates(CancellationToken token)
    {
        try
        {
            await loop.StateHandlerTask(token);
        }
        catch (Exception exception) when (!token.IsCancellationRequested)
        {
            // Errors that arrive after cancellation slip past the filter and are only logged by
            // the caller's Forget.
            HandleError(exception);
        }
    }

    void ShowWhile(IObservable<bool> shown, List<SceneObject> objects) =>
        shown
            .Subscribe(show =>
            {
                // Existence is checked at each change, as an object may have been destroyed since
                // the last one.
                foreach (var item in objects.Where(item => item.Exists()))
                    item.SetActive(show);
            })
            .AddTo(visit);

    /// <summary>
    /// A condition that already holds returns at once, without starting a wait.
    /// </summary>
    Task Within(TimeSpan limit, string failure, Func<bool> condition, CancellationToken token) =>
        condition() ? Task.CompletedTask : Within(limit, failure, Wait.Until(condition, token));

    /// <summary>
    /// Fails if a wait outlasts its limit. While the connection is lost, nothing can come: the wait goes on until the
    /// player is led out of the match, or has the whole limit anew once the connection is back.
    /// </summary>
    async Task Within(TimeSpan limit, string failure, Task wait)
    {
        // With a limit of 10 seconds, a wait begun at 100 ends at 110. If the line drops at 105
        // and returns at 120, each check in between moves the end on, and it finally stands at
        // about 130.
        var end = Time.Now + limit.TotalSeconds;
        var isCutOff = false;
        // WhenAny does not throw when the wait itself fails, so a failed wait counts as completed
        // here and shows its exception at the await below.
        await Task.WhenAny(wait, Wait.Until(() => wait.IsCompleted || HasRunOut()));
        if (!wait.IsCompleted)
            throw isCutOff
                ? new OperationCanceledException("The player was led out of the match")
                : new MatchLoadTimeout(failure, new TimeoutException($"Exceeded the time limit of {limit}."));
        await wait;

        // Does more than test: each poll updates isCutOff and end, which the code above reads
        // afterwards.
        bool HasRunOut()
        {
            var isInMatch = connection.GetUserMatchState() == UserMatchStates.InMatch;
            // Leaves isCutOff set, which is how the throw above tells being led out from an
            // ordinary timeout.
            if (isCutOff && !isInMatch)
                return true;

            isCutOff = isInMatch && !connection.Alive.Current();
            if (isCutOff)
                end = Time.Now + limit.TotalSeconds;
            return Time.Now >= end;
        }
    }
}
