/*
 * Reports version, hardware and language as .NET gives them, asking anew on each access except for
 * AppVersion.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Games.Quillmoor.Engine.Platform;

/// <summary>What can be told about the machine and the program without asking a driver.</summary>
public static class Device
{
    public static string AppVersion { get; } = typeof(Device).Assembly.GetName().Version!.ToString(3);
    public static string Model => RuntimeInformation.RuntimeIdentifier;
    public static string OperatingSystem => RuntimeInformation.OSDescription;
    public static string ProcessorType => RuntimeInformation.OSArchitecture.ToString();
    public static int ProcessorCount => Environment.ProcessorCount;
    /// <summary>
    /// The shift divides by 1,048,576. The figure is what the garbage collector may use, which a
    /// container's limit can lower.
    /// </summary>
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static CultureInfo Language => CultureInfo.CurrentUICulture;
}
