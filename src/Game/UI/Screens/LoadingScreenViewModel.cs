/*
 * Runs the loading screen in two parts: the model fills in texts, progress and spinner, and
 * AnimateTransition brings the whole screen in or out. Show builds up from the background to the
 * foreground, and Hide takes the same steps in reverse. Both act on SelectedBackground, which is
 * the spawned background if there is one and the default otherwise. LoadingScreenTimelines, looked
 * up on that background, adds an optional timeline to the sequence.
 */
using System.Globalization;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Covers a scene change with a text, a tip and the loaders' progress.</summary>
public sealed class LoadingScreenViewModel : ViewModel<LoadingScreenModel>
{
    public SceneObject? defaultBackground;
    public BaseTween? foregroundTween;
    public LocaliseText? loadingText;
    public LocaliseText? tipsLocText;
    public SceneObject? cancelPanel;
    public SceneObject? progressBarContainer;
    public Scrollbar? progressBarScrollbar;
    public Label? progressBarText;
    public Button? cancelButton;
    public LocalisedString? defaultLoadingString;

    [Inject(Optional = true)]
    ILoadingSpinnerOverlay? loadingSpinnerOverlay = null;

    SceneObject? spawnedBackground;
    /// <summary>
    /// Held for as long as this screen wants the spinner, and null otherwise. Disposing it
    /// withdraws the request.
    /// </summary>
    IDisposable? spinnerRequest;

    public static Dictionary<string, LoadingScreenModel> TestData => new() { ["Example"] = new() };

    /// <summary>Changes at the start of each transition.</summary>
    public bool IsVisible { get; private set; }

    public SceneObject? SelectedBackground => spawnedBackground.OrNull() ?? defaultBackground;

    public Task AnimateTransition(bool show)
    {
        IsVisible = show;
        return show ? Show() : Hide();
    }

    public void SpawnForcedBackground(ITemplate<ISceneNode>? template)
    {
        // Clears the earlier background first, so at most one is held. With a null template
        // nothing replaces it, and SelectedBackground falls back to the default.
        ReleaseForcedBackground();
        spawnedBackground = template?.Instantiate(defaultBackground?.Transform.Parent ?? Transform).SceneObject;
    }

    public void ReleaseForcedBackground()
    {
        spawnedBackground?.Destroy();
        spawnedBackground = null;
    }

    protected override void OnStart() => Forward(cancelButton, model => model.OnCancelClicked);

    protected override void OnDestroyed() => RequestSpinner(false);

    protected override void OnModelChanged(LoadingScreenModel model)
    {
        loadingText?.Set(model.LoadingString ?? defaultLoadingString);
        tipsLocText?.SetActive(model.LoadingTip is not null);
        if (model.LoadingTip is not null)
            tipsLocText?.Set(model.LoadingTip);
        cancelPanel?.SetActive(model.ShowCancel);
        // Any progress, even 0, rules out the spinner, since the bar takes its place.
        RequestSpinner(model is { ShowSpinner: true, Progress: null });

        progressBarContainer?.SetActive(model.Progress is not null);
        if (model.Progress is not { } progress)
            return;
        progressBarScrollbar?.Size = progress;
        // P0 multiplies by 100 and drops the decimals, so 0.42 reads as 42 with the culture's
        // percent sign.
        progressBarText?.Text = progress.ToString("P0", CultureInfo.CurrentCulture);
    }

    void RequestSpinner(bool wanted)
    {
        if (!wanted)
            spinnerRequest?.Dispose();
        // A repeated request keeps the one already held, so two models in a row that want the
        // spinner do not stack two requests.
        spinnerRequest = wanted ? spinnerRequest ?? loadingSpinnerOverlay?.MakeDisposable() : null;
    }

    async Task Show()
    {
        this.SetActive(true);
        // Must come before the steps below, which read SelectedBackground afresh each time.
        SpawnForcedBackground(Model?.BackgroundTemplate);
        await SelectedBackground.DoTweenSetActive(true);
        await PlayBackgroundTimeline(show: true);
        await SetForeground(true);
    }

    async Task Hide()
    {
        RequestSpinner(false);
        await Wait.NextFrame();
        await SetForeground(false);
        await PlayBackgroundTimeline(show: false);
        await SelectedBackground.DoTweenSetActive(false);
        // Released only after its timeline and fade have ended. Any earlier, and
        // SelectedBackground would switch to the default in the middle of the exit.
        ReleaseForcedBackground();
        this.SetActive(false);
    }

    Task SetForeground(bool show) => foregroundTween?.SetState(show) ?? Task.CompletedTask;

    Task PlayBackgroundTimeline(bool show) =>
        SelectedBackground?.GetComponent<LoadingScreenTimelines>()?.ShowLoadingEffect(show) ?? Task.CompletedTask;
}

/// <summary>The timelines with which a loading screen's background comes and goes.</summary>
public sealed class LoadingScreenTimelines : Component
{
    public TimelinePlayer? loadingScreenDirector;
    public Timeline? showTimeline;
    public Timeline? hideTimeline;

    public Task ShowLoadingEffect(bool show)
    {
        loadingScreenDirector?.Play(show ? showTimeline : hideTimeline);
        // Also ends when the director is disabled, so that a switched-off background cannot hold
        // up the transition. Without a director the wait is over at once.
        return Wait.While(() => loadingScreenDirector is { IsPlaying: true, IsActiveAndEnabled: true });
    }
}
