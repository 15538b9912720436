/*
 * Renders one camera's view into a temporary texture and saves it as a PNG, with chosen objects
 * hidden for the time of the shot.
 */
namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Photographs a builder's art into a file.</summary>
public sealed class ArtCapture : Component
{
    public Vector2Int screenshotSize = new(1080, 1920);
    public required Camera screenshotCamera;
    public required Transform cameraTarget;

    /// <summary>How far from the target the camera stands.</summary>
    public float targetDepth;
    public List<SceneObject> screenshotHideObjects = [];

    public void Save(string path, Colour background, bool compress = true)
    {
        var picture = new RenderTexture(screenshotSize.X, screenshotSize.Y);
        // Lists just the objects that are active now, so the finally block does not switch on any
        // that were hidden before.
        var hidden = screenshotHideObjects.FindAll(item => item.ActiveSelf);
        // Steps back along the view direction: facing (0, 0, 1) with depth 10, a target at z 0
        // puts the camera at z -10.
        screenshotCamera.Transform.Position = cameraTarget.Position - screenshotCamera.Transform.Forward * targetDepth;
        (screenshotCamera.TargetTexture, screenshotCamera.Background) = (picture, background);
        hidden.ForEach(item => item.SetActive(false));
        try
        {
            screenshotCamera.Render();
            picture.SavePng(path, compress);
        }
        finally
        {
            hidden.ForEach(item => item.SetActive(true));
            screenshotCamera.TargetTexture = null;
            picture.Destroy();
        }
    }
}
