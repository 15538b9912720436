/*
 * Shows an avatar or a card back as a tile, with a separate texture for each kind. OnModelChanged
 * picks the texture by cosmetic type, then hides and unloads the other, so a tile reused for the
 * other kind does not keep both. The base class then sets the equipped, locked and call-to-action
 * marks.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>An avatar or a card back.</summary>
public sealed class CustomisationItemModel : CustomisationChoiceModel
{
    public string? Id { get; set; }

    /// <summary>A server localisation key.</summary>
    public string? Name { get; set; }
    public CosmeticType Type { get; set; }
}

/// <summary>Shows an avatar or a card back as a tile.</summary>
public sealed class CustomisationItemViewModel : CustomisationChoiceViewModel<CustomisationItemModel>
{
    public DownloadedTexture? itemTexture;
    public DownloadedTexture? cardBackTexture;
    public ServerLocaliseText? nameText;

    /// <summary>
    /// Every type but CardBack maps to Avatar, and OnModelChanged makes the same split, so the two
    /// must change together.
    /// </summary>
    public static AssetType GetAssetType(CosmeticType type) =>
        type == CosmeticType.CardBack ? AssetType.CardBack : AssetType.Avatar;

    protected override void OnModelChanged(CustomisationItemModel model)
    {
        var (shown, hidden) =
            model.Type == CosmeticType.CardBack ? (cardBackTexture, itemTexture) : (itemTexture, cardBackTexture);
        hidden?.SetActive(false);
        hidden?.UnloadResources();
        shown?.SetActive(true);
        shown?.SetAsset(model.Id, GetAssetType(model.Type));
        nameText?.SetKey(model.Name);
        base.OnModelChanged(model);
    }
}
