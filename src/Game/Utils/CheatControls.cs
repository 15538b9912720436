using System.Globalization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Controls that several developer panels share.</summary>
public static class CheatControls
{
    const float NameWidth = 52;
    const float ArrowWidth = 20;

    /// <summary>A field for a whole number; any other text counts as 0.</summary>
    public static int NumberField(int value) =>
        int.TryParse(
            Gui.TextField(value.ToString(CultureInfo.InvariantCulture)),
            CultureInfo.InvariantCulture,
            out var typed
        )
            ? typed
            : 0;

    public static string LabelledField(string label, string text, float? width = null)
    {
        using var row = Gui.Row();
        Gui.Label(label);
        return Gui.TextField(text, width);
    }

    /// <summary>A named row that steps round a list. Gives the position chosen, which is 0 in an empty list.</summary>
    public static int Stepper(string name, int index, IReadOnlyList<string> options)
    {
        using var row = Gui.Row();
        Gui.Label(name, width: NameWidth);
        index -= Gui.Button("<", ArrowWidth) ? 1 : 0;
        index += Gui.Button(">", ArrowWidth) ? 1 : 0;
        index = options.Count == 0 ? 0 : (index + options.Count) % options.Count;
        Gui.Label(options.ElementAtOrDefault(index) ?? "None");
        return index;
    }

    /// <summary>A stepper over the options themselves. It gives the first for a value that is not among them.</summary>
    public static T? Choice<T>(string name, T? value, IEnumerable<T> options, Func<T, string>? describe = null)
    {
        var list = options.ToList();
        var captions = list.ConvertAll(option => describe?.Invoke(option) ?? $"{option}");
        var index = list.FindIndex(option => Equals(option, value));
        return list.ElementAtOrDefault(Stepper(name, Math.Max(index, 0), captions));
    }

    /// <summary>A named slider that shows its value.</summary>
    public static float Dial(string name, float value, float min, float max)
    {
        using var row = Gui.Row();
        Gui.Label(name, width: NameWidth);
        value = Gui.Slider(value, min, max);
        Gui.Label(value.ToString("F2", CultureInfo.InvariantCulture), width: ArrowWidth);
        return value;
    }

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
