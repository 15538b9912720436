namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Shows one of the game's downloaded materials.</summary>
public sealed class DownloadedMaterial : BaseDownloadedMaterial<AssetType>;

/// <summary>Gives a mesh renderer the material that is built around a downloaded texture.</summary>
public class BaseDownloadedMaterial<T> : BaseDownloadedAsset<T>
    where T : struct, Enum
{
    public MeshRenderer? meshRenderer;

    public void SetAsset(string? assetId, T assetType, bool hideIfEmptyOrNull = false)
    {
        UnloadResources();
        var target = meshRenderer ??=
            this.GetComponent<MeshRenderer>() ?? throw new InvalidOperationException("mesh renderer not found");
        target.Enabled = !hideIfEmptyOrNull || !string.IsNullOrEmpty(assetId);
        Load(
            (loader, hold) =>
                loader
                    .GetTextureMaterial(new AssetPath(assetId), assetType)
                    .Subscribe(material => target.SharedMaterial = material)
                    .AddTo(hold)
        );
    }
}
