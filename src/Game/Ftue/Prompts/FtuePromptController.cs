/*
 * Shares one drag hand and one tap hand among callers, who are told apart by id. A prompt is shown
 * at once or after a timer, and its id is stored in curDragId or curTapId as soon as the timer is
 * set, so a waiting prompt already has an owner and can be removed before it appears. A new id
 * takes the hand over, after which the former id can no longer remove it. Disabling drops both
 * timers.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <inheritdoc cref="IFtuePromptController"/>
public sealed class FtuePromptController : Component, IFtuePromptController
{
    public DragPromptController? dragPrompt;
    public TapPromptController? tapPrompt;

    readonly SerialDisposable pendingDrag = new();
    readonly SerialDisposable pendingTap = new();
    string? curDragId;
    string? curTapId;

    /// <summary>For timeline tracks, which are not injected.</summary>
    public static FtuePromptController? Instance { get; private set; }

    public void SetDragPrompt(string id, DraggableElement element, DragTarget target) =>
        ShowDrag(id, new(element, target));

    public void SetDragPrompt(string id, DraggableElement element, Vector3 endPosition) =>
        ShowDrag(id, new(element, EndPosition: endPosition));

    public void SetDragPrompt(
        string id,
        DraggableElement element,
        DragTarget target,
        TimeSpan delay,
        bool forceReset = false
    ) => ShowDrag(id, new(element, target), delay, forceReset);

    public void SetDragPrompt(
        string id,
        DraggableElement element,
        Vector3 endPosition,
        TimeSpan delay,
        bool forceReset = false
    ) => ShowDrag(id, new(element, EndPosition: endPosition), delay, forceReset);

    public void RemoveDragPrompt(string id)
    {
        if (id != curDragId)
            return;

        HideDragPrompt();
        (curDragId, pendingDrag.Disposable) = (null, null);
    }

    /// <summary>
    /// Hides the hand but keeps curDragId, so the owner stays the same and a delayed request with
    /// that id is ignored unless it forces a reset.
    /// </summary>
    public void HideDragPrompt()
    {
        if (dragPrompt.OrNull() is not { SceneObject.ActiveSelf: true } prompt)
            return;

        prompt.ActionSuccess();
        // The tap hand glides from wherever it last was, so this makes it set out from the end of
        // the drag.
        tapPrompt?.JumpTo(prompt.CurrentPosition);
        prompt.SetActive(false);
    }

    public void SetTapPrompt(string id, Transform target)
    {
        if (tapPrompt.Exists())
        {
            tapPrompt.SetActive(true);
            tapPrompt.StartAnimation(target);
            // A change of owner sounds as success for the former prompt. When the timer makes the
            // call, curTapId already equals id and nothing sounds.
            if (curTapId is not null && curTapId != id)
                tapPrompt.ActionSuccess();
            (curTapId, pendingTap.Disposable) = (id, null);
        }
        GameLogger.Debug($"Tap Prompt {id} Set to {target.SceneObject.Name}");
    }

    /// <summary>
    /// A delay of zero or less shows the hand at once. Otherwise an id that already holds the hand
    /// is ignored, even with another target, so repeated calls do not push the timer back.
    /// </summary>
    public void SetTapPrompt(string id, Transform target, TimeSpan delay)
    {
        if (delay <= TimeSpan.Zero)
            SetTapPrompt(id, target);
        else if (id != curTapId)
        {
            // Has to come before the new id is stored, as removal clears both curTapId and the
            // timer.
            if (curTapId is not null)
                RemoveTapPrompt(curTapId);
            curTapId = id;
            pendingTap.Disposable = Streams.Timer(delay).Subscribe(_ => SetTapPrompt(id, target));
        }
    }

    public void RemoveTapPrompt(string id)
    {
        if (id != curTapId)
            return;

        if (tapPrompt.OrNull() is { SceneObject.ActiveSelf: true } prompt)
        {
            prompt.ActionSuccess();
            prompt.SetActive(false);
        }
        GameLogger.Debug($"Tap Prompt {id} removed");
        (curTapId, pendingTap.Disposable) = (null, null);
    }

    protected override void OnEnabled() => Instance = this;

    protected override void OnDisabled()
    {
        (pendingDrag.Disposable, pendingTap.Disposable) = (null, null);
        // Another controller may have been enabled since, and its registration must stay.
        if (Instance == this)
            Instance = null;
    }

    void ShowDrag(string id, DragGesture gesture)
    {
        if (!dragPrompt.Exists())
            return;

        dragPrompt.SetActive(true);
        dragPrompt.StartAnimation(gesture);
        if (curDragId is not null && curDragId != id)
            dragPrompt.ActionSuccess();
        (curDragId, pendingDrag.Disposable) = (id, null);
    }

    /// <summary>
    /// With forceReset the current owner can start over: a visible prompt given a delay of two
    /// seconds goes away with its success sound and returns two seconds later with the new gesture.
    /// </summary>
    void ShowDrag(string id, DragGesture gesture, TimeSpan delay, bool forceReset)
    {
        if (delay <= TimeSpan.Zero)
            ShowDrag(id, gesture);
        else if (id != curDragId || forceReset)
        {
            if (curDragId is not null)
                RemoveDragPrompt(curDragId);
            curDragId = id;
            pendingDrag.Disposable = Streams.Timer(delay).Subscribe(_ => ShowDrag(id, gesture));
        }
    }
}
