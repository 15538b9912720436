/*
 * Drives the art builder scenes, the card viewer and the demo recorder's card swing as a developer
 * would, then checks the files, materials and rotations that result. The builder tests start in
 * Open, which waits for the scene's stepper, and then work its buttons and sliders by caption.
 * Exports take time, so a test waits until the written path shows on screen before it reads the
 * disk. The tests of path building and of the swing need no scene and run on a bare TestEngine.
 */
using QuillmoorGames.Velk.Game.ArtBuilder;
using QuillmoorGames.Velk.Game.DemoRecorder;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class ArtToolTests
{
    /// <summary>
    /// The stepper is moved once, so the expected names belong to the second selection, not to the
    /// one the scene opens with.
    /// </summary>
    [Theory]
    [InlineData(SceneNames.CardBuilder, "Card", "cards/Card_00002_Variant_None.png", "cards/Card_00002/Variant_None")]
    [InlineData(
        SceneNames.MatchBackgroundBuilder,
        "Location",
        "backgrounds/great_forge.png",
        "backgrounds/great_forge"
    )]
    public void ABuilderWritesThePictureOfItsSelection(string scene, string stepper, string screenshot, string export)
    {
        using var game = Open(scene, stepper);
        game.StepOn(stepper);
        game.Advance(2);
        game.Screenshot(scene);

        game.Click("Screenshot");
        game.Click("Export");
        // Waits for the export's own file name, so that both pictures are on disk before the loop
        // reads them.
        game.UntilSays("image.png");

        foreach (var file in new[] { $"Screenshots/{screenshot}", $"art-depot/data/{export}/image.png" })
        {
            var picture = Texture.FromBytes(File.ReadAllBytes(Path.Combine(game.Platform.DataPath, file)))!;
            picture.SavePng(Artifacts.PathOf("builders", file));
            // Takes 40 points on a diagonal through the centre: i runs from -20 to 19, which gives
            // offsets of -100 to +95 pixels. A picture of one flat colour yields a single shade
            // and fails. The picture must be at least 200 pixels a side for the points to fall
            // inside it.
            var shades = Enumerable
                .Range(-20, 40)
                .Select(i => picture.GetPixel(picture.Width / 2 + 5 * i, picture.Height / 2 + 5 * i));
            Assert.True(shades.Distinct().Count() > 10, $"{file} is blank");
        }
    }

    /// <summary>
    /// The climb is tried in the type as well as in the id. A lone dot would name the folder
    /// itself, and the backslash must be refused even where the system does not treat it as a
    /// separator.
    /// </summary>
    [Theory]
    [InlineData("..", "card")]
    [InlineData("cards", ".")]
    [InlineData("cards", "../card")]
    [InlineData("cards", "..\\card")]
    public void NoIdLeadsAPictureOutOfItsFolder(string type, string id)
    {
        using var engine = new TestEngine();

        Assert.Throws<ArgumentException>(() => ArtPaths.BuildScreenshotPath(type, id));
        Assert.Throws<ArgumentException>(() => ArtPaths.BuildExportPath(type, id));
    }

    [Fact]
    public void ACardIsExportedOnEachBaseAndThenShownAsBefore()
    {
        using var game = Open(SceneNames.CardBuilder, "Card");
        var builder = game.View<CardBuilder>();
        // A small picture keeps the many exports short. Its centre is (80, 54), the pixel read at
        // the end, so the two must change together.
        game.View<ArtCapture>().screenshotSize = new(160, 108);
        game.Advance(1);
        game.Click("Export");
        game.UntilSays("image.png");
        var plain = ArtPaths.BuildExportPath("cards", builder.SelectedArgs);
        // The length has to be read now, because the second export writes to this same path.
        var compressed = new FileInfo(plain).Length;

        game.Click("Compare");
        game.Click("Compress");
        game.Click("Export each base");
        game.Click("Export");
        // The path of the last base is the sign that the whole series has been written.
        game.UntilSays(Path.Join(builder.SelectedVariantID, builder.CardBaseIds[^1]));

        var files = Directory.GetFiles(Path.GetDirectoryName(plain)!, "image.png", SearchOption.AllDirectories);
        // One picture for each base, plus the plain one beside their folders.
        Assert.Equal(builder.CardBaseIds.Length + 1, files.Length);
        Assert.True(files.DistinctBy(file => Convert.ToHexString(File.ReadAllBytes(file))).Count() > 1);
        Assert.True(new FileInfo(plain).Length > compressed);
        // Exporting the bases switches these two settings for its own use, so they must be back at
        // what the clicks had left.
        Assert.Equal((false, true), (builder.EnableOverrides, builder.ShowReference));
        // With the comparison still on, a capture of both cards would leave a transparent gap in
        // the middle.
        Assert.True(
            Texture.FromBytes(File.ReadAllBytes(plain))!.GetPixel(80, 54).A > 0,
            "Two cards are in the picture."
        );
    }

    [Fact]
    public void EditsAndSlidersReachTheCardsLayers()
    {
        using var game = Open(SceneNames.CardBuilder, "Card");
        var builder = game.View<CardBuilder>();
        game.Click("Compare");
        // The card starts at level 1, so three places lead to level 4.
        game.StepOn("Level", 3);
        game.UntilShown("Level: 4");
        game.Click("Edit layers");
        game.Click("Has depth");
        game.Click("Shine");
        game.Click("Relief");
        game.Click("Thirds");
        game.Click("Palette");
        game.Advance(2);

        game.DragBy(game.View<DepthEditor>().depthLimitSliderY, new(40, 0));
        game.DragBy(game.View<ShineEditor>().shineSlider, new(30, 0));
        game.Screenshot("depth-tester");

        var sky = builder.GetImageLayerContainerViewModel()!.ActiveImageLayers[0].GetMaterial()!;
        Assert.True(sky.GetVector(DepthTester.DepthLimits).Y > 0);
        Assert.True(sky.GetFloat(DepthTester.SpecularAmount) > 0);
        Assert.Single(game.Application.Scenes.FindAll<DepthEditor>());

        // The update may replace the material, so it is fetched again; the slider values must have
        // been carried over to it.
        builder.ForceUpdate();
        game.Advance(2);
        sky = builder.GetImageLayerContainerViewModel()!.ActiveImageLayers[0].GetMaterial()!;
        Assert.True(sky.GetVector(DepthTester.DepthLimits).Y > 0);
        Assert.True(sky.GetFloat(DepthTester.SpecularAmount) > 0);

        game.Click("Relief");
        game.Click("Guide");
        game.Screenshot("depth-tester-shine");
        game.Click("Bring forward");
        game.Step(3);
        // The background was the first layer, at index 0, and one move forward puts it at index 1.
        Assert.Equal("background", builder.GetImageLayerContainerViewModel()!.ActiveImageLayers[1].SceneObject.Name);
    }

    [Fact]
    public void EveryShopItemIsDrawnInItsTileAndSharedWithTheSiblingsThatExist()
    {
        using var game = Open(SceneNames.ShopBackgroundBuilder, "Item");
        var builder = game.View<ShopBackgroundBuilder>();
        foreach (var id in builder.ShopItemIds)
        {
            game.Advance(0.5);
            Assert.Equal(id, game.View<ShopItemViewModel>().Model?.ShopItemId);
            Assert.Single(builder.container.Children);
            // Stepping on from the last item wraps round to the first, which is why the screenshot
            // below bears the name of ShopItemIds[0].
            game.StepOn("Item");
        }

        game.Click("Screenshot");
        game.UntilSays($"{builder.ShopItemIds[0]}.png");
        game.Screenshot("shop-builder");

        // The two entries start with different data, so equality at the end can come only from
        // sharing. The sibling takes over the selected item's data but keeps its own style.
        var (large, other) = (builder.CurrentData with { ItemStyle = ShopItemStyle.Large }, new ShopItemData());
        builder.Data.OnNext(
            new() { ["pack (Large)"] = large, ["pack (ExtraLarge)"] = new(other, ShopItemStyle.ExtraLarge) }
        );
        builder.SelectedShopItemId = "pack (Large)";
        builder.ForceUpdate();

        Assert.Equal(large with { ItemStyle = ShopItemStyle.ExtraLarge }, builder.Data.Value["pack (ExtraLarge)"]);
    }

    [Fact]
    public void ASecondSwingEndsTheFirst()
    {
        using var engine = new TestEngine();
        var animator = engine.Add(new SceneObject("Card").Add<DemoRecorderCardAnimator>());
        animator.AnimateCard(16);
        engine.Advance(3.5);
        Assert.Equal(45, animator.Transform.Rotation.EulerAngles.Y, 0.1);

        // The second swing starts while the first is still at 45 degrees. Once it is stopped, the
        // card must rest at identity, which a first swing still running would disturb.
        animator.AnimateCard(16);
        animator.StopAnimation();
        engine.Advance(4.5);

        Assert.Equal(Quaternion.Identity, animator.Transform.Rotation);
    }

    [Fact]
    public void TheViewerStepsThroughItsCardsAndTurnsThemByHand()
    {
        using var game = new TestGame(new() { Scene = SceneNames.CardViewer });
        game.UntilSays("level 1");
        game.Click("Previous");
        // Going back from level 1 wraps round to level 8.
        game.UntilSays("level 8");
        game.Advance(1);
        var card = game.View<FullCardViewModel>().Transform;

        game.MovePointer(Screen.Size / 2);
        game.Press();
        game.Glide(Screen.Size / 2 + new Vector2(90, 40));
        game.Screenshot("card-viewer");

        // Measured with the pointer still held down, so the angle is that of the drag itself.
        Assert.True(Quaternion.Angle(card.Rotation, Quaternion.Identity) > 10);
    }

    /// <summary>
    /// The caller owns the game and must dispose of it.
    /// </summary>
    static TestGame Open(string scene, string stepper)
    {
        var game = new TestGame(new() { Scene = scene, Tutorial = true });
        game.UntilShown(stepper);
        return game;
    }
}
