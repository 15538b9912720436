using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>A stand-in mesh that is drawn, and can be pointed at, only while it is lifted above the darkening.</summary>
public sealed class FtueDarkenShowAboveMesh : BaseFtueDarkenShowAbove, IIgnoreObjectChangeLayer
{
    public void SetMesh(Mesh? mesh) => this.GetComponent<MeshRenderer>()?.Mesh = mesh;

    protected override void EnableRendering(IFtueDarkenOverlay overlay) => Switch(true);

    protected override void DisableRendering() => Switch(false);

    void Switch(bool on)
    {
        SceneObject.Layer = ShowAboveLayer;
        this.GetComponent<MeshRenderer>()?.Enabled = on;
        this.GetComponent<Collider>()?.Enabled = on;
    }
}
