namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Destroys material copies together with the objects that use them.</summary>
public sealed class InstancedMaterialService
{
    readonly HashSet<Material> handledMaterials = [];

    /// <summary>Ties a material to an object. Only the first object that a material is tied to counts.</summary>
    public void DestroyMaterialOnObjectDestroy(Material material, ISceneNode owner)
    {
        if (!handledMaterials.Add(material))
            return;

        Disposable
            .Create(() =>
            {
                material.Destroy();
                handledMaterials.Remove(material);
            })
            .AddTo(owner.SceneObject);
    }
}
