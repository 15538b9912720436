using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Binds the camera service and the owner of material copies. The entry scene binds the default camera.</summary>
public sealed class CamerasInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<CameraService>();
        bindings.Single<InstancedMaterialService>();
    }
}
