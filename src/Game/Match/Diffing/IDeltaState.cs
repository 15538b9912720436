namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>A state that is built from deltas, and stamped with the index of the last batch applied.</summary>
public interface IDeltaState
{
    int UpdateIndex { get; set; }
}
