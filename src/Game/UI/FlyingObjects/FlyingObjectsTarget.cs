using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>A counter that reward icons fly to. It is registered under its configuration's id while it is enabled.</summary>
public sealed class FlyingObjectsTarget : Component
{
    const float SpawnDepth = 10;

    /// <summary>Where icons land, when not on this object.</summary>
    public Transform? targetTransform;
    public FlyingObjectsConfig? config;

    /// <summary>Gives way to any other target of the same id.</summary>
    public bool isDefault;

    [Inject]
    ICameraService cameraService = null!;

    [Inject]
    IFlyingObjectsService flyingObjectsService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    readonly Subject<int> started = new();
    readonly Subject<int> objectHit = new();
    readonly Subject<Unit> finished = new();
    IDisposable? registration;

    public string? AssetId { get; set; }
    public AssetType AssetType { get; set; }

    /// <summary>Gives the amount that the counter has too much until it lands, as its screen was opened after the gain.</summary>
    public IObservable<int> Started => started;

    /// <summary>The share of the amount that each arriving icon carries.</summary>
    public IObservable<int> ObjectHit => objectHit;
    public IObservable<Unit> Finished => finished;

    /// <summary>Nothing is registered anew without a change, since icons fly to the counter that came last.</summary>
    public void SetConfig(FlyingObjectsConfig? newConfig)
    {
        if (newConfig == config)
            return;

        config = newConfig;
        Register(IsActiveAndEnabled);
    }

    /// <summary>Completes when no icon of the configuration is left in the air.</summary>
    public async Task SpawnObjects(Vector3? viewportPosition, int amount, Action? onComplete = null)
    {
        if (config is not { } flight)
        {
            onComplete?.Invoke();
            return;
        }

        var cameraUse = flyingObjectsService.RegisterUsingCamera().AddTo(this);
        started.OnNext(sceneNavigator.IsCovered ? amount : 0);
        var camera = flyingObjectsService.FlyingObjectsCamera.OrNull();
        var from =
            camera?.ViewportToWorldPoint((viewportPosition?.XY ?? Vector2.Half).WithZ(SpawnDepth)) ?? Vector3.Zero;
        var to = LandingPoint(camera);
        flight.StartSpawningOfObjects(flyingObjectsService, from, to, amount, AssetId, AssetType, objectHit.OnNext);

        await Wait.While(() => flight.IsPlaying);
        finished.OnNext(Unit.Default);
        onComplete?.Invoke();
        Lifetime.Remove(cameraUse);
    }

    protected override void OnEnabled() => Register(true);

    protected override void OnDisabled() => Register(false);

    void Register(bool isEnabled)
    {
        registration?.Dispose();
        registration =
            isEnabled && config is not null ? flyingObjectsService.RegisterTarget(config.Id, this, isDefault) : null;
    }

    Vector3 LandingPoint(Camera? flyingCamera)
    {
        // Icons may set out in the very frame in which their counter appears.
        Layout.Flush();
        var target = targetTransform ?? Transform;
        var centre = target is RectTransform rect ? rect.TransformPoint(rect.Rect.Centre.WithZ(0)) : target.Position;

        // An overlay canvas has no camera: its world is the screen itself.
        var viewport = target.GetComponentInParent<Canvas>() is { IsOverlay: true }
            ? centre.XY / Screen.Size
            : cameraService.GetActiveUICameraForLayerIndex(target.SceneObject.Layer)?.WorldToViewportPoint(centre).XY
                ?? Vector2.Half;
        return flyingCamera?.ViewportToWorldPoint(viewport.WithZ(SpawnDepth)) ?? centre;
    }
}
