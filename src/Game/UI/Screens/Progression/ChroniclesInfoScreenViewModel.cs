using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What a chronicle is about.</summary>
public sealed class ChroniclesInfoScreenModel
{
    public string? Name { get; set; }
    public string? Description { get; set; }
    public string? ImageId { get; set; }
    public AssetType ImageAssetType { get; set; }
    public Action? OnClosePressed { get; set; }
}

/// <summary>Shows a chronicle's name, story and picture.</summary>
public sealed class ChroniclesInfoScreenViewModel : OverMapViewModel<ChroniclesInfoScreenModel>
{
    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public DownloadedTexture? image;
    public Button? closeButton;

    protected override void OnStart() =>
        closeButton?.Clicked.Subscribe(_ => Model?.OnClosePressed?.Invoke()).AddTo(this);

    protected override void OnModelChanged(ChroniclesInfoScreenModel model)
    {
        title?.SetKey(model.Name);
        description?.SetKey(model.Description);
        image?.SetAsset(model.ImageId, model.ImageAssetType);
    }
}
