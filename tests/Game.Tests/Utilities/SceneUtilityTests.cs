/*
 * Runs scene helpers in a TestEngine that has the gyro and material services bound: activation,
 * timelines, tilt by gyroscope, clicks outside a panel and rendering at a lower resolution. Each
 * test builds its own objects, advances the engine and then inspects the result. Components react
 * as the engine steps, so a change has to be followed by Step, Advance or Run before its effect is
 * read.
 */
using QuillmoorGames.Velk.Game.Gyro;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Rendering;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Tests.Utilities;

public sealed class SceneUtilityTests : IDisposable
{
    readonly TestEngine engine = new(bindings =>
    {
        bindings.Single<GyroRotationService>();
        bindings.Single<InstancedMaterialService>();
    });

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AnObjectHiddenUnderAHiddenParentStaysHidden()
    {
        var child = new SceneObject("Child");
        var parent = engine.Add(new SceneObject("Parent").WithChildren(child));

        parent.SetActive(false);
        // The child is already out of sight through its parent, yet its own flag must be stored,
        // or it would reappear with the parent.
        child.SetActive(false);
        parent.SetActive(true);

        Assert.False(child.ActiveInHierarchy);
    }

    [Fact]
    public void ATimelineCanCountAsFinishedFromItsBlockingMarker()
    {
        var player = engine.Add(
            new TimelinePlayer(
                new Timeline
                {
                    new FinishBlockingMarker { Time = 1 },
                    Cue.End(3),
                }
            )
        );
        player.Play();

        // 1.2 seconds are enough for the marker at 1 but not for the end at 3. Without
        // countBlocking the timeline therefore still counts as unfinished.
        engine.Run(player.WaitUntilFinished(countBlocking: true), seconds: 1.2);
        Assert.False(player.IsFinished());

        player.SceneObject.Destroy();
        Assert.True(player.IsFinished());
    }

    [Fact]
    public void TurningTheDeviceTiltsTheArtWithinItsLimitAndAPauseLetsItSettle()
    {
        var sensor = engine.Add(new GyroRotationSensor());
        // Turn rates in radians per second. After a second, 20 degrees about X stay below the
        // limit, while -200 about Y are held at 30; both come out with the opposite sign.
        engine.Platform.Gyroscope = new Vector3(float.DegreesToRadians(20), float.DegreesToRadians(-200), 0);

        engine.Advance(1);
        Assert.InRange(sensor.Value.Current().X, -11.2f, -10.4f);
        Assert.Equal(30, sensor.Value.Current().Y, 0.01f);

        // The device goes on turning during the pause, so the tilt can only fade if the readings
        // are ignored. Disposing of the handle ends the pause.
        using var pause = engine.Get<IGyroRotationService>().DisableGyro();
        engine.Advance(15);
        Assert.InRange(sensor.Value.Current().Length(), 0, 0.2f);
    }

    [Fact]
    public void WithoutAGyroscopeTheDebugTiltReachesACopyOfTheMaterial()
    {
        var shared = new Material();
        var (image, art) = (new Image { Material = shared }, new GyroRotationController());
        // No gyroscope is set on the platform, so the debug rotation is used. 354 degrees are the
        // same turn as -6, hence a negative tilt.
        engine.Add(
            new SceneObject("Card", new GyroRotationSensor { debugGyroRotation = new(354, 0, 0) }).WithChildren(
                SceneObject.CreateRect("Art", image, art)
            )
        );
        engine.Step(2);
        Assert.Equal(-10.8f, image.Material.GetVector(BaseGyroRotation.GyroRotationProperty).X, 0.01f);
        Assert.False(shared.Has(BaseGyroRotation.GyroRotationProperty));

        // Disabling the controller must reset the tilt to zero instead of leaving the last one on
        // the material.
        art.Enabled = false;
        engine.Step();
        Assert.Equal(Vector4.Zero, image.Material.GetVector(BaseGyroRotation.GyroRotationProperty));
    }

    [Fact]
    public void OnlyASelectionThatLeavesThePanelIsAClickOutside()
    {
        Button first = new(),
            second = new(),
            outsider = engine.Add(new Button());
        var panel = engine.Add(
            new SceneObject("Panel").WithChildren(new SceneObject("First", first), new SceneObject("Second", second))
        );
        var clicks = 0;
        using var following = panel.Transform.OnClickedOutside().Subscribe(_ => clicks++);

        // The count is cumulative. Selecting first, then second, stays within the panel and leaves
        // it at 0; moving on to outsider raises it to 1.
        Assert.Equal([0, 0, 1], new[] { first, second, outsider }.Select(ClicksAfterSelecting));

        int ClicksAfterSelecting(Button button)
        {
            button.Select();
            engine.Step(2);
            return clicks;
        }
    }

    [Fact]
    public void ALowerResolutionKeepsEverythingInItsPlace()
    {
        var corner = SceneObject.CreateRect("Corner", new Image { Colour = Colour.Red });
        engine.Add(SceneObject.CreateRect("Canvas", new Canvas()).WithChildren(corner));
        corner.RectTransform.Stretch();
        // Leaves the image covering the upper right quarter of the canvas, with its corner at the
        // centre.
        corner.RectTransform.AnchorMin = new Vector2(0.5f);
        engine.Application.Quality.ResolutionScale = 0.5f;
        engine.Step();

        using var picture = SkiaSharp.SKBitmap.Decode(engine.Screenshot("half-resolution"));

        // The bitmap's Y runs downwards, so the first point lies right of and above the second,
        // and the quarter's corner must fall between them.
        Assert.Equal((255, 0), (picture.GetPixel(280, 470).Red, picture.GetPixel(260, 490).Red));
    }
}
