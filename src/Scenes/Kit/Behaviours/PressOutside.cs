namespace QuillmoorGames.Velk.Scenes;

/// <summary>Tells once its object shows and the player presses anything else. The press still does its own work.</summary>
sealed class PressOutside(Action pressed) : Component
{
    SceneObject? selectionAtOpening;

    protected override void OnEnabled() => selectionAtOpening = EventSystem.Current.Selected;

    protected override void OnUpdate()
    {
        if (EventSystem.Current.Selected != selectionAtOpening)
            pressed();
    }
}
