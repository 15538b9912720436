/*
 * Sets up the tutorial overlays with their own installer, a UI camera and stubs for the services
 * around them. The public constructor creates the overlays once and hands them to the private one,
 * because the same object must supply the installer and later be added to the scene. Once the base
 * engine exists, the stubs get their answers, the camera and overlays are added and one frame
 * runs. Tests then push stages with Enter and inspect Popups or the resolved services.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

/// <summary>The tutorial's real overlays, over a service whose stage the test sets.</summary>
sealed class OverlayRig : TestEngine
{
    /// <summary>
    /// A BehaviorSubject replays its latest value, so an overlay that subscribes late still learns
    /// the current stage, or null for none.
    /// </summary>
    readonly BehaviorSubject<FtueSequenceStatus?> status = new(null);

    public OverlayRig()
        : this(TutorialOverlays.Entry()) { }

    OverlayRig(SceneObject overlays)
        : base(bindings => Install(bindings, overlays))
    {
        // The answers are set before the overlays are added, so they are ready when the overlays
        // first ask.
        Stub.For(Get<IFtueService>())
            .Answer("FtueSequenceStatus", _ => status)
            .Answer("HideFtuePopups", _ => Observable.Return(false));
        Stub.For(Get<IBaseAssetLoaderService<AssetType>>())
            .Answer(
                "GetSprite",
                call =>
                {
                    // The third argument is handed back to the caller, here as an observable of 1,
                    // while the sprite's own observable completes without a value.
                    call[2] = Observable.Return(1f);
                    return Observable.Empty<Sprite>();
                }
            );
        Stub.For(Get<IServerLocalisationService>()).Answer("GetString", call => call[0]);
        Add(Services.Resolve<Camera>(ICameraService.DefaultUICameraId));
        Add(overlays);
        Step();
    }

    public List<FtuePopupViewModel> Popups => Application.Scenes.FindAll<FtuePopupViewModel>();

    /// <summary>
    /// The stage becomes the sole one of a new sequence; null means that no sequence is running.
    /// </summary>
    public void Enter(FtueUiSequenceStage? stage) =>
        status.OnNext(stage is null ? null : new(new(), new() { Stages = [stage] }));

    static void Install(Bindings bindings, SceneObject overlays)
    {
        var assets = Stub.Of<IBaseAssetLoaderService<AssetType>>();
        bindings.Instance(assets);
        // The persistent service wraps the same stub, so sprite requests through either service
        // get the answer set in the constructor.
        bindings.Instance<IPersistentAssetService<AssetType>>(new PersistentAssetService<AssetType>(assets));
        bindings.Instance(Stub.Of<IFtueService>());
        bindings.Instance(Stub.Of<IServerLocalisationService>());
        bindings
            .Instance(new SceneObject("Camera").Add<Camera>())
            .As<Camera>()
            .WithId(ICameraService.DefaultUICameraId);
        bindings.Instance(Stub.Of<IItemDragService>());
        bindings.Install(new CamerasInstaller());
        bindings.Install(overlays.GetComponent<FtueOverlaysInstaller>()!);
    }
}
