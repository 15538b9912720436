using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What the player can find out about the rival: whether they are there, and where they can play.</summary>
public sealed class RivalInsight(MatchStateQueue states) : IMatchControl
{
    [Inject]
    IMatchService matchService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        screen.ShowOpponentPreVis = () => states.Show(new() { ShowOpponentPreVis = true });
        screen.HideOpponentPreVis = () =>
        {
            if (states.Input.ShowOpponentPreVis)
                states.Show(new());
        };

        // Neither the computer nor a recording is ever among those present, and who has left sees nobody.
        if (!game.IsReplay && !game.OpponentTeam.State.IsComputer)
            screen.OpponentStatusModel.IsConnected = matchService
                .ConnectedPlayers.Where(teams => teams.Contains(game.PlayerIndex))
                .Select(teams => teams.Contains(game.OpponentIndex))
                .ObserveOnMainThread();
    }
}
