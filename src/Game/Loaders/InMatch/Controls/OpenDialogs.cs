using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What the player has opened over the board. The match's end closes it, and so does a lesson that goes on.</summary>
public sealed class OpenDialogs(List<SceneObject> dialogs) : IMatchControl
{
    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        if (game.State.EndState is not null || stage is not null)
            dialogs.ForEach(dialog => dialog.SetActive(false));
    }
}
