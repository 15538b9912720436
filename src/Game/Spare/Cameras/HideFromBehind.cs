using QuillmoorGames.Velk.Game.Cameras;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Switches the mesh on its object off while the camera sees it from behind.</summary>
public sealed class HideFromBehind : Component
{
    [Inject(Optional = true)]
    ICameraService? cameraService = null;

    protected override void OnUpdate()
    {
        if (cameraService?.GetActiveUICameraForLayerIndex(SceneObject.Layer) is { } camera)
            this.GetComponent<MeshRenderer>()?.Enabled =
                Vector3.Dot(Transform.Position - camera.Transform.Position, Transform.Forward) >= 0;
    }
}
