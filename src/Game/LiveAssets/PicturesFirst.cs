using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>
/// Has screens open with their pictures. Those of the last screens stay loaded, as the player may soon be back, and a new one
/// is covered for the moment in which the pictures that the device has are decoded. A card of a pack waits for its own.
/// </summary>
public sealed class PicturesFirst(AssetLoaderService assets) : IExternalSceneController
{
    /// <summary>Seconds after which something is shown with whatever it has.</summary>
    const float PatienceWithScreen = 0.2f;
    const float PatienceWithCard = 1;

    /// <summary>A list asks for its pictures in the frame after it has been filled, and they are looked up in the next.</summary>
    const int QuietFrames = 3;

    /// <summary>What is kept unseen gives up nearly all of its memory within seconds.</summary>
    const float SecondsKept = 30;

    string route = "";

    public bool ReadyToProcessLoaders => false;
    public Scene? Scene => null;

    /// <summary>Ends when the pictures have come that were asked for in this frame, even if they have to be downloaded.</summary>
    public Task Arrival()
    {
        var haveCome = assets.FollowNewestPictures();
        var deadline = Time.RealNow + PatienceWithCard;
        return haveCome() ? Task.CompletedTask : Wait.Until(() => haveCome() || Time.RealNow >= deadline);
    }

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters)
    {
        // A match has many more than any other screen, and neither they nor those of its result are seen again so soon.
        if (route is not (Routes.Match or Routes.PostMatch))
        {
            var kept = assets.KeepPictures();
            Streams.Timer(TimeSpan.FromSeconds(SecondsKept)).Subscribe(_ => kept.Dispose());
        }

        // A dialog leaves the screen beneath it as it is.
        if (parameters?.GetParam<bool>(Consts.NavigationParams.IsPopup) != true)
            route = url.AbsolutePath;
        return Task.CompletedTask;
    }

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) => Task.CompletedTask;

    public async Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters)
    {
        var deadline = Time.RealNow + PatienceWithScreen;
        for (var quiet = 0; quiet < QuietFrames && Time.RealNow < deadline; quiet = assets.IsLoading ? 0 : quiet + 1)
            await Wait.NextFrame();
    }

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);
}
