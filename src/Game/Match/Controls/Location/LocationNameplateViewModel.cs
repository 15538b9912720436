/*
 * Keeps the location's plate up to date and plays a timeline on it when a trait acts. Transition
 * waits for a blocking timeline, whereas the manual trigger from the VFX service starts the same
 * timelines without waiting. Both go through PlayVFX and so share one director. OnModelChanged
 * renews the texture, the tutorial highlight and the info prompt.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.VFX;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The location's plate on the board, which flares when one of its traits acts.</summary>
public sealed class LocationNameplateViewModel : AnimatedViewModel<LocationNameplateModel>
{
    const string PromptId = "LocationInfo";

    public DownloadedTexture? nameplate;
    public SceneObject? infoFtueHighlight;
    public Button? infoButton;
    public TimelinePlayer? playableDirector;
    public Timeline? successTimeline;
    public Timeline? failureTimeline;

    /// <summary>
    /// Assigning to a SerialDisposable disposes what it held, so each model's highlight replaces
    /// the last one instead of piling up. The prompt below works alike.
    /// </summary>
    readonly SerialDisposable tutorialStages = new();
    readonly SerialDisposable prompt = new();
    readonly LatestRun hold = new();

    [Inject]
    IMatchVfxService matchVfxService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject(Optional = true)]
    IFtuePromptController? ftuePromptController = null;

    string? shownAssetId;

    protected override async Task Transition(LocationNameplateModel newModel)
    {
        Model = newModel;
        // Success goes first if both flags are set. Without a success timeline, a failure in the
        // same model can still play.
        if (newModel.TraitSuccess && successTimeline is not null)
            await PlayVFX(successTimeline);
        else if (newModel.TraitFailed)
            await PlayVFX(failureTimeline);
    }

    protected override void OnStart()
    {
        Forward(infoButton, model => model.OnInfoButtonPressed);
        matchVfxService
            .LocationVfxManualTrigger.Subscribe(success =>
                PlayVFX(success ? successTimeline : failureTimeline).Forget()
            )
            .AddTo(this);
    }

    protected override void OnDestroyed()
    {
        hold.Cancel();
        tutorialStages.Dispose();
        prompt.Dispose();
        base.OnDestroyed();
    }

    protected override void OnModelChanged(LocationNameplateModel model)
    {
        if (model.AssetId != shownAssetId)
            nameplate?.SetMaterialAsset(shownAssetId = model.AssetId, AssetType.LocationNameplate);
        tutorialStages.Disposable = ftueService.Highlight(infoFtueHighlight, model.FtueStagesModel);

        // ShowPrompt can change later, but it is read only when FullscreenOpen emits, so setting
        // it does not move the prompt by itself.
        if (infoButton is not null)
            prompt.Disposable = ftuePromptController?.PointWhile(
                model.FullscreenOpen.Select(covered => model is { ShowPrompt: true, CanShowPrompt: true } && !covered),
                PromptId,
                infoButton.Transform,
                model.PromptDelay
            );
    }

    async Task PlayVFX(Timeline? timeline)
    {
        if (playableDirector is null || timeline is null)
            return;

        var token = hold.Begin();
        playableDirector.Stop();
        playableDirector.Play(timeline);
        // A timeline that does not block plays on while the transition finishes. Cancellation is
        // suppressed so that a wait cut short ends quietly instead of throwing into the
        // transition.
        if (PlayableAssetUtils.IsBlocking(timeline, out var seconds))
            await Wait.Seconds(seconds, token).SuppressCancellation();
    }
}
