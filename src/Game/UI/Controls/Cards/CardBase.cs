/*
 * Gives a card body one set of methods for its art, frame, name, figures and darkening.
 * CardBaseControllerViewModel instantiates the body from a level's template and calls the setters
 * when its model changes. They write straight to the assigned scene parts and skip unassigned
 * ones, so a template may leave parts out. Darkening alone keeps state: SetDarkenLayer starts a
 * tween on the darkness field, and Darken passes each step on to the meshes.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The body of a drawn card: its art, its frame and its two figures.</summary>
public sealed class CardBase : Component
{
    const float DarkenSeconds = 0.5f;

    /// <summary>Absent on a body that shows only a thumbnail.</summary>
    public ImageLayerContainerViewModel? imageLayerContainerViewModel;
    public DownloadedTexture? thumbnail;
    public CardStatViewModel? powerStat;
    public CardStatViewModel? bloodStat;
    public SceneObject? frameObject;
    public ServerLocaliseText? nameText;
    public Image? rarityMark;
    public CardRarityToSpriteMapping? rarityMarkMapping;
    public Transform? costTransform;
    public Transform? powerTransform;
    public Animator? powerIconAnimator;
    public IdToMaterialMapping? clanMaterialMapping;
    public MeshRenderer? rim;

    /// <summary>By edition; the fallback is for a card of none.</summary>
    public IdToMaterialMapping? rimMaterialMapping;

    readonly PropertyBlock block = new();
    /// <summary>
    /// The current blend, from 0 for normal to 1 for fully grey. Its name also tags the tween, so
    /// that SetDarkenLayer can find and stop it.
    /// </summary>
    float darkness;

    public ImageLayerContainerViewModel? ImageLayerContainerViewModel => imageLayerContainerViewModel;
    public CardStatViewModel? PowerStat => powerStat;
    public CardStatViewModel? BloodStat => bloodStat;

    public void ShowInfluence(bool show) => powerStat?.SetActive(show);

    public void ShowBlood(bool show) => bloodStat?.SetActive(show);

    public void ShowName(bool show) => nameText?.SetActive(show);

    public void SetNameAndRarity(string? name, CardRarity rarity)
    {
        // The name is handed over as already localised text, not as a key to look up.
        nameText?.SetKey(name, prelocalised: true);
        rarityMark?.Sprite = rarityMarkMapping?.GetDataForId(rarity);
    }

    public void SetClanMaterial(string? clanName) =>
        frameObject?.GetComponent<MeshRenderer>()?.SharedMaterial = clanMaterialMapping?.GetDataForId(clanName);

    public void SetEdition(string? baseId) => rim?.SharedMaterial = rimMaterialMapping?.GetDataForId(baseId);

    public void SetThumbnail(string? assetId)
    {
        // A body with layered art ignores the thumbnail.
        if (imageLayerContainerViewModel is null)
            thumbnail?.SetAsset(assetId, AssetType.CardThumbnail, false);
    }

    public void SetDarkenLayer(bool canPlay)
    {
        // A tween still running must stop first, or two would write darkness in the same frame.
        // The new one starts from the present value, so a card interrupted at 0.4 moves on from
        // 0.4 without a jump.
        Tween.KillAll(this, nameof(darkness));
        Tween.To(() => darkness, Darken, canPlay ? 0 : 1, DarkenSeconds).WithTarget(this, nameof(darkness));
        // Images change at once, unlike the meshes, which follow the tween.
        foreach (var image in this.GetComponentsInChildren<RawImage>())
            image.Colour = canPlay ? Colour.White : Colour.Grey;

        if (powerStat is null || bloodStat is null)
            return;

        powerStat.DarkenStat(!canPlay);
        bloodStat.DarkenStat(!canPlay);
    }

    /// <summary>Overrides each mesh's colour, since its material is replaced whenever a picture or a model arrives.</summary>
    void Darken(float amount)
    {
        darkness = amount;
        foreach (var mesh in this.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            // Reading the renderer's block first keeps its other overrides, since setting a block
            // replaces the whole of it. The shared block is only scratch space between these two
            // calls.
            mesh.GetPropertyBlock(block);
            block.SetColour(Material.ColourInput, Colour.Lerp(Colour.White, Colour.Grey, amount));
            mesh.SetPropertyBlock(block);
        }
    }
}
