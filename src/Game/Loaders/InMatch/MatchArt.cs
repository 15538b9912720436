using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Fetches and holds the pictures of a match's cards, so that none is dealt blank or stalls the table.</summary>
sealed class MatchArt(ICardDataService catalogue, IBaseAssetLoaderService<AssetType> loader) : IDisposable
{
    /// <summary>Downloads take turns, and what the screen needs now must not wait behind two whole decks. Each is decoded whole.</summary>
    const int MostAtOnce = 4;

    readonly CompositeDisposable holds = [];
    readonly HashSet<IAssetPath> known = [];
    readonly Queue<IAssetPath> waiting = [];
    int loading;

    public bool IsLoaded => loading == 0;

    public void Fetch(DeckCard card) => Fetch(card.Id, card.VariantId, level: 1);

    public void Fetch(CharacterState card) => Fetch(card.Id, card.VariantId, card.UpgradeState?.VisualLevel ?? 1);

    public void Fetch(string cardId, string? variantId = null, int level = 1)
    {
        var art = catalogue
            .FindCard(cardId)
            ?.GetVariantData(string.IsNullOrEmpty(variantId) ? VariantData.None : variantId)
            ?.CardArtConfig.GetLevelClamped(level - 1);
        foreach (var setting in art?.Layers?.SelectMany(layer => layer.MaterialSettings ?? []) ?? [])
        {
            if (
                setting is { Type: MaterialPropertyType.Texture, TexturePath: { } path }
                && path.IsValid()
                && known.Add(path)
            )
                waiting.Enqueue(path);
        }
        LoadMore();
    }

    public void Dispose() => holds.Dispose();

    void LoadMore()
    {
        while (loading < MostAtOnce && waiting.TryDequeue(out var path))
        {
            loading++;
            loader
                .GetTexture(path, path.GetAssetType(), out var progress)
                .Subscribe(texture => texture.Shrink())
                .AddTo(holds);
            progress.Where(share => share >= 1).Take(1).Subscribe(_ => OnLoaded()).AddTo(holds);
        }
    }

    void OnLoaded()
    {
        loading--;
        LoadMore();
    }
}
