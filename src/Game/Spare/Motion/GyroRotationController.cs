using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Gyro;

/// <summary>Writes the tilt of the sensor above it into the material of a piece of art.</summary>
public abstract class BaseGyroRotation : Component
{
    /// <summary>The shader input that receives the tilt.</summary>
    public const string GyroRotationProperty = "_GyroRotation";

    [Inject]
    InstancedMaterialService instancedMaterialService = null!;

    protected abstract MeshRenderer? MeshVisual { get; }
    protected abstract Graphic? Graphic { get; }

    protected override void OnStart()
    {
        // The graphic gets a copy first, so that tilting one card does not tilt all that share its material.
        if (Graphic is { Material: { } shared })
            Graphic.Material = new DisposableMaterialHolder().AddTo(SceneObject).GetMaterial("imageMaterial", shared);

        if (this.GetComponentInParent<GyroRotationSensor>() is { } sensor)
            sensor.Value.Subscribe(Show).AddTo(SceneObject);
        else
            GameLogger.Warning("No GyroRotationSensor in parent", this);
    }

    protected override void OnDisabled() => Show(Vector3.Zero);

    void Show(Vector3 tilt)
    {
        var value = new Vector4(tilt, 0);
        if (MeshVisual is { IsDestroyed: false, SharedMaterial: not null } mesh)
        {
            mesh.Material.SetVector(GyroRotationProperty, value);
            instancedMaterialService.DestroyMaterialOnObjectDestroy(mesh.Material, mesh.SceneObject);
        }
        Graphic?.Material?.SetVector(GyroRotationProperty, value);
    }
}

/// <summary>Tilts the mesh or the graphic on its own object.</summary>
public sealed class GyroRotationController : BaseGyroRotation
{
    MeshRenderer? meshVisual;
    Graphic? graphic;

    protected override MeshRenderer? MeshVisual => meshVisual;
    protected override Graphic? Graphic => graphic;

    protected override void OnStart()
    {
        meshVisual = this.GetComponent<MeshRenderer>();
        graphic = this.GetComponent<Graphic>();
        base.OnStart();
    }
}
