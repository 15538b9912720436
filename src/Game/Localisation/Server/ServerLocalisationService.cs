/*
 * Holds the server's text table for the selected language, with the English one as a fallback, and
 * publishes changes to its observers. Initialise subscribes to locale and connection changes, and
 * both lead to SetLocalisation, which reads a table from the server's storage. Lookups are
 * synchronous and use what is loaded at that moment, so before anything has loaded they give null.
 * The loads are numbered by newestLoad, so that only the latest may publish.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Network;
using Table = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace QuillmoorGames.Velk.Game.Localisation.Server;

/// <inheritdoc cref="IServerLocalisationService"/>
public sealed class ServerLocalisationService : IServerLocalisationService, IDisposable
{
    const string Collection = "localisation";
    const string English = "en";

    static readonly Table Empty = new Dictionary<string, string>();

    readonly BehaviorSubject<Table> localisation = new(Empty);
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    Table fallbackLocalisation = Empty;
    bool connected;
    int newestLoad;

    public string CurrentLanguageCode { get; private set; } = English;

    public IObservable<Table> OnUpdated => localisation;

    /// <summary>
    /// The language's own text wins, then the English one; null comes back for an empty key or one
    /// that neither table has.
    /// </summary>
    public string? GetString(string? key) =>
        string.IsNullOrEmpty(key)
            ? null
            : localisation.Value.GetValueOrDefault(key) ?? fallbackLocalisation.GetValueOrDefault(key);

    public IObservable<string?> GetStringObservable(string? key) =>
        key is null ? Observable.Return<string?>(null) : localisation.Select(_ => GetString(key));

    /// <summary>
    /// The lookups are deferred: they run when the result is enumerated, against the tables of that
    /// time.
    /// </summary>
    public IEnumerable<string?>? GetStrings(IEnumerable<string?>? keys) => keys?.Select(GetString);

    public IObservable<IEnumerable<string?>?> GetStringsObservable(IEnumerable<string?>? keys) =>
        localisation.Select(_ => GetStrings(keys));

    [return: NotNullIfNotNull(nameof(card))]
    public CardData? LocaliseCard(CardData? card)
    {
        // A localised card holds texts where the keys were, so a second pass would search for a
        // text as if it were a key.
        if (card is null or { Localised: true })
            return card;

        var copy = card.Clone();
        copy.Name = GetString(card.Name);
        copy.Description = GetString(card.Description);
        foreach (var trait in copy.Traits?.Values.AsEnumerable() ?? [])
        {
            trait.Name = GetString(trait.Name);
            trait.Description = GetString(trait.Description);
        }
        copy.Localised = true;
        return copy;
    }

    /// <summary>Loads and publishes a language's table, unless a newer load overtakes it. It does nothing while disconnected.</summary>
    public async Task SetLocalisation(string code)
    {
        // Counted before the connection check, so a change of language while disconnected also
        // outdates a load in progress.
        var load = ++newestLoad;
        if (!connected)
            return;

        await MainThread.Switch();
        // Storage is read by the lower-case code, such as "pt-br" for "pt-BR", while
        // CurrentLanguageCode keeps the form it was given.
        var table = await ReadOrEmpty(code.ToLowerInvariant());
        // If load 4 is still reading when load 5 starts, 4 no longer equals newestLoad and its
        // table is dropped.
        if (load != newestLoad)
            return;

        CurrentLanguageCode = code;
        localisation.OnNext(table);
    }

    public void Dispose()
    {
        // Outdates a load still in progress, so that it publishes nothing after disposal.
        newestLoad++;
        disposables.Dispose();
    }

    [Inject]
    async Task Initialise()
    {
        Localiser.Current.SelectedLocaleChanged.Subscribe(OnLocaleChanged).AddTo(disposables);
        nakamaConnection
            .Connected.Subscribe(isUp => MainThread.Run(() => OnConnectionChanged(isUp)))
            .AddTo(disposables);

        await nakamaConnection.Connected.Where(isUp => isUp).FirstValue();
        await MainThread.Switch();
        fallbackLocalisation = await Read(English) ?? Empty;

        // The language's own table may have come first, and labels may be showing keys that English can now answer.
        localisation.OnNext(localisation.Value);
    }

    void OnConnectionChanged(bool isUp)
    {
        // Set before the reload, because SetLocalisation returns early while this is false. A
        // restored connection thus reads the table anew.
        connected = isUp;
        if (isUp)
            OnLocaleChanged(Localiser.Current.SelectedLocale);
    }

    void OnLocaleChanged(Locale locale) => SetLocalisation(locale.Code).Forget(GameLogger.Exception);

    async Task<Table> ReadOrEmpty(string code)
    {
        try
        {
            // A language without a table gets the English one. A failed read gives the empty
            // table, and GetString then falls back key by key.
            return await Read(code) ?? fallbackLocalisation;
        }
        catch (Exception exception)
        {
            if (exception is not InvalidOperationException)
                GameLogger.Exception(new Exception("Failed to SetLocalisation()", exception));
            return Empty;
        }
    }

    Task<Dictionary<string, string>?> Read(string code) =>
        nakamaConnection.GetStorageObject<Dictionary<string, string>>(Collection, code, isUser: false);
}
