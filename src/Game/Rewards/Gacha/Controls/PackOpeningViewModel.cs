using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Gacha.Controls;

/// <summary>A sealed pack that is torn open, in the light of the rarest card in it.</summary>
public sealed class PackOpeningViewModel : Component
{
    const double Haste = 4;

    /// <summary>The parts of the wrapper, each of which shows its share of the same picture.</summary>
    public List<DownloadedTexture> pieces = [];
    public List<Image> lights = [];

    /// <summary>The light behind the pack, which the screen also puts behind what comes out of it.</summary>
    public SceneObject backlight = null!;
    public CardRarityToColourMapping? rarityToColourMapping;

    /// <summary>From its last blocking marker on, the first reward may be shown behind the wrapper, which falls off it.</summary>
    public TimelinePlayer timeline = null!;

    string? shownPackId;

    /// <summary>Shows the pack sealed.</summary>
    public void Present(string packId, CardRarity rarest)
    {
        if (packId != shownPackId)
            pieces.ForEach(piece => piece.SetAsset(packId, AssetType.Pack));
        shownPackId = packId;
        foreach (var light in lights)
            light.Colour = rarityToColourMapping?.GetDataForId(rarest) ?? Colour.White;

        this.SetActive(true);
        backlight.SetActive(true);
        timeline.ShowStart();
    }

    /// <summary>Each press hurries it on.</summary>
    public async Task Open(IObservable<Unit> presses, CancellationToken token)
    {
        timeline.Play();
        using var hurry = presses.Subscribe(_ => timeline.Speed = Haste);
        await GachaUtils.WaitForAllTimelinesFinished([timeline], token);
    }
}
