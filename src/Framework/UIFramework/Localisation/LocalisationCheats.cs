/*
 * Draws a button and a language picker whose one piece of state, isOpen, lasts from one Render to
 * the next.
 */
namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>Developer panels for languages.</summary>
public static class LocalisationCheats
{
    [CheatGUI("Game")]
    public static LanguageViewer ChangeLanguage() => new();
}

/// <summary>A button that opens a window in which to select any available language.</summary>
public sealed class LanguageViewer : ICheatAction
{
    bool isOpen;

    public void Render()
    {
        // The button is true only when clicked, so its result is added to isOpen rather than
        // replacing it.
        isOpen |= Gui.Button("Change Language");
        if (isOpen)
            RenderPickWindow();
    }

    void RenderPickWindow()
    {
        using var window = Gui.Modal("Select Language");
        using var list = Gui.Scroll();
        if (Gui.Button("Cancel"))
            isOpen = false;

        AddLanguageButton("System", Localiser.Current.SystemLocale);
        foreach (var locale in Localiser.Current.AvailableLocales)
            AddLanguageButton(locale.Code, locale);
    }

    /// <summary>
    /// A click closes the window in any case, but a null locale leaves the language unchanged.
    /// </summary>
    void AddLanguageButton(string label, Locale? locale)
    {
        if (!Gui.Button(label))
            return;

        isOpen = false;
        if (locale is not null)
            Localiser.Current.SelectedLocale = locale;
    }
}
