namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Keeps one shared highlight on whichever of its children was last selected.</summary>
public sealed class HighlightObjectContainer : Component
{
    public SceneObject? highlightObject;

    Transform? currentTarget;

    public void SetAsSelected(BaseHighlightObjectSelectable? selectable)
    {
        currentTarget = selectable?.HighlightTarget ?? currentTarget;
        MoveHighlight();
    }

    protected override void OnEnabled() => MoveHighlight();

    // A child is often selected before its first layout, so the highlight keeps up with it.
    protected override void OnLateUpdate() => MoveHighlight();

    void MoveHighlight()
    {
        if (highlightObject is null || !currentTarget.Exists())
            return;

        highlightObject.SetActive(true);
        highlightObject.Transform.Position = currentTarget.Position;
    }
}

/// <summary>An element that can take its parent's shared highlight.</summary>
public abstract class BaseHighlightObjectSelectable : Component
{
    HighlightObjectContainer? highlightObjectContainer;

    public abstract Transform? HighlightTarget { get; }

    public void SetAsSelectedForHighlightObject() =>
        (highlightObjectContainer ??= Transform.Parent?.GetComponent<HighlightObjectContainer>())?.SetAsSelected(this);
}
