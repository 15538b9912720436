/*
 * Turns the downloaded card, edition and art files into a catalogue that can be observed or read
 * at once. FetchInitialData subscribes to the files, which may arrive in any order, and
 * PublishCatalogue joins cards and art whenever either side arrives. Lookups read the latest
 * published dictionary, so they find nothing until the card file is in; WaitUntilLoaded is there
 * to wait for that. An observer is sent a catalogue only after the known art has been put into its
 * cards.
 */
using System.Diagnostics.CodeAnalysis;
using MessagePack;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Loads the card files, puts the art into the cards, and answers lookups.</summary>
public sealed partial class CardDataService : ICardDataService, IDisposable
{
    public const string CardDataFilename = "card-data.json";
    public const string CardBaseDataFilename = "card-base-data.json";
    public const string CardArtConfigFilename = "card-art-config.bin";
    public const string FTUECardArtConfigFilename = "ftue-card-art-config.bin";

    static readonly MessagePackSerializerOptions ArtFileOptions = MessagePackSerializerOptions.Standard.WithSecurity(
        MessagePackSecurity.UntrustedData
    );

    /// <summary>
    /// Begins with an empty dictionary, so early lookups find nothing instead of failing.
    /// </summary>
    readonly BehaviorSubject<Dictionary<string, CardData>> cardData = new([]);
    readonly BehaviorSubject<Dictionary<string, CardBaseData>> cardBaseData = new([]);
    readonly CompositeDisposable fileSubscriptions = [];

    [Inject]
    CardRarityToLocalizedStringMapping rarityNames = null!;

    [Inject]
    CardRarityToColourMapping rarityColours = null!;

    [Inject]
    IJSONService jsonService = null!;

    [Inject]
    IBaseAssetLoaderService<AssetType> assetLoader = null!;

    /// <summary>
    /// The latest merged art, kept for a card file that arrives after it; null until some art has
    /// been read.
    /// </summary>
    CardArtConfigData? art;
    /// <summary>
    /// Set only by a failure of the card file, and lets WaitUntilLoaded stop waiting.
    /// </summary>
    Exception? cardFileFailure;

    public bool Initialised => cardData.Value.Count > 0;
    public IObservable<Dictionary<string, CardData>> OnCardDataUpdated => cardData;
    public IObservable<Dictionary<string, CardBaseData>> OnCardBasesUpdated => cardBaseData;

    public IObservable<CardData?> GetCardAsync(string id) => cardData.Select(cards => cards.GetValueOrDefault(id));

    public CardData GetCard(string id) => GetCard(id, out _);

    public CardData GetCard(string id, out string? variantId)
    {
        (var cardId, variantId) = CardDataExtensions.SplitVariant(id);
        // The exception names the card without its variant: "abc:gold" is reported as "abc".
        return FindCard(cardId) ?? throw new CardNotFound(cardId);
    }

    public CardData? FindCard(string id) =>
        cardData.Value.GetValueOrDefault(CardDataExtensions.SplitVariant(id).CardId);

    public bool TryGetCardBase(string id, [NotNullWhen(true)] out CardBaseData? cardBase) =>
        cardBaseData.Value.TryGetValue(id, out cardBase);

    public LocalisedString? GetRarityLocString(CardRarity rarity) => rarityNames.GetDataForId(rarity);

    public Colour GetRarityColor(CardRarity rarity) => rarityColours.GetDataForId(rarity);

    public void FetchInitialData()
    {
        // Clear ends the earlier subscriptions but leaves the collection usable, unlike Dispose.
        // Without it, a restart would leave two sets of subscriptions publishing.
        fileSubscriptions.Clear();
        // An old failure would otherwise end the next WaitUntilLoaded before the new attempt had a
        // result.
        cardFileFailure = null;

        JsonFile<CardBaseData>(CardBaseDataFilename)
            .Subscribe(cardBaseData.OnNext, GameLogger.Exception)
            .AddTo(fileSubscriptions);
        // Both sources start with null, so the first pair merges to null and is dropped; the first
        // file to arrive is then published alone, and the second brings the merged table. Switch
        // abandons a merge that is still decoding when a newer file comes in.
        ArtFile(CardArtConfigFilename)
            .CombineLatest(ArtFile(FTUECardArtConfigFilename), MergeArt)
            .Switch()
            .WhereNotNull()
            .Subscribe(OnArtRead, GameLogger.Exception)
            .AddTo(fileSubscriptions);
        JsonFile<CardData>(CardDataFilename).Subscribe(PublishCatalogue, OnCardFileUnreadable).AddTo(fileSubscriptions);
    }

