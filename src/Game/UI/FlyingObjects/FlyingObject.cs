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
