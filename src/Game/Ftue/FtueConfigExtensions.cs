namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Questions about the tutorial's steps and the player's progress through them.</summary>
public static class FtueConfigExtensions
{
    /// <summary>False while either is unknown.</summary>
    public static bool HasFtueStepsRemaining(this FtueConfig? config, UserFtueProgress? progress) =>
        config is not null
        && progress is not null
        && config.Steps.Any(step => !progress.StepsCompleted.Contains(step.Id));
}
