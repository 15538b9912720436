/*
 * Moves a pointer from an element to its target over and over, and hides it while the player
 * drags. StartAnimation subscribes to the element's Dragging stream, and each value takes a new
 * token from animation and hides the pointer; a false value also starts Animate. Animate waits,
 * then repeats enter timeline, movement and exit timeline until the element is gone. Disabling the
 * component cancels the run and clears Gesture, so the same gesture can be started again later.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>What to drag, and where to: a target, or else a point of the world.</summary>
public sealed record DragGesture(DraggableElement Element, DragTarget? Target = null, Vector3 EndPosition = default);

/// <summary>The hand that acts out a drag, again and again, until the player takes the element.</summary>
public sealed class DragPromptController : HandPrompt
{
    public CanvasGroup? pointerCanvasGroup;
    public float startDelay = 0.5f;
    public EasingUtils.CurveParams movementCurve = new();

    /// <summary>How far the hand's path bows, in pixels.</summary>
    public Vector3 lateralMotion;
    public Curve? lateralMotionCurve;
    public Timeline? enterTimeline;
    public Timeline? exitTimeline;
    public SoundEvent? moveAudio;

    readonly LatestRun animation = new();
    readonly SerialDisposable watching = new();

    public DragGesture? Gesture { get; private set; }

    /// <summary>Where on the screen the hand last ended.</summary>
    public Vector2 CurrentPosition { get; private set; }

    public void StartAnimation(DragGesture gesture)
    {
        // Records compare by value, so asking again for the same element, target and end point
        // leaves the running loop undisturbed.
        if (gesture == Gesture)
            return;

        Gesture = gesture;
        watching.Disposable = gesture.Element.Dragging.Subscribe(dragging =>
        {
            var token = animation.Begin();
            pointer.SetActive(false);
            if (!dragging)
                Animate(gesture, token).Forget();
        });
    }

    /// <summary>The two ends of a gesture, on the screen.</summary>
    public (Vector2 Start, Vector2 End) PathOf(DragGesture gesture) =>
        (
            ScreenPointOf(gesture.Element.Transform),
            gesture.Target is { } target ? ScreenPointOf(target.Transform) : ScreenPointOf(gesture.EndPosition)
        );

    protected override void OnDisabled()
    {
        animation.Cancel();
        (Gesture, watching.Disposable) = (null, null);
        // The sound belongs to a visible hand: disabling during startDelay or a drag is silent.
        // The check has to come before the pointer is hidden.
        if (pointer.SceneObject.ActiveSelf)
            disappearAudio?.Post(this);
        pointer.SetActive(false);
    }

    async Task Animate(DragGesture gesture, CancellationToken token)
    {
        await Wait.Seconds(startDelay, token);
        // Set before the first pass, so that FtuePromptController can hand over from the gesture's
        // end even when the prompt is hidden halfway.
        CurrentPosition = PathOf(gesture).End;
        appearAudio?.Post(this);
        while (gesture.Element.Exists())
        {
            pointer.SetActive(true);
            pointerCanvasGroup?.Alpha = 1;
            // Back to the start before the enter timeline, or the hand would appear where the last
            // pass ended.
            MoveAlong(gesture, 0);
            await Play(enterTimeline, token);
            moveAudio?.Post(this);
            await EasingUtils.Ease(movementCurve, progress => MoveAlong(gesture, progress), token);
            token.ThrowIfCancellationRequested();
            CurrentPosition = PathOf(gesture).End;
            await Play(exitTimeline, token);
            // Play completes at once without a player or timeline, so this wait gives every pass
            // at least one frame.
            await Wait.NextFrame(token);
        }
        pointer.SetActive(false);
    }

    void MoveAlong(DragGesture gesture, float progress)
    {
        var (start, end) = PathOf(gesture);
        // Added to the straight line: a lateralMotion of (0, 100) and a curve value of 0.5 lift
        // the hand 50 pixels. Without a curve the path is straight.
        var bow = lateralMotion.XY * (lateralMotionCurve?.Evaluate(progress) ?? 0);
        JumpTo(Vector2.Lerp(start, end, Maths.Clamp01(progress)) + bow);
    }

    Task Play(Timeline? timeline, CancellationToken token)
    {
        if (playableDirector is not { } player || timeline is null)
            return Task.CompletedTask;

        player.Stop();
        player.Play(timeline);
        return Wait.While(() => player.IsPlaying, token);
    }
}
