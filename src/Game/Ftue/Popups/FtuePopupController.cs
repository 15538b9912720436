/*
 * Shows popups and takes them down, for callers of ShowPopup and, from OnStart on, for the current
 * stage. A new status, a change in hiding or a forced update clears stagePopup and shows the
 * stage's popup again. Disposing a handle leads to Release, which destroys the view or parks it in
 * popupOnStandby; TakeInstance hands a parked view to the next popup, which lets it glide to its
 * new place instead of appearing afresh.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Owns the tutorial's popups, and shows the one of the current stage by itself.</summary>
public sealed partial class FtuePopupController : Component, IFtuePopupController
{
    public ITemplate<FtuePopupViewModel>? ftuePopup;
    public RectTransform? container;
    public List<SpecialPopupMapping> specialPopups = [];

    /// <summary>
    /// Starts with a value because CombineLatest in OnStart and the stream in AutoPositionPopup
    /// give nothing until this one has published.
    /// </summary>
    readonly BehaviorSubject<Unit> forcedUpdates = new(Unit.Default);
    readonly CompositeDisposable stagePopup = [];

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>Released, but left on screen for the next popup to take over.</summary>
    FtuePopupViewModel? popupOnStandby;

    public void ForcePopupUpdate() => forcedUpdates.OnNext(Unit.Default);

    public IDisposable ShowPopup(
        string? specialPopupId,
        FtuePopupModel model,
        out FtuePopupViewModel? view,
        ReactiveProperty<string?>? pendingPopup = null,
        string? stageId = null,
        float delay = 0
    )
    {
        view = TakeInstance(specialPopupId);
        if (view is not { } popup)
            return Disposable.Empty;

        popup.Model = model;
        // StayUntilNextPopup is read when the handle is disposed, so a change made to the model
        // until then still counts.
        var handle = new CompositeDisposable(Disposable.Create(() => Release(popup, model.StayUntilNextPopup)));
        if (delay <= 0)
        {
            popup.DoTweenSetActive(true).Forget();
            return handle;
        }

        // A newly built view stays inactive until the timer fires, but one taken from standby may
        // already be on screen. The timer belongs to the handle, so disposing that early cancels
        // the showing.
        pendingPopup?.Value = stageId;
        Streams
            .Timer(TimeSpan.FromSeconds(delay))
            .Subscribe(_ =>
            {
                popup.DoTweenSetActive(true).Forget();
                pendingPopup?.Value = null;
            })
            .AddTo(handle);
        return handle;
    }

    protected override void OnStart()
    {
        stagePopup.AddTo(this);
        ftueService
            .FtueSequenceStatus.CombineLatest(
                ftueService.HideFtuePopups,
                forcedUpdates,
                (status, hidden, _) => hidden ? null : status?.Stage
            )
            .Subscribe(ShowStagePopup)
            .AddTo(this);
    }

    void ShowStagePopup(FtueUiSequenceStage? stage)
    {
        // This has to come before ShowPopup, since disposing the old handle is what puts a staying
        // popup on standby for TakeInstance. If the new stage has no popup, the staying one
        // remains on screen.
        stagePopup.Clear();
        if (stage?.Popup is not { } record)
            return;

        var model = new FtuePopupModel(record)
        {
            Delay = stage.Delay,
            OnClosed = record.BlockUntilDismissed ? PassStage : null,
        };
        // Gives the model a place before ShowPopup hands it to the view; AutoPositionPopup
        // replaces it if there is an anchor id.
        Place(model, record, anchor: null);
        ShowPopup(record.SpecialPopupId, model, out var view, delay: stage.Delay).AddTo(stagePopup);
        if (!string.IsNullOrEmpty(AnchorIdOf(record)))
            AutoPositionPopup(record, view, model).AddTo(stagePopup);
    }

    // The popup goes first, since the next stage may bring one of its own.
    void PassStage()
    {
        stagePopup.Clear();
        ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.PopupClosed);
    }

    /// <summary>
    /// A view on standby is taken whatever layout is asked for, so the id matters only when a view
    /// is built. An unknown id gets the standard template; with no template either, the result is
    /// null and ShowPopup returns an empty handle.
    /// </summary>
    FtuePopupViewModel? TakeInstance(string? specialPopupId)
    {
        var standby = popupOnStandby.OrNull();
        popupOnStandby = null;
        if (standby is not null)
            return standby;

        var popup = (specialPopups.Find(row => row.Id == specialPopupId)?.Template ?? ftuePopup)?.Build();
        popup?.SetActive(false);
        popup?.Transform.SetParent(container, keepWorldPose: false);
        return popup;
    }

    /// <summary>
    /// A staying popup takes the standby place, and the view that held it until then is destroyed.
    /// One that doesn't stay is destroyed itself.
    /// </summary>
    void Release(FtuePopupViewModel popup, bool stays)
    {
        if (!popup.Exists())
            return;

        (stays ? popupOnStandby : popup).DoTweenDestroy().Forget();
        if (stays)
            popupOnStandby = popup;
    }
}

/// <summary>A layout that a popup can ask for in place of the standard one.</summary>
public sealed record SpecialPopupMapping(string Id, ITemplate<FtuePopupViewModel> Template);
