using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The C library's allocator, which holds the pixels of every picture.</summary>
static partial class NativeHeap
{
    const int TrimThresholdOption = -1;
    const int MapThresholdOption = -3;
    const int ArenasOption = -8;
    const int LargeBlock = 80 << 10;

    /// <summary>The start takes and frees thousands of smaller ones, and a call to the system for each would slow it down.</summary>
    const int LargeBlockOfStart = 512 << 10;

    /// <summary>Software OpenGL takes and frees megabytes in every frame, and faulting them in anew takes longer than drawing.</summary>
    const int SpareRoom = 24 << 20;

    /// <summary>Otherwise each worker thread has a heap of its own, and keeps its own spare room in it.</summary>
    const int Arenas = 1;

    static bool IsGlibc => OperatingSystem.IsLinux() && !RuntimeInformation.RuntimeIdentifier.Contains("musl");

    /// <summary>Left to itself, glibc soon takes even pictures from its heaps, and cannot give their room back once they are freed.</summary>
    public static void ReturnLargeBlocks(bool hasStarted)
    {
        if (!IsGlibc)
            return;

        _ = SetOption(MapThresholdOption, hasStarted ? LargeBlock : LargeBlockOfStart);
        _ = SetOption(TrimThresholdOption, SpareRoom);
        _ = SetOption(ArenasOption, Arenas);
    }

    /// <summary>Gives back the free pages in the midst of the heaps too.</summary>
    public static void Trim()
    {
        if (IsGlibc)
            _ = Trim(padding: 0);
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint padding);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