    public async Task WaitUntilLoaded()
    {
        // A catalogue that is already published wins over a failure, so a failed reload does not
        // throw here while older cards are held.
        await Wait.Until(() => Initialised || cardFileFailure is not null);
        if (!Initialised)
            throw new InvalidDataException($"{CardDataFilename} is unreadable", cardFileFailure);
    }

    public void Dispose() => fileSubscriptions.Dispose();

    // Published through a subject, so that the result arrives on the main thread as soon as it is ready.
    static IObservable<CardArtConfigData?> MergeArt(Task<CardArtConfigData?> main, Task<CardArtConfigData?> tutorial)
    {
        // An AsyncSubject keeps its final value for late subscribers, which matters because
        // Deliver may finish before Switch has subscribed.
        var result = new AsyncSubject<CardArtConfigData?>();
        Deliver().Forget();
        return result;

        async Task Deliver()
        {
            result.OnNext(Merge(await main, await tutorial));
            result.OnCompleted();
        }
    }

    static CardArtConfigData? Merge(CardArtConfigData? main, CardArtConfigData? tutorial)
    {
        if (main is null || tutorial is null)
            return main ?? tutorial;

        // Merges into a new table, because the main file's decoded result is kept and is merged
        // again if the tutorial file arrives anew.
        var merged = new CardArtConfigData(main);
        foreach (var (cardId, variants) in tutorial)
        {
            if (merged.ContainsKey(cardId))
                GameLogger.Error($"Duplicate card art config found for {cardId}");
            // The tutorial's entry replaces the card's whole set of variants: three in the main
            // file and one here leave one.
            merged[cardId] = variants;
        }

        return merged;
    }

    /// <summary>
    /// Decoding runs on a worker, and the task is awaited in MergeArt.
    /// </summary>
    static Task<CardArtConfigData?> DecodeArt(BinaryFileAsset file) =>
        Worker.Run(() => MessagePackSerializer.Deserialize<CardArtConfigData?>(file.Data, ArtFileOptions));

    // A missing file never arrives, and must not hold up the other.
    IObservable<Task<CardArtConfigData?>> ArtFile(string name) =>
        assetLoader
            .GetBinaryFileAsset(new AssetPath(name), AssetType.DataFile)
            .Select(DecodeArt)
            .StartWith(Task.FromResult<CardArtConfigData?>(null));

    IObservable<Dictionary<string, T>> JsonFile<T>(string name) =>
        assetLoader
            .GetTextAsset(new AssetPath(name), AssetType.DataFile)
            .Select(file => jsonService.Deserialise<Dictionary<string, T>>(file.Text))
            .WhereNotNull();

    void OnArtRead(CardArtConfigData table)
    {
        // Runs before the table is stored, so PublishCatalogue hands out only configs that have
        // been through ResolveLevels. A card may have null in place of its variants.
        foreach (var config in table.Values.SelectMany(variants => (variants ?? []).Values))
            config.ResolveLevels();

        art = table;
        // Cards that came before the art are joined with it and published again; otherwise the
        // card file's own arrival does the join.
        if (Initialised)
            PublishCatalogue(cardData.Value);
    }

    void PublishCatalogue(Dictionary<string, CardData> cards)
    {
        foreach (var (cardId, card) in cards)
        {
            // Writes into the catalogue's own cards. A variant that has no entry in the art table
            // keeps the config it already has.
            foreach (var variant in card.Variants ?? [])
            {
                if (art?.GetValueOrDefault(cardId) is { } variants && variants.TryGetValue(variant.Id, out var config))
                    variant.CardArtConfig = config;
            }
        }

        cardData.OnNext(cards);
    }

    void OnCardFileUnreadable(Exception failure)
    {
        cardFileFailure = failure;
        GameLogger.Exception(failure);
    }
}
