using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>On Windows a program with a window has no console of its own, so it prints to the one that it was started from.</summary>
static partial class ParentConsole
{
    const int ParentProcess = -1;

    public static void Attach()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);
}
