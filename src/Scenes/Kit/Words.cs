namespace QuillmoorGames.Velk.Scenes;

/// <summary>What a kit text says at first: an entry of the string table, with or without arguments, or a literal.</summary>
public readonly struct Words
{
    readonly string? literal;
    readonly LocTextData? localised;

    Words(string? literal, LocTextData? localised) => (this.literal, this.localised) = (literal, localised);

    public bool IsEmpty => string.IsNullOrEmpty(literal) && localised is null;

    public static implicit operator Words(string? literal) => new(literal, null);

    public static implicit operator Words(LocalisedString? text) =>
        new(null, text is null ? null : new LocTextData(text));

    public static implicit operator Words(LocTextData text) => new(null, text);

    /// <summary>The label's object is named after the entry, so that hierarchies read well.</summary>
    internal Label WriteOn(Label label)
    {
        label.Text = literal;
        if (localised is { } text)
            label.Named(text.LocString?.Entry ?? nameof(Label)).Localised().LocText.Value = text;
        return label;
    }
}
