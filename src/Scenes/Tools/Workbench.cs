using QuillmoorGames.Velk.Game.ArtBuilder;
using QuillmoorGames.Velk.Game.Cameras;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What the developers' scenes share: a camera that looks along +z at the origin, and one for their pictures.</summary>
static class Workbench
{
    const float FieldOfView = 30;

    /// <summary>A camera that sees so many units from top to bottom at the origin, which lies so far above the middle.</summary>
    public static Camera Eye(float height, float rise = 0) =>
        Node(new Camera { Background = Palette.Panel, FieldOfView = FieldOfView })
            .Placed(new Vector3(0, -rise, -DistanceFor(height)))
            .Also(camera => camera.SceneObject.Tag = Camera.MainTag)
            .With(new PhysicsRaycaster(), new SetAsBaseCamera(), new SetAsCanvasCamera { layer = CameraLayers.Game })
            .With(new RigDriver(), new CameraRig { FieldOfView = FieldOfView }, new PortraitLens());

    /// <summary>Takes pictures of this size, which hold so many units from top to bottom around the origin.</summary>
    public static ArtCapture Capture(Vector2Int size, float height, params List<SceneObject> hidden)
    {
        var camera = Node(new Camera { FieldOfView = FieldOfView, Enabled = false });
        var target = Spot("Target", Vector3.Zero);
        return Node(
            new ArtCapture
            {
                screenshotSize = size,
                screenshotCamera = camera,
                cameraTarget = target,
                targetDepth = DistanceFor(height),
                screenshotHideObjects = hidden,
            },
            camera,
            target
        );
    }

    static float DistanceFor(float height) => height / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView / 2));
}
