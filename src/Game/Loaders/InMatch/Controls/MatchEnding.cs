/*
 * Reports the end of a match to the tutorial and rating services. Attach notices when the match
 * first has a result and lets the dismiss button lead to SimulateDismissEnding. That method
 * registers the rating triggers and sets four tutorial parameters before it reports the dismissal;
 * Dispose takes the parameters out again.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.RateGame;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The match's result: once the player has read it, the tutorial and the request for a rating learn of it.</summary>
public sealed class MatchEnding(MatchStateQueue states, bool isLesson) : IMatchControl, IDisposable
{
    const string WonParameter = "current_match_won";
    const string PlayerStakedParameter = "player_staked";
    const string OpponentStakedParameter = "opponent_staked";
    const string OpponentStakePendingParameter = "opponent_stake_pending";

    readonly SerialDisposable following = new();

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        // Needs a previous state without a result, so later models with the same ending do not
        // refresh the data again.
        if (game is { LastState: { EndState: null }, State.EndState: not null })
            ftueService.UpdateFtueData().Forget();
        screen.MatchEndScreenModel.OnDismissPressed += () => SimulateDismissEnding(game);
    }

    public void SimulateDismissEnding(GameModel game)
    {
        // The queue is asked only if there is a result; when it declines, nothing is recorded or
        // reported.
        if (game.State.EndState is not { } ending || !states.TryDismissEnding())
            return;

        var won = ending.WinningTeam == game.PlayerIndex;
        RegisterRateGameTriggers(won, game.State.CurrentStake);

        var (player, opponent) = (game.PlayerTeam.State, game.OpponentTeam.State);
        ftueService.SetParameter(WonParameter, won);
        // With HasStaked and JustStaked both true, a player does not yet count as staked; for the
        // opponent the pending parameter is true instead.
        ftueService.SetParameter(PlayerStakedParameter, player is { HasStaked: true, JustStaked: false });
        ftueService.SetParameter(OpponentStakedParameter, opponent is { HasStaked: true, JustStaked: false });
        ftueService.SetParameter(OpponentStakePendingParameter, opponent.JustStaked);
        ReportDismissal();
    }

    public void Dispose()
    {
        following.Dispose();
        string[] parameters =
        [
            WonParameter,
            PlayerStakedParameter,
            OpponentStakedParameter,
            OpponentStakePendingParameter,
        ];
        foreach (var parameter in parameters)
            ftueService.RemoveParameter(parameter);
    }

    /// <summary>
    /// A condition that begins to wait after the dismissal gets another chance, as each sequence
    /// status repeats the report.
    /// </summary>
    [Inject]
    void Follow() => following.Disposable = ftueService.FtueSequenceStatus.Subscribe(_ => ReportDismissal());

    void ReportDismissal() =>
        ftueService.RegisterPotentialStageConditionPassed(FtuePassConditionTypes.MatchEndDismissed);

    void RegisterRateGameTriggers(bool won, int stake)
    {
        // A lost match ends the streak before the triggers are registered; a lesson leaves it
        // alone and registers an empty list.
        if (!isLesson && !won)
            rateGameService.ResetWinStreak();
        rateGameService.RegisterRateGameTriggers(
            !isLesson && won
                ? [new(RateGameTrigger.FirstMatchWin), new FavourGainedData(stake), new WinStreakData()]
                : []
        );
    }
}
