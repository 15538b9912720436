/*
 * Tests how the camera service shares the view between a base camera, the overlays stacked on it
 * and the cameras that canvases use. A test adds scene objects whose role component, such as
 * AddOverlayCamera or SetAsBaseCamera, brings the camera into the service. Without a scene camera
 * the fallback, bound as the default UI camera, is the base and holds the stack. The framing test
 * works on its component alone.
 */
using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Tests.Cameras;

public sealed class CameraServiceTests : IDisposable
{
    readonly Camera fallback = new();
    readonly TestEngine engine;
    readonly ICameraService service;

    public CameraServiceTests()
    {
        engine = new TestEngine(bindings =>
        {
            bindings.Instance(fallback).WithId(ICameraService.DefaultUICameraId);
            new CamerasInstaller().Install(bindings);
        });
        engine.Add(new SceneObject("Default", fallback, new PhysicsRaycaster()));
        service = engine.Get<ICameraService>();
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void OverlaysStackByPriorityAndThenByArrival()
    {
        var (first, low, second) = (Overlay(5), Overlay(0), Overlay(5));
        // Adding it a second time must not put it in the stack twice. Of the two at priority 5 the
        // earlier stands first, and the new priority of 9 then moves low to the end.
        service.AddOverlayCamera(second);
        Assert.Equal([low, first, second], fallback.Stack);

        low.GetComponent<AddOverlayCamera>()!.Priority = 9;
        first.SetActive(false);
        Assert.Equal([second, low], fallback.Stack);
    }

    [Fact]
    public void ASceneCameraTakesOverTheStackAndGivesItBackWhenDestroyed()
    {
        var (under, over) = (Overlay(1), Overlay(3));
        var world = Add(new SetAsBaseCamera());
        var between = Overlay(2);
        Assert.Equal([under, between, over], world.Stack);
        Assert.False(fallback.Enabled || fallback.GetComponent<PhysicsRaycaster>()!.Enabled);

        // An overlay is not the base camera, so this call must change nothing.
        service.DeactivateBaseCamera(under);
        Assert.Same(world, service.GetBaseCamera());

        world.SceneObject.Destroy();
        engine.Step();
        Assert.Equal([under, between, over], fallback.Stack);
        Assert.True(fallback.IsDrawing && fallback.GetComponent<PhysicsRaycaster>()!.Enabled);
    }

    [Fact]
    public void ACanvasFollowsTheFirstOfItsLayersThatHasACamera()
    {
        var canvas = new Canvas { Mode = RenderMode.Camera };
        engine.Add(
            SceneObject.CreateRect(
                "Canvas",
                canvas,
                new CanvasCamera
                {
                    layer = CameraLayers.FullscreenUI,
                    backupLayers = [CameraLayers.UI],
                    planeDistance = 7,
                }
            )
        );
        // Neither layer has a camera of its own yet, so the canvas falls back on the default one.
        Assert.Equal((fallback, 7), (canvas.WorldCamera, canvas.PlaneDistance));

        var fullscreen = Add(new SetAsCanvasCamera { layer = CameraLayers.FullscreenUI });
        var plain = Add(new SetAsCanvasCamera { layer = CameraLayers.UI });
        Assert.Same(fullscreen, canvas.WorldCamera);

        fullscreen.SetActive(false);
        Assert.Same(plain, canvas.WorldCamera);
    }

    [Fact]
    public void TheHighestOverlayMustDrawALayer()
    {
        // Starts out not null, so that the null below has to come from the subscription.
        Camera? highest = fallback;
        using var _ = service
            .GetActiveUICameraObservable(CameraSelectionType.HighestOverlay, CameraLayers.UI)
            .Subscribe(camera => highest = camera);
        var lower = Overlay(1);
        Overlay(2);
        Assert.Null(highest);

        // The other overlay stands higher but draws no layer, so lower is chosen, even though it
        // draws Game and UI was asked for.
        service.ActivateUICamera(lower, CameraLayers.Game);
        Assert.Same(lower, highest);
    }

    [Fact]
    public void ManualControlRestoresOnlyWhatItSwitchedOff()
    {
        var (shown, hidden) = (Overlay(1), Overlay(2));
        // Already off when manual control begins, so giving control back must not switch it on.
        hidden.Enabled = false;
        using (service.EnableManualCameraControl())
        {
            Assert.False(fallback.Enabled || shown.Enabled);
            Assert.Throws<InvalidOperationException>(service.EnableManualCameraControl);
        }

        Assert.Equal((true, true, false), (fallback.Enabled, shown.Enabled, hidden.Enabled));
    }

    [Fact]
    public void ADollyZoomKeepsTheSameGroundInView()
    {
        var camera = Add(new RigDriver());
        var zoom = new CinemachineDollyZoom();
        engine
            .Add(new SceneObject("Rig", new CameraRig(), zoom))
            .Transform.SetPositionAndRotation(Vector3.Up * 10, Quaternion.Euler(90, 0, 0));
        engine.Step();
        var height = camera.ViewHeightAt(10);

        // Takes the camera to three times its distance, from 10 to 30, and narrows the lens to
        // match, so the view is as high at 30 as it was at 10.
        zoom.dollyZoomAmount = 3;
        engine.Step(2);
        Assert.Equal(30, camera.Transform.Position.Y, 1e-3);
        Assert.Equal(height, camera.ViewHeightAt(30), 1e-3);
    }

    /// <summary>
    /// The safe area runs from 100 to 2280 on a screen of 2400, so the insets are 100 below and 120
    /// above. With both kept clear, 2180 are left around a middle of 1190; with the top alone, 0 to
    /// 2280 around 1140; with the bottom alone, 100 to 2400 around 1250. The offset is measured
    /// from the centre in half screens, so 1190 gives 1190 / 1200 - 1, just below 0.
    /// </summary>
    [Theory]
    [InlineData(true, true, 2180, 1190)]
    [InlineData(true, false, 2280, 1140)]
    [InlineData(false, true, 2300, 1250)]
    public void FramingKeepsClearOfTheInsetsThatAreSupported(bool top, bool bottom, float height, float middle)
    {
        var framing = new GroupFraming();
        new CinemachineSafeArea
        {
            supportTop = top,
            supportBottom = bottom,
            cinemachineGroupFraming = framing,
        }.Fit(new Rect(0, 100, 1080, 2180), new Vector2(1080, 2400));

        Assert.Equal((height / 2400, new Vector2(0, middle / 1200 - 1)), (framing.FramingSize, framing.CentreOffset));
    }

    Camera Overlay(int priority) => Add(new AddOverlayCamera { priority = priority });

    Camera Add(Component role) => engine.Add(new SceneObject("Camera", new Camera(), role)).GetComponent<Camera>()!;
}
