using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>Leaves a burst of particles where its icon is.</summary>
public sealed class FlyingObjectParticleSpawner : Component
{
    const float BurstLifetime = 1.5f;

    public ITemplate<ISceneNode>? objectToSpawn;

    public void SpawnEndParticles()
    {
        // The icon also reports being disabled as its scene closes.
        if (objectToSpawn is null || Transform.Parent is not { SceneObject.ActiveInHierarchy: true } parent)
            return;

        var burst = objectToSpawn.Instantiate(parent).SceneObject;
        burst.Transform.Position = Transform.Position;
        burst.DestroyAfter(BurstLifetime);
    }
}
