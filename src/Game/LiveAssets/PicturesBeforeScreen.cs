using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Holds a new screen back until its pictures are there, so that no placeholder is seen to change.</summary>
public sealed class PicturesBeforeScreen(
    AssetDownloadService downloads,
    AssetLoaderService assets,
    WebPictures webPictures
) : IExternalSceneController
{
    /// <summary>Seconds after which the screen is shown with whatever it has.</summary>
    const float Patience = 2;

    /// <summary>A list asks for its pictures in the frame after it has been filled, and they are looked up in the next.</summary>
    const int QuietFrames = 3;

    public bool ReadyToProcessLoaders => false;
    public Scene? Scene => null;

    bool AnyMissing => downloads.IsFetchingWantedFiles || assets.IsLoading || webPictures.IsLoading;

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) => Task.CompletedTask;

    public async Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters)
    {
        var deadline = Time.Now + Patience;
        for (var quiet = 0; quiet < QuietFrames && Time.Now < deadline; quiet = AnyMissing ? 0 : quiet + 1)
            await Wait.NextFrame();
    }

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);
}
