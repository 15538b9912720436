using QuillmoorGames.Velk.Game.Debug;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

public sealed class LoadingBarTests
{
    [Fact]
    public void The_fill_only_moves_forward_and_arrives_before_the_bar_hides()
    {
        using var engine = new TestEngine();
        var root = engine.Add(SceneObject.CreateRect("Bar"));
        var bar = engine.Add(
            new AssetLoadingBarOverlay
            {
                container = root,
                fill = root.RectTransform,
                text = root.Add<Label>(),
            }
        );
        var progress = new Subject<float>();
        bar.ShowLoadingBar(progress, totalBytes: 12_345_678);

        progress.OnNext(0.6f);
        progress.OnNext(0.125f);
        var hidden = bar.HideLoadingBarAsync(delayAfter: 0.5f);
        engine.Advance(1);
        Assert.Equal((0.6f, "12%", true), (bar.fill!.AnchorMax.X, bar.text!.Text, root.ActiveSelf));

        engine.Run(hidden, seconds: 0.3);
        Assert.Equal((0, "", false), (bar.fill!.AnchorMax.X, bar.text!.Text, root.ActiveSelf));
    }
}
