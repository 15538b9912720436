namespace QuillmoorGames.Velk.Game;

/// <summary>Prepares a player for the timelines that it may be given.</summary>
public sealed class SequencePlayerBindingHandler
{
    /// <summary>Has no effect: a track finds its target by name as it plays, so no binding can be missing beforehand.</summary>
    public static void AddMissingBindings(TimelinePlayer player, IReadOnlyList<Timeline> timelines) { }
}
