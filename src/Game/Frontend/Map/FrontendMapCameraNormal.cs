/*
 * Moves the shown zoom towards a target. Pinches shift TargetZoom, OnUpdate eases currentZoom
 * after it, and ShowZoom publishes each value and applies it through SetValues. SetZoom jumps at
 * once and AnimateToZoom follows a curve; a pinch or a jump cancels a running animation. Pan and
 * pinch input are on only while this camera is the active one.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Map;

namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>The camera that the player pans and zooms.</summary>
public sealed partial class FrontendMapCameraNormal : BaseFrontendMapCamera
{
    const float ZoomTolerance = 0.01f;

    public SlideWithMouse? slideWithMouse;
    public PinchZoomInput? pinchZoomInput;
    public float zoomSmoothTime = 0.1f;
    public float defaultZoom;
    public float zoomWhenCancellingMatchmaking;

    [Inject]
    IMapService mapService = null!;

    readonly ReactiveProperty<float> currentZoom = new();
    readonly LatestRun zoomAnimation = new();
    float targetZoom;
    /// <summary>
    /// The speed that SmoothDamp carries from one frame to the next; a fresh value each frame would
    /// break the glide.
    /// </summary>
    float zoomRate;

    public IObservable<float> OnCurrentZoomChanged => currentZoom;

    /// <summary>Where the zoom is heading, never beyond what the camera can show.</summary>
    public float TargetZoom
    {
        get => targetZoom;
        set
        {
            targetZoom = Maths.Clamp(value, MinZoom, MaxZoom);
            mapService.CacheCameraZoom(targetZoom);
        }
    }

    public void SetZoom(float zoom)
    {
        // Cancelled first, or the animation's next step would overwrite the new zoom.
        zoomAnimation.Cancel();
        TargetZoom = zoom;
        ShowZoom(TargetZoom);
    }

    /// <summary>The zoom that it leads to is remembered from the start, and none on the way.</summary>
    public Task AnimateToZoom(float zoom, EasingUtils.CurveParams curve)
    {
        var start = TargetZoom;
        mapService.CacheCameraZoom(zoom);
        // Each step moves the target along with the shown zoom, so OnUpdate does not pull the view
        // back to an older target. It writes the field, because the property would cache every
        // step.
        return EasingUtils.Ease(
            curve,
            progress => ShowZoom(targetZoom = Maths.Lerp(start, zoom, progress)),
            zoomAnimation.Begin()
        );
    }

    protected override void OnCreated() => sections = [.. sections.OrderBy(section => section.StartZoom)];

    /// <summary>
    /// Applies the first view here, since OnUpdate calls ShowZoom only when the zoom changes.
    /// </summary>
    protected override void OnStart() => SetValues(currentZoom.Value);

    protected override void OnDestroyed() => zoomAnimation.Cancel();

    protected override void OnUpdate()
    {
        if (pinchZoomInput is null)
            return;

        targetZoom = ZoomToNearestBoundary(targetZoom);
        var smoothed = Maths.SmoothDamp(currentZoom.Value, targetZoom, ref zoomRate, zoomSmoothTime, Time.Delta);
        var snapped = ZoomToNearestBoundary(smoothed);
        // The glide may pass through a gap, where the view is blended, and settles on a boundary
        // only when within 0.01 of it. With a fixed band ending at 10, 10.005 becomes 10 while
        // 10.5 is shown as it is. Outside such gaps both values are equal.
        var zoom = MathF.Abs(smoothed - snapped) <= ZoomTolerance ? snapped : smoothed;
        if (zoom != currentZoom.Value)
            ShowZoom(zoom);
    }

    protected override void OnSetActive(BaseFrontendMapCamera? previous)
    {
        EnableInputs(true);
        if (previous is not FrontendMapCameraMatchmaking)
            return;

        // Coming back from the matchmaking camera, the view starts over what that camera was
        // tracking, brought down to height 0.
        if (previous.Rig?.TrackingTarget is { } lookedAt)
            slideWithMouse?.SetWorldPosition(lookedAt.Position with { Y = 0 });
        if (pinchZoomInput is not null)
            SetZoom(zoomWhenCancellingMatchmaking);
    }

    protected override void OnSetInactive(BaseFrontendMapCamera next) => EnableInputs(false);

    [Inject]
    void Initialise()
    {
        slideWithMouse?.followTransform = Rig?.TrackingTarget;
        slideWithMouse?.OnPositionPositionChange.Subscribe(mapService.CacheCameraPosition).AddTo(this);
        pinchZoomInput
            ?.OnZoomAdded.Subscribe(step =>
            {
                zoomAnimation.Cancel();
                // Adds to the target and not to the shown zoom, so quick steps add up even while
                // the view lags behind.
                TargetZoom += step;
            })
            .AddTo(this);
    }

    void EnableInputs(bool enabled)
    {
        slideWithMouse?.Enabled = enabled;
        pinchZoomInput?.Enabled = enabled;
    }

    void ShowZoom(float zoom)
    {
        currentZoom.Value = zoom;
        SetValues(zoom);
    }
}
