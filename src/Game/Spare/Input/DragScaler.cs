using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Eases an object to a set scale while its element is dragged, whatever its parent's scale is.</summary>
public sealed class DragScaler : Component
{
    public SceneObject parentObject = null!;
    public DraggableElement draggableElement = null!;
    public float dragScale = 1;

    bool isDragging;

    public void SetScaleOnDrag(float scale) =>
        Transform.LocalScale = Vector3.Lerp(
            Transform.LocalScale,
            new(scale / parentObject.Transform.LocalScale.X),
            0.25f
        );

    protected override void OnStart() =>
        draggableElement.Dragging.Subscribe(dragging => isDragging = dragging).AddTo(this);

    protected override void OnUpdate()
    {
        if (isDragging)
            SetScaleOnDrag(dragScale);
        else
            Transform.LocalScale = Vector3.One;
    }
}
