/*
 * Checks the small converters that turn values into texts, JSON, YAML or language codes and back,
 * together with the collection comparers and the id-to-colour table. The tests are independent of
 * each other and call the helpers directly, without an engine. Most of the inputs are edge cases,
 * such as an unusual culture, missing members or duplicate keys, so each expected value settles a
 * rule.
 */
using System.Globalization;
using Games.Quillmoor.UIFramework.Comparers;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Utils;
using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace QuillmoorGames.Velk.Game.Tests.Utilities;

public sealed class ConversionTests
{
    [Fact]
    public void TextsAreReshaped()
    {
        // 11 and 112 take "th" although their last digits are 1 and 2, while 21 goes by its last
        // digit again.
        Assert.Equal(
            "1st 2nd 3rd 4th 11th 21st 112th -1st",
            string.Join(' ', new[] { 1, 2, 3, 4, 11, 21, 112, -1 }.Select(number => number.DisplayWithSuffix()))
        );
        Assert.Equal("x_m_l_file", "XMLFile".ToSnakeCase());
        Assert.Equal("bold < 3", "<b>bold</b> < 3".RemoveRichText());
        Assert.Equal("<b>a</b>c", "<b>a</b><i>c</i>".RemoveRichTextIgnoreTags("b"));
        // Units go by thousands, and exactly 1000 stays in the smaller one: 1,000,000 bytes read
        // as 1000 KB, not 1 MB.
        Assert.Equal(
            "1000 bytes, 1000 KB, 2 MB",
            string.Join(", ", new[] { 1000, 1_000_000, 2_000_000 }.Select(bytes => bytes.ToStorageSizeString()))
        );
        Assert.True("Æon the Émigré".ContainsIgnoreDiacritics("aeon the emigre"));
    }

    [Fact]
    public void AVectorIsReadTheSameInEveryCulture()
    {
        var former = CultureInfo.CurrentCulture;
        // Registered before the culture is changed, so that a failing assertion cannot leave it
        // set for whatever runs next.
        using var restore = Disposable.Create(() => CultureInfo.CurrentCulture = former);
        CultureInfo.CurrentCulture = new CultureInfo("")
        {
            NumberFormat = { NumberDecimalSeparator = ",", NumberGroupSeparator = "." },
        };

        // Under this culture the comma is the decimal sign, so a parser that used the current
        // culture would misread "1.5,2".
        Assert.Equal(new Vector2(1.5f, 2), VectorUtils.ParseVector2("1.5,2"));
        Assert.Equal(new Vector2(3, 0), VectorUtils.ParseVector2("3"));
    }

    [Fact]
    public void VectorsAndColoursHaveLowerCaseMembersThatDefaultToZero()
    {
        Assert.Equal(
            """{"x":1.0,"y":2.0,"z":3.0}""",
            JsonConvert.SerializeObject(new Vector3(1, 2, 3), new Vec3Conv())
        );
        // Names match in either case, and the missing g and a become 0, which makes the colour
        // fully transparent rather than opaque.
        Assert.Equal(
            new Colour(1, 0, 0.5f, 0),
            JsonConvert.DeserializeObject<Colour>("{r: 1, B: 0.5}", new ColorConv())
        );
    }

    [Fact]
    public void YamlReadsWireNamesAndAssetPaths()
    {
        var yaml = new DeserializerBuilder()
            .WithTypeConverter(new YamlStringEnumConverter())
            .WithTypeConverter(new AssetPathConverter())
            .Build();

        // An enum value may be given by its wire name or its number, but a number without a
        // member, such as 99, is an error.
        Assert.Equal(
            [MetricType.PurchaseShopItem, MetricType.LogIn],
            yaml.Deserialize<MetricType[]>("[shop_purchase, 1]")
        );
        Assert.Throws<YamlException>(() => yaml.Deserialize<MetricType>("99"));
        // The mapping names no type, so the converter has to choose the class by the keys it
        // finds.
        Assert.IsType<ShopBackgroundTexturePath>(
            yaml.Deserialize<IAssetPath>("{BackgroundID: a, ShopBackgroundID: b, TextureID: c}")
        );
    }

    [Theory]
    [InlineData("de-AT", "DE")]
    [InlineData("he", "IW")]
    [InlineData("nb-NO", "NO")]
    [InlineData("zh-Hant", "EN")]
    [InlineData("hi", "EN")]
    [InlineData("", "EN")]
    public void ALanguageGoesByTheCodeThatTheServerKnows(string culture, string code) =>
        Assert.Equal(code, LanguageHelper.Get2LetterIsoCodeFromSystemLanguage(new(culture)));

    [Fact]
    public void AMissingCollectionEqualsAnEmptyOneAndOnlyDictionariesIgnoreOrder()
    {
        var maps = new DictionaryContentsComparer<string, int?>();

        Assert.True(new ArrayContentsComparer<int>().Equals(null, []));
        Assert.False(new ListContentsComparer<int>().Equals([1, 2], [2, 1]));
        Assert.True(maps.Equals(Map(), null));
        Assert.True(maps.Equals(Map(("a", 1), ("b", null)), Map(("b", null), ("a", 1))));
        // Both maps have one entry with a null value. Only a check that the key exists tells them
        // apart, as a failed lookup gives null too.
        Assert.False(maps.Equals(Map(("a", null)), Map(("b", null))));

        static Dictionary<string, int?> Map(params (string, int?)[] entries) => entries.ToDictionary();
    }

    [Fact]
    public void ATableAnswersWithItsEarliestRowOrItsFallback()
    {
        // Setting "a" twice adds a second row instead of replacing the first: Green can still be
        // found by its data, while a lookup by id gives Red.
        var table = new IdToColourMapping
        {
            FallbackId = "b",
            FallbackData = Colour.Grey,
            ["a"] = Colour.Red,
            ["b"] = Colour.Blue,
            ["a"] = Colour.Green,
        };

        // Ids are case-sensitive, so "A" is unknown and gets FallbackData, not the Blue of the row
        // that FallbackId names.
        Assert.Equal((Colour.Red, Colour.Grey), (table.GetDataForId("a"), table.GetDataForId("A")));
        // An unknown id gives the index of the fallback row, 1, and index 3, just past the three
        // rows, gives the fallback id.
        Assert.Equal(
            (1, "b", "a"),
            (table.GetIndexForId("missing"), table.GetIdForIndex(3), table.GetIdForData(Colour.Green))
        );
    }
}
