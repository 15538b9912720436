namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Actions on the game as a whole.</summary>
public static class GameUtils
{
    /// <summary>Ends this run when the frame is over, with its sounds, scenes and services, and starts again from the boot scene.</summary>
    public static void RestartGame(string reason)
    {
        GameLogger.Error($"Restarting game for {reason}");
        Application.Current.Restart();
    }
}
