/*
 * Checks materials that are copied or tied to objects, a lens flare, and two render features, on a
 * small engine of their own. The camera looks along the z axis from -10 at a picture of 100 by 100
 * pixels, so the world's origin lies in its middle. Tests place coloured squares with Square, then
 * step the engine or capture a picture and read single pixels.
 */
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Tests.Rendering;

public sealed class RenderingTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly Camera camera;

    public RenderingTests()
    {
        engine.Platform.Size = new Vector2Int(100, 100);
        camera = engine.Add(new Camera { Orthographic = true });
        camera.Transform.Position = Vector3.Back * 10;
    }

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// The copy belongs to the holder and the base to the caller. A new base for the same id
    /// destroys the old copy, and Dispose destroys the last one but leaves the base alone.
    /// </summary>
    [Fact]
    public void AHolderKeepsOneCopyForAnIdUntilItsBaseChanges()
    {
        var (card, frame) = (new Material { Name = "Card" }, new Material());
        var holder = new DisposableMaterialHolder();
        var first = holder.GetMaterial("art", card);
        Assert.Equal("[DisposableMaterialHolder] Card", first.Name);
        Assert.Same(first, holder.GetMaterial("art", card));

        var second = holder.GetMaterial("art", frame);
        Assert.Equal((false, true), (first.Exists(), second.Exists()));

        holder.Dispose();
        Assert.Equal((false, true), (second.Exists(), frame.Exists()));
    }

    [Fact]
    public void AMaterialEndsWithTheFirstObjectThatItWasTiedTo()
    {
        var (service, material) = (new InstancedMaterialService(), new Material());
        var (first, second) = (engine.Add(new SceneObject("First")), engine.Add(new SceneObject("Second")));
        service.DestroyMaterialOnObjectDestroy(material, first);
        service.DestroyMaterialOnObjectDestroy(material, second);

        // The second object goes first on purpose: in the other order the material would be gone
        // already, and the test could not tell which object it depends on.
        second.Destroy();
        engine.Step();
        Assert.True(material.Exists());

        first.Destroy();
        engine.Step();
        Assert.False(material.Exists());
    }

    [Fact]
    public void BokehsRunFromTheFlareThroughTheMiddleOfTheView()
    {
        var lamp = Square(Colour.White, new Vector3(3, 0, -6)).SceneObject;
        engine.Add(
            new SimpleLensFlare
            {
                flareObject = lamp,
                bokehAmount = 3,
                bokehMesh = Mesh.Quad,
                bokehMat = new Material(),
                Brightness = 0.5f,
            }
        );
        engine.Step();

        // The lamp is 3 to the right and 4 in front of the camera. Each further bokeh moves 3 to
        // the left and 1 deeper, so the middle one lies on the view's axis and the last mirrors
        // the lamp.
        Assert.Equal(
            [new(3, 0, -6), new(0, 0, -5), new(-3, 0, -4)],
            lamp.Transform.Children.Select(bokeh => bokeh.Position)
        );
        Assert.All(
            lamp.GetComponentsInChildren<MeshRenderer>(),
            renderer => Assert.Equal(0.5f, renderer.SharedMaterial!.GetFloat("_Brightness"))
        );
    }

    [Fact]
    public void LitObjectsAreDrawnAgainWithTheOverrideMaterial()
    {
        // Both squares are clear and leave no colour themselves. Any red must come from the
        // feature, whose mask 1 << 3 selects layer 3 and so only the left square.
        Square(Colour.Clear, Vector3.Left * 3).SceneObject.Layer = 3;
        Square(Colour.Clear, Vector3.Right * 3);
        RenderSystem.Current.AddFeature(
            new RenderLitObjectsFeature
            {
                settings =
                {
                    renderLayer = 1 << 3,
                    sharedMaterial = new Material { Colour = Colour.Red },
                },
            }
        );

        var picture = ScreenCapture.Capture();
        Assert.Equal((Colour.Red, Colour.Black), (picture.GetPixel(20, 50), picture.GetPixel(80, 50)));
    }

    [Fact]
    public void TheSceneIsBlurredOnlyForATaggedCamera()
    {
        var output = new RenderTexture(100, 100);
        // Culls everything, so it adds nothing to the picture and serves only to carry the tag.
        var overlay = engine.Add(new Camera { IsOverlay = true, CullingMask = 0 });
        camera.Stack.Add(overlay);
        Square(Colour.White, Vector3.Zero);
        RenderSystem.Current.AddFeature(
            new BlurForCutout
            {
                blitMaterial = new Material(),
                outputTexture = output,
                RenderScale = 0.5f,
                CameraTag = "Cutout",
            }
        );

        ScreenCapture.Capture();
        Assert.Equal(0, output.GetPixel(50, 50).A);

        overlay.SceneObject.Tag = "Cutout";
        // The pixel lies just outside the white square. The picture stays sharp and black there,
        // while the output has some white spread into it. The capture has to come first, as it
        // fills the output.
        Assert.Equal(Colour.Black, ScreenCapture.Capture().GetPixel(71, 50));
        Assert.InRange(output.GetPixel(71, 50).R, 0.1f, 0.5f);
    }

    MeshRenderer Square(Colour colour, Vector3 position)
    {
        var square = engine.Add(
            new MeshRenderer
            {
                Mesh = Mesh.Rectangle(4, 4),
                SharedMaterial = new Material { Colour = colour },
            }
        );
        square.Transform.Position = position;
        return square;
    }
}
