namespace Games.Quillmoor.Engine.UI;

/// <summary>
/// Developer panels that are described anew in every frame: each call shows a control and returns what the player did
/// with it. They are laid out on a virtual screen whose shorter side is <see cref="ShorterSide"/> units.
/// </summary>
public static class Gui
{
    public const float ShorterSide = 256;

    /// <summary>Whether the controls that follow can be used. Every frame starts with it on.</summary>
    public static bool Enabled
    {
        get => Panels.Enabled;
        set => Panels.Enabled = value;
    }

    static GuiSystem Panels => Application.Current.GetSystem<GuiSystem>();

    /// <summary>Runs <paramref name="draw"/> once a frame until the result is disposed. The other calls are valid only within it.</summary>
    public static IDisposable Show(Action draw) => Panels.Show(draw);

    /// <summary>Covers the screen behind the panels with a colour.</summary>
    public static void Backdrop(Colour colour) => Panels.Backdrop = colour;

    public static void Label(string? text, Colour? colour = null, float? width = null)
    {
        var label = (Label)Panels.Next(GuiWidgets.Label, width).Widget;
        label.Text = text;
        label.Colour = colour ?? GuiWidgets.Ink;
    }

    /// <summary>True once for each click.</summary>
    public static bool Button(string text, float? width = null) =>
        Panels.Next(GuiWidgets.Button, width).Captioned(text).TakeInput();

    public static bool Toggle(bool value, string text, float? width = null) =>
        Panels.Next(GuiWidgets.Toggle, width).Captioned(text).Exchange(value);

    public static float Slider(float value, float min, float max, float? width = null)
    {
        var node = Panels.Next(GuiWidgets.Slider, width);
        var slider = (Slider)node.Widget;
        (slider.MinValue, slider.MaxValue) = (min, max);
        return node.Exchange(value);
    }

    public static string TextField(string? text, float? width = null) =>
        Panels.Next(GuiWidgets.TextField, width).Exchange(text ?? "");

    public static string PasswordField(string? text, float? width = null) =>
        Panels.Next(GuiWidgets.PasswordField, width).Exchange(text ?? "");

    public static string TextArea(string? text, float? width = null) =>
        Panels.Next(GuiWidgets.TextArea, width).Exchange(text ?? "");

    /// <summary>A gap along the enclosing row or column.</summary>
    public static void Space(float size) =>
        Panels.Next(GuiWidgets.Space, size).Element.PreferredHeight = Panels.IsInRow ? -1 : size;

    /// <summary>Puts the controls up to the scope's end side by side.</summary>
    public static GuiScope Row() => Panels.Open(GuiWidgets.Row);

    public static GuiScope Column() => Panels.Open(GuiWidgets.Column);

    /// <summary>A column that takes the room left and scrolls. It remembers its position for as long as it is shown.</summary>
    public static GuiScope Scroll() => Panels.Open(GuiWidgets.Scroll);

    /// <summary>A column that covers the whole screen, over the other controls.</summary>
    public static GuiScope Modal(string title)
    {
        var scope = Panels.OpenModal();
        Label(title, GuiWidgets.Accent);
        return scope;
    }

    /// <summary>Switches the controls up to the scope's end off, if the condition holds.</summary>
    public static IDisposable Disabled(bool condition = true)
    {
        var former = Enabled;
        Enabled &= !condition;
        return Disposable.Create(former, static enabled => Enabled = enabled);
    }
}

/// <summary>A group of developer controls, closed by disposing it.</summary>
public readonly struct GuiScope : IDisposable
{
    public void Dispose() => Application.Current.GetSystem<GuiSystem>().Close();
}
