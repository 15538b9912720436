/*
 * Drives the download bar on the test engine's clock: progress goes in through an observable, and
 * the fill, the text and the container are read back. One test follows a download until the bar
 * has hidden itself and been reset, the other asks a bar under a hidden parent to hide.
 */
using QuillmoorGames.Velk.Scenes;
using QuillmoorGames.Velk.Scenes.Screens;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

public sealed class LoadingBarTests
{
    [Fact]
    public void TheFillOnlyMovesForwardAndIsFullBeforeTheBarHides()
    {
        using var engine = new TestEngine();
        var bar = ConnectionScreens.DownloadBar.Build();
        engine.Add(Kit.WidePage(Kit.Spacer(), bar).OverEverything());
        var progress = new Subject<float>();
        bar.ShowLoadingBar(progress, totalBytes: 12_345_678);

        progress.OnNext(0.6f);
        // A smaller value after a larger one must not pull the bar back: 0.6 then 0.125 still
        // reads 60%.
        progress.OnNext(0.125f);
        engine.Advance(1);
        engine.Screenshot("download-bar");
        Assert.Equal((0.6f, "60%"), (bar.fill!.AnchorMax.X, bar.text!.Text));

        // The last of it arrives together with the end of the download.
        var hidden = bar.HideLoadingBarAsync(delayAfter: 0.5f);
        progress.OnNext(1);
        // This step outlasts the half-second delay, yet the bar must still be full and shown; only
        // the run after it may hide and empty it.
        engine.Advance(0.7);
        Assert.Equal((1, "100%", true), (bar.fill!.AnchorMax.X, bar.text!.Text, bar.container!.ActiveSelf));

        engine.Run(hidden, seconds: 0.3);
        Assert.Equal((0, "", false), (bar.fill!.AnchorMax.X, bar.text!.Text, bar.container!.ActiveSelf));
    }

    [Fact]
    public void NobodyWaitsForABarThatIsYetToBeSeen()
    {
        using var engine = new TestEngine();
        var bar = ConnectionScreens.DownloadBar.Build();
        engine.Add(Kit.WidePage(Kit.Box(bar).Hidden()).OverEverything());
        bar.ShowLoadingBar(Observable.Return(0.5f), totalBytes: 1);

        Assert.True(bar.HideLoadingBarAsync(delayAfter: 0.5f).IsCompleted);
    }
}
