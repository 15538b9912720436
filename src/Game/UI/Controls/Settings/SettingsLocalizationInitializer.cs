namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Puts into words the choices that a settings panel generates from code. Without a callback a term stands as it is.</summary>
public sealed class SettingsTermProvider
{
    public Func<string, string> Translate { get; set; } = term => term;
}

/// <summary>Has a <see cref="SettingsTermProvider"/> take its words from the game's string table.</summary>
public sealed class SettingsLocalizationInitializer : Component
{
    public required SettingsTermProvider provider;

    protected override void OnCreated() => provider.Translate = Translate;

    static string Translate(string term)
    {
        var key = $"SETTINGS_{term.Replace(' ', '_').ToUpperInvariant()}";
        if (Localiser.Current.FindEntry(LocalisedString.DefaultTable, key) is { } text)
            return text;

        GameLogger.Warning($"No entry found for term: {key}");
        return term;
    }
}
