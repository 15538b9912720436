/*
 * Decides whether the play button is forced as the tutorial's button, and which material its
 * highlight gets. While enabled, it recomputes both when the tutorial step or the highlight flag
 * changes. The flag is fetched on each enable, and until it arrives the last known value applies,
 * which is false at first.
 */
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Makes the hub's play button the tutorial's button while a tutorial match is due, and tints it.</summary>
public sealed class ForceFtueMatchButton : Component
{
    public FtueButton? ftueButton;
    public Image? ftueHighlightImage;
    public Material? normalMaterial;
    public Material? forcedMaterial;
    public Material? highlightedMaterial;

    readonly ReactiveProperty<bool> shouldSpecialHighlight = new();
    readonly SerialDisposable following = new();

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    protected override void OnEnabled()
    {
        // The step's value is dropped because it serves only as a trigger; UpdateVisuals asks the
        // service for the current match.
        following.Disposable = ftueService
            .CurrentFtueStep.CombineLatest(shouldSpecialHighlight, (_, highlighted) => highlighted)
            .Subscribe(UpdateVisuals);
        FetchHighlight().Forget(GameLogger.Exception);
    }

    protected override void OnDisabled()
    {
        following.Disposable = null;
        ftueButton?.ForcedActive = false;
    }

    async Task FetchHighlight()
    {
        var flag = await nakamaConnection.GetFlag("HighlightPlayButton", "false");
        // A missing or unreadable flag counts as false.
        shouldSpecialHighlight.Value = bool.TryParse(flag?.Value, out var highlighted) && highlighted;
    }

    void UpdateVisuals(bool highlighted)
    {
        var forced =
            ftueService.HasFtueMatch(out var stepId)
            && ftueService.GetFtueMatchFromStepId(stepId) is { ForceOnFrontend: true };
        ftueButton?.ForcedActive = forced;
        // The flag decides first: without it the material is normal even for a forced button. With
        // it, a forced button gets the forced material and others the highlighted one.
        ftueHighlightImage?.Material =
            !highlighted ? normalMaterial
            : forced ? forcedMaterial
            : highlightedMaterial;
    }
}
