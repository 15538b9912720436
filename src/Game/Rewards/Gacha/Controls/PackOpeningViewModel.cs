using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Gacha.Controls;

/// <summary>A sealed pack that is torn open, in the light of the rarest card in it.</summary>
public sealed class PackOpeningViewModel : Component
{
    const double Haste = 4;
    const float PicturePatience = 2;

    /// <summary>The parts of the wrapper, each of which shows its share of the same picture.</summary>
    public List<DownloadedTexture> pieces = [];
    public List<Image> lights = [];
    public CardRarityToColourMapping? rarityToColourMapping;

    /// <summary>From its last blocking marker on, the first reward may be shown behind the wrapper, which falls off it.</summary>
    public TimelinePlayer timeline = null!;

    /// <summary>Each press hurries it on. Without its picture, the pack is not shown at all.</summary>
    public async Task Open(string packId, CardRarity rarest, IObservable<Unit> presses, CancellationToken token)
    {
        foreach (var piece in pieces)
            piece.SetAsset(packId, AssetType.Pack);
        foreach (var light in lights)
            light.Colour = rarityToColourMapping?.GetDataForId(rarest) ?? Colour.White;

        var deadline = Time.Now + PicturePatience;
        await Wait.Until(() => HasPicture() || Time.Now >= deadline, token);
        if (!HasPicture())
            return;

        this.SetActive(true);
        timeline.Play();
        using var hurry = presses.Subscribe(_ => timeline.Speed = Haste);
        await GachaUtils.WaitForAllTimelinesFinished([timeline], token);
    }

    bool HasPicture() => pieces.TrueForAll(piece => piece.image?.Texture is not null);
}
