using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Fetches and holds the pictures of a match's cards, so that none is dealt blank or stalls the table.</summary>
sealed class MatchArt : IDisposable
{
    /// <summary>Downloads take turns, and what the screen needs now must not wait behind two whole decks. Each is decoded whole.</summary>
    const int MostAtOnce = 4;

    [Inject]
    ICardDataService catalogue = null!;

    [Inject]
    IBaseAssetLoaderService<AssetType> loader = null!;

    readonly CompositeDisposable holds = [];
    readonly HashSet<(string Card, string? Variant, int Level)> fetched = [];
    readonly HashSet<IAssetPath> known = [];
    readonly HashSet<IAssetPath> loaded = [];
    readonly Queue<IAssetPath> waiting = [];
    int loading;

    public bool IsLoaded => loading == 0;

    public void Fetch(DeckCard card) => Fetch(card.Id, card.VariantId, level: 1);

    public void Fetch(CharacterState card) => Fetch(card.Id, card.VariantId, LevelOf(card));

    public void Fetch(string cardId, string? variantId = null, int level = 1)
    {
        if (!fetched.Add((cardId, variantId, level)))
            return;

        foreach (var path in PathsOf(cardId, variantId, level).Where(known.Add))
            waiting.Enqueue(path);
        LoadMore();
    }

    /// <summary>Whether nothing of a card's picture is still to come.</summary>
    public bool Has(CharacterState card) => PathsOf(card.Id, card.VariantId, LevelOf(card)).All(loaded.Contains);

    public void Dispose() => holds.Dispose();

    static int LevelOf(CharacterState card) => card.UpgradeState?.VisualLevel ?? 1;

    IEnumerable<IAssetPath> PathsOf(string cardId, string? variantId, int level) =>
        catalogue
            .FindCard(cardId)
            ?.GetVariantData(string.IsNullOrEmpty(variantId) ? VariantData.None : variantId)
            ?.CardArtConfig.GetLevelClamped(level - 1)
            ?.Layers?.SelectMany(layer => layer.MaterialSettings ?? [])
            .Where(setting => setting.Type == MaterialPropertyType.Texture)
            .Select(setting => setting.TexturePath)
            .OfType<IAssetPath>()
            .Where(path => path.IsValid())
        ?? [];

    void LoadMore()
    {
        while (loading < MostAtOnce && waiting.TryDequeue(out var path))
        {
            loading++;
            loader
                .GetTexture(path, path.GetAssetType(), out var progress)
                .Subscribe(texture => texture.Shrink())
                .AddTo(holds);
            progress.Where(share => share >= 1).Take(1).Subscribe(_ => OnLoaded(path)).AddTo(holds);
        }
    }

    void OnLoaded(IAssetPath path)
    {
        loaded.Add(path);
        loading--;
        LoadMore();
    }
}
