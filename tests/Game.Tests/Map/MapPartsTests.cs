/*
 * Tests parts of the map one at a time: pinch zoom, the choice of chronicle markers, the hiding of
 * crowded pins and the loading of ground tiles. Tests that need a scene add it to the engine, feed
 * it input or a model and then read the result from the components. The marker builder is called
 * directly with a fixed time, so its result does not depend on the clock.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Map;

public sealed class MapPartsTests : IDisposable
{
    static readonly DateTime Now = new(2030, 5, 10, 0, 0, 0, DateTimeKind.Utc);

    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void LiftingAFingerFromAPinchDoesNotZoom()
    {
        var input = new PinchZoomInput();
        engine.Add(Layer(Layers.Screen, Box().Solid().With(input)).OverEverything());
        List<float> steps = [];
        input.OnZoomAdded.Subscribe(steps.Add);

        Touch(InputEventKind.PointerDown, 0, 100);
        Touch(InputEventKind.PointerDown, 1, 200);
        Touch(InputEventKind.PointerMove, 1, 230);
        Touch(InputEventKind.PointerUp, 1, 230);

        // The gap between the fingers grows from 100 to 130 and a step is the old gap less the new
        // one, which gives -30; the lift must add nothing to the sum.
        Assert.Equal(-30, steps.Sum());
    }

    /// <summary>
    /// Each chronicle lasts 30 days and gives two markers when chosen. With -5, -2 and 3 the first
    /// two are running. With 7, 3 and -40 none is, since the last ended ten days ago, so the
    /// nearest start, 3, is taken although 7 is listed first.
    /// </summary>
    [Theory]
    [InlineData(new[] { -5, -2, 3 }, "starts-5 starts-5 starts-2 starts-2")]
    [InlineData(new[] { 7, 3, -40 }, "starts3 starts3")]
    [InlineData(new[] { -40 }, "")]
    public void RunningChroniclesAreMarkedOrElseTheNextToStart(int[] startDays, string expected)
    {
        var chronicles = startDays
            .Select(day => new ChronicleData
            {
                Id = $"{day}",
                StartTime = Now.AddDays(day),
                EndTime = Now.AddDays(day + 30),
                Location = new() { Id = $"starts{day}" },
            })
            .ToList();
        var builder = new LocationMarkerBuilder(Stub.Of<IChronicleService>(), Stub.Of<IBundleService>());

        var markers = builder.Build(
            [new() { VisibilityType = VisibilityType.Hidden }],
            chronicles,
            new Dictionary<string, ChronicleProgress>(),
            new Dictionary<string, int>(),
            Now
        );

        Assert.Equal(expected, string.Join(' ', markers.Select(marker => marker.Id)));
    }

    /// <summary>
    /// Neither pin is given a position, so the two crowd each other. Two ranked pins both stay, but
    /// a ranked one pushes out a dormant one. An upcoming pin stays beside a ranked one at zoom 0
    /// but not at 101. Of two dormant pins the first wins, of two upcoming ones the second.
    /// </summary>
    [Theory]
    [InlineData("ranked", "ranked", 0, "ab")]
    [InlineData("ranked", "dormant", 0, "a")]
    [InlineData("ranked", "upcoming", 0, "ab")]
    [InlineData("dormant", "dormant", 0, "a")]
    [InlineData("upcoming", "upcoming", 0, "b")]
    [InlineData("ranked", "upcoming", 101, "a")]
    public void CrowdedPinsGiveWayByImportance(string first, string second, float zoom, string visible)
    {
        var pins = new SceneObject("Pins");
        var view = pins.Add(
            new LocationContainerViewModel
            {
                container = pins.Transform,
                locationMarkerPrefab = new Template<LocationMarkerViewModel>(pin => new SceneObject(
                    "Pin",
                    pin.animator = new(),
                    new SphereCollider()
                )),
                activeMargin = 5,
                dormantMargin = 5,
            }
        );
        engine.Add(pins);

        view.Model = new(
            [Pin("a", first), Pin("b", second)],
            Observable.Return(zoom),
            Observable.Return(false),
            Observable.Return(false)
        );
        engine.Step();

        // Visibility is read from the animator's flag, not from whether the pin exists.
        var shown = pins.GetComponentsInChildren<LocationMarkerViewModel>()
            .Where(pin => pin.animator!.GetBool(LocationMarkerViewModel.IsVisibleFlag));
        Assert.Equal(visible, string.Concat(shown.Select(pin => pin.Model!.Id)));
    }

    [Fact]
    public void TheNearestTilesAreLaidUpToTheLimitAndShowBehindADialog()
    {
        engine.ExpectError("lost");
        // The tiles are listed farthest first, and x 1 fails to load. The limit of 4 covers 0, 1,
        // 2 and 3, so the failed tile leaves a gap that 4 does not fill.
        var tiles = Enumerable
            .Range(0, 7)
            .Reverse()
            .Select(x => new MapTileData.Entry(new(x, 0, 0), new Tile(fails: x == 1)));
        var loader = new MapLoader
        {
            tileLimit = 4,
            batchSize = 2,
            mapTileData = new(new(), Vector2.One, [.. tiles]),
        };
        var still = new BlurSource();
        engine.Add(new SceneObject("Ground", loader, still));

        engine.Run(loader.LoadMap(default));

        Assert.Equal([0, 2, 3], loader.Transform.Children.Select(tile => tile.LocalPosition.X));
        Assert.True(still.ForceOneUpdate);
    }

    /// <summary>
    /// A kind other than "ranked" makes a Dormant pin; "upcoming" only adds the featured flag to
    /// it.
    /// </summary>
    static LocationMarkerModel Pin(string id, string kind) =>
        new(
            new RankedLocationMarkerData(
                new()
                {
                    Id = id,
                    Name = id,
                    VisibilityType = kind == "ranked" ? VisibilityType.Ranked : VisibilityType.Dormant,
                    UpcomingFeatured = kind == "upcoming",
                }
            )
        );

    /// <summary>
    /// The height is fixed, so the gap between two fingers is the difference of their x.
    /// </summary>
    void Touch(InputEventKind kind, int finger, float x) => engine.Touch(kind, finger, new(x, 100));

    sealed class Tile(bool fails) : ITextureReference
    {
        /// <summary>
        /// The failure comes through the task and not as a direct throw, so the loader meets it
        /// when it awaits the tile.
        /// </summary>
        public Task<Texture> Load() =>
            fails ? Task.FromException<Texture>(new IOException("lost")) : Task.FromResult(Texture.White);

        public void Release() { }
    }
}
