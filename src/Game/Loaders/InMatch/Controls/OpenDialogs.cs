using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The questions and settings that the player has opened over the board. The match's end closes them.</summary>
public sealed class OpenDialogs(List<SceneObject> dialogs) : IMatchControl
{
    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        if (game.State.EndState is not null)
            dialogs.ForEach(dialog => dialog.SetActive(false));
    }
}
