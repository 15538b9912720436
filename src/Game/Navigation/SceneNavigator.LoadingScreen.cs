/*
 * Runs the loading screen and the still picture shown behind dialogs. ShowLoadingScreen subscribes
 * the screen's model to a LoadingFeed, which carries progress and text from the loaders and a
 * cancel request back to them; HideLoadingScreen ends that subscription. The picture is a single
 * texture, and every change to it goes through SetScreenshotBackground.
 */
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Navigation;

public sealed partial class SceneNavigator
{
    public int toolTipIntervalSeconds = 3;
    public LocalisedString[] loadingTips = [];
    public LoadingScreenViewModel? loadingScreenViewModel;
    public ScreenshotBackgroundScreenViewModel? screenshotBackgroundScreenViewModel;

    IDisposable? loadingScreenUpdates;
    int? previousTipIndex;
    Texture? screenshotBackground;

    Task ShowLoadingScreen(LoadingScreenOptions? given, LoadingFeed feed)
    {
        // Without a screen, or with one already visible, the given options and feed are not used
        // and the task is already complete.
        if (loadingScreenViewModel is not { IsVisible: false } screen)
            return Task.CompletedTask;

        var options = given ?? new();
        // The feed's Cancel is added behind the caller's handler. Without such a handler nothing
        // is attached.
        if (options.OnCancelClicked is not null)
            options.OnCancelClicked += feed.Cancel;
        options.LoadingTip = ChooseNewLoadingTip();
        screen.Model = new(options);

        // A null status falls back to options.LoadingText, which the subscriber overwrites with
        // each update, so the last text stays until a loader sends another.
        loadingScreenUpdates = Streams
            .Interval(TimeSpan.FromSeconds(toolTipIntervalSeconds))
            .Select(_ => ChooseNewLoadingTip())
            .CombineLatest(feed.Updates, (tip, update) => (tip, update.Progress, update.Status ?? options.LoadingText))
            .Subscribe(update =>
            {
                (options.LoadingTip, options.Progress, options.LoadingText) = update;
                screen.Model = new(options);
            });
        return screen.AnimateTransition(true);
    }

    Task HideLoadingScreen()
    {
        // The updates stop before the screen animates out, even if no visible screen is left to
        // hide.
        loadingScreenUpdates?.Dispose();
        return loadingScreenViewModel is { IsVisible: true } screen
            ? screen.AnimateTransition(false)
            : Task.CompletedTask;
    }

    /// <summary>A random tip other than the last one, when there is a choice.</summary>
    LocalisedString? ChooseNewLoadingTip()
    {
        var count = loadingTips.Length;
        if (count == 0)
            return null;

        // After the first tip the draw is one short, and hitting the previous index yields the
        // last one instead. With 4 tips and 1 shown before, a draw of 0, 1 or 2 gives 0, 3 or 2,
        // all equally likely. A single tip repeats, as Next(0) returns 0.
        var index = Random.Shared.Next(previousTipIndex is null ? count : count - 1);
        previousTipIndex = index == previousTipIndex ? count - 1 : index;
        return loadingTips[previousTipIndex.Value];
    }

    async Task CreateNewScreenshotBackground()
    {
        if (screenshotBackgroundScreenViewModel is null)
            return;
        // Waits until the frame is drawn, so the capture holds a finished picture.
        await Wait.EndOfFrame();
        SetScreenshotBackground(ScreenCapture.Capture());
    }

    /// <summary>Leaves out the dialogs and what lies above them: it stays in sight by itself, and may go before they do.</summary>
    async Task PictureScreenBehindDialogs()
    {
        if (screenshotBackgroundScreenViewModel is null)
            return;
        await Wait.EndOfFrame();
        // Taken away before the capture, so the old picture does not end up inside the new one.
        RemoveScreenshotBackground();
        SetScreenshotBackground(
            ScreenCapture.Capture(screenshotBackgroundScreenViewModel.GetComponent<Canvas>()?.SortingLayer)
        );
    }

    void RemoveScreenshotBackground() => SetScreenshotBackground(null);

    void SetScreenshotBackground(Texture? texture)
    {
        // The old texture is destroyed before the new one is stored, so never pass the one already
        // held. Null clears the picture and hides its screen.
        screenshotBackground?.Destroy();
        screenshotBackground = texture;
        screenshotBackgroundScreenViewModel?.Model = new() { Screenshot = texture };
        screenshotBackgroundScreenViewModel?.SetActive(texture is not null);
    }

    readonly record struct LoadingScreenUpdate(float? Progress, LocalisedString? Status);

    /// <summary>What the loaders of one scene change tell the loading screen, and its cancel button tells them.</summary>
    sealed class LoadingFeed : IDisposable
    {
        readonly CancellationTokenSource cancellation = new();
        readonly CompositeDisposable subscriptions = [];
        readonly ReactiveProperty<float?> progress = new();
        readonly ReactiveProperty<LocalisedString?> status = new();

        public IObservable<LoadingScreenUpdate> Updates =>
            progress.CombineLatest(status, (done, text) => new LoadingScreenUpdate(done, text));
        public CancellationToken Cancellation => cancellation.Token;

        public void Cancel() => cancellation.Cancel();

        /// <summary>Takes the slowest loader's progress, and the text of the last loader that has any.</summary>
        public void Follow(List<ILocationLoader> loaders)
        {
            // A loader without progress counts as null, since CombineLatest waits for a value from
            // each source. Min skips nulls: 0.8, null and 0.3 give 0.3, and only nulls give null.
            loaders
                .Select(loader => loader.LoadingProgress ?? Observable.Return<float?>(null))
                .CombineLatest(values => values.Min())
                .ObserveOnMainThread()
                .Subscribe(value => progress.Value = value)
                .AddTo(subscriptions);
            // The loader is picked once, by having a text stream at all, not by what that stream
            // sends.
            loaders
                .Select(loader => loader.LoadingText)
                .LastOrDefault(text => text is not null)
                ?.ObserveOnMainThread()
                .Subscribe(text => status.Value = text)
                .AddTo(subscriptions);
        }

        /// <summary>
        /// Ends the subscriptions only. The cancellation source is left as it is, so Cancel can
        /// still be called afterwards.
        /// </summary>
        public void Dispose() => subscriptions.Dispose();
    }
}
