/*
 * Puts a downloaded texture on a raw image through SetAsset, or into a mesh renderer's material
 * through SetMaterialAsset. Either way the earlier load is dropped first, the target is found and
 * its visibility set, and LoadTexture is handed a callback that applies the texture on arrival.
 * The base class subscribes at once if it has a loader and otherwise on injection, so both may be
 * called before that.
 */
namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Shows one of the game's downloaded textures.</summary>
public sealed class DownloadedTexture : BaseDownloadedTexture<AssetType>;

/// <summary>Shows a downloaded texture on a raw image, or in a mesh renderer's material.</summary>
/// <remarks>What it drives is looked for on its own object unless the scene says otherwise.</remarks>
public class BaseDownloadedTexture<T> : BaseDownloadedAsset<T>
    where T : struct, Enum
{
    public bool updateAspectRatio;
    public string propertyName = Material.MainTextureInput;
    public RawImage? image;
    public MeshRenderer? meshRenderer;
    public AspectRatioFitter? aspectRatioFitter;

    public void SetAsset(string? assetId, T assetType, bool hideIfEmptyOrNull = false)
    {
        UnloadResources();
        var target = image ??=
            this.GetComponent<RawImage>() ?? throw new InvalidOperationException("raw image not found");
        // With hiding on, an empty id switches the image off here, yet the load still goes ahead
        // and the callback shows the image if a texture comes.
        target.Enabled = !hideIfEmptyOrNull || !string.IsNullOrEmpty(assetId);
        if (updateAspectRatio)
            aspectRatioFitter ??= this.GetComponent<AspectRatioFitter>();

        LoadTexture(
            new AssetPath(assetId),
            assetType,
            texture =>
            {
                // With hiding off this changes nothing, so an image that was disabled elsewhere in
                // the meantime stays disabled.
                target.Enabled |= hideIfEmptyOrNull;
                target.Texture = texture;
                // The cast keeps the fraction: 512 by 1024 gives 0.5, where whole-number division
                // would give 0.
                aspectRatioFitter?.AspectRatio = (float)texture.Width / texture.Height;
            }
        );
    }

    public void SetMaterialAsset(string? assetId, T assetType, bool hideIfEmptyOrNull = false) =>
        SetMaterialAsset(new AssetPath(assetId), assetType, hideIfEmptyOrNull);

    public void SetMaterialAsset(IAssetPath? assetPath, T assetType, bool hideIfEmptyOrNull = false)
    {
        UnloadResources();
        var target = meshRenderer ??=
            this.GetComponent<MeshRenderer>() ?? throw new InvalidOperationException("mesh renderer not found");
        target.Enabled = !hideIfEmptyOrNull || assetPath is not null;
        // Nothing is loaded for a null path, and the material keeps the texture it had.
        if (assetPath is null)
            return;

        LoadTexture(
            assetPath,
            assetType,
            texture =>
            {
                target.Enabled |= hideIfEmptyOrNull;
                target.Material.MainTexture = texture;
                target.Material.SetTexture(propertyName, texture);
            }
        );
    }

    void LoadTexture(IAssetPath assetPath, T assetType, Action<Texture> show) =>
        Load((loader, hold) => loader.GetTexture(assetPath, assetType, out _).Subscribe(show).AddTo(hold));
}
