/*
 * Offers the cheat switches of the asset download overlay and drives its label and bar. The
 * controller reduces the ongoing requests to one, pairs it with the tutorial step and passes it to
 * UpdateGUI. That either refreshes the bar every frame or hides the overlay after a pause. Both
 * subscriptions live in updateDisposables, which holds one at a time, so starting either ends the
 * other.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>The switches of the overlay that follows the asset downloads.</summary>
public static class AssetDownloadOverlay
{
    public const string SceneName = "AssetDownloadOverlay";

    /// <summary>
    /// Read when UpdateGUI runs, so a label already on show changes with the next file or tutorial
    /// step.
    /// </summary>
    public static bool ShowLongFilenames { get; set; }

    public static bool Show
    {
        get => OverlayScene.IsShown(SceneName);
        set => OverlayScene.Show(SceneName, value);
    }

    [CheatGUI("Overlay")]
    static void RenderGUI()
    {
        Gui.Label("Asset Download Overlay");
        // Assigns at each draw, which is harmless because OverlayScene.Show acts only when the
        // wanted state differs from the present one.
        Show = Gui.Toggle(Show, "Show Asset Download Overlay");
        ShowLongFilenames = Gui.Toggle(ShowLongFilenames, "Show Long Filenames");
    }
}

/// <summary>Shows the download that has come furthest. It keeps out of the tutorial's matches and cut scenes.</summary>
public sealed class AssetDownloadOverlayController : Component
{
    /// <summary>
    /// Bridges the gap between downloads: a request that comes within this time replaces the timer,
    /// and the overlay does not flicker.
    /// </summary>
    static readonly TimeSpan Linger = TimeSpan.FromSeconds(0.5);

    public SceneObject? container;

    /// <summary>Its right anchor is the fraction on show.</summary>
    public RectTransform? fill;
    public Label? text;

    readonly SerialDisposable updateDisposables = new();

    [Inject]
    IAssetDownloadService assetDownloadService = null!;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// "cards/a.png" gives "cards"; "a.png" has no folder and gives "main".
    /// </summary>
    public static string GetShortName(string filename) => filename.Split('/') is [var folder, _, ..] ? folder : "main";

    public void UpdateGUI(AssetDownloadService.OngoingRequest? request)
    {
        if (request is null)
        {
            updateDisposables.Disposable = Streams.Timer(Linger).Subscribe(_ => Hide());
            return;
        }

        text?.Text = AssetDownloadOverlay.ShowLongFilenames ? request.File : GetShortName(request.File);
        container?.SetActive(true);
        // The stream in OnStart emits on a change of file or step, not of progress, so the bar has
        // to be polled.
        updateDisposables.Disposable = Streams
            .EveryFrame()
            .Subscribe(_ =>
                SetFillAmount(request.Required ? request.Progress : assetDownloadService.OptionalUpdatesDownloaded)
            );
    }

    public void SetFillAmount(float value) => fill?.AnchorMax = new(value, 1);

    protected override void OnEnabled()
    {
        Hide();
        SetFillAmount(0);
    }

    /// <summary>
    /// MaxBy keeps the first of equals, so reversing lets the last request in the list win a tie.
    /// Without requests it gives null, which starts the delayed hiding.
    /// </summary>
    protected override void OnStart() =>
        AssetDownloadService
            .OngoingRequests.Select(requests => requests.Reverse().MaxBy(request => request.Progress))
            .DistinctUntilChanged(request => request?.File)
            .CombineLatest(ftueService.CurrentFtueStep, (request, step) => (request, step))
            .ObserveOnMainThread()
            .Subscribe(now =>
            {
                if (string.IsNullOrEmpty(now.step?.Match) && string.IsNullOrEmpty(now.step?.FrontendTimelineSequence))
                    UpdateGUI(now.request);
                else
                    container?.SetActive(false);
            })
            .AddTo(this);

    protected override void OnDestroyed() => updateDisposables.Dispose();

    void Hide()
    {
        container?.SetActive(false);
        text?.Text = "";
    }
}
