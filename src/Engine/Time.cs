namespace Games.Quillmoor.Engine;

/// <summary>The running application's clock. Game time is scaled; real time is not.</summary>
public static class Time
{
    public const float FixedDelta = 0.02f;

    /// <summary>Game seconds since the last frame.</summary>
    public static float Delta => Clock.Delta;
    public static float UnscaledDelta => Clock.UnscaledDelta;

    /// <summary>Game seconds since the application started.</summary>
    public static float Now => (float)Clock.Now;

    /// <summary>Real seconds since the application started, as of this frame.</summary>
    public static float RealNow => (float)Clock.RealNow;

    /// <summary>
    /// Real seconds in which the player could see and act. A stall counts little: whatever is clicked in it arrives at its
    /// end, all at once.
    /// </summary>
    public static double Seen => Clock.Seen;
    public static int Frame => Clock.Frame;

    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = MathF.Max(value, 0f);
    }

    /// <summary>
    /// What time it is, whatever the device's clock says. Whoever knows it better sets it. Records may ask for it with no
    /// application running.
    /// </summary>
    public static DateTime UtcNow
    {
        get => Application.Running?.TrueTime.Now ?? DateTime.UtcNow;
        set => Application.Current.TrueTime.Now = value;
    }
    public static DateTime LocalNow =>
        DateTime.SpecifyKind(TimeZoneInfo.ConvertTimeFromUtc(UtcNow, WallClock.LocalTimeZone), DateTimeKind.Local);

    /// <summary>The device's clock, for time limits on work off the main thread.</summary>
    public static TimeProvider WallClock =>
        Application.IsRunning ? Application.Current.Platform.Clock : TimeProvider.System;

    static FrameClock Clock => Application.Current.Clock;
}

/// <summary>Sums frame times.</summary>
sealed class FrameClock
{
    // After a stall the game slows down instead of leaping over its animations.
    const float LongestDelta = 1f / 3f;
    const float LongestLook = 0.1f;

    public float Scale { get; set; } = 1f;
    public float Delta { get; private set; }
    public float UnscaledDelta { get; private set; }
    public double Now { get; private set; }
    public double RealNow { get; private set; }
    public double Seen { get; private set; }
    public int Frame { get; private set; }

    public void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        RealNow += seconds;
        Seen += MathF.Min(seconds, LongestLook);
        Delta = MathF.Min(seconds, LongestDelta) * Scale;
        Now += Delta;
    }
}
