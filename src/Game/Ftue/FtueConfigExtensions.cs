namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Questions about the tutorial's steps and the player's progress through them.</summary>
public static class FtueConfigExtensions
{
    public static FtueStep? GetFtueStep(this FtueConfig? config, string? stepId) =>
        config?.Steps.FirstOrDefault(step => step.Id == stepId);

    /// <summary>The first step that may start on this screen. Steps passed on the way that no longer need playing are listed for completion.</summary>
    public static FtueStep? GetNextFtueStep(
        this FtueConfig? config,
        UserFtueProgress? progress,
        string? navigationUrl,
        GenericParameters parameters,
        out List<string> stepsToComplete
    )
    {
        stepsToComplete = [];
        if (config is null || progress is null)
            return null;

        var completed = progress.StepsCompleted.ToHashSet();
        foreach (var step in config.Steps.Where(step => !completed.Contains(step.Id)))
        {
            if (step.AlreadyCompleted(parameters))
                stepsToComplete.Add(step.Id);
            else if (
                step.IsValidAt(navigationUrl)
                && step.PassesAllRequirements(parameters)
                && completed.IsSupersetOf(step.RequiredSteps ?? [])
            )
                return step;
        }

        return null;
    }

    public static bool IsValidAt(this FtueStep step, string? navigationUrl) =>
        step.ValidNavigationUrls?.Contains(navigationUrl) == true;

    public static bool AlreadyCompleted(this FtueStep? step, GenericParameters parameters) =>
        step?.CompleteWhen?.PassesRequirements(parameters) == true;

    public static bool PassesAllRequirements(this FtueStep? step, GenericParameters parameters) =>
        (step?.Requirements).PassesRequirements(parameters);

    /// <summary>False while either is unknown.</summary>
    public static bool HasFtueStepsRemaining(this FtueConfig? config, UserFtueProgress? progress) =>
        config is not null
        && progress is not null
        && config.Steps.Any(step => !progress.StepsCompleted.Contains(step.Id));
}
