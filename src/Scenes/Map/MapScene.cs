using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Map;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>The city behind the hub and the search for a match: its ground, pins, cameras and inputs.</summary>
public static class MapScene
{
    /// <summary>What is on this layer is seen by the map's camera, and by no other.</summary>
    public const int RenderLayer = 12;

    /// <summary>As far down as the hub's bars reach, with the dark behind them.</summary>
    public const float HeaderHeight = 300;

    const float FieldOfView = 40;
    const float NearestHeight = 620;
    const float FarthestHeight = 1500;
    const float DefaultZoom = 58;

    /// <summary>The size of a pin that looks as authored from a height of one unit.</summary>
    const float PinScalePerHeight = 1 / 1130f;

    /// <summary>As much ground from west to east as a wide window may cover: the city with its shores.</summary>
    const float ShoreToShore = 1300;

    /// <summary>
    /// What a tall window may cover. At the default zoom, the middle of the view can reach every place, and hardly leaves them.
    /// </summary>
    static readonly Vector2 CityExtents = new(650, 1280);

    /// <summary>Darkens the city under the bars, so that they can be read.</summary>
    public static readonly Colour Night = Palette.Deep.WithAlpha(0.94f);

    public static MapService.Settings Settings =>
        new(SceneNames.Map, [Routes.Frontend, Routes.Matchmaking, Routes.Chronicles]);

    public static SceneTemplate Scene { get; } = new(SceneNames.Map, Compose);

    static void Compose(Scene scene)
    {
        var camera = MapCamera();
        var loader = new MapLocationLoader
        {
            viewModel = Pins(camera),
            mapLoader = City(camera),
            clickInput = new(),
            normalCamera = FreeRig(camera),
            matchmakingCamera = SearchRig(),
            matchedCamera = MatchedRig(),
            panToLocationCurve = new(0.7f, Curves.Type.Cubic, Curves.Direction.InOut),
            searchOpponentAudio = Sounds.OpponentSearch,
        };

        // Until the loader has chosen, the last rig is live; from any other the view would first have to blend.
        BaseFrontendMapCamera[] rigs = [loader.matchmakingCamera, loader.matchedCamera, loader.normalCamera];

        scene.Add(
            camera,
            InterfaceCamera(),
            new SceneObject("Rigs").WithChildren(rigs),
            new SceneObject("Rig targets").WithChildren(rigs.Select(rig => rig.Rig?.TrackingTarget)),
            loader.matchmakingCamera.locationTransformContainer,
            loader.mapLoader,
            OpenSea.Build(),
            CityLife.Build(),
            // A drag or a turn of the wheel that begins on a pin moves the map, too.
            new SceneObject(
                "Map",
                loader.clickInput,
                loader.normalCamera.slideWithMouse!,
                loader.normalCamera.pinchZoomInput!
            ).WithChildren(
                OnMapCamera(Layers.Background, Box().Solid()),
                new SceneObject(nameof(MapLocationLoader), loader).WithChildren(loader.viewModel)
            ),
            OnMapCamera(Layers.Bars, Shape(Shapes.FadeUp, Night).Dock(Anchor.Bottom, 640))
        );
    }

    static Camera MapCamera() =>
        LookingDown("Map camera", NearestHeight)
            .With(new RigDriver { BlendDuration = 0.8f, RigLayers = 1 << RenderLayer }, new SetAsBaseCamera())
            .Add(
                new Camera
                {
                    Background = CityPainter.Sea,
                    CullingMask = 1 << RenderLayer,
                    FieldOfView = FieldOfView,
                    FarClip = 2 * FarthestHeight,
                }
            );

    /// <summary>Screens are drawn by a camera that stands still, over the one that moves.</summary>
    static SceneObject InterfaceCamera() =>
        new(
            "Interface camera",
            new Camera { IsOverlay = true, CullingMask = ~(1 << RenderLayer) },
            new PhysicsRaycaster { EventMask = ~(1 << RenderLayer) },
            new AddOverlayCamera(),
            new SetAsCanvasCamera()
        );

    static Canvas OnMapCamera(string layer, params IEnumerable<ISceneNode?> children) =>
        Layer(layer, children)
            .Also(canvas => canvas.As<CanvasCamera>().cameraSelectionType = CameraSelectionType.BaseCamera);

