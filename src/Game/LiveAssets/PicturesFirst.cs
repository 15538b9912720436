using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>A component whose picture may still be on its way.</summary>
public interface IAwaitsPicture
{
    bool IsAwaitingPicture { get; }
}

/// <summary>Holds back whatever is about to be shown until its pictures are there, so that none is seen to be put together.</summary>
public sealed class PicturesFirst(AssetDownloadService downloads, AssetLoaderService assets, WebPictures webPictures)
    : IExternalSceneController
{
    /// <summary>Seconds after which it is shown with whatever it has.</summary>
    const float Patience = 1.5f;

    /// <summary>A list asks for its pictures in the frame after it has been filled, and they are looked up in the next.</summary>
    const int QuietFrames = 3;

    public bool ReadyToProcessLoaders => false;
    public Scene? Scene => null;

    bool IsFetching => downloads.IsFetchingWantedFiles || assets.IsLoading || webPictures.IsLoading;

    /// <summary>Ends at once if the pictures beneath the node are there. It may still be hidden.</summary>
    public Task Arrival(ISceneNode node, CancellationToken token) =>
        Arrival(() => AnyAwaited(node.GetComponentsInChildren<IAwaitsPicture>(includeInactive: true)), Patience, token);

    /// <summary>Ends once nothing is missing. What nothing is fetching will not come, and is not waited for: its file may not exist.</summary>
    public Task Arrival(Func<bool> isMissing, float patience, CancellationToken token) =>
        Arrival(isMissing, () => IsFetching, patience, token);

    /// <summary>Activates a part once its pictures are there. What it is to cover stays in sight until then.</summary>
    public async Task Open(SceneObject part, CancellationToken token)
    {
        if (!part.ActiveSelf)
            await Arrival(part, token);
        part.SetActive(true);
    }

    /// <summary>Keeps a part of what is on screen already out of sight until its pictures are there.</summary>
    public async Task Show(Component part, CancellationToken token)
    {
        var group = part.GetOrAdd<CanvasGroup>();
        var arrival = Arrival(part, token);
        group.Alpha = arrival.IsCompleted ? 1 : 0;
        await arrival;
        group.Alpha = 1;
    }

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters) =>
        Arrival(() => true, IsFetchingWhatIsAwaited, Patience, CancellationToken.None);

    static bool AnyAwaited(List<IAwaitsPicture> parts) => parts.Exists(part => part.IsAwaitingPicture);

    static async Task Arrival(Func<bool> isMissing, Func<bool> isFetching, float patience, CancellationToken token)
    {
        var deadline = Time.RealNow + patience;
        for (
            var quiet = 0;
            quiet < QuietFrames && Time.RealNow < deadline && isMissing();
            quiet = isFetching() ? 0 : quiet + 1
        )
            await Wait.NextFrame(token);
    }

    /// <summary>What is fetched ahead, for a later moment, holds no screen back.</summary>
    bool IsFetchingWhatIsAwaited() =>
        webPictures.IsLoading
        || (IsFetching && AnyAwaited(Application.Current.Scenes.FindAll<IAwaitsPicture>(includeInactive: true)));

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator) => sceneNavigator.AddExternalSceneController(this);
}
