/*
 * Copies once at start, whether or not the other camera is active, then again at each late update
 * while that camera is active and enabled, so later changes to its lens carry over.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Gives the camera beside it the lens of another camera and, if asked, its place.</summary>
public sealed class CopyCamera : Component
{
    public Camera? otherCamera;
    public bool copyTransform;

    Camera? MyCamera => field ??= this.GetComponent<Camera>();

    protected override void OnStart() => Copy();

    protected override void OnLateUpdate()
    {
        if (otherCamera is { IsActiveAndEnabled: true })
            Copy();
    }

    void Copy()
    {
        // Either camera may be missing, and then nothing is written.
        if (!otherCamera.Exists() || MyCamera.OrNull() is not { } camera)
            return;

        camera.Orthographic = otherCamera.Orthographic;
        camera.OrthographicSize = otherCamera.OrthographicSize;
        camera.FieldOfView = otherCamera.FieldOfView;
        if (copyTransform)
            Transform.SetPositionAndRotation(otherCamera.Transform.Position, otherCamera.Transform.Rotation);
    }
}