    static MapLoader City(Camera camera) =>
        new SceneObject("City", new SortingGroup { SortingLayer = Layers.Background }) { Layer = RenderLayer }.Add(
            new MapLoader { viewCamera = camera, mapTileData = CityTiles.Data }
        );

    static LocationContainerViewModel Pins(Camera camera)
    {
        var pins = new SceneObject("Pins");
        return pins.Add(
            new LocationContainerViewModel
            {
                container = pins.Transform,
                locationMarkerPrefab = MapPins.Pin,
                viewCamera = camera,
                activeMargin = 70,
                dormantMargin = 50,
                marginZoomCurve = Curve.Linear((0, 0.6f), (1, 1.4f)),
                maxScale = 1.15f * NearestHeight * PinScalePerHeight,
                minScale = 0.8f * FarthestHeight * PinScalePerHeight,
                matchmakingScale = 1.05f,
                matchedScale = 1.3f * NearestHeight * PinScalePerHeight,
            }
        );
    }

    static FrontendMapCameraNormal FreeRig(Camera camera) =>
        Rig("Free", new SceneObject("Focus"), NearestHeight)
            .Add(
                new FrontendMapCameraNormal
                {
                    slideWithMouse = new()
                    {
                        viewCamera = camera,
                        inertiaSmoothTime = 0.2f,
                        // In a taller window, the bars hide what lies beyond the map.
                        tallestView = Sizes.ScreenHeight / Sizes.ScreenWidth,
                    },
                    pinchZoomInput = new() { scrollSensitivity = 8, pinchSensitivity = 0.2f },
                    defaultZoom = DefaultZoom,
                    zoomWhenCancellingMatchmaking = DefaultZoom,
                    sections =
                    [
                        new()
                        {
                            HasDynamicZoom = true,
                            EndZoom = 100,
                            StartCameraPosition = Above(NearestHeight),
                            EndCameraPosition = Above(FarthestHeight),
                            StartCameraFov = FieldOfView,
                            EndCameraFov = FieldOfView,
                        },
                    ],
                }
            )
            .ByRoom(
                (camera, room) =>
                {
                    var slide = camera.slideWithMouse!;
                    slide.extents = CityExtents with { X = MathF.Min(CityExtents.X + room, ShoreToShore) };
                    slide.RefreshPosition();
                }
            );

    static FrontendMapCameraMatchmaking SearchRig()
    {
        var places = new SceneObject("Middle of the search").Add(new TargetGroup());
        return Rig("Search", places, NearestHeight)
            .With(new GroupFraming { DistanceRange = (1200, 1500), Damping = 0.6f })
            .Add(
                new FrontendMapCameraMatchmaking
                {
                    targetGroup = places,
                    locationTransformContainer = new SceneObject("Places searched").Transform,
                }
            );
    }

    static FrontendMapCameraMatched MatchedRig()
    {
        var place = new SceneObject("Place matched");
        return Rig("Matched", place, NearestHeight)
            .Add(new FrontendMapCameraMatched { locationTransform = place.Transform });
    }

    /// <summary>For a screen about the sunken parish: while it is there, the map shows the belfry, wherever the player left it.</summary>
    public static SceneObject BelfryRig()
    {
        var belfry = new SceneObject("Belfry");
        belfry.Transform.Position = new(CityPlan.SunkenParish.X, 0, -CityPlan.SunkenParish.Y - 30);
        var rig = Rig("Parish", belfry, NearestHeight);

        // The map's own rigs stay chosen among themselves, at a priority of 1 at most.
        rig.GetComponent<CameraRig>()!.Priority = 2;
        return new SceneObject("Parish").WithChildren(belfry, rig);
    }

    static SceneObject Rig(string name, ISceneNode target, float height) =>
        LookingDown(name, height)
            .With(
                new CameraRig { FieldOfView = FieldOfView, TrackingTarget = target.SceneObject.Transform },
                new RigFollow { FollowOffset = Above(height) },
                new PortraitLens()
            );

    /// <summary>A little to the south, so that what the camera follows shows above the hub's controls.</summary>
    static Vector3 Above(float height) => new(0, height, -0.015f * height);

    static SceneObject LookingDown(string name, float height) =>
        new SceneObject(name) { Layer = RenderLayer }.Also(self =>
            (self.Transform.LocalPosition, self.Transform.LocalRotation) = (Above(height), Quaternion.Euler(90, 0, 0))
        );
}
