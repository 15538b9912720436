using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A link to one of the game's pages elsewhere.</summary>
public sealed record SocialIconModel(string? AssetId, string? Url, Action? OnClick = null)
{
    /// <summary>An icon that opens its address. The server names it, so nothing but a web page is opened.</summary>
    public static SocialIconModel Opening(SocialIcon icon, IErrorService errors) =>
        new(icon.AssetId, icon.Url, () => errors.OpenWebPage(icon.Url));
}

/// <summary>A downloaded icon that can be pressed.</summary>
public sealed class SocialIconViewModel : ViewModel<SocialIconModel>
{
    public DownloadedSprite? image;
    public Button? button;

    protected override void OnStart() => Forward(button, model => model.OnClick);

    protected override void OnModelChanged(SocialIconModel model) => image?.SetAsset(model.AssetId, AssetType.Icon);
}
