using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The body of a drawn card: its art, its frame and its two figures.</summary>
public sealed class CardBase : Component
{
    const string DarkenInput = "_Darken";
    const float DarkenSeconds = 0.5f;

    /// <summary>Absent on a body that shows only a thumbnail.</summary>
    public ImageLayerContainerViewModel? imageLayerContainerViewModel;
    public DownloadedTexture? thumbnail;
    public CardStatViewModel? powerStat;
    public CardStatViewModel? bloodStat;
    public SceneObject? frameObject;
    public MeshRenderer[] statMeshes = [];
    public Transform? costTransform;
    public Transform? powerTransform;
    public Animator? powerIconAnimator;
    public IdToMaterialMapping? clanMaterialMapping;

    [Inject]
    InstancedMaterialService instancedMaterialService = null!;

    public ImageLayerContainerViewModel? ImageLayerContainerViewModel => imageLayerContainerViewModel;
    public CardStatViewModel? PowerStat => powerStat;
    public CardStatViewModel? BloodStat => bloodStat;

    public void ShowInfluence(bool show) => powerStat?.SetActive(show);

    public void ShowBlood(bool show) => bloodStat?.SetActive(show);

    public void SetClanMaterial(string? clanName) =>
        frameObject?.GetComponent<MeshRenderer>()?.SharedMaterial = clanMaterialMapping?.GetDataForId(clanName);

    public void SetThumbnail(string? assetId)
    {
        if (imageLayerContainerViewModel == null)
            thumbnail?.SetAsset(assetId, AssetType.CardThumbnail, false);
    }

    public void SetDarkenLayer(bool canPlay)
    {
        foreach (var mesh in this.GetComponentsInChildren<MeshRenderer>().Union(statMeshes))
            Darken(mesh, canPlay ? 0 : 1);
        foreach (var image in this.GetComponentsInChildren<RawImage>())
            image.Colour = canPlay ? Colour.White : Colour.Grey;

        if (powerStat == null || bloodStat == null)
            return;

        powerStat.DarkenStat(!canPlay);
        bloodStat.DarkenStat(!canPlay);
    }

    void Darken(MeshRenderer mesh, float amount)
    {
        var material = mesh.Material;
        if (material.Has(DarkenInput))
        {
            Tween.KillAll(mesh, DarkenInput);
            Tween
                .To(
                    () => material.GetFloat(DarkenInput),
                    value => material.SetFloat(DarkenInput, value),
                    amount,
                    DarkenSeconds
                )
                .WithTarget(mesh, DarkenInput);
        }

        instancedMaterialService.DestroyMaterialOnObjectDestroy(material, mesh);
    }
}
