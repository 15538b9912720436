using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Shows the hands that point at what to tap or drag. Only a prompt's current owner can remove it.</summary>
public interface IFtuePromptController
{
    void SetDragPrompt(string id, DraggableElement element, DragTarget target);
    void SetDragPrompt(string id, DraggableElement element, Vector3 endPosition);
    void SetDragPrompt(string id, DraggableElement element, DragTarget target, TimeSpan delay, bool forceReset = false);
    void SetDragPrompt(
        string id,
        DraggableElement element,
        Vector3 endPosition,
        TimeSpan delay,
        bool forceReset = false
    );
    void RemoveDragPrompt(string id);
    void HideDragPrompt();
    void SetTapPrompt(string id, Transform target);
    void SetTapPrompt(string id, Transform target, TimeSpan delay);
    void RemoveTapPrompt(string id);
}
