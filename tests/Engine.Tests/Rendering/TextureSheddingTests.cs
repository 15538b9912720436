/*
 * Checks how a texture gives up its full-size pixels and gets them back, by drawing stripes one
 * pixel wide and reading two neighbouring pixels. Sharp stripes give a contrast of 255, while a
 * reduced copy averages them to a flat mid grey. The tests cover a texture repainted by its
 * callback, one prepared in advance and one reread from its file.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Tests.Rendering;

public sealed class TextureSheddingTests : IDisposable
{
    const int Side = 128;

    readonly TestEngine engine = new();
    readonly SKSurface window = SKSurface.Create(new SKImageInfo(Side, Side));
    readonly MeshRenderer picture = new() { Mesh = Mesh.Rectangle(10, 10), SharedMaterial = new() };
    /// <summary>
    /// Counts runs of the paint callback, which shows whether the pixels were made anew.
    /// </summary>
    int paintings;

    public TextureSheddingTests()
    {
        engine.Platform.Size = new Vector2Int(Side, Side);
        // A half-height of 5 shows exactly the 10 by 10 picture, so one texture pixel falls on one
        // window pixel and the stripes survive drawing.
        engine.Add(new SceneObject("Camera")).Add(new Camera { Orthographic = true, OrthographicSize = 5 });
        engine.Add(picture).Transform.Position = new(0, 0, 10);
    }

    public void Dispose()
    {
        window.Dispose();
        engine.Dispose();
    }

    [Fact]
    public void AHiddenPictureComesBackSoftAtOnceAndSharpSoonAfter()
    {
        picture.Material.MainTexture = Stripes();
        Watch(seconds: 10);
        Assert.Equal((1, 255), (paintings, Contrast()));

        picture.Enabled = false;
        Watch(seconds: 10);
        picture.Enabled = true;
        // The first draw after the picture returns has only the soft copy: no contrast, and a grey
        // near 255 / 2.
        Draw();
        Assert.Equal(0, Contrast());
        Assert.InRange(Brightness(Side / 2), 120, 135);

        Watch(seconds: 1);
        Assert.Equal((2, 255), (paintings, Contrast()));
    }

    [Fact]
    public void APreparedPictureIsSharpFromTheFirst()
    {
        var texture = picture.Material.MainTexture = Stripes();
        Watch(seconds: 10);
        texture.Hide();

        var preparing = texture.Prepare(new Vector2(Side));
        engine.Until(() => preparing.IsCompleted);
        Draw();
        Assert.Equal(255, Contrast());
    }

    [Theory]
    [InlineData("kept", 255)]
    [InlineData("deleted", 0)]
    [InlineData("damaged", 0)]
    public void AShrunkPictureIsReadFromItsFileAgainOrElseStaysSoft(string fate, int contrast)
    {
        using var folder = new TempFolder();
        var path = folder["stripes.png"];
        Stripes().SavePng(path);
        var texture = picture.Material.MainTexture = Texture.FromFile(path)!;
        texture.Shrink();
        // The file is spoilt only after loading and shrinking, so just the second read can fail.
        if (fate == "deleted")
            File.Delete(path);
        else if (fate == "damaged")
            File.WriteAllText(path, "not a picture");

        // A still cannot wait for a later frame.
        RenderSystem.Current.DrawScreen(window, new SKRectI(0, 0, Side, Side));

        Assert.Equal(contrast, Contrast());
        // Holds for both outcomes: sharp stripes add up to 0 + 255, soft ones to about 127 + 127.
        Assert.InRange(Brightness(Side / 2) + Brightness(Side / 2 + 1), 245, 265);
    }

    /// <summary>
    /// Even columns are black and odd ones white, so x = 64 reads 0 and x = 65 reads 255. Being
    /// repeatable lets the texture run the callback again after dropping its pixels.
    /// </summary>
    Texture Stripes() =>
        Texture.Paint(
            Side,
            Side,
            canvas =>
            {
                paintings++;
                canvas.Clear(SKColors.White);
                using var black = new SKPaint();
                for (var x = 0; x < Side; x += 2)
                    canvas.DrawRect(x, 0, 1, Side, black);
            },
            isRepeatable: true
        );

    /// <summary>
    /// Draws twice per simulated second, so a visible picture keeps being used as time passes.
    /// </summary>
    void Watch(int seconds)
    {
        for (var glance = 0; glance < 2 * seconds; glance++)
        {
            engine.Advance(0.5);
            Draw();
        }
    }

    void Draw() => RenderSystem.Current.DrawWindow(window, new SKRectI(0, 0, Side, Side));

    int Contrast() => Math.Abs(Brightness(Side / 2) - Brightness(Side / 2 + 1));

    /// <summary>
    /// Reads the middle row; red alone is enough because the stripes are grey.
    /// </summary>
    int Brightness(int x)
    {
        using var pixels = window.PeekPixels();
        return pixels.GetPixelColor(x, Side / 2).Red;
    }
}
