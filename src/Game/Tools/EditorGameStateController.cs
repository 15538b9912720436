using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game;

/// <summary>Holds a match state that a developer edits, saves and loads.</summary>
public abstract class EditorGameStateController : Component
{
    public abstract GameState State { get; protected set; }

    /// <summary>Takes a state to hold and to show.</summary>
    public abstract void SetGameState(GameState gameState);

    public abstract string GetStateSaveName();
}
