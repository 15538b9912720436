/*
 * Fills the text of a location's drawer and decides which of a picture, a reward and two notices
 * go with it. The model takes its defaults from a marker, whose type sets the ranked notice and
 * the reversed layout together. OnModelChanged works out the state of each control from the new
 * model alone, so the view can go from one location to another.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the drawer says about a location.</summary>
public sealed class LocationDescriptionModel(BaseLocationMarkerData? marker = null)
{
    public string? Description { get; init; } = marker?.Description;
    public string? ImageId { get; init; } = marker?.ImageId;
    public AssetType ImageAssetType { get; init; } = marker?.ImageAssetType ?? default;
    public bool ShowRankedLocationExplain { get; init; } = marker?.LocationType == LocationType.Ranked;
    /// <summary>
    /// Told by the marker's class, not by its times; without a marker it is false.
    /// </summary>
    public bool IsClosed { get; init; } = marker is DormantLocationMarkerData;
    public bool FlipImageAndText { get; init; } = marker?.LocationType == LocationType.Ranked;
    public RewardVisualModel? RewardVisualModel { get; init; } = marker?.RewardVisualModel;
    public MatchBackgroundModel? MatchBackgroundModel { get; init; }
}

/// <summary>A location's description, beside its picture or the reward to be won there.</summary>
public sealed class LocationDescriptionViewModel : ViewModel<LocationDescriptionModel>
{
    public ServerLocaliseText? descriptionLocText;
    public DownloadedSprite? descriptionImage;
    public SceneObject? descriptionImageContainer;
    public LocaliseText? gameExplainLocText;
    public LocaliseText? closedLocText;
    public LinearLayoutGroup? layoutGroup;
    public RewardVisualViewModel? rewardVisualViewModel;

    protected override void OnModelChanged(LocationDescriptionModel model)
    {
        var hasImage = !string.IsNullOrEmpty(model.ImageId);
        descriptionLocText?.SetKey(model.Description);
        descriptionImageContainer?.SetActive(hasImage);
        // A reward takes the picture's place: a model with both still loads the picture, but keeps
        // its object inactive.
        descriptionImage?.SetActive(model.RewardVisualModel is null);
        // Without an id the earlier picture is unloaded, or it would stay loaded for a location
        // that has none.
        if (hasImage)
            descriptionImage?.SetAsset(model.ImageId, model.ImageAssetType);
        else
            descriptionImage?.UnloadResources();

        gameExplainLocText?.SetActive(model.ShowRankedLocationExplain);
        closedLocText?.SetActive(model.IsClosed);
        layoutGroup?.ReverseOrder = model.FlipImageAndText;
        rewardVisualViewModel?.SetActive(model.RewardVisualModel is not null);
        rewardVisualViewModel?.Model = model.RewardVisualModel;
    }
}
