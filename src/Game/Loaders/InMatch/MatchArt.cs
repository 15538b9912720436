using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Holds the pictures of both decks through a match, so that no card is dealt blank or stalls the table.</summary>
sealed class MatchArt : IDisposable
{
    readonly CompositeDisposable holds = [];
    readonly HashSet<IAssetPath> awaited;

    /// <param name="cards">Fetched in this order.</param>
    /// <param name="catalogue">Knows the layers of each card's picture.</param>
    /// <param name="loader">Shares what it has loaded with whoever asks for it later.</param>
    public MatchArt(
        IEnumerable<CharacterState> cards,
        ICardDataService catalogue,
        IBaseAssetLoaderService<AssetType> loader
    )
    {
        var paths = cards.SelectMany(card => TexturesOf(card, catalogue)).Distinct().ToList();
        awaited = [.. paths];
        foreach (var path in paths)
        {
            loader
                .GetTexture(path, path.GetAssetType(), out var progress)
                .Subscribe(texture => texture.Shrink())
                .AddTo(holds);
            progress.Where(share => share >= 1).Subscribe(_ => awaited.Remove(path)).AddTo(holds);
        }
    }

    public bool IsLoaded => awaited.Count == 0;

    public void Dispose() => holds.Dispose();

    static IEnumerable<IAssetPath> TexturesOf(CharacterState card, ICardDataService catalogue)
    {
        var art = catalogue
            .FindCard(card.Id)
            ?.GetVariantData(string.IsNullOrEmpty(card.VariantId) ? VariantData.None : card.VariantId)
            ?.CardArtConfig.GetLevelClamped((card.UpgradeState?.VisualLevel ?? 1) - 1);
        return from layer in art?.Layers ?? []
            from setting in layer.MaterialSettings ?? []
            where setting.Type == MaterialPropertyType.Texture && setting.TexturePath?.IsValid() == true
            select setting.TexturePath!;
    }
}
