using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A countdown to a deadline, and the length of time that its progress bars span.</summary>
public sealed class TimeRemainingModel
{
    public TimeRemainingModel() { }

    public TimeRemainingModel(
        TeamTimer? timer,
        bool formatTime = false,
        Dictionary<string, object?>? additionalParams = null
    )
        : this(formatTime, additionalParams)
    {
        if (timer is null)
            return;

        Duration =
            timer.VisibleDuration < 1 || timer.TotalDuration < timer.VisibleDuration
                ? timer.TotalDuration
                : timer.VisibleDuration;
        Deadline = DateTime.UnixEpoch.AddSeconds(timer.Deadline);
    }

    public TimeRemainingModel(
        int? duration,
        long? unixDeadline,
        bool formatTime = false,
        Dictionary<string, object?>? additionalParams = null
    )
        : this(formatTime, additionalParams)
    {
        Duration = duration;
        Deadline = unixDeadline is { } seconds ? DateTime.UnixEpoch.AddSeconds(seconds) : null;
    }

    public TimeRemainingModel(
        DateTime? start,
        DateTime end,
        bool formatTime = false,
        Dictionary<string, object?>? additionalParams = null
    )
        : this(formatTime, additionalParams)
    {
        Duration = (long?)(end - start)?.TotalSeconds;
        Deadline = end;
    }

    public TimeRemainingModel(
        float duration,
        DateTime end,
        bool formatTime = false,
        Dictionary<string, object?>? additionalParams = null
    )
        : this(formatTime, additionalParams) => (Duration, Deadline) = (duration, end);

    TimeRemainingModel(bool formatTime, Dictionary<string, object?>? additionalParams) =>
        (FormatTime, AdditionalParams) = (formatTime, additionalParams ?? []);

    /// <summary>In seconds. Without it the bars stay empty.</summary>
    public float? Duration { get; set; }

    /// <summary>Without it the control shows its inactive state.</summary>
    public DateTime? Deadline { get; set; }

    /// <summary>Chooses the text by the largest unit that is not zero.</summary>
    public bool FormatTime { get; set; }
    public Dictionary<string, object?> AdditionalParams { get; set; } = [];
    public Action? OnFinished { get; set; }

    /// <summary>The usual countdown, in its largest units. Null without a time.</summary>
    public static TimeRemainingModel? Until(DateTime? deadline) =>
        deadline is null ? null : new() { Deadline = deadline, FormatTime = true };
}
