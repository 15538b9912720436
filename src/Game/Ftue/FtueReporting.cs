namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Short forms with which the features keep the tutorial informed.</summary>
public static class FtueReporting
{
    /// <summary>Sets a list parameter, or removes it while the list is not known.</summary>
    public static void SetOrRemoveParameter<T>(this IFtueService ftueService, string key, T[]? values)
    {
        if (values is null)
            ftueService.RemoveParameter(key);
        else
            ftueService.SetParameter(key, values);
    }

    /// <summary>Reports a condition that has a single argument.</summary>
    public static void ReportCondition(
        this IFtueService ftueService,
        string conditionType,
        string argument,
        string value
    ) =>
        ftueService.RegisterPotentialStageConditionPassed(
            conditionType,
            new Dictionary<string, string> { [argument] = value }
        );
}
