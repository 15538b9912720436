/*
 * Describes the boot scene, which does no more than load the next one, and the entry scene with
 * its services, overlays and input. Entry starts painting the large pictures, loads the English
 * texts and only then adds its objects. Root gathers settings and shared objects in one
 * EntryInstaller, while Opening chooses between the splash and a tool. Splash is put together from
 * Picture, Logo and Version.
 */
using QuillmoorGames.Velk.Game.Boot;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Scenes.Map;
using QuillmoorGames.Velk.Scenes.Screens;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The two scenes that start the game. The entry scene then stays loaded beneath every screen.</summary>
public static class StartUp
{
    /// <summary>
    /// Names the entry scene's template and tells BootLoader what to load. Both must use this
    /// constant, or the boot scene would ask for a scene that doesn't exist.
    /// </summary>
    const string EntryScene = "Entry";

    public static SceneTemplate Boot() =>
        new(
            "Boot",
            scene =>
            {
                // The same colour as the UI camera's background in Root, so the change from one
                // scene to the other doesn't flash.
                RenderSystem.Current.Background = Palette.Ground;
                scene.Add(new SceneObject(nameof(BootLoader), new BootLoader { entryScene = EntryScene, delay = 0 }));
            }
        );

    public static SceneTemplate Entry(LaunchOptions options) =>
        new(
            EntryScene,
            scene =>
            {
                // Started first and not awaited, so the pictures are prepared while the scene is
                // being built. Waiting here would hold up the splash.
                PaintAhead().Forget();
                Localiser.Current.Load(Strings.EnglishTable());
                // The arguments are evaluated from left to right, so Root's objects are built
                // before the others, and all of them after the texts were loaded.
                scene.Add(Root(options), Shell.Entry(), TutorialOverlays.Entry(), Opening(options), Input());
            }
        )
        {
            SharesServices = true,
        };

    static Template<Bootstrap> Splash { get; } =
        new(view =>
        {
            // The start screen carries on with the same picture, so there is nothing to wait for.
            view.splashTimeSeconds = 0;
            // The fade is on the logo and the version alone. The picture behind them doesn't fade,
            // as the start screen carries on with it.
            view.entryCanvas = Layer(
                    Layers.Loading,
                    Picture(),
                    Portrait(Logo(), Version().At(Anchor.Bottom, y: Space.Margin)).Fades()
                )
                .OverEverything();
            return new SceneObject(nameof(Splash)).WithChildren(view.entryCanvas);
        });

    /// <summary>The city on the night on which the game begins, with its lower part dark enough to write on.</summary>
    public static SceneObject Picture() =>
        Box(
            Backdrop(),
            Box(
                    Glow(Palace.Dusk.WithAlpha(0.5f), 1240).At(Anchor.Top, y: Palace.Waterline - 680),
                    Glow(Palace.Moonlight.WithAlpha(0.3f), 920).At(Anchor.Top, 190, Palace.Waterline - 860),
                    Drawn(Palace.Moon).At(Anchor.Top, 190, Palace.Waterline - 670),
                    Panorama(Palace.Harbour),
                    // The water goes on in a very tall window.
                    Shape(null, Palette.Deep).Dock(Anchor.Bottom, 1200, inset: -1200, margin: -Skyline.Width),
                    Drawn(Palace.Picture)
                )
                .Size(Sizes.ScreenWidth, Palace.Height)
                .At(Anchor.Centre, y: -380),
            Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.9f)).Dock(Anchor.Bottom, 540)
        );

    /// <summary>The game's name, under a lantern that hangs into the picture.</summary>
    public static SceneObject Logo() =>
        Column(
                Box(
                        Glow(Palette.Lamp.WithAlpha(0.45f), 720).Glimmers(0.7f),
                        Shape(Shapes.Rounded, Palette.BrassDark)
                            .Size(5, Sizes.ScreenHeight)
                            .At(Anchor.Top, y: -Sizes.ScreenHeight),
                        Drawn(Wordmark.Lantern).At(Anchor.Centre)
                    )
                    .Size(Wordmark.Lantern.Size.X, Wordmark.Lantern.Size.Y),
                Drawn(Wordmark.Picture),
                Ornament(600),
                Paragraph(Strings.GameMotto).FontSized(TypeSize.Heading).Tint(Palette.Text)
            )
            .Spaced(Space.Small)
            .Align(Anchor.Centre)
            .Width(Sizes.ContentWidth)
            .At(Anchor.Centre, y: 480)
            .Named(nameof(Logo));

    /// <summary>The cluster and the version of the game.</summary>
    public static Label Version() => Caption().Centred().Plain().With(new VersionText()).Width(Sizes.ContentWidth);

    /// <summary>The splash leaves the other cores idle, and the hub would have to wait for its map.</summary>
    static Task PaintAhead() =>
        Task.WhenAll(
            Skyline.Texture.Prepare(),
            Palace.Picture.Texture!.Prepare(),
            Palace.Harbour.Prepare(),
            Wordmark.Picture.Texture!.Prepare(),
            CityTiles.PaintAhead()
        );

    /// <summary>
    /// Only a null Scene leads to the splash. Any other value goes to ToolLauncher, and the splash
    /// is then not built at all.
    /// </summary>
    static SceneObject Opening(LaunchOptions options) =>
        options.Scene is { } tool ? new(nameof(ToolLauncher), new ToolLauncher(tool)) : Splash.Build().SceneObject;

    static SceneObject Root(LaunchOptions options)
    {
        // This screen and the next are made before the installer because each is used twice, as
        // part of a setting and as a child of the root. Building one again for the second use
        // would leave the installer in charge of a copy that isn't in the scene.
        var errorScreen = ErrorScreen.Template.Build();
        var reconnecting = ConnectionScreens.Reconnecting.Build();
        // Takes settings from many tables and makes a few objects of its own on the way. The cheat
        // menu among them starts disabled.
        var root = new EntryInstaller
        {
            launchOptions = options,
            defaultUICamera = new SceneObject("UI camera", new PhysicsRaycaster()).Add(
                new Camera { Background = Palette.Ground }
            ),
            audioSource = Sounds.Emitter(),
            cheatMenu = new SceneObject(nameof(CheatMenu)).Add(new CheatMenu { Enabled = false }),
            errorOptions = ErrorTables.Options,
            filteredErrorServiceSettings = new() { FriendlyErrorCodes = ErrorTables.Friendly },
            errorHandler = new() { errorViewModel = errorScreen },
            networkConnectionSettings = ConnectionScreens.Settings(reconnecting),
            aiEmoteConfigs = ComputerEmotes.Rules,
            assetLoaderOptions = AssetLocations.Options,
            assetDownloadInputBlocker = ConnectionScreens.InputBlocker(),
            shopSettings = new() { OnPurchaseAudioMapping = Sounds.Purchases },
            mapSettings = MapScene.Settings,
            injectedDataAssets = SharedTables.All(),
        };

        // The installer's fields only refer to these objects; this list puts them into the scene,
        // so a new one needs both. The error handler is no child but a component of the root
        // object, beside the installer.
        return new SceneObject("Application", root, root.errorHandler).WithChildren(
            root.defaultUICamera,
            root.audioSource,
            root.cheatMenu,
            root.assetDownloadInputBlocker,
            reconnecting,
            errorScreen
        );
    }

    /// <summary>
    /// Both components share one object, so they are loaded and unloaded together.
    /// </summary>
    static SceneObject Input() => new(nameof(Input), new DragInputModule(), new DragThresholdAdjuster());
}
