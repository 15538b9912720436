/*
 * Connects rewards to the on-screen targets that icons fly to, and carries flights across a change
 * of scene. AddToParameters stores ids and amounts in a route's parameters, and
 * BeforeFinishSceneNavigation reads them back and launches the flights. The flying scene is loaded
 * in AfterMainSceneLoaded, and its installer hands over the container, the camera and the
 * component that flights run on. Initialise has to run first, since it registers the service with
 * the navigator and starts the watch on camera users.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>Keeps the targets by asset id, owns the flying scene and starts the flights that a route asks for.</summary>
public sealed class FlyingObjectsService : IFlyingObjectsService, IExternalSceneController, IDisposable
{
    public const string OffscreenTargetsSceneName = "FlyingObjects";

    const string IdsKey = "FlyingObjectIds";
    const string AmountsKey = "FlyingObjectAmounts";
    const string PositionKey = "FlyingObjectViewportPosition";

    /// <summary>
    /// Order is priority: GetTargetForId searches from the end.
    /// </summary>
    readonly List<(string Id, FlyingObjectsTarget Target)> targets = [];
    readonly ReactiveProperty<int> cameraUsers = new();
    readonly ExternalScene scene = new(OffscreenTargetsSceneName);

    public Transform? FlyingObjectsContainer { get; set; }
    public Component? PersistentBehaviour { get; set; }
    public bool ReadyToProcessLoaders => scene.IsLoaded;
    public Scene? Scene => scene.Scene;

    public Camera? FlyingObjectsCamera
    {
        get;
        set
        {
            field = value;
            // The camera may arrive after its first users have registered, so the present count is
            // applied at once.
            SwitchCamera();
        }
    }

    public IDisposable RegisterTarget(string id, FlyingObjectsTarget flyingObjectsTarget, bool isDefault = false)
    {
        // Defaults go to the front, so any other target with the same id wins, and among those the
        // latest. When that one is disposed, the one registered before it takes over again.
        targets.Insert(isDefault ? 0 : targets.Count, (id, flyingObjectsTarget));
        return Disposable.Create(() => targets.Remove((id, flyingObjectsTarget)));
    }

    public IDisposable RegisterUsingCamera() => cameraUsers.Raise();

    public bool IsFlyingObjectReward(SingleRewardData? singleRewardData) =>
        singleRewardData is not null && GetTargetForId(singleRewardData.Id) is not null;

    public void SpawnFlyingObjects(string id, int amount, Vector3? viewportPosition = null, Action? onComplete = null)
    {
        // The target takes over onComplete and its task is not awaited. With no target the
        // callback runs at once, so a caller waiting for it can go on.
        if (GetTargetForId(id) is { } target)
            target.SpawnObjects(viewportPosition, amount, onComplete).Forget();
        else
            onComplete?.Invoke();
    }

    public void SpawnFlyingObjects(
        SingleRewardData? singleRewardData,
        Vector3? viewportPosition = null,
        Action? onComplete = null
    )
    {
        if (singleRewardData is not null && IsFlyingObjectReward(singleRewardData))
            SpawnFlyingObjects(singleRewardData.Id, singleRewardData.Amount, viewportPosition, onComplete);
        else
            onComplete?.Invoke();
    }

    public void AddToParameters(
        IEnumerable<SingleRewardData> rewards,
        Parameters parameters,
        Vector3? viewportPosition = null
    )
    {
        var flying = rewards.Where(IsFlyingObjectReward).ToList();
        // The two lists run in parallel, one entry per reward in the same order, and are paired
        // again by position on arrival. Rewards without a living target at this moment are left
        // out.
        parameters[IdsKey] = flying.ConvertAll(reward => reward.Id);
        parameters[AmountsKey] = flying.ConvertAll(reward => reward.Amount);
        if (viewportPosition is { } position)
            parameters[PositionKey] = position;
    }

    public Task BeforeSceneNavigation(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task AfterMainSceneLoaded(Uri url, Parameters? parameters) => scene.Load();

    public Task BeforeFinishSceneNavigation(Uri url, Parameters? parameters)
    {
        if (
            parameters?.GetParam<List<string>>(IdsKey) is not { } ids
            || parameters.GetParam<List<int>>(AmountsKey) is not { } amounts
        )
        {
            GameLogger.Debug("No flying objects needed");
            return Task.CompletedTask;
        }

        foreach (var (id, amount) in ids.Zip(amounts))
            SpawnFlyingObjects(id, amount, parameters.GetParam<Vector3?>(PositionKey));
        // Has to come before the lists are emptied, or the count would read 0.
        GameLogger.DebugFormat("Made {0} flying objects!", ids.Count);

        // The history keeps them with the route, and would have them fly again whenever the player comes back to it.
        ids.Clear();
        amounts.Clear();
        return Task.CompletedTask;
    }

    public void Dispose() => cameraUsers.Dispose();

    [Inject]
    void Initialise(ISceneNavigator sceneNavigator)
    {
        sceneNavigator.AddExternalSceneController(this);
        cameraUsers.Subscribe(_ => SwitchCamera());
    }

    /// <summary>
    /// With no match FindLast returns a default tuple, whose Target is null. Destroyed targets that
    /// are still registered are passed over.
    /// </summary>
    FlyingObjectsTarget? GetTargetForId(string id) =>
        targets.FindLast(entry => entry.Id == id && entry.Target.Exists()).Target;

    void SwitchCamera() => FlyingObjectsCamera.OrNull()?.SetActive(cameraUsers.Value > 0);
}

/// <summary>Hands the flying scene's parts to the service.</summary>
public sealed class FlyingObjectsInstaller : Component
{
    public Transform? container;
    public Camera? camera;

    [Inject]
    IFlyingObjectsService service = null!;

    /// <summary>
    /// The installer offers itself as the runner, so the icon pools are dropped along with it.
    /// </summary>
    protected override void OnCreated() =>
        (service.FlyingObjectsContainer, service.FlyingObjectsCamera, service.PersistentBehaviour) = (
            container,
            camera,
            this
        );
}
