using SkiaSharp;

namespace Games.Quillmoor.Engine.Tests.Rendering;

public sealed class TextureSheddingTests
{
    const int Side = 128;

    [Fact]
    public void AHiddenPictureComesBackSoftAtOnceAndSharpSoonAfter()
    {
        using var engine = new TestEngine();
        engine.Platform.Size = new Vector2Int(Side, Side);
        engine.Add(new SceneObject("Camera")).Add(new Camera { Orthographic = true, OrthographicSize = 5 });
        var paintings = 0;
        var picture = engine
            .Add(new SceneObject("Picture"))
            .Add(
                new MeshRenderer
                {
                    Mesh = Mesh.Rectangle(10, 10),
                    SharedMaterial = new()
                    {
                        MainTexture = Texture.Paint(Side, Side, PaintStripes, isRepeatable: true),
                    },
                }
            );
        picture.Transform.Position = new(0, 0, 10);
        using var window = SKSurface.Create(new SKImageInfo(Side, Side));

        Watch(seconds: 10);
        Assert.Equal((1, 255), (paintings, Contrast()));

        picture.Enabled = false;
        Watch(seconds: 10);
        picture.Enabled = true;
        Draw();
        Assert.Equal(0, Contrast());
        Assert.InRange(Brightness(Side / 2), 120, 135);

        Watch(seconds: 1);
        Assert.Equal((2, 255), (paintings, Contrast()));

        void PaintStripes(SKCanvas canvas)
        {
            paintings++;
            canvas.Clear(SKColors.White);
            using var black = new SKPaint();
            for (var x = 0; x < Side; x += 2)
                canvas.DrawRect(x, 0, 1, Side, black);
        }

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

        int Brightness(int x)
        {
            using var pixels = window.PeekPixels();
            return pixels.GetPixelColor(x, Side / 2).Red;
        }
    }
}
