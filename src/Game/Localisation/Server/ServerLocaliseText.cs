using System.Globalization;

namespace QuillmoorGames.Velk.Game.Localisation.Server;

/// <summary>Keeps a label showing the server's texts for one or more keys. A key without a text shows as itself.</summary>
public sealed class ServerLocaliseText : Component
{
    public string? initialKey;

    /// <summary>The label on the same object, unless another is wired.</summary>
    public Label? text;

    /// <summary>A key without a text shows nothing, unless it is prelocalised.</summary>
    public bool emptyIfNull;

    IServerLocalisationService? localisation;
    string?[]? stringKeys;
    object?[] arguments = [];
    string separator = "\n";
    bool isPrelocalised;

    public void SetKey(string? key, params object?[]? arguments) => SetKey(key, false, arguments);

    /// <summary>A prelocalised key may be the text itself. An argument that is a key is replaced by its text.</summary>
    public void SetKey(string? key, bool prelocalised, params object?[]? arguments)
    {
        this.arguments = arguments ?? [];
        SetKeys([key], prelocalised, separator);
    }

    public void SetKeys(IEnumerable<string?>? keys, bool prelocalised = false, string separator = "\n")
    {
        isPrelocalised = prelocalised;
        this.separator = separator;
        stringKeys = keys?.ToArray();
        UpdateStrings();
    }

    public string? GetKey() => stringKeys?.FirstOrDefault();

    public IReadOnlyList<string?>? GetKeys() => stringKeys;

    public Label? GetText() => text ??= this.GetComponent<Label>();

    /// <summary>A key's text, or what is shown when it has none.</summary>
    internal static string TextFor(IServerLocalisationService localisation, string? key, bool hideMissing) =>
        localisation.GetString(key) is { Length: > 0 } found ? found
        : hideMissing ? ""
        : key ?? "";

    [Inject]
    void Initialise(IServerLocalisationService service)
    {
        if (stringKeys is null && !string.IsNullOrEmpty(initialKey))
            SetKey(initialKey);

        localisation = service;
        service.OnUpdated.Subscribe(_ => UpdateStrings()).AddTo(this);
    }

    void UpdateStrings()
    {
        if (localisation is null || GetText() is not { } label)
            return;

        var texts = (stringKeys ?? []).Select(key => TextFor(localisation, key, emptyIfNull && !isPrelocalised));
        var joined = string.Join(separator, texts.Where(part => part != ""));
        label.Text =
            arguments.Length == 0
                ? joined
                : Format(
                    joined,
                    [.. arguments.Select(argument => localisation.GetString(argument?.ToString()) ?? argument)]
                );
    }

    // The text comes from the server, and a stray brace in it must not break the stream that every label follows.
    static string Format(string template, object?[] values)
    {
        try
        {
            return string.Format(CultureInfo.CurrentCulture, template, values);
        }
        catch (FormatException exception)
        {
            GameLogger.Error($"Cannot format '{template}': {exception.Message}");
            return template;
        }
    }
}
