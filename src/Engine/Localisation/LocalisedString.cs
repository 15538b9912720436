namespace Games.Quillmoor.Engine.Localisation;

/// <summary>A reference to a string-table entry, with the variables that fill its placeholders.</summary>
/// <param name="table">The name of the table.</param>
/// <param name="entry">The key within the table.</param>
/// <param name="sourceText">The text as it was written, used where no table has a translation.</param>
public sealed class LocalisedString(string? table = null, string? entry = null, string? sourceText = null)
{
    /// <summary>The table that holds the texts of the interface.</summary>
    public const string DefaultTable = "Strings";

    Subject<Unit>? refreshed;

    public string? Table => table;
    public string? Entry => entry;
    public string? SourceText => sourceText;

    public bool IsEmpty => string.IsNullOrEmpty(entry);

    /// <summary>Placeholder values by name; positional ones are named "0", "1" and so on. A reference renders in place.</summary>
    public Dictionary<string, object?> Variables { get; } = [];

    /// <summary>The text, once the tables are loaded, and again after every <see cref="Refresh"/> and change of language.</summary>
    public IObservable<string> Changed =>
        Observable.Defer(() => Localiser.Current.TextsChanged.Merge(refreshed ??= new()).Select(_ => GetText()));

    /// <summary>The text in the selected language.</summary>
    public string GetText() => Localiser.Current.Render(this, Variables);

    /// <summary>The text in the selected language, with positional arguments in place of the variables.</summary>
    public string GetText(params object?[] arguments) =>
        Localiser.Current.Render(
            this,
            arguments.Index().ToDictionary(argument => $"{argument.Index}", argument => argument.Item)
        );

    /// <summary>Whether the text in the selected language has a placeholder of this name.</summary>
    public bool Mentions(string variable) =>
        Localiser.Current.FindTemplate(this)?.Contains($"{{{variable}", StringComparison.Ordinal) ?? false;

    /// <summary>The text, as soon as the tables are loaded.</summary>
    public async Task<string> GetTextAsync()
    {
        await Localiser.Current.Initialisation;
        return GetText();
    }

    /// <summary>Renders again for everyone who follows <see cref="Changed"/>, after the variables have changed.</summary>
    public void Refresh() => refreshed?.OnNext(Unit.Default);

    /// <summary>A new reference to the same entry, without variables.</summary>
    public LocalisedString CopyReference() => new(table, entry, sourceText);

    public override string ToString() => $"{table}/{entry}";
}
