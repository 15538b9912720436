/*
 * Tests when a camera's blur source runs and with what settings. The optimiser on the camera keeps
 * the source on while an active panel shows the blur, and takes its settings from the entries by
 * the level in the quality property, which the stubbed settings service hands out.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Tests.Cameras;

public sealed class TranslucencyTests : IDisposable
{
    readonly ReactiveProperty<int> quality = new(0);
    readonly BlurSource source = new();
    readonly TestEngine engine;

    public TranslucencyTests()
    {
        var settings = Stub.Of<ISettingsService>();
        Stub.For(settings).Answer(nameof(settings.QualityPreset), _ => quality);
        engine = new TestEngine(bindings => bindings.Instance(settings));

        var scaling = new TranslucentImageDeviceScaling
        {
            qualityEntries =
            [
                new("Low", new BlurConfig(), MaxUpdateRate: 0, Downsample: 3),
                new("High", new BlurConfig()),
            ],
        };
        engine.Add(
            new SceneObject(
                "Camera",
                new Camera(),
                source,
                new TranslucentImageSourceOptimiser { translucentImageDeviceScaling = scaling }
            )
        );
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void TheBlurRunsOnlyWhileAPanelShowsIt()
    {
        Assert.False(source.Enabled);
        var (first, second) = (Panel(), Panel());

        // One panel is still showing, so the blur must go on until the second is switched off too.
        first.SetActive(false);
        Assert.True(source.Enabled);
        second.SetActive(false);
        Assert.False(source.Enabled);
    }

    /// <summary>
    /// Levels count from 1: level 1 takes Low and level 2 takes High, while -1 has no entry and
    /// takes the first. Low has an update rate of 0, so its blur stands still and one update has to
    /// be forced.
    /// </summary>
    [Theory]
    [InlineData(2, 1, false)]
    [InlineData(1, 3, true)]
    [InlineData(-1, 3, true)]
    public void TheBlurFollowsTheQualityLevelOrElseTheFirstEntry(int level, int downsample, bool frozen)
    {
        Panel();
        ScreenCapture.Capture();
        quality.Value = level;

        Assert.Equal(
            (downsample, frozen, frozen),
            (source.Downsample, source.MaxUpdateRate == 0, source.ForceOneUpdate)
        );
    }

    SceneObject Panel() =>
        engine.Add(
            SceneObject.CreateRect("Panel", new Canvas(), new TranslucentImage(), new TranslucentImageOptimiser())
        );
}
