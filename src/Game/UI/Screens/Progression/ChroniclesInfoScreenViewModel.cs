/*
 * Presents a chronicle's details over the map, copying each part of the model to its widget
 * whenever the model changes. The base class supplies the area left free for the map, and the
 * close button leads to the model's action.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What a chronicle is about.</summary>
public sealed class ChroniclesInfoScreenModel
{
    /// <summary>
    /// Name and description are server keys, looked up by the text widgets, and not text to show.
    /// </summary>
    public string? Name { get; set; }
    public string? Description { get; set; }
    public string? ImageId { get; set; }
    /// <summary>
    /// Goes together with ImageId, as the picture is requested by both.
    /// </summary>
    public AssetType ImageAssetType { get; set; }
    public LivesContainerModel? Lives { get; set; }
    public ChronicleLevelRewardContainerModel? Levels { get; set; }
    /// <summary>
    /// The properties can be set, but setting one raises nothing, so a later change does not reach
    /// the screen by itself.
    /// </summary>
    public Action? OnClosePressed { get; set; }
}

/// <summary>Shows a chronicle's name, story and picture, the player's lives, and what each level pays.</summary>
public sealed class ChroniclesInfoScreenViewModel : OverMapViewModel<ChroniclesInfoScreenModel>
{
    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public DownloadedTexture? image;
    public LivesContainerViewModel? lives;
    public ChronicleLevelRewardContainerViewModel? levels;
    public Button? closeButton;

    protected override void OnStart() => Forward(closeButton, model => model.OnClosePressed);

    protected override void OnModelChanged(ChroniclesInfoScreenModel model)
    {
        title?.SetKey(model.Name);
        description?.SetKey(model.Description);
        image?.SetAsset(model.ImageId, model.ImageAssetType);
        lives?.Model = model.Lives;
        levels?.Model = model.Levels;
    }
}
