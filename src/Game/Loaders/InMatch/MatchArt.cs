using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Fetches the pictures of a match, and holds those of its table and cards, so that none is dealt blank or stalls the
/// match. The search for a rival begins it, or the tutorial's intro, and the match lets go.
/// </summary>
public sealed class MatchArt
{
    /// <summary>Downloads take turns, and what the screen needs now must not wait behind two whole decks. Each is decoded whole.</summary>
    const int MostAtOnce = 2;

    [Inject]
    ICardDataService catalogue = null!;

    [Inject]
    IBaseAssetLoaderService<AssetType> loader = null!;

    [Inject]
    IAssetDownloadService downloads = null!;

    [Inject]
    IGameLocationService places = null!;

    readonly CompositeDisposable holds = [];
    readonly HashSet<(string Card, string? Variant, int Level)> fetched = [];
    readonly HashSet<IAssetPath> requested = [];
    readonly Queue<IAssetPath> waiting = [];
    int loading;

    /// <summary>What is in neither deck: the place, and the cards that an ability can summon.</summary>
    public void FetchTable(string? placeId)
    {
        if (places.GetLocations().Find(place => place.Id == placeId) is { } place)
        {
            Enqueue(MatchBackgroundMeshViewModel.PicturesOf(place));
            Download(new AssetPath(place.Background), AssetType.LocationNameplate);
        }
        foreach (var (cardId, card) in catalogue.OnCardDataUpdated.Current() ?? [])
        {
            if (card.Token)
                Fetch(cardId);
        }
    }

    public void FetchBack(EquippedCosmetics cosmetics) =>
        Download(new AssetPath(cosmetics.GetValueOrDefault(CosmeticType.CardBack)), AssetType.CardBack);

    public void Fetch(DeckCard card) => Fetch(card.Id, card.VariantId, level: 1);

    public void Fetch(CharacterState card) => Fetch(card.Id, card.VariantId, card.UpgradeState?.VisualLevel ?? 1);

    public void Fetch(string cardId, string? variantId = null, int level = 1)
    {
        if (!fetched.Add((cardId, variantId, level)))
            return;

        Enqueue(
            catalogue
                .FindCard(cardId)
                ?.GetVariantData(string.IsNullOrEmpty(variantId) ? VariantData.None : variantId)
                ?.CardArtConfig.GetLevelClamped(level - 1)
                ?.Layers.GetAssets()
                .Where(path => path.IsValid())
                ?? []
        );
    }

    public void Release()
    {
        holds.Clear();
        fetched.Clear();
        requested.Clear();
        waiting.Clear();
        loading = 0;
    }

    void Enqueue(IEnumerable<IAssetPath> paths)
    {
        foreach (var path in paths)
            waiting.Enqueue(path);
        LoadMore();
    }

    void Download(IAssetPath path, AssetType type)
    {
        if (path.IsValid())
            downloads.QueueDownload(loader.GetTexturePath(path, type));
    }

    void LoadMore()
    {
        while (loading < MostAtOnce && waiting.TryDequeue(out var path))
            Load(path);
    }

    void Load(IAssetPath path)
    {
        if (!requested.Add(path))
            return;

        loading++;
        loader
            .GetTexture(path, path.GetAssetType(), out var progress)
            .Subscribe(texture => texture.Shrink())
            .AddTo(holds);
        progress.Where(share => share >= 1).Take(1).Subscribe(_ => OnLoaded()).AddTo(holds);
    }

    void OnLoaded()
    {
        loading--;
        LoadMore();
    }
}
