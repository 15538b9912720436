using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The system's clock. On Linux the usual timestamps stand still while the machine sleeps, and these do not.</summary>
sealed partial class SleeplessClock : TimeProvider
{
    const int SinceBoot = 7;
    const long NanosecondsPerSecond = 1_000_000_000;

    static readonly bool AsksLinux = OperatingSystem.IsLinux() && GetTime(SinceBoot, out _) == 0;

    public override long TimestampFrequency => AsksLinux ? NanosecondsPerSecond : base.TimestampFrequency;

    public override long GetTimestamp()
    {
        if (!AsksLinux)
            return base.GetTimestamp();

        _ = GetTime(SinceBoot, out var time);
        return (time.Seconds * NanosecondsPerSecond) + time.Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);

    readonly record struct TimeSpec(nint Seconds, nint Nanoseconds);
}
