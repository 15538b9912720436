using System.Collections.Concurrent;
using QuillmoorGames.Velk.Game.Map;
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>Cuts the painted city into the tiles of the map.</summary>
static class CityTiles
{
    public const float Radius = Across * Step / 2;

    const int Across = 6;
    const float Step = 240;

    /// <summary>Neighbours overlap, or their smoothed edges would show as seams.</summary>
    const float Size = Step + 4;
    const int Pixels = 600;

    /// <summary>The map loads those nearest to the middle of the view first, and shows no more than these at once in a tall window.</summary>
    const int MostInView = 16;

    /// <summary>As large as all the tiles together, so it is let go once they are painted.</summary>
    static Lazy<SKPicture> city = new(Record);
    static int loaded;

    public static MapTileData Data { get; } =
        new(
            new Material(),
            new(Size),
            [
                .. from row in Enumerable.Range(0, Across)
                from column in Enumerable.Range(0, Across)
                let centre = new Vector3(column + 0.5f, 0, row + 0.5f) * Step - new Vector3(Radius, 0, Radius)
                select new MapTileData.Entry(centre, new PaintedTile(centre)),
            ]
        );

    /// <summary>
    /// Paints the tiles from the middle outwards, one at a time so as to take only one core: first at half size, which the
    /// hub shows, and then in full for when the view comes closer.
    /// </summary>
    public static async Task PaintAhead()
    {
        List<PaintedTile> tiles =
        [
            .. Data.MapTiles.OrderBy(tile => tile.Position.LengthSquared()).Select(tile => (PaintedTile)tile.Texture!),
        ];
        await Task.Run(() => tiles.ForEach(tile => tile.File(Pixels / 2)));
        tiles.ForEach(tile => tile.Prepare().Forget());

        // Until then, the start has better uses for a core.
        await Wait.Until(() => loaded > 0);
        foreach (var tile in tiles)
            await Task.Run(() => tile.File(Pixels));
        city = new(Record);
    }

    static SKPicture Record()
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(-Radius, -Radius, Radius, Radius).Inset(-Step), useRTree: true);
        new CityPainter(canvas).Paint(CityPlan.Velk, Radius);
        return recorder.EndRecording();
    }

    /// <summary>
    /// The map comes and goes with the hub, so its textures are kept. Their pixels are not, but small files of them are,
    /// which are read in a tenth of the time that painting takes.
    /// </summary>
    sealed class PaintedTile : ITextureReference
    {
        static readonly SKJpegEncoderOptions Compression = new(
            90,
            SKJpegEncoderDownsample.Downsample444,
            SKJpegEncoderAlphaOption.Ignore
        );

        readonly ConcurrentDictionary<int, Lazy<SKData>> files = [];
        readonly Vector3 centre;
        readonly Texture texture;
        bool isLoaded;

        public PaintedTile(Vector3 centre)
        {
            this.centre = centre;
            texture = Texture.Paint(Pixels, Pixels, Show, isRepeatable: true);
        }

        public Task Prepare() => texture.Prepare();

        /// <summary>The picture at a size, which is painted only once.</summary>
        public SKData File(int pixels) => files.GetOrAdd(pixels, size => new(() => Paint(size))).Value;

        public async Task<Texture> Load()
        {
            isLoaded = true;
            var isInView = loaded++ < MostInView || Screen.Width > Screen.Height;
            await Prepare();
            if (!isInView)
                texture.Shrink();
            return texture;
        }

        public void Release()
        {
            if (!isLoaded)
                return;

            isLoaded = false;
            loaded--;
            texture.Hide();
        }

        void Show(SKCanvas canvas)
        {
            var pixels = (int)MathF.Round(Pixels * canvas.TotalMatrix.ScaleX);
            using var picture = SKBitmap.Decode(File(pixels));
            canvas.DrawBitmap(picture, new SKRect(0, 0, Pixels, Pixels), SKSamplingOptions.Default);
        }

        SKData Paint(int pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels));
            var canvas = surface.Canvas;

            // A tile lies with the top of its picture to the south, so the page is turned about.
            canvas.Clear(CityPainter.Sea.ToSkia());
            canvas.Translate(pixels / 2f, pixels / 2f);
            canvas.Scale(-pixels / Size);
            canvas.Translate(-centre.X, centre.Z);
            var whole = city.Value;
            canvas.DrawPicture(whole);
            GC.KeepAlive(whole);

            using var picture = surface.Snapshot();
            using var memory = picture.PeekPixels();
            return memory.Encode(Compression)!;
        }
    }
}
