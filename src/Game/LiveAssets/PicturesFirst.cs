using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Keeps a new screen covered for the moment in which the pictures that the device has are decoded, or it would flicker.</summary>
public sealed class PicturesFirst(AssetLoaderService assets) : IExternalSceneController
{
    /// <summary>Seconds after which the screen is shown with whatever it has.</summary>
    const float Patience = 0.2f;

    /// <summary>A list asks for its pictures in the frame after it has been filled, and they are looked up in the next.</summary>
    const int QuietFrames = 3;

    public bool ReadyToProcessLoaders => false;
    public Scene? Scene => null;

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) => Task.CompletedTask;

    public async Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters)
    {
        var deadline = Time.RealNow + Patience;
        for (var quiet = 0; quiet < QuietFrames && Time.RealNow < deadline; quiet = assets.IsLoading ? 0 : quiet + 1)
            await Wait.NextFrame();
    }

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);
}
