using Games.Quillmoor.Config;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Config;
using QuillmoorGames.Velk.Game.Entry;

namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class ConfigTests
{
    [Theory]
    [InlineData("/a/", "1")]
    [InlineData("/a~1b", "2")]
    [InlineData("/~01", "3")]
    [InlineData("/list/01", "20")]
    [InlineData("/list/-1", null)]
    [InlineData("/list/2", null)]
    [InlineData("/a/deeper", null)]
    public void APointerFindsItsValue(string path, string? expected) =>
        Assert.Equal(
            expected,
            JSONPointer.Get(JToken.Parse("{a: 1, 'a/b': 2, '~1': 3, list: [10, 20]}"), path)?.ToString()
        );

    [Theory]
    [InlineData("{a: {b: 1, c: 2}}", "{a: {b: 5}, d: null}", "{a: {b: 5, c: 2}, d: null}")]
    [InlineData("{a: 1}", "{a: null}", "{a: 1}")]
    [InlineData("[1, {x: 1}, 3]", "[9, {y: 2}]", "[9, {x: 1, y: 2}, 3]")]
    [InlineData("[{x: 1}]", "[5, 2]", "[{x: 1}, 2]")]
    [InlineData("{a: 1}", "[1]", "[1]")]
    public void MergingLaysOneDocumentOverAnother(string under, string over, string expected)
    {
        var original = JToken.Parse(under);
        Assert.Equal(JToken.Parse(expected).ToString(), JSONConfig.Merge(original, JToken.Parse(over)).ToString());
        Assert.True(JToken.DeepEquals(JToken.Parse(under), original));
    }

    [Fact]
    public void AReaderSkipsRepeatsAndSurvivesADocumentItCannotRead()
    {
        using var engine = new TestEngine();
        engine.ExpectError("Error fetching config");
        var documents = new[] { "{}", "{n: 1}", "{n: 1, other: 2}", "{n: 'x'}", "{n: 2}" }.Select(JToken.Parse);

        var values = new ConfigService(documents.ToObservable()).GetConfig<int>("/n").ToEnumerable();

        Assert.Equal([0, 1, 2], values);
        Assert.True(engine.HasLogged("Error fetching config"));
    }

    [Fact]
    public void HeavierLayersWinAndNothingAccumulates()
    {
        using var engine = new TestEngine();
        engine.ExpectError("Error parsing overrides");
        var (storage, flag) = (new Layer(50), new Layer(60));
        using var document = new ConfigDocument(JToken.Parse("{n: 1}"));
        document.Follow([flag, storage]);
        int Read() => new ConfigService(document).GetConfig<int>("/n").Current();

        flag.Publish("{n: 60}");
        storage.Publish("{n: 50}");
        Assert.Equal(60, Read());

        flag.Publish("{}");
        Assert.Equal(50, Read());

        document.SetOverrides(["{n: 99}"]);
        document.SetOverrides(["{n: 100}", "not json"]);
        Assert.Equal(99, Read());
    }

    [Theory]
    [InlineData(null)]
    [InlineData("{ \"clusters\": ")]
    [InlineData("[]")]
    public void AMissingOrBrokenFileIsNamed(string? content)
    {
        using var folder = new TempFolder();
        if (content is not null)
            File.WriteAllText(folder["config.json"], content);

        var failure = Assert.Throws<ConfigurationException>(() => ShippedConfig.Read(folder.Path));

        Assert.Contains(folder["config.json"], failure.Message);
    }

    [Theory]
    [InlineData("{}", "")]
    [InlineData("{customCluster: {serverKey: 'mine'}}", "mine")]
    public void TheCustomClusterHasOnlyTheKeyThatIsConfigured(string section, string key)
    {
        // It outlives restarts, and so also whichever test ran before.
        ClustersConfiguration.CustomClusterSubject.Value = new() { Host = "localhost", Port = 7350 };
        var document = JSONConfig.Merge(
            JToken.Parse("{clusters: {dev: {host: 'a', port: 1, secure: true}}}"),
            JToken.Parse(section)
        );

        var clusters = ClustersConfiguration
            .FromConfigService(new ConfigService(Observable.Return(document)))
            .Current()!
            .Clusters!;

        Assert.Equal("https://a:1", clusters["dev"].ToString());
        Assert.Equal(
            ("localhost", 7350, key),
            (clusters["custom"].Host, clusters["custom"].Port, clusters["custom"].ServerKey)
        );
    }

    [Theory]
    [InlineData("{on: true}", false, null, true)]
    [InlineData("{on: true}", true, null, false)]
    [InlineData("{}", true, null, false)]
    [InlineData("{on: true}", false, true, false)]
    public void AConfigurableObjectFollowsItsFlag(string document, bool inverse, bool? forced, bool expected)
    {
        using var engine = new TestEngine(bindings =>
            bindings.Instance(new ConfigService(Observable.Return(JToken.Parse(document))))
        );
        var (button, shown) = (new Button(), new SceneObject("Shown"));

        engine.Add(
            SceneObject.CreateRect(
                "Feature",
                button,
                new ConfigurableObject
                {
                    configPath = "/on",
                    inverse = inverse,
                    Interactable = forced,
                    showOnEnabledObjects = [shown],
                }
            )
        );

        Assert.Equal((expected, expected), (button.Interactable, shown.ActiveSelf));
    }

    sealed class Layer(int weight) : IConfigProvider
    {
        readonly BehaviorSubject<JToken> document = new(new JObject());

        public int ConfigurationWeight => weight;
        public IObservable<JToken> Configuration => document;

        public void Publish(string json) => document.OnNext(JToken.Parse(json));
    }
}
