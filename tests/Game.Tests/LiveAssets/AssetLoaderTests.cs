/*
 * Checks how downloaded assets are loaded, shared, kept and destroyed, through the loader itself
 * and through the components that show them. A subscription is what holds an asset: it gives a
 * placeholder first and the real one when loaded, and ending the last subscription lets the asset
 * go some frames later. The tests therefore step frames between disposing and asserting. The
 * second class runs the loader against the local server instead of an AssetHost, to check that
 * both use the same file names.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

public sealed class AssetLoaderTests : IDisposable
{
    readonly AssetHost host = new();
    readonly AssetClient game;

    /// <summary>
    /// The files are put before the client reads its manifest. They have no stage, so nothing is
    /// downloaded until a test asks for it, and the counts start at zero. The broken picture is cut
    /// at the host, so fetching it again cannot help.
    /// </summary>
    public AssetLoaderTests()
    {
        host.Put("icon/coin.png", Png(8, 4));
        host.Put("icon/broken.png", Png(8, 4)[..40]);
        game = new AssetClient(host.Port);
        game.Reach(GameStage.Ftue);
    }

    public void Dispose()
    {
        using (host)
            game.Dispose();
    }

    [Fact]
    public void HoldersShareOneDownloadAndTheAssetEndsAFrameAfterTheLast()
    {
        List<Texture> first = [],
            second = [];
        var firstHold = Coin().Subscribe(first.Add);
        var secondHold = Coin().Subscribe(second.Add);
        game.Until(() => first.Count == 2);
        var (placeholder, coin) = (first[0], first[1]);
        Assert.Equal(first, second);
        Assert.Single(host.Downloads);

        firstHold.Dispose();
        game.Step(3);
        secondHold.Dispose();
        // The three frames since the first holder left did not end the coin, as the second still
        // held it. It also outlives the last hold for a moment, during which that holder has been
        // given the placeholder back.
        Assert.True(coin.Exists());
        Assert.Same(placeholder, second[^1]);

        game.Step(2);
        Assert.False(coin.Exists());
        // The placeholder is not destroyed with the asset.
        Assert.True(placeholder.Exists());
    }

    [Fact]
    public void APictureIsKeptForTheNextScreenAndNoLongerIfThatDoesNotShowIt()
    {
        Texture? shown = null;
        var hold = Coin().Subscribe(texture => shown = texture);
        game.Until(() => shown is { Width: 8 });
        var coin = shown;

        var kept = game.Get<AssetLoaderService>().KeepPictures();
        hold.Dispose();
        game.Step(5);
        Assert.True(coin.Exists());

        // Starts before the first keeper ends, as when one screen follows another. The coin had no
        // holder by then, so this keeper does not cover it and it goes with the first.
        using var keptLater = game.Get<AssetLoaderService>().KeepPictures();
        kept.Dispose();
        game.Step(2);
        Assert.False(coin.Exists());
    }

    [Fact]
    public void AFailedDownloadIsTriedAgainWhenTheAssetIsNextAskedFor()
    {
        game.ExpectError("Possible asset missing");
        var failures = 0;
        // Counts each answer of the host, so a single failure in 30 seconds means that the loader
        // did not ask again while the asset was held.
        host.Tamper = (_, response) => (response.StatusCode, failures) = (404, failures + 1);
        using (Coin().Subscribe())
            game.Advance(30);
        Assert.Equal(1, failures);

        host.Tamper = null;
        // Gives the failed load time to be dropped, so that the next subscription starts a new
        // one.
        game.Step(3);
        List<Texture> shown = [];
        using var hold = Coin().Subscribe(shown.Add);
        game.Until(() => shown.Count == 2);
    }

    [Fact]
    public void AnAssetThatIsDroppedAtAnyMomentOfItsLoadStillReachesTheNextHolder()
    {
        // Tries 15 timings: the first holder leaves after 0 to 4 frames, and the next comes 0 to 2
        // frames later, before, during or after the clean-up.
        for (var frames = 0; frames < 5; frames++)
        for (var pause = 0; pause < 3; pause++)
        {
            using (Coin().Subscribe())
                game.Step(frames);
            game.Step(pause);

            Texture? shown = null;
            // A width of 8 rules out the placeholder, and the second condition a coin that the
            // earlier clean-up has already destroyed.
            using (Coin().Subscribe(texture => shown = texture))
                game.Until(() => shown is { Width: 8, IsDestroyed: false }, seconds: 1);
            game.Step(3);
        }
    }

    [Fact]
    public void MeshesMaterialsAndVideosComeFromADevelopersFolderBeforeTheCluster()
    {
        using var folder = new TempFolder();
        Directory.CreateDirectory(folder["icon"]);
        // 16 pixels wide where the host's coin has 8, so the width tells which of the two was
        // loaded.
        File.WriteAllBytes(folder["icon/coin.png"], Png(16, 16));
        File.WriteAllText(folder["tile.obj"], "v 0 0 0\nv 1 0 0\nv 0 1 0\nf 1 2 3");
        var overrides = new LocalAssetCache(folder.Path);
        overrides.Initialise();
        // The order of the caches decides: the developer's folder is listed first and so wins over
        // the other cache and the host.
        game.Downloads.Initialise(
            [overrides, new FileAssetCache(game.CachePath("own"), new JSONService())],
            inputBlocker: null
        );

        var material = new DownloadedMaterial { meshRenderer = new() };
        var node = new SceneObject("Coin");
        node.Add(material.meshRenderer);
        node.Add(material);
        game.Add(node);
        material.SetAsset("icon/coin.png", AssetType.DataFile);
        game.Until(() => material.meshRenderer.SharedMaterial?.MainTexture is { Width: 16 });

        var path = new AssetPath("tile.obj");
        Assert.Equal("tile.obj", game.Run(game.Loader.GetMesh(path, AssetType.DataFile).FirstValue()).Name);
        Assert.Equal(folder["tile.obj"], game.Run(game.Loader.GetVideoPath(path, AssetType.DataFile).FirstValue()));
    }

    [Fact]
    public void ASpriteComponentShowsTheDownloadAndThenEachNewerVersion()
    {
        var (sprite, image) = AddSprite();
        var loading = false;
        sprite.Loading.Subscribe(value => loading = value);
        sprite.SetAsset("coin", AssetType.Icon);
        Assert.True(loading);
        game.Until(() => !loading);
        // 8 by 4 pixels gives a ratio of 2.
        Assert.Equal(2, sprite.GetComponent<AspectRatioFitter>()!.AspectRatio);

        host.Put("icon/coin.png", Png(4, 16), stage: 2);
        // The new version is required by this stage and so gets downloaded. The component must
        // then change its picture without another SetAsset.
        game.Reach(GameStage.MainGame);

        game.Until(() => image.Sprite?.Size == new Vector2(4, 16));
    }

    [Fact]
    public void APersistedSpriteIsOnShowAtOnceInTheNextScreen()
    {
        var (sprite, image) = AddSprite(persist: true);
        sprite.SetAsset("coin", AssetType.Icon);
        game.Until(() => image.Sprite?.Size.X == 8);
        var coin = image.Sprite;
        sprite.SceneObject.Destroy();
        // More frames than an asset without a holder survives, so only the persistence can have
        // kept the coin.
        game.Step(5);

        // The new component is never given an asset. It finds the picture by the persistId that
        // AddSprite gives to each sprite.
        Assert.Same(coin, AddSprite(persist: true).Image.Sprite);
        Assert.True(coin.Exists());
    }

    [Fact]
    public void APictureThatWasDeletedIsFetchedAgainForWhoeverShowsItNext()
    {
        using (Coin().Subscribe())
            game.Until(() => game.Cached("icon/coin.png") is not null);
        game.Step(5);
        game.Downloads.SetFilesToDelete(["icon/coin.png"]);
        game.Advance(1);
        // Nobody shows the picture, so deleting it causes no download. The second comes when a
        // sprite asks for it, and the third by itself, because the sprite still shows it when it
        // is deleted again.
        Assert.Single(host.Downloads);

        var (sprite, image) = AddSprite();
        sprite.SetAsset("coin", AssetType.Icon);
        game.Until(() => image.Sprite?.Size.X == 8);
        game.Downloads.SetFilesToDelete(["icon/coin.png"]);
        game.Until(() => host.Downloads.Length == 3);
    }

    [Fact]
    public void APictureThatWasDamagedOnItsWayIsFetchedAgain()
    {
        game.ExpectError("The picture is damaged");
        // Keeps the length and zeroes all after the first 40 bytes, so the damage comes to light
        // only when the picture is decoded.
        host.DamageNext = file => [.. file[..40], .. new byte[file.Length - 40]];
        var (sprite, image) = AddSprite();

        sprite.SetAsset("coin", AssetType.Icon);
        game.Until(() => image.Sprite?.Size.X == 8);

        Assert.Equal(2, host.Downloads.Length);
    }

    [Fact]
    public void APictureThatIsNoBetterAtTheServerLeavesThePlaceholder()
    {
        game.ExpectError("The picture is damaged");
        var (sprite, image) = AddSprite();

        sprite.SetAsset("broken", AssetType.Icon);
        game.Until(() => host.Downloads.Length == 2);
        // Leaves time for a third attempt, which must not come: one repeat is the limit when the
        // second copy is just as bad.
        game.Advance(1);

        Assert.Equal(Vector2.One, image.Sprite?.Size);
        Assert.Equal(2, host.Downloads.Length);
    }

    static byte[] Png(int width, int height) =>
        Texture.FromPixels(width, height, new Colour[width * height]).EncodePng();

    /// <summary>
    /// An icon's path is only its name; the loader makes "icon/coin.png" of it.
    /// </summary>
    IObservable<Texture> Coin() => game.Loader.GetTexture(new AssetPath("coin"), AssetType.Icon, out _);

    (DownloadedSprite Sprite, Image Image) AddSprite(bool persist = false)
    {
        var node = SceneObject.CreateRect("Coin");
        var image = node.Add<Image>();
        node.Add<AspectRatioFitter>();
        return (
            game.Add(
                node.Add(
                    new DownloadedSprite
                    {
                        updateAspectRatio = true,
                        persistLastAsset = persist,
                        persistId = "coin",
                    }
                )
            ),
            image
        );
    }
}

/// <summary>
/// Loads real files from a running local server; a name that the loader forms differently would not
/// be found there.
/// </summary>
public sealed class LocalServerAssetTests
{
    [Fact]
    public void TheLoaderFindsTheFilesUnderTheNamesThatTheLocalServerGivesThem()
    {
        using var folder = new TempFolder();
        // Port 0 has a free port chosen, which is then read back from the server.
        using var server = VelkServer.Start(new ServerOptions { DataFolder = folder.Path, Port = 0 }).Result;
        using var game = new AssetClient(server.Port);
        game.Reach(GameStage.Ftue);

        Assert.Contains(
            "Card_00001",
            game.Run(game.Loader.GetTextAsset(new AssetPath("card-data.json"), AssetType.DataFile).FirstValue()).Text
        );
        Assert.NotEmpty(
            game.Run(
                game.Loader.GetBinaryFileAsset(new AssetPath("card-art-config.bin"), AssetType.DataFile).FirstValue()
            ).Data
        );

        (IAssetPath Path, AssetType Type)[] pictures =
        [
            (new AssetPath("COINS"), AssetType.Currency),
            (new CardThumbnailAssetPath("Card_00001", null, 1, null), AssetType.CardThumbnail),
            (new CardTexturePath("Card_00001", "Variant_None", "name_main"), AssetType.CardTexture),
            (new BackgroundTexturePath("exchange", "board"), AssetType.BackgroundLayer),
        ];
        // The first texture is the placeholder, 1 pixel wide. Without the condition FirstValue
        // would return that, and the test would pass for files that do not exist.
        foreach (var (path, type) in pictures)
            game.Run(
                game.Loader.GetTexture(path, type, out _).Where(texture => texture.Width > 1).FirstValue(),
                what: $"{type}"
            );
    }
}
