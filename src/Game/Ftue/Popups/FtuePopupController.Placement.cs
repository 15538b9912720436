/*
 * Works out pivot, anchor and offset for a popup's model, which the view then applies.
 * ShowStagePopup calls Place once without an anchor; for a record with an anchor id,
 * AutoPositionPopup calls it again on forced updates and whenever the anchor moves. Model anchors
 * are fractions of the screen, and only their height follows the target, since the horizontal is
 * held at the middle.
 */
using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Ftue;

public sealed partial class FtuePopupController
{
    const float Middle = 0.5f;

    /// <summary>Its anchors bound the popups that follow no anchor.</summary>
    public RectTransform? safeAreaGuide;

    [Inject]
    ICameraService cameraService = null!;

    /// <summary>For trying out places in a running game; follow a change with <see cref="ForcePopupUpdate"/>.</summary>
    public static FtuePopupPlacement? DebugOverridePopupPlacement { get; set; }
    public static Vector2? DebugOverridePopupPosition { get; set; }
    public static string? DebugOverrideAnchorId { get; set; }

    /// <summary>
    /// The reference height over this object's own: 1080 over 1350 gives 0.8, which turns a Y
    /// offset of 100 into 80. Without a scaler or a height it is 1.
    /// </summary>
    float VerticalScale =>
        this.GetComponent<CanvasScaler>() is { } scaler && RectTransform.Rect.Height > 0
            ? scaler.ReferenceResolution.Y / RectTransform.Rect.Height
            : 1;

    /// <summary>
    /// The first placing happens on subscribing, as forcedUpdates replays its value. When the
    /// anchor goes away, null arrives and the popup falls back to the safe area.
    /// </summary>
    public IDisposable AutoPositionPopup(FtuePopup popup, FtuePopupViewModel? view, FtuePopupModel model) =>
        forcedUpdates
            .Select(_ => FtuePopupAnchor.GetAnchorObservable(AnchorIdOf(popup)))
            .Switch()
            .Subscribe(anchor =>
            {
                Place(model, popup, anchor?.Transform, VerticalScale);
                view.OrNull()?.Model = model;
            });

    static string? AnchorIdOf(FtuePopup popup) => DebugOverrideAnchorId ?? popup.AnchorId;

    /// <summary>A popup lies outside its anchor's edge, or inside the screen's.</summary>
    void Place(FtuePopupModel model, FtuePopup popup, Transform? anchor, float verticalScale = 1)
    {
        var edge = (DebugOverridePopupPlacement ?? popup.Placement) switch
        {
            FtuePopupPlacement.Above => 1,
            FtuePopupPlacement.Below => 0,
            _ => Middle,
        };
        var position = DebugOverridePopupPosition ?? popup.Position?.ToVector2() ?? Vector2.Zero;
        // The pivot is the popup's own edge that meets the anchor height. Above a target, edge 1
        // gives pivot 0, so the popup's bottom sits on the target's top. Without a target the
        // pivot is 1 too, which puts the popup's top at the top of the safe area.
        model.Pivot = new Vector2(Middle, anchor is null ? edge : 1 - edge);
        model.Anchor = new Vector2(Middle, anchor is null ? SafeHeightAt(edge) : HeightOf(anchor, edge));
        model.Position = position with { Y = position.Y * verticalScale };
    }

    float SafeHeightAt(float edge) =>
        edge switch
        {
            0 => safeAreaGuide?.AnchorMin.Y ?? 0,
            1 => safeAreaGuide?.AnchorMax.Y ?? 1,
            _ => Middle,
        };

    float HeightOf(Transform anchor, float edge)
    {
        // A target outside a canvas is projected as a single point by its layer's camera, so the
        // edge plays no part in its height.
        if (anchor is not RectTransform rect || anchor.GetComponentInParent<Canvas>() is null)
            return cameraService
                .GetActiveUICameraForLayerIndex(anchor.SceneObject.Layer)
                .WorldToViewportPoint(anchor.Position)
                .Y;

        var area = rect.ScreenRect();
        return (area.Y + area.Height * edge) / Screen.Size.Y;
    }
}
