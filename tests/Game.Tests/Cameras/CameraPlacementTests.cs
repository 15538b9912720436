/*
 * Tests two camera helpers in a running engine: CopyCamera, which takes over another camera's lens
 * and, if asked, its position, and DisablePreviousOverlayCameras, which turns off the overlays
 * below it after a delay. The main camera is made before the engine, because it is bound as the
 * default UI camera, and joins the scene once the engine stands.
 */
using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class CameraPlacementTests : IDisposable
{
    readonly Camera main = new SceneObject("Camera").Add<Camera>();
    readonly TestEngine engine;

    public CameraPlacementTests()
    {
        engine = new(bindings =>
        {
            bindings.Instance(main).As<Camera>().WithId(ICameraService.DefaultUICameraId);
            bindings.Install(new CamerasInstaller());
        });
        engine.Add(main);
    }

    public void Dispose() => engine.Dispose();

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 0)]
    public void ACopyFollowsTheLensOfAnEnabledCameraAndItsPlaceIfAsked(bool copyTransform, float height)
    {
        var copy = new Camera();
        engine.Add(new SceneObject("Copy", copy, new CopyCamera { otherCamera = main, copyTransform = copyTransform }));
        engine.Step();

        (main.FieldOfView, main.Transform.Position) = (25, Vector3.Up * 3);
        engine.Step();
        Assert.Equal((25, height), (copy.FieldOfView, copy.Transform.Position.Y));

        (main.FieldOfView, main.Enabled) = (70, false);
        // The main camera is off by now, so the copy keeps 25 and does not take the 70.
        engine.Step();
        Assert.Equal(25, copy.FieldOfView);
    }

    [Fact]
    public void ACoverSwitchesOffTheOverlaysBeneathItAndRestoresOnlyThose()
    {
        Camera[] overlays = [Overlay(1), Overlay(2), Overlay(3), Overlay(4)];
        var cover = overlays[2].SceneObject.Add(new DisablePreviousOverlayCameras { delaySeconds = 0.5f });
        // Off before the cover comes, so it must still be off after it goes. The second overlay
        // goes off after 0.5 seconds and comes back, and the fourth, above the cover, is left
        // alone.
        overlays[0].Enabled = false;

        cover.Activate();
        engine.Advance(0.4);
        Assert.True(overlays[1].Enabled);
        engine.Advance(0.2);
        Assert.Equal([false, false, true, true], overlays.Select(camera => camera.Enabled));

        cover.Deactivate();
        Assert.Equal([false, true, true, true], overlays.Select(camera => camera.Enabled));
    }

    Camera Overlay(int priority)
    {
        var camera = new Camera();
        engine.Add(new SceneObject("Overlay", camera, new AddOverlayCamera { priority = priority }));
        return camera;
    }
}
