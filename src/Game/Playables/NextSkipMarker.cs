namespace QuillmoorGames.Velk.Game.Playables;

/// <summary>A point that the skip button of a cut-scene jumps to.</summary>
public sealed class NextSkipMarker() : NotificationMarker("next_skip", NotificationOptions.Once)
{
    /// <summary>The jump takes a second press.</summary>
    public bool requireConfirm;
}
