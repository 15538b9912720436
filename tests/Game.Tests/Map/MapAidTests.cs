/*
 * Tests helpers for map scenes: panning by drag, placing a marker from typed coordinates, objects
 * that follow a location, and freeing meshes on navigation. Tests build their own small objects,
 * and where something moves over time they advance the TestEngine by hand. The two services bound
 * to the engine are stubs, which a test gives answers before it adds the components that read
 * them.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Map;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Map;

/// <summary>What a map scene may use, though the city's does not.</summary>
public sealed class MapAidTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so no scene or stub answer passes from one to the
    /// next.
    /// </summary>
    readonly TestEngine engine = new(bindings =>
    {
        bindings.Instance(Stub.Of<IFtueService>());
        bindings.Instance(Stub.Of<IGameLocationService>());
    });

    public void Dispose() => engine.Dispose();

    [Fact]
    public void APannedMapGlidesUntilItIsDraggedAndIgnoresTheWheel()
    {
        var focus = engine.Add(new SceneObject("Focus")).Transform;
        var camera = engine.Add(
            new SceneObject("Camera").Add(new Camera { Orthographic = true, OrthographicSize = 4000 })
        );
        (camera.Transform.Position, camera.Transform.Rotation) = (new(0, 100, 0), Quaternion.Euler(90, 0, 0));
        var map = Box().Size(1).At(Anchor.Centre).Solid().RectTransform;
        var input = new PanningInput
        {
            Content = map,
            transformToMove = focus,
            viewCamera = camera,
        };
        (input.Horizontal, input.Vertical) = (true, true);
        engine.Add(Layer(Layers.Screen, Part(input, map)).OverEverything());
        engine.Step(2);
        var centre = Screen.Size / 2;

        // A z of -30,000 is asked for but -10,000 is expected, so the focus is held within bounds.
        // The drag and the wheel before the check must not shift it by more than one unit.
        input.SetWorldPosition(new(2000, 0, -30_000));
        engine.DragBy(centre, new(100, 0));
        engine.Wheel(centre, 3);
        engine.Advance(0.5);
        Assert.InRange(Vector3.Distance(new(2000, 0, -10_000), focus.Position), 0, 1);

        engine.Run(input.AnimateToPosition(Vector3.Zero, new(0.3f)));
        engine.Step();
        Assert.InRange(focus.Position.Length(), 0, 1);

        input.CanMove = true;
        // Forget leaves the glide towards x 9000 under way so that the drag can interrupt it. Had
        // the glide gone on, x would end positive; the last check wants it at -100 or below.
        input.AnimateToPosition(new(9000, 0, 0), new(20)).Forget();
        engine.DragBy(centre, new(-200, 0));
        // Five seconds let the movement die down; one more must change next to nothing.
        engine.Advance(5);
        var rest = focus.Position;
        engine.Advance(1);
        Assert.InRange(Vector3.Distance(rest, focus.Position), 0, 1);
        Assert.InRange(rest.X, -9000, -100);
    }

    /// <summary>
    /// The first number runs along z and the second along x. For "51,4.25", 51 is halfway from 51.5
    /// to 50.5, so z is 50 - 100 = -50, and 4.25 is a quarter of the way from 4 to 5, so x is -100
    /// + 100 = 0. A single number is no pair and leaves the marker at 7, 7.
    /// </summary>
    [Theory]
    [InlineData("51.5, 4", -100, 50)]
    [InlineData("51,4.25", 0, -50)]
    [InlineData("51.5", 7, 7)]
    public void AMarkerIsPlacedBetweenTwoKnownPlaces(string input, float x, float z)
    {
        var result = At(7, 7);
        var placer = new MapLocationPlacer
        {
            markerA = new(At(-100, 50), 51.5, 4),
            markerB = new(At(300, -150), 50.5, 5),
            resultMarker = result,
        };

        placer.Place(input);

        Assert.Equal(new(x, 0, z), result.LocalPosition);

        static Transform At(float x, float z) =>
            new SceneObject("Marker").Transform.Also(at => at.LocalPosition = new(x, 0, z));
    }

    [Fact]
    public void FollowTargetsStandAtTheirLocationsOrElseAtTheOrigin()
    {
        var quay = new LocationData { Id = "quay", Position = new(3, 0, 4) };
        var locations = new BehaviorSubject<List<LocationData>>([new() { Id = "mill", Position = Vector3.One }, quay]);
        var step = new BehaviorSubject<FtueStep?>(new() { Match = "lesson" });
        Stub.For(engine.Get<IGameLocationService>()).Answer(nameof(IGameLocationService.Locations), _ => locations);
        // GetFtueMatch goes on answering with the quay after the step turns null, so the return to
        // the origin must come from the step itself.
        Stub.For(engine.Get<IFtueService>())
            .Answer(nameof(IFtueService.CurrentFtueStep), _ => step)
            .Answer(nameof(IFtueService.GetFtueMatch), _ => new FtueMatch { Location = quay });
        SceneObject[] targets =
        [
            engine.Add(new SceneObject("By id", new FollowLocationWithId { locationId = "quay" })),
            engine.Add(new SceneObject("Tutorial", new FollowFtueLocation())),
        ];
        engine.Step();
        Assert.All(targets, target => Assert.Equal(quay.Position, target.Transform.Position));

        // No engine step follows, so the targets have to move while OnNext runs.
        locations.OnNext([]);
        step.OnNext(null);
        Assert.All(targets, target => Assert.Equal(Vector3.Zero, target.Transform.Position));
    }

    /// <summary>
    /// Include frees the mesh when the route is listed, Exclude when it is not. The second case
    /// shows that a listed route opened as a popup does not free it.
    /// </summary>
    [Theory]
    [InlineData(AssetUnloaderLocationLoader.IncludeType.Include, "/match", false, true)]
    [InlineData(AssetUnloaderLocationLoader.IncludeType.Include, "/match", true, false)]
    [InlineData(AssetUnloaderLocationLoader.IncludeType.Include, "/shop", false, false)]
    [InlineData(AssetUnloaderLocationLoader.IncludeType.Exclude, "/match", false, false)]
    [InlineData(AssetUnloaderLocationLoader.IncludeType.Exclude, "/shop", false, true)]
    public void MeshesAreFreedByRouteAndTheSceneCanStillBeDrawn(
        AssetUnloaderLocationLoader.IncludeType type,
        string path,
        bool isPopup,
        bool freed
    )
    {
        var mesh = Mesh.Rectangle(4, 4);
        var renderer = engine.Add(new SceneObject("Ground").Add(new MeshRenderer { Mesh = mesh, Material = new() }));
        renderer.Transform.Position = new(0, 0, 10);
        engine.Add(new SceneObject("Camera", new Camera()));
        var unloader = new AssetUnloaderLocationLoader
        {
            meshRenderers = [renderer],
            includeType = type,
            urls = ["/match"],
        };

        engine.Run(unloader.NavigateAway(new("velk://game" + path), null, isPopup));
        // Drawn after the mesh may have been destroyed, which the renderer has to survive.
        engine.Screenshot("map/unloaded");

        Assert.Equal(freed, mesh.IsDestroyed);
    }
}
