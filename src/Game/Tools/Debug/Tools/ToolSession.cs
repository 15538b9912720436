using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>The least of the game's start-up that a developer's scene needs.</summary>
public sealed class ToolSession(
    ILocalGameDataService localGameDataService,
    IGeneralLoginService generalLoginService,
    IAssetDownloadService assetDownloadService,
    ILoadingSpinnerOverlay loadingSpinnerOverlay
)
{
    /// <summary>Signs in as this device and downloads every required asset. The spinner stays away from then on.</summary>
    public async Task Open()
    {
        await localGameDataService.Load().FirstValue();
        await generalLoginService.LoginWithDevice(create: true);
        await assetDownloadService.SetGameStage(GameStage.Last, showInputBlocker: false);
        loadingSpinnerOverlay.AllowShow(false);
    }
}
