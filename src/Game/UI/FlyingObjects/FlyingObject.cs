using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>Shows the reward's downloaded picture on a flying icon.</summary>
public sealed class FlyingObject : Component
{
    public DownloadedTexture? downloadedTexture;

    /// <summary>The picture goes into a mesh's material, not an image.</summary>
    public bool isMaterialAsset;

    public void Setup(string? assetId, AssetType assetType)
    {
        if (isMaterialAsset)
            downloadedTexture?.SetMaterialAsset(assetId, assetType, hideIfEmptyOrNull: true);
        else
            downloadedTexture?.SetAsset(assetId, assetType, hideIfEmptyOrNull: true);
    }
}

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

/// <summary>Plays a clip on its icon for as long as that is in the air.</summary>
public sealed class FlyingObjectPlayAnimation : Component
{
    public AnimationClip? clip;

    protected override void OnEnabled() => this.GetComponent<ClipPlayer>()?.Play(clip);

    protected override void OnDisabled() => this.GetComponent<ClipPlayer>()?.Stop();
}

/// <summary>Gives each icon a spin, and optionally a starting angle and size, of its own.</summary>
public sealed class FlyingObjectRotationAndScale : Component
{
    public Vector3 rotationAxis = Vector3.Forward;
    public float minRotationSpeed = 30;
    public float maxRotationSpeed = 100;
    public bool randomInitialRotation;
    public bool randomInitialScale;
    public float minScale = 0.5f;
    public float maxScale = 1.5f;
    public Action? onEnable;
    public Action? onDisable;

    float rotationSpeed;

    protected override void OnEnabled()
    {
        rotationSpeed = Between(minRotationSpeed, maxRotationSpeed);
        if (randomInitialRotation)
            Turn(Between(0, 360));
        if (randomInitialScale)
            Transform.LocalScale = new(Between(minScale, maxScale));
        onEnable?.Invoke();
    }

    protected override void OnUpdate() => Turn(rotationSpeed * Time.Delta);

    protected override void OnDisabled() => onDisable?.Invoke();

    static float Between(float min, float max) => new FloatRange(min, max).Pick(Random.Shared);

    void Turn(float degrees) => Transform.LocalRotation *= Quaternion.AngleAxis(degrees, rotationAxis);
}
