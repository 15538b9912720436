/*
 * Sets up the offscreen stage on which reward icons are drawn, and the settings by which each kind
 * of reward flies. Scene builds a camera that sees a single render layer, a container for the
 * icons, and a purse of default targets. Currency and Experience choose a picture and a spark
 * colour for an id and hand both to Flight, which keeps one config per id. Pictures and arrival
 * effects are templates made from lambdas, and both pass through OnFlyingLayer, as the camera
 * would not draw them otherwise.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The scene in which reward icons fly, and the flight of each currency.</summary>
public static class FlyingIcons
{
    /// <summary>
    /// The camera's culling mask is 1 &lt;&lt; 30, this layer alone, so whatever is to be seen in
    /// flight has to carry it.
    /// </summary>
    const int RenderLayer = 30;
    const int TopmostCamera = 1000;

    // One unit of the flying camera is a hundred of the canvas.
    const float HalfHeight = Sizes.ScreenHeight / 200;
    /// <summary>
    /// In camera units, so 1.1 comes to 110 on the canvas. Sprites and downloaded pictures share it
    /// and so match in size.
    /// </summary>
    const float IconSize = 1.1f;

    /// <summary>
    /// Filled by Flight at the first request for an id. Currency and season ids share these keys,
    /// so they must differ: whichever came second would get the picture of the first.
    /// </summary>
    static readonly Dictionary<string, FlyingObjectsConfig> Flights = [];

    public static SceneTemplate Scene { get; } =
        new(
            FlyingObjectsService.OffscreenTargetsSceneName,
            scene =>
            {
                var camera = new Camera
                {
                    Orthographic = true,
                    OrthographicSize = HalfHeight,
                    CullingMask = 1 << RenderLayer,
                    IsOverlay = true,
                };
                var icons = new SceneObject("Icons");
                var stage = new SceneObject(
                    "Stage",
                    new FlyingObjectsInstaller { container = icons.Transform, camera = camera }
                ).WithChildren(
                    icons,
                    new SceneObject("Camera", camera, new AddOverlayCamera { priority = TopmostCamera }).Hidden()
                );

                // Far from the world, where no other camera looks.
                stage.Transform.Position = new(0, -5000, 0);
                // The purse is added beside the stage and not beneath it, so the stage's shift
                // does not carry the targets away.
                scene.Add(stage, OffscreenPurse());
            }
        );

    /// <summary>The flight for a currency id. One without an emblem flies as its downloaded picture.</summary>
    public static FlyingObjectsConfig Currency(string id) =>
        id switch
        {
            "COINS" => Flight(id, () => Emblem(Emblems.Coin), Palette.Lamp),
            "GEMS" => Flight(id, () => Emblem(Emblems.Gem), Palette.Blood.Lighter(0.3f)),
            "TOKENS" => Flight(id, () => Emblem(Emblems.Token), Palette.Tide),
            _ => Flight(id, DownloadedPicture, Palette.BrassLight),
        };

    /// <summary>The flight for a season's experience.</summary>
    public static FlyingObjectsConfig Experience(string seasonId) =>
        Flight(seasonId, () => Emblem(Emblems.SeasonExperience), Palette.Experience);

    /// <summary>Takes coins and gems on screens without a counter, where they would otherwise open the reward screen.</summary>
    static Canvas OffscreenPurse()
    {
        return Layer(Layers.Background, Target("COINS"), Target("GEMS")).OverEverything();

        static FlyingObjectsTarget Target(string id) =>
            Part(new FlyingObjectsTarget { config = Currency(id), isDefault = true })
                .Size(0)
                .At(Anchor.Top, y: -Sizes.Touch);
    }

    /// <summary>
    /// On a hit the stored config is written back as it was, and picture and sparks are ignored. A
    /// second call for "GEMS" thus returns the first object, and a change to its fields reaches
    /// everyone who holds it.
    /// </summary>
    static FlyingObjectsConfig Flight(string id, Func<SceneObject> picture, Colour sparks) =>
        Flights[id] =
            Flights.GetValueOrDefault(id)
            ?? new()
            {
                Id = id,
                TemplateToSpawn = Template.From(() => OnFlyingLayer(picture().With(Tumbling()))),
                uiEffectObject = Template.From(() => OnFlyingLayer(Arrival(sparks))),
                baseSpreadDuration = 0.5f,
                baseHoldTime = 0.2f,
                baseMoveFastDuration = 0.45f,
                spreadOffsetRange = 1,
                finalScaleSize = 0.55f,
                uiEffectWaitTime = 0.5f,
                uiEffectInterval = 2,
                maxObjectsPerTrigger = 12,
            };

    static SceneObject Emblem(Sprite sprite) =>
        new("Icon", new SpriteRenderer { Sprite = sprite, Size = new(IconSize) });

    /// <summary>
    /// The material is made anew on each call, so that icons do not share one. The texture
    /// component knows the mesh it belongs to, and FlyingObject refers to that same component.
    /// </summary>
    static SceneObject DownloadedPicture()
    {
        var mesh = new MeshRenderer { Mesh = Mesh.Rectangle(IconSize, IconSize), SharedMaterial = new() };
        var texture = new DownloadedTexture { meshRenderer = mesh };
        return new("Icon", mesh, texture, new FlyingObject { downloadedTexture = texture, isMaterialAsset = true });
    }

    static FlyingObjectRotationAndScale Tumbling() =>
        new()
        {
            minRotationSpeed = -90,
            maxRotationSpeed = 90,
            randomInitialScale = true,
            minScale = 0.8f,
            maxScale = 1.15f,
        };

    static SceneObject Arrival(Colour colour) =>
        new(
            nameof(Arrival),
            new AudioEventOnEnable { audioEvent = Sounds.Coin },
            new ParticleSystem
            {
                Sprite = Shapes.Sparkle,
                Bursts = [new(7)],
                Shape = new() { Kind = EmitterKind.Sphere, Radius = 0.1f },
                StartColour = colour,
                StartLifetime = (0.25f, 0.45f),
                StartSpeed = (1.5f, 3.5f),
                StartSize = (0.25f, 0.5f),
                SizeOverLifetime = Curve.Linear((0, 1), (1, 0)),
                SortingOrder = 1,
            }
        );

    /// <summary>
    /// Has to wrap the finished node, because the layer goes to the node and to the children it has
    /// by then.
    /// </summary>
    static SceneObject OnFlyingLayer(SceneObject node) => node.Also(self => self.SetLayerRecursively(RenderLayer));
}
