using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Something that the player can do in a match. It leads the callbacks of each new model to itself.</summary>
public interface IMatchControl
{
    void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage);
}
