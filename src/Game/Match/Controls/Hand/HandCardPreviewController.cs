/*
 * Grows a hand card into an upright preview within the screen borders and eases it back, and
 * resizes a card's touch box during a drag. ShowPreview and HidePreview both run through EaseTo
 * and share one LatestRun, so the newer call takes over from a running one. Showing changes as
 * soon as a call starts, while Finished turns true only after the growth has run to its end.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Lifts a held card out of the fan, larger and upright, and puts it back.</summary>
public sealed class HandCardPreviewController : Component
{
    public Transform? fullCardTransform;
    public Transform? previewMover;
    public BoxCollider? boxCollider;
    public EasingUtils.CurveParams previewCurve = new();
    public Vector3 previewScale = Vector3.One;
    public Vector3 originalScale = Vector3.One;
    public Vector3 previewRelativePosition;
    public SoundEvent? startPreviewAudio;
    public SoundEvent? stopPreviewAudio;

    readonly ReactiveProperty<bool> showing = new();
    readonly ReactiveProperty<bool> finished = new();
    readonly LatestRun ease = new();
    Quaternion initialRotation = Quaternion.Identity;

    public IReadOnlyReactiveProperty<bool> Showing => showing;

    /// <summary>The preview has grown to its full size.</summary>
    public IReadOnlyReactiveProperty<bool> Finished => finished;

    /// <summary>The limits of the preview, in world x.</summary>
    public float MinXBorder { get; set; }
    public float MaxXBorder { get; set; }

    public async Task ShowPreview()
    {
        // A second call would overwrite initialRotation with that of a card already turning
        // upright.
        if (showing.Value)
            return;

        startPreviewAudio?.Post(this);
        showing.Value = true;
        initialRotation = Transform.LocalRotation;
        var (from, to) = (
            previewMover?.Position ?? default,
            AdjustTargetPosition(Transform.Position + previewRelativePosition)
        );
        // EaseTo gives true when it was cancelled, so an interrupted preview never reports
        // Finished.
        if (!await EaseTo(previewScale, Quaternion.Identity, t => previewMover?.Position = Maths.Lerp(from, to, t)))
            finished.Value = true;
    }

    public async Task HidePreview()
    {
        if (!showing.Value)
            return;

        stopPreviewAudio?.Post(this);
        showing.Value = finished.Value = false;
        // The way back is in local space: zero is the mover's resting place under its parent, even
        // if the card has moved in the meantime.
        var from = previewMover?.LocalPosition ?? default;
        await EaseTo(
            originalScale,
            initialRotation,
            t => previewMover?.LocalPosition = Maths.Lerp(from, Vector3.Zero, t)
        );
    }

    protected override void OnDestroyed() => ease.Cancel();

    /// <returns>Whether another ease took over.</returns>
    Task<bool> EaseTo(Vector3 scale, Quaternion rotation, Action<float> move)
    {
        // Starting from the present pose lets a reversed ease go on from where the other one
        // stopped, without a jump.
        var (startScale, startRotation) = (fullCardTransform?.LocalScale ?? scale, Transform.LocalRotation);
        return EasingUtils.Ease(previewCurve, Step, ease.Begin()).SuppressCancellation();

        void Step(float t)
        {
            fullCardTransform?.LocalScale = Maths.Lerp(startScale, scale, t);
            Transform.LocalRotation = Maths.Lerp(startRotation, rotation, t);
            move(t);
        }
    }

    Vector3 AdjustTargetPosition(Vector3 target)
    {
        // Measured at preview size, as the card will have grown by then. With local scale 1,
        // preview scale 2 and box width 3 it is 3, so borders of -10 and 10 keep the centre
        // between -7 and 7.
        var halfWidth = boxCollider is null
            ? 0
            : boxCollider.Transform.LocalScale.X * previewScale.X * boxCollider.Size.X / 2;
        var (min, max) = (MinXBorder + halfWidth, MaxXBorder - halfWidth);
        // Borders that are unset or too narrow leave the target as it is; Math.Clamp would throw
        // if min exceeded max.
        return min < max ? target with { X = Math.Clamp(target.X, min, max) } : target;
    }
}

/// <summary>Gives a card's touch box another size while the card is dragged.</summary>
public sealed class HandCardColliderAdjustment : Component
{
    public Vector3 normalSize;
    public Vector3 adjustedSize;
    public BoxCollider? boxCollider;
    public DraggableElement? dragElement;

    protected override void OnStart() =>
        dragElement
            ?.Dragging.Subscribe(dragging => boxCollider?.Size = dragging ? adjustedSize : normalSize)
            .AddTo(this);
}
