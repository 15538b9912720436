using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Settles a search on one match, introduces the opponent and the place, and leads into the match.</summary>
sealed class MatchJoiner(
    INakamaConnection nakamaConnection,
    ITrainingService trainingService,
    ISceneNavigator sceneNavigator,
    INavigationService navigationService,
    SearchMap map,
    SearchReport report,
    MatchArt art
) : IDisposable
{
    /// <summary>How long the opponent and the location are shown before the match begins.</summary>
    const float IntroductionSeconds = 2.5f;

    /// <summary>Whichever join sets this first is the only one to go on.</summary>
    readonly ReactiveProperty<bool> matchFound = new();
    readonly ReactiveProperty<NameplateModel?> opponent = new();
    readonly CancellationTokenSource closing = new();

    LoadingScreenOptions? loadingScreen;
    bool requestingTrainingGame;
    TrainingData? lastTrainingData;

    public IReadOnlyReactiveProperty<bool> MatchFound => matchFound;
    public IObservable<NameplateModel?> Opponent => opponent;

    /// <summary>Ends with the screen. Nobody waits for a match after that.</summary>
    public CancellationToken Closing => closing.Token;

    /// <summary>The background of the loading screen, once the map has led to the place of the match.</summary>
    public ITemplate<ISceneNode>? PlaceTemplate { get; set; }

    /// <summary>Games that were made before the screen opened, or by a reconnection while it is open.</summary>
    public IObservable<TrainingGameInfo> UnrequestedTrainingGames =>
        trainingService.TrainingGameCreated.WhereNotNull().Where(_ => !requestingTrainingGame).ObserveOnMainThread();

    public async Task JoinMatchmakerMatch(IMatchmakerMatched matched, IMatchmakerUser rival)
    {
        if (!TryCommit())
            return;

        var account = await nakamaConnection.GetUserFromId(rival.Presence.UserId);
        await report.MatchmakingFinished(matched.Self, rival, matched.MatchId);
        if (account is null)
            GameLogger.Warning("Could not find data for matched opponent!");
        else
            ShowOpponent(new(account, showRank: false));

        if (!await TryJoin(nakamaConnection.JoinMatch(matched, closing.Token)))
            return;
        if (account is not null)
            await Introduce();
        EnterMatch();
    }

    public async Task PlayTrainingGame(
        CreateTrainingGameRequest request,
        TrainingData? training,
        CancellationToken search
    )
    {
        lastTrainingData = training;
        try
        {
            await JoinTrainingMatch(await CreateTrainingGame(request, search));
        }
        catch (AlreadyInMatch)
        {
            EnterMatch();
        }
    }

    public async Task<TrainingGameInfo> CreateTrainingGame(
        CreateTrainingGameRequest request,
        CancellationToken search = default
    )
    {
        requestingTrainingGame = true;
        try
        {
            return await trainingService.CreateTrainingGame(request, search).ConvertExceptions();
        }
        finally
        {
            requestingTrainingGame = false;
        }
    }

    public async Task JoinTrainingMatch(TrainingGameInfo game)
    {
        if (!TryCommit())
            return;

        report.MatchingAi = true;
        if (!await TryJoin(JoinMatchWithTrainingGameInfo(game)))
            return;

        await Introduce();
        EnterMatch(new() { [NavigationParams.ForcedMatchRules] = lastTrainingData });
    }

    public async Task JoinMatchWithTrainingGameInfo(TrainingGameInfo game)
    {
        await report.MatchmakingFinished(game);
        closing.Token.ThrowIfCancellationRequested();
        ShowOpponent(new(game.OpponentName, rank: null, game.OpponentCosmetics));
        await nakamaConnection.JoinMatchWithId(game.MatchId, closing.Token);
    }

    public void EnterRejoinedMatch()
    {
        if (TryCommit())
            EnterMatch(new() { [NavigationParams.Reconnecting] = true });
    }

    /// <summary>Settles the search on one match, unless it is settled already. There is no way back from here.</summary>
    public bool TryCommit()
    {
        if (matchFound.Value || closing.IsCancellationRequested)
            return false;

        Commit();
        return true;
    }

    /// <summary>Settles the search, and announces its match even if it was settled before.</summary>
    public void Commit()
    {
        BlockBackKey(true);
        matchFound.SetAndNotify(true);
    }

    public void ShowOpponent(NameplateModel nameplate)
    {
        opponent.Value = nameplate;
        Haptics.Current.Play(HapticPreset.Rigid);
    }

    public async Task Introduce()
    {
        sceneNavigator.PreloadScene(Routes.Match);
        await map.PanToLocation(closing.Token);
        art.FetchTable(map.LocationId);
        loadingScreen = map.LocationId is null ? null : new() { BackgroundTemplate = PlaceTemplate };
        await Wait.Seconds(IntroductionSeconds, closing.Token);
    }

    public void EnterMatch(Parameters? parameters = null)
    {
        parameters ??= [];
        parameters[NavigationParams.LoadingScreenOptions] = loadingScreen;
        navigationService.PushState(Routes.Match, parameters);
    }

    /// <summary>Searches on without a match that was lost with the connection.</summary>
    public void StartOver()
    {
        Forget();
        opponent.Value = null;
        matchFound.Value = false;
    }

    /// <summary>Ends a search whose match could not be joined, so that the player can go on without it.</summary>
    public void GiveUp()
    {
        Forget();
        art.Release();
    }

    public void Dispose()
    {
        closing.Cancel();
        BlockBackKey(false);
    }

    /// <summary>Joins the match that the search has settled on. False if the connection was lost, and with it the outcome.</summary>
    async Task<bool> TryJoin(Task join)
    {
        try
        {
            await join;
            return true;
        }
        catch (Exception e) when (e is NoAnswer or NoSocketException)
        {
            // The next connection finds the player's match or, if there is none, searches on.
            StartOver();
            return false;
        }
    }

    /// <summary>Or the next search would begin with this one's game.</summary>
    void Forget()
    {
        trainingService.ForgetTrainingGame();
        BlockBackKey(false);
    }

    void BlockBackKey(bool blocked) =>
        sceneNavigator.DisableBackButton(BackButtonDisableReason.MatchmakerMatched, blocked);
}
