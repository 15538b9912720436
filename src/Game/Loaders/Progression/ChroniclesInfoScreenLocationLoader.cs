/*
 * Fills the popup with a chronicle's story, lives and levels, and describes it anew whenever the
 * chronicles or the player's progress change. The chronicle is named by a navigation parameter,
 * which CreateModel reads once. While the popup exists, the map shows chronicles only and cannot
 * be moved; OnDestroyed gives the movement back.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the popup that tells a chronicle's story.</summary>
public sealed class ChroniclesInfoScreenLocationLoader
    : BaseScreenLocationLoader<ChroniclesInfoScreenViewModel, ChroniclesInfoScreenModel>
{
    [Inject]
    IChronicleService chronicleService = null!;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IBundleService bundleService = null!;

    protected override Task BeforeLoad(Parameters? parameters)
    {
        mapService.SetVisibleLocations([LocationType.Chronicles]);
        // The class name is the key of this block, and OnDestroyed must lift it under the same key
        // or the map would stay locked.
        mapService.SetCanMove(nameof(ChroniclesInfoScreenLocationLoader), false);
        return Task.CompletedTask;
    }

    protected override Task<IObservable<ChroniclesInfoScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // A missing parameter becomes an empty string because a dictionary lookup throws on a null
        // key. An id that is not found leaves the chronicle null, which Describe allows for.
        var chronicleId = parameters?.GetParam<string>(Consts.NavigationParams.ChronicleId) ?? "";
        return Task.FromResult<IObservable<ChroniclesInfoScreenModel>?>(
            chronicleService.Chronicles.CombineLatest(
                chronicleService.ChronicleProgress,
                (chronicles, progress) =>
                    Describe(
                        chronicles.GetValueOrDefault(chronicleId),
                        progress.GetValueOrDefault(chronicleId) ?? new()
                    )
            )
        );
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        mapService.SetCanMove(nameof(ChroniclesInfoScreenLocationLoader), true);
    }

    /// <summary>
    /// Without a chronicle the texts, lives and levels are null, but the close button still works,
    /// so the player is not stuck in the popup.
    /// </summary>
    ChroniclesInfoScreenModel Describe(ChronicleData? chronicle, ChronicleProgress progress) =>
        new()
        {
            Name = chronicle?.Name,
            Description = chronicle?.Description,
            ImageId = chronicle?.Location.Background,
            ImageAssetType = AssetType.Background,
            Lives = chronicle is null ? null : new(chronicle.GetLivesRemaining(progress), chronicle.Lives.MaximumLives),
            Levels = chronicle is null ? null : new(chronicle, progress, bundleService),
            OnClosePressed = () => NavigationService.Back(),
        };
}
