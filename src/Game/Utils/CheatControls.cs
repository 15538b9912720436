using System.Globalization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Controls that several developer panels share.</summary>
public static class CheatControls
{
    /// <summary>A field for a whole number; any other text counts as 0.</summary>
    public static int NumberField(int value) =>
        int.TryParse(
            Gui.TextField(value.ToString(CultureInfo.InvariantCulture)),
            CultureInfo.InvariantCulture,
            out var typed
        )
            ? typed
            : 0;

    /// <summary>A button that starts a task. A failure is logged, unless a handler is given.</summary>
    public static void TaskButton(string text, Func<Task> start, Action<Exception>? onError = null)
    {
        if (Gui.Button(text))
            start().Forget(onError);
    }

    public static void ErrorLabel(string? message)
    {
        if (!string.IsNullOrEmpty(message))
            Gui.Label(message, Colour.Red);
    }
}
