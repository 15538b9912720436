/*
 * Refills the surrender dialog for each game it is attached to, opens it when surrender is
 * pressed, and acts on the answer. In a replay, confirming only returns to the frontend; in a live
 * match it concedes through the match service, whose failure callback is reported as a refusal
 * unless the match has ended by then.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks whether the player means to give up, and then does.</summary>
public sealed class Surrender(
    ConfirmDialogViewModel? dialog,
    ConfirmDialogSettings? question,
    MatchExit exit,
    bool isReplay,
    IObserver<InvalidInputBannerModel> refusals
) : IMatchControl
{
    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IChronicleService chronicleService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        // It may be open already, and name a stake that has doubled since.
        SetSurrenderConfirmation(game.State);
        screen.PhaseControlsModel.SurrenderPressed += () => dialog?.SetActive(true);
    }

    /// <summary>
    /// The null-conditional assignment skips the whole right side when there is no dialog, so the
    /// callbacks exist only where a dialog does. The first argument is 0 if the match grants no
    /// rank.
    /// </summary>
    void SetSurrenderConfirmation(GameState state) =>
        dialog?.Model = new()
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

    /// <summary>
    /// Caps the stake at what the player's place on the ladder can lose: a stake of 8 with 5 at
    /// risk shows 5, with 20 at risk it shows 8. While either the config or the ranked state is
    /// missing, the full stake is shown.
    /// </summary>
    int LossOf(int stake) =>
        rankedService.RankedConfig.Current() is { } ladder && rankedService.RankedState.Current() is { } place
            ? Math.Min(stake, ladder.FavourAtRisk(place))
            : stake;

    bool CostsLife(GameState state) =>
        !isReplay && chronicleService.IsChronicleLocation(state.StaticGameState?.Location);

    void GiveUp()
    {
        if (isReplay)
            exit.ReturnToFrontend();
        else
            matchService.ConcedeGame(TellUnlessOver).Forget();
    }

    /// <summary>The server may have heard of it all the same, and only its answer was lost.</summary>
    void TellUnlessOver()
    {
        if (matchService.GetCurrentGameState()?.EndState is null)
            refusals.OnNext(new(InputError.CannotSurrender));
    }
}
