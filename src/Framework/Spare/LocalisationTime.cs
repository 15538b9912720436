namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>Turns durations into named placeholder values.</summary>
public static class LocalisationTime
{
    /// <summary>"Days", "Hours", "Minutes" and "Seconds", in that order.</summary>
    public static List<KeyValuePair<string, object?>> ParametersForTimeSpan(
        TimeSpan span,
        bool convertDaysToHours = false
    ) =>
        [
            new("Days", convertDaysToHours ? 0 : span.Days),
            new("Hours", convertDaysToHours ? span.Days * 24 + span.Hours : span.Hours),
            new("Minutes", span.Minutes),
            new("Seconds", span.Seconds),
        ];
}
