using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>Builds a match's game states from its state patches.</summary>
public interface IGameStateStore
{
    /// <summary>Starts with an empty state of update index -1.</summary>
    IObservable<GameState> GameState { get; }

    void ApplyDelta(int updateIndex, IReadOnlyList<Delta>? deltas);
    void Cleanup();
}

/// <summary>The delta store of game states.</summary>
public sealed class GameStateStore : IGameStateStore
{
    readonly DeltaStore<GameState> deltaStore = new();

    public IObservable<GameState> GameState => deltaStore;

    public void ApplyDelta(int updateIndex, IReadOnlyList<Delta>? deltas) => deltaStore.ApplyDelta(updateIndex, deltas);

    public void Cleanup() => deltaStore.Cleanup();
}
