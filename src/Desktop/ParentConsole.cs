using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>On Windows a program with a window has no console of its own, so it prints to the one that it was started from.</summary>
static partial class ParentConsole
{
    const int ParentProcess = -1;
    const int AlreadyAttached = 5;

    /// <summary>False if there is no console to print to, as after a start from an icon.</summary>
    public static bool Attach() =>
        !OperatingSystem.IsWindows()
        || AttachConsole(ParentProcess)
        || Marshal.GetLastPInvokeError() == AlreadyAttached;

    [LibraryImport("kernel32.dll", SetLastError = true)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);
}
