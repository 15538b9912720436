using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The C library's allocator, which holds the pixels of every picture.</summary>
static partial class NativeHeap
{
    const int MapThresholdOption = -3;
    const int LargeBlock = 256 * 1024;

    /// <summary>Left to itself, glibc soon takes even pictures from its heaps, and cannot give their room back once they are freed.</summary>
    public static void ReturnLargeBlocks()
    {
        if (RuntimeInformation.RuntimeIdentifier.Contains("musl") || !OperatingSystem.IsLinux())
            return;

        _ = SetOption(MapThresholdOption, LargeBlock);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
