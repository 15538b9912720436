namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The happenings of a match that a lasting effect can wait for.</summary>
[Flags]
public enum MatchEventForVfx
{
    None = 0,
    Any = -1,
    GamePhaseResolutionFinished = 1,
    TraitFailed = 2,
    CardDestroyed = 4,
    CardDefeated = 8,
}

/// <summary>Facts about a <see cref="MatchEventForVfx"/>.</summary>
public static class MatchEventForVfxExtensions
{
    /// <summary>Whether the event concerns no card in particular, and so passes every filter.</summary>
    public static bool IgnoresParameters(this MatchEventForVfx matchEvent) =>
        matchEvent == MatchEventForVfx.GamePhaseResolutionFinished;
}
