using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks whether the player means to give up, and then does, however long the server takes to hear of it.</summary>
public sealed class Surrender(
    ConfirmDialogViewModel? dialog,
    ConfirmDialogSettings? question,
    SceneObject? waiting,
    MatchExit exit,
    bool isReplay,
    bool isLesson,
    IObserver<InvalidInputBannerModel> refusals
) : IMatchControl, IDisposable
{
    /// <summary>Mostly the server answers sooner, and a notice would only flash.</summary>
    const float SecondsWithoutNotice = 0.4f;

    /// <summary>What the way back into the match takes once the server can be reached again.</summary>
    const float SecondsToRejoin = 1;

    readonly CompositeDisposable following = [];
    readonly CancellationDisposable left = new();

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IChronicleService chronicleService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        if (game.State.EndState is not null)
            dialog?.SetActive(false);

        screen.PhaseControlsModel.SurrenderPressed += () =>
        {
            if (screen.PhaseControlsModel.CanSurrender)
                SetSurrenderConfirmation(game.State);
            else
                refusals.OnNext(new(InputError.CannotSurrender));
        };
    }

    public void Dispose() => following.Dispose();

    [Inject]
    void Follow()
    {
        left.AddTo(following);
        matchService
            .Surrendering.ObserveOnMainThread()
            .Subscribe(attempt => SeeThrough(attempt).Forget())
            .AddTo(following);
        matchService
            .Surrendered.ObserveOnMainThread()
            .Where(_ => isLesson)
            .Subscribe(_ => exit.LeaveUnfinished())
            .AddTo(following);
    }

    /// <summary>Opens the question.</summary>
    void SetSurrenderConfirmation(GameState state)
    {
        if (dialog is null)
            return;

        dialog.Model = new()
        {
            ConfirmDialogSettings = question,
            DescArgs = [state.GameTemplate.RankGainEnabled ? LossOf(state.CurrentStake) : 0, CostsLife(state)],
            OnCancel = () => dialog.SetActive(false),
            OnConfirm = () =>
            {
                dialog.SetActive(false);
                GiveUp();
            },
        };
        dialog.SetActive(true);
    }

    int LossOf(int stake) =>
        rankedService.RankedConfig.Current() is { } ladder && rankedService.RankedState.Current() is { } place
            ? Math.Min(stake, ladder.FavourAtRisk(place))
            : stake;

    bool CostsLife(GameState state) => !isReplay && chronicleService.IsChronicleMatch(state);

    void GiveUp()
    {
        if (isReplay)
            exit.ReturnToFrontend();
        else
            matchService.ConcedeGame().Forget();
    }

    async Task SeeThrough(Task attempt)
    {
        await Task.WhenAny(attempt, Wait.Seconds(SecondsWithoutNotice)).WaitAsync(left.Token);
        waiting?.SetActive(!attempt.IsCompletedSuccessfully && !matchService.HasEndState());
        try
        {
            await attempt.WaitAsync(left.Token);
        }
        catch (InvalidInput)
        {
            refusals.OnNext(new(InputError.CannotSurrender));
        }
        catch (Exception) when (!left.IsDisposed)
        {
            await connection.Alive.Where(alive => alive).FirstValue(left.Token);
            await Wait.Seconds(SecondsToRejoin, left.Token);
            if (!matchService.HasEndState())
            {
                matchService.ConcedeGame().Forget();
                return;
            }
        }
        waiting?.SetActive(false);
    }
}
