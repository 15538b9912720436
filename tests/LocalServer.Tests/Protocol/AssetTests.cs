/*
 * Checks the files served under /LiveAssets: how they are fetched, that the game content refers
 * only to files and texts that exist, and that the pictures show something. Manifest lists the
 * files with their tags, and most tests look names up in it. The content check gathers JSON from
 * downloads, procedures and storage, pulls out the members that name something with ValuesOf, and
 * looks each up in the manifest, the English texts or the bundle visuals. The picture test also
 * draws what it has checked into sheets on disk.
 */
using System.Net;
using System.Text.Json.Nodes;
using MessagePack;
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class AssetTests : IAsyncDisposable
{
    readonly TestServer host = new();

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Theory]
    [InlineData("card-data.json")]
    [InlineData("currency/COINS.png")]
    public async Task AFileIsServedOnlyUnderTheTagThatTheManifestGives(string name)
    {
        var tag = (await Manifest())[name].Text("Etag");
        // If-Match makes the request conditional: the server answers with the file only if its
        // current tag is the one given.
        Task<HttpResponseMessage> Get(string ifMatch) =>
            host.Http.SendAsync(new(HttpMethod.Get, $"/LiveAssets/{name}") { Headers = { { "If-Match", ifMatch } } });

        var response = await Get(tag);

        Assert.Equal((HttpStatusCode.OK, tag), (response.StatusCode, response.Headers.ETag?.Tag));
        // The tag is quoted and so well formed; the refusal is for its value, not for a malformed
        // header.
        Assert.Equal(HttpStatusCode.PreconditionFailed, (await Get("\"stale\"")).StatusCode);
    }

    /// <summary>
    /// Slashes and backslashes are percent-encoded because the client would resolve a plain "../"
    /// before sending, and the server would never see it. The empty name asks for the folder
    /// itself.
    /// </summary>
    [Theory]
    [InlineData("..%2Fserver.db")]
    [InlineData("%2Fetc%2Fpasswd")]
    [InlineData("icon/..%5C..%5Cserver.db")]
    [InlineData("")]
    public async Task APathCannotLeaveTheAssetSet(string name) =>
        Assert.Equal(HttpStatusCode.NotFound, (await host.Http.GetAsync($"/LiveAssets/{name}")).StatusCode);

    [Fact]
    public async Task EveryTextBundleAndPictureThatTheContentNamesExists()
    {
        var player = await host.SignIn();
        await player.Call("debug_set_shop_item_availability");
        // The three tables that names are looked up in. Their indexers return null for a missing
        // key, which is what the assertions below rely on.
        var (files, texts, bundles) = (
            await Manifest(),
            (await player.Read("localisation", "en"))!,
            (await player.Read("static_data", "bundle_visuals"))!
        );
        JsonNode[] content =
        [
            await Download("card-data.json"),
            await Download("challenge-data.json"),
            await Download("challenge-event-data.json"),
            await player.Call("get_locations"),
            await player.Call("get_cosmetics"),
            await player.Call("get_current_season"),
            await player.Call("get_user_challenge_events"),
            await player.Call("get_ranked_config_and_state"),
            await player.CallFor("shop_content", "fetch_shop_items"),
            (await player.Read("chronicles_data", "drowned_bells_chronicle"))!,
        ];
        // Collects the values of the given members from all the content at any depth. Empty
        // strings are dropped, as they name nothing.
        IEnumerable<string> Named(params string[] members) =>
            content.SelectMany(node => ValuesOf(node, members)).Where(value => value != "");

        Assert.All(
            Named(
                "name",
                "description",
                "description_id",
                "heading",
                "lore_description",
                "title",
                "quote",
                "content",
                "loc_name",
                "loc_string",
                "tab_name"
            ),
            key => Assert.NotNull(texts[key])
        );
        Assert.All(Named("bundle_id"), id => Assert.NotNull(bundles[id]));
        Assert.All(Named("icon_id"), id => Assert.NotNull(files[$"icon/{id}.png"]));
        Assert.All(Named("ShopBackgroundID"), id => Assert.NotNull(files[$"shop_background/{id}/background.png"]));
        // The folder is the item's type without underscores, so a card_back with id X must exist
        // as cardback/X.png.
        foreach (
            var item in bundles
                .Each()
                .SelectMany(bundle => bundle.At("items").Each())
                .Where(item => item.Text("type") is "currency" or "avatar" or "pack" or "card_back")
        )
            Assert.NotNull(files[$"{item.Text("type").Replace("_", "")}/{item.Text("id")}.png"]);

        // The file is MessagePack; converting it to JSON lets the same path lookups be used, with
        // numbers as positions in its nested arrays.
        var art = JsonNode.Parse(
            MessagePackSerializer.ConvertToJson(await host.Http.GetByteArrayAsync("/LiveAssets/card-art-config.bin"))
        )!;
        var layers = art.Each().SelectMany(card => card.Each()).SelectMany(variant => variant.At("0/0/0").Each());
        // The path of a texture is stored as a list of segments: ["a", "b"] stands for
        // card_texture/a/b.png.
        Assert.All(
            layers,
            layer => Assert.NotNull(files[$"card_texture/{string.Join('/', layer.At("2/0/5/1").Each())}.png"])
        );
    }

    /// <summary>Leaves contact sheets in artifacts/art, for a person to look at.</summary>
    [Theory]
    [InlineData("cards", "^card_thumbnail/.*/1.png", 10, 200, 280)]
    [InlineData("layers", "^card_texture/Card_000(08|24|40)", 6, 250, 350)]
    [InlineData("icons", "^(currency|pack|avatar|icon)/", 12, 128, 128)]
    [InlineData("tall", "^(cardback|background|background_layer)/", 10, 200, 320)]
    [InlineData("wide", "^(location_|map_pin_b|shop_|news)", 6, 320, 200)]
    public async Task PicturesArePaintedAndNoneIsBlank(
        string sheetName,
        string pattern,
        int columns,
        int width,
        int height
    )
    {
        var names = (await Manifest())
            .Select(file => file.Key)
            .Where(name => System.Text.RegularExpressions.Regex.IsMatch(name, pattern))
            .ToList();
        // Rounds the number of rows up: 13 pictures in 10 columns need (13 + 9) / 10 = 2 rows, so
        // a last row that is only partly filled still fits.
        using var sheet = SKSurface.Create(
            new SKImageInfo(columns * width, (names.Count + columns - 1) / columns * height)
        );
        sheet.Canvas.Clear(SKColor.Parse("#161E36"));

        foreach (var (index, name) in names.Index())
        {
            using var picture = SKBitmap.Decode(await host.Http.GetByteArrayAsync($"/LiveAssets/{name}"));
            // Passes only with at least 17 different colours, so a single fill or a few flat
            // colours count as blank.
            Assert.True(picture.Pixels.Distinct().Skip(16).Any(), $"{name} is blank.");

            using var image = SKImage.FromBitmap(picture);
            // Fills the sheet row by row with a margin of 2 pixels. In the sheet of cards, index
            // 23 lands in column 3 of row 2, at x = 602 and y = 562, with 196 by 276 pixels to
            // draw in.
            var cell = SKRect.Create(index % columns * width + 2, index / columns * height + 2, width - 4, height - 4);
            // AspectFit keeps the picture's proportions and centres it in the cell, so distortion
            // seen on a sheet comes from the picture itself.
            sheet.Canvas.DrawImage(
                image,
                cell.AspectFit(picture.Info.Size),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            );
        }

        // Climbs three levels from the folder the tests run in. An existing folder is kept, and
        // sheets of the same name are overwritten.
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "../../../art"));
        using var snapshot = sheet.Snapshot();
        using var file = snapshot.Encode();
        await File.WriteAllBytesAsync(Path.Combine(folder.FullName, $"{sheetName}.png"), file.ToArray());
    }

    /// <summary>
    /// Walks the tree depth first. A listed member is taken only if it holds a plain value; if it
    /// holds an object or array, that is searched instead. For "name",
    /// {"name":"A","items":[{"name":"B"}]} gives A and B. Nulls and plain values directly inside an
    /// array give nothing.
    /// </summary>
    static IEnumerable<string> ValuesOf(JsonNode? node, string[] members) =>
        node switch
        {
            JsonArray items => items.SelectMany(item => ValuesOf(item, members)),
            JsonObject record => record.SelectMany(member =>
                member.Value is JsonValue value && members.Contains(member.Key)
                    ? [value.ToString()]
                    : ValuesOf(member.Value, members)
            ),
            _ => [],
        };

    /// <summary>
    /// Sends no If-Match, so the file comes back whatever its current tag is.
    /// </summary>
    async Task<JsonNode> Download(string name) =>
        JsonNode.Parse(await host.Http.GetStringAsync($"/LiveAssets/{name}"))!;

    /// <summary>
    /// The keys are file names relative to /LiveAssets, such as currency/COINS.png.
    /// </summary>
    async Task<JsonObject> Manifest() => (await Download("Manifest.json")).At("FileEntries").AsObject();
}
