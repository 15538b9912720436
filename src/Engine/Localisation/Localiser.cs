using System.Globalization;

namespace Games.Quillmoor.Engine.Localisation;

/// <summary>Holds the string tables and the selected language, and renders <see cref="LocalisedString"/>s.</summary>
public sealed class Localiser
{
    readonly Dictionary<(string Table, Locale Locale), StringTable> tables = [];
    readonly List<Locale> availableLocales = [Locale.English];
    readonly ReactiveProperty<Locale> selectedLocale = new(Locale.English);
    readonly BehaviorSubject<bool> loaded = new(true);

    public static Localiser Current => Application.Current.Localiser;

    /// <summary>Ends when the tables of the latest <see cref="Load"/> can be used.</summary>
    public Task Initialisation { get; private set; } = Task.CompletedTask;

    public IReadOnlyList<Locale> AvailableLocales => availableLocales;

    public Locale SelectedLocale
    {
        get => selectedLocale.Value;
        set => selectedLocale.Value = value;
    }

    /// <summary>Every later change of the selected language.</summary>
    public IObservable<Locale> SelectedLocaleChanged => selectedLocale.Skip(1);

    /// <summary>The available language that matches the device's, if there is one.</summary>
    public Locale? SystemLocale =>
        FindLocale(CultureInfo.CurrentUICulture.Name)
        ?? FindLocale(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);

    /// <summary>Fires as soon as texts can be rendered, and whenever they may have changed.</summary>
    internal IObservable<Unit> TextsChanged =>
        loaded.CombineLatest(selectedLocale, (ready, _) => ready).Where(ready => ready).Select(_ => Unit.Default);

    /// <summary>Adds tables. Texts wait for them, and fall back to their source text if loading fails.</summary>
    public void Load(Task<IEnumerable<StringTable>> source) => Initialisation = AddTables(source);

    public void Load(params IEnumerable<StringTable> source) => Load(Task.FromResult(source));

    public Locale? FindLocale(string? code) =>
        availableLocales.Find(locale => locale.Code.Equals(code, StringComparison.OrdinalIgnoreCase));

    /// <summary>The unformatted text of an entry in the selected language, else in English; null when neither has it.</summary>
    public string? FindEntry(string table, string key) =>
        FindEntry(table, key, SelectedLocale) ?? FindEntry(table, key, Locale.English);

    internal string Render(LocalisedString reference, IReadOnlyDictionary<string, object?> variables)
    {
        if (reference.Entry is not { Length: > 0 } key)
            return "";

        if (FindTemplate(reference) is { } template)
            return TextFormatter.Format(template, variables, SelectedLocale.Culture);

        EngineLog.Error($"No text found for '{reference}'.");
        return key;
    }

    /// <summary>The text of a reference before its placeholders are filled.</summary>
    internal string? FindTemplate(LocalisedString reference) =>
        FindEntry(reference.Table ?? LocalisedString.DefaultTable, reference.Entry ?? "") ?? reference.SourceText;

    string? FindEntry(string table, string key, Locale locale) =>
        tables.GetValueOrDefault((table, locale))?.Entries.GetValueOrDefault(key);

    async Task AddTables(Task<IEnumerable<StringTable>> source)
    {
        loaded.OnNext(false);
        try
        {
            foreach (var table in await source)
            {
                tables[(table.Name, table.Locale)] = table;
                if (!availableLocales.Contains(table.Locale))
                    availableLocales.Add(table.Locale);
            }
        }
        finally
        {
            loaded.OnNext(true);
        }
    }
}
