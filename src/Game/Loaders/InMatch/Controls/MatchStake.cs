using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Doubles the stake, and tells the server once the player has seen the rival do so.</summary>
public sealed class MatchStake(IObserver<InvalidInputBannerModel> refusals, CancellationToken matchLeft) : IMatchControl
{
    [Inject]
    IMatchService matchService = null!;

    public bool IsMade => matchService.Staked.Current();

    /// <summary>Publishes when the server has accepted the player's stake, or has already.</summary>
    public IObservable<Unit> Made => matchService.Staked.DistinctUntilChanged().Where(staked => staked).AsUnit();

    /// <summary>Publishes also when the stake turns out to be lost with the connection.</summary>
    public IObservable<Unit> Changed => matchService.Staked.DistinctUntilChanged().Skip(1).AsUnit();

    /// <summary>Shows the player's stake as made before a state from the server says so.</summary>
    public void Predict(GameState state, int player)
    {
        if (!IsMade || state.Teams.ElementAtOrDefault(player) is not { HasStaked: false } team)
            return;

        team.HasStaked = team.JustStaked = true;
        state.NextStake *= 2;
    }

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        screen.StakeButtonModel.PlayerStakedObservable = Made;
        screen.StakeButtonModel.OnPressed += () => Stake(game);

        if (game.LastState is { } previous && JustStaked(game.State) && !JustStaked(previous))
            AcknowledgeStake(game.State.GameTemplate.StakeTemplate.AfterStakeGracePeriodIntended)
                .Forget(error => GameLogger.Warning("Failed to acknowledge stake: " + error.Message));

        bool JustStaked(GameState at) => at.Teams.ElementAtOrDefault(game.OpponentIndex) is { JustStaked: true };
    }

    void Stake(GameModel game)
    {
        if (!game.State.GameTemplate.StakeTemplate.PlayersCanStake)
            refusals.OnNext(new(InputError.StakeNotAvailable));
        else if (IsMade || game.PlayerTeam.State.HasStaked)
            refusals.OnNext(new(InputError.AlreadyStaked));
        else
            matchService.PerformStake(() => refusals.OnNext(new(InputError.StakeLost))).Forget();
    }

    async Task AcknowledgeStake(float gracePeriod)
    {
        if (gracePeriod > 0 && await Wait.Seconds(gracePeriod, matchLeft).SuppressCancellation())
            return;
        await matchService.AcknowledgeStake();
    }
}
