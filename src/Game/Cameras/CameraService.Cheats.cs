/*
 * Draws a cheat panel with a button for each camera in the scenes, which toggles the camera's
 * whole object.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

public sealed partial class CameraService
{
    [CheatGUI("Cameras")]
    public static void CheatGUI()
    {
        // Inactive cameras are included, or one switched off here would lose the button that
        // brings it back.
        foreach (
            var owner in Application
                .Current.Scenes.FindAll<Camera>(includeInactive: true)
                .Select(camera => camera.SceneObject)
        )
        {
            if (Gui.Button($"{(owner.ActiveSelf ? "Disable" : "Enable")} {owner.Name}, {owner.Scene?.Name}"))
                owner.SetActive(!owner.ActiveSelf);
        }
    }
}
