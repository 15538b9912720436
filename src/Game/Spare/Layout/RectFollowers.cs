/*
 * Ties a rect or a slider to another element. The types built on RectController write in
 * ApplyLayout, and their OnUpdate watches the other element for changes that call for a new layout
 * pass. ContinueFromSlider and FollowFillAmount have no layout step and write straight from
 * OnUpdate. The types do not call one another, and each leaves its target alone while it has
 * nothing to follow.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Copies the chosen properties of another rect.</summary>
public sealed class CopyRectTransform : RectController
{
    public RectTransform? other;
    public bool copyPosition;
    public bool copySize;
    public bool copyAnchors;
    public bool copyPivot;
    public bool copyRotation;
    public bool copyScale;

    public override void ApplyLayout(Axis axis)
    {
        if (other is null)
            return;

        var own = RectTransform;
        if (copyPosition)
            own.AnchoredPosition = other.AnchoredPosition;
        if (copyAnchors)
            (own.AnchorMin, own.AnchorMax) = (other.AnchorMin, other.AnchorMax);
        // Comes after the anchors, because moving the anchors of a stretched rect changes its size
        // and would undo this. Only the size is copied per axis; the rest is written whole in each
        // call.
        if (copySize)
            own.SetSize(axis, other.Rect.Size[(int)axis]);
        if (copyPivot)
            own.Pivot = other.Pivot;
        if (copyRotation)
            own.LocalRotation = other.LocalRotation;
        if (copyScale)
            own.LocalScale = other.LocalScale;
    }

    protected override void OnUpdate()
    {
        if (other is not null && Differs(RectTransform, other))
            MarkDirty();
    }

    /// <summary>
    /// Compares only the chosen properties, since the others may differ for good and would ask for
    /// a pass in each frame. Sizes may differ by 0.001, so that rounding does not do the same.
    /// </summary>
    bool Differs(RectTransform own, RectTransform model) =>
        copyPosition && own.AnchoredPosition != model.AnchoredPosition
        || copySize && Vector2.Distance(own.Rect.Size, model.Rect.Size) > 1e-3f
        || copyAnchors && (own.AnchorMin, own.AnchorMax) != (model.AnchorMin, model.AnchorMax)
        || copyPivot && own.Pivot != model.Pivot
        || copyRotation && own.LocalRotation != model.LocalRotation
        || copyScale && own.LocalScale != model.LocalScale;
}

/// <summary>Fills the part of its parent that lies beside another rect.</summary>
public sealed class MirrorRectTransformAnchor : RectController
{
    public RectTransform? other;
    public TrackDirection direction;

    /// <summary>Supplies the direction when set.</summary>
    public Slider? slider;

    (Vector2?, Vector2?) seenAnchors;

    public override void ApplyLayout(Axis axis)
    {
        var along = direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft
            ? Axis.Horizontal
            : Axis.Vertical;
        if (other is null || axis != along)
            return;

        var i = (int)axis;
        // With the other rect anchored from 0.3 to 0.7, LeftToRight fills 0 to 0.3 and RightToLeft
        // fills 0.7 to 1. Anchors are shares of a rect's own parent, so the two line up only if
        // their parents cover the same area.
        var (from, to) = direction is TrackDirection.LeftToRight or TrackDirection.TopToBottom
            ? (0, other.AnchorMin[i])
            : (other.AnchorMax[i], 1f);
        RectTransform.AnchorMin = RectTransform.AnchorMin.WithElement(i, from);
        RectTransform.AnchorMax = RectTransform.AnchorMax.WithElement(i, to);
    }

    protected override void OnUpdate()
    {
        // Without a slider the direction is compared with itself and nothing changes.
        SetAndMarkDirty(ref direction, slider?.Direction ?? direction);
        SetAndMarkDirty(ref seenAnchors, (other?.AnchorMin, other?.AnchorMax));
    }
}

/// <summary>Makes the slider on its object carry on from where another slider ends.</summary>
public sealed class ContinueFromSlider : Component
{
    public Slider? other;

    protected override void OnUpdate()
    {
        // With the other slider at 30 of 100, this one runs from 30 to 100.
        if (other is not null && this.TryGetComponent(out Slider? own))
            (own.MinValue, own.MaxValue, own.Direction) = (other.Value, other.MaxValue, other.Direction);
    }
}

/// <summary>Anchors its rect to the moving edge of a linearly filled image.</summary>
public sealed class FollowFillAmount : Component
{
    public Image? imageToFollow;

    protected override void OnUpdate()
    {
        // A radial fill has no straight edge to anchor to.
        if (imageToFollow is not { FillMethod: not (FillMethod.Clockwise or FillMethod.Anticlockwise) } image)
            return;

        var axis = image.FillMethod is FillMethod.LeftToRight or FillMethod.RightToLeft ? 0 : 1;
        // Both anchors get the same value, so the rect sits on a line instead of stretching along
        // this axis.
        RectTransform.AnchorMin = RectTransform.AnchorMin.WithElement(axis, image.FillAmount);
        RectTransform.AnchorMax = RectTransform.AnchorMax.WithElement(axis, image.FillAmount);
    }
}

/// <summary>Turns its rect with the moving edge of a radially filled image.</summary>
public sealed class RotateToMatchImageFill : RectController
{
    // A radial fill starts at the top.
    const float FillOrigin = 90;

    public Image? image;
    public float rotationOffset;
    public bool cancelChildRotation;

    /// <summary>
    /// No fill is negative, so -1 can stand for a missing image, and the first real amount counts
    /// as a change.
    /// </summary>
    float seenFill = -1;

    public override void ApplyLayout(Axis axis)
    {
        if (image is not { FillMethod: FillMethod.Clockwise or FillMethod.Anticlockwise })
            return;

        // With no offset, an anticlockwise fill of 0.25 gives 90 + 90 = 180 degrees. The remainder
        // keeps the angle within one turn.
        var angle =
            (rotationOffset + FillOrigin + image.FillAmount * 360)
            * (image.FillMethod == FillMethod.Clockwise ? -1 : 1)
            % 360;
        Transform.LocalEulerAngles = new(0, 0, angle);
        // Turning each child back by the same angle keeps it upright while its parent turns.
        for (var i = 0; cancelChildRotation && i < Transform.Children.Count; i++)
            Transform.Children[i].LocalEulerAngles = Transform.Children[i].LocalEulerAngles with { Z = -angle };
    }

    protected override void OnUpdate() => SetAndMarkDirty(ref seenFill, image?.FillAmount ?? -1);
}
