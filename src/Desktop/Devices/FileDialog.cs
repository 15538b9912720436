/*
 * Shows the system's open or save dialog through SDL and hands back a task for the chosen path.
 * Open and Save each make one dialog object, give SDL a handle to it and return at once. SDL later
 * calls OnClosed, which completes the task and frees the handle and the native filter. A null path
 * means that nothing was chosen or that the dialog failed.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>The system's dialog for choosing a file to open, or a place to save one.</summary>
sealed unsafe class FileDialog
{
    /// <summary>
    /// Awaiting code must not run inside SDL's callback, ahead of the clean-up there.
    /// </summary>
    readonly TaskCompletionSource<string?> choice = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>SDL reads the filter for as long as the dialog is open.</summary>
    readonly SDL_DialogFileFilter* filter = (SDL_DialogFileFilter*)
        NativeMemory.AllocZeroed((nuint)sizeof(SDL_DialogFileFilter));

    public static Task<string?> Open(GameWindow window, string[] extensions)
    {
        var dialog = new FileDialog();
        var pattern =
            extensions.Length > 0
                ? string.Join(';', extensions.Select(extension => extension.TrimStart('*', '.')))
                : "*";
        // Name and pattern share one native string, so OnClosed frees it once. "*.png" and ".jpg"
        // give "png;jpg".
        dialog.filter->name = dialog.filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8(pattern);
        SDL_ShowOpenFileDialog(
            &OnClosed,
            GCHandle<FileDialog>.ToIntPtr(new(dialog)),
            window.Handle,
            dialog.filter,
            1,
            (byte*)null,
            false
        );
        return dialog.choice.Task;
    }

    public static Task<string?> Save(GameWindow window, string suggestedName)
    {
        var dialog = new FileDialog();
        SDL_ShowSaveFileDialog(
            &OnClosed,
            GCHandle<FileDialog>.ToIntPtr(new(dialog)),
            window.Handle,
            null,
            0,
            suggestedName
        );
        return dialog.choice.Task;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnClosed(nint address, byte** files, int chosenFilter)
    {
        using var handle = GCHandle<FileDialog>.FromIntPtr(address);
        var dialog = handle.Target;
        if (files is null)
            EngineLog.Warning($"The file dialog could not be shown: {SDL_GetError()}");

        // After a cancelled dialog the first entry is null, and so is the string made from it.
        dialog.choice.SetResult(files is null ? null : Marshal.PtrToStringUTF8((nint)files[0]));
        Marshal.FreeCoTaskMem((nint)dialog.filter->pattern);
        NativeMemory.Free(dialog.filter);
    }
}
