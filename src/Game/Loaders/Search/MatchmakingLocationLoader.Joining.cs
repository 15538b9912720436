using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

// The ways into a match: through the matchmaker, or against the computer.
public sealed partial class MatchmakingLocationLoader
{
    /// <summary>How long the opponent and the location are shown before the match begins.</summary>
    const float IntroductionSeconds = 2.5f;

    bool matchingAi;
    bool requestingTrainingGame;
    TrainingData? lastTrainingData;

    async Task JoinMatchmakerMatch(IMatchmakerMatched matched)
    {
        if (!TryCommit())
            return;

        var opponent = matched.Users.FirstOrDefault(user => user.Presence.UserId != matched.Self.Presence.UserId);
        var account = opponent is null ? null : await nakamaConnection.GetUserFromId(opponent.Presence.UserId);
        await MatchmakingFinished(
            MatchmakingFigures.Of(matched.Self),
            MatchmakingFigures.Of(opponent),
            matched.MatchId
        );
        if (account is null)
            GameLogger.Warning("Could not find data for matched opponent!");
        else
            ShowOpponent(new(account, showRank: false));

        if (!await TryJoin(nakamaConnection.JoinMatch(matched)))
            return;
        if (account is not null)
            await Introduce();
        EnterMatch();
    }

    /// <summary>Joins a game that was made before the screen opened, or by a reconnection while it is open.</summary>
    void JoinUnrequestedTrainingGames() =>
        trainingService
            .TrainingGameCreated.WhereNotNull()
            .Where(_ => !requestingTrainingGame)
            .ObserveOnMainThread()
            .Subscribe(game => Begin(JoinTrainingMatch(game)))
            .AddTo(Disposables);

    async Task MakeTrainingGameRequest(TrainingData? training)
    {
        var request = new CreateTrainingGameRequest(options) { ForcedMatchId = training?.TrainingMatchId };
        lastTrainingData = training;
        matchmakingService.SetLastMatchmakingTicket(null, request);

        // The round trip lets a pairing that was made just before the ticket was removed arrive first.
        await nakamaConnection.CancelMatchmaking();
        await nakamaConnection.SendRpc("ping");
        if (ShouldCancelMatch || matchFound.Value)
            return;

        try
        {
            await JoinTrainingMatch(await CreateTrainingGame(request));
        }
        catch (AlreadyInMatch)
        {
            EnterMatch();
        }
    }

    async Task<TrainingGameInfo> CreateTrainingGame(CreateTrainingGameRequest request)
    {
        // A game that has been asked for will exist, and would be waiting behind the next search: it is too late to cancel.
        requestingTrainingGame = true;
        BlockBackKey(true);
        screenChanged.OnNext(Unit.Default);
        try
        {
            return await trainingService.CreateTrainingGame(request).ConvertExceptions();
        }
        finally
        {
            requestingTrainingGame = false;
        }
    }

    async Task JoinTrainingMatch(TrainingGameInfo game)
    {
        if (!TryCommit())
            return;

        matchingAi = true;
        if (!await TryJoin(JoinMatchWithTrainingGameInfo(game)))
            return;

        await Introduce();
        EnterMatch(new() { [NavigationParams.ForcedMatchRules] = lastTrainingData });
    }

    async Task JoinMatchWithTrainingGameInfo(TrainingGameInfo game)
    {
        await MatchmakingFinished(
            PlayerFigures(),
            new(game.OpponentMmr, MatchmakingFigures.Unknown, game.OpponentRank),
            game.MatchId
        );
        ShowOpponent(new(game.OpponentName, rank: null, game.OpponentCosmetics));
        await nakamaConnection.JoinMatchWithId(game.MatchId);
    }

    /// <summary>Settles the search on one match, unless it is settled already. There is no way back from here.</summary>
    bool TryCommit()
    {
        if (matchFound.Value || IsDestroyed)
            return false;

        BlockBackKey(true);
        matchFound.Value = true;
        return true;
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
            matchFound.Value = false;
            BlockBackKey(false);
            return false;
        }
    }

    void EnterRejoinedMatch()
    {
        if (TryCommit())
            EnterMatch(new() { [NavigationParams.Reconnecting] = true });
    }

    async Task Introduce()
    {
        sceneNavigator.PreloadScene(Routes.Match);
        await PanToLocation();
        await Wait.Seconds(IntroductionSeconds, DestroyToken);
    }

    void EnterMatch(Parameters? parameters = null) => NavigationService.PushState(Routes.Match, parameters);
}
