/*
 * Presents a location's story with a countdown to its opening or its closing. The model's
 * constructor copies the texts from the marker, then picks the countdown through UntilStart or
 * UntilEnd and sets Started to match. The view relies on that pairing, since it shows the timer
 * whenever there is a countdown and lets Started alone choose the wording of the label.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A location's story, and how long until it opens or closes. Its texts are server keys.</summary>
public sealed class LocationStoryContentModel
{
    public LocationStoryContentModel(BaseLocationMarkerData? marker = null)
    {
        if (marker is null)
            return;

        var location = marker.LocationData;
        (LocationName, LocationModifier, LocationDescription) = (marker.Name, location.Heading, marker.Description);
        (LocationStory, LocationStoryImage) = (location.LoreDescription, location.StoryImage);
        LocationClan = location.Clan;
        // Without a start time there is no countdown at all, even if the marker has an end time.
        if (marker.StartTime is null)
            return;

        // UpcomingFeatured wins over the marker's own Started, so such a location is given the
        // countdown to its start.
        var upcoming = !marker.Started || location.UpcomingFeatured;
        TimeRemainingModel = upcoming ? marker.UntilStart() : marker.UntilEnd();
        // True only with a countdown to the end. A marker that has started but has no EndTime gets
        // null from UntilEnd, so this is false although the marker's own Started is true.
        Started = !upcoming && TimeRemainingModel is not null;
    }

    public string? LocationName { get; init; }
    public string? LocationModifier { get; init; }
    public string? LocationDescription { get; init; }
    public string? LocationStory { get; init; }
    public string? LocationStoryImage { get; init; }
    public string? LocationClan { get; init; }
    public bool Started { get; init; }
    public TimeRemainingModel? TimeRemainingModel { get; init; }
}

/// <summary>A location's picture, story and rule.</summary>
public sealed class LocationStoryContentViewModel : ViewModel<LocationStoryContentModel>
{
    public ServerLocaliseText? locationNameLocText;
    public ServerLocaliseText? locationModifierLocText;
    public ServerLocaliseText? locationDescLocText;
    public ServerLocaliseText? locationStoryLocText;
    public LocaliseText? activeForLocText;
    public DownloadedSprite? storyImage;
    public TimeRemainingViewModel? locationActiveTimer;
    public LocalisedString? upcomingTimeString;
    public LocalisedString? endingTimeString;

    public static IReadOnlyDictionary<string, LocationStoryContentModel> StaticTestData =>
        new Dictionary<string, LocationStoryContentModel>
        {
            ["Example"] = new()
            {
                LocationName = "Example Location",
                LocationModifier = "Example Modifier",
                LocationDescription = "This is an example location.",
                LocationStory = "This is an example story for locations",
            },
        };

    protected override void OnModelChanged(LocationStoryContentModel model)
    {
        locationNameLocText?.SetKey(model.LocationName);
        locationModifierLocText?.SetKey(model.LocationModifier);
        // The description alone goes through RemoveRichText, and does so before it is used as a
        // key.
        locationDescLocText?.SetKey(model.LocationDescription.RemoveRichText());
        locationStoryLocText?.SetKey(model.LocationStory);
        locationActiveTimer?.SetActive(model.TimeRemainingModel is not null);
        locationActiveTimer?.Model = model.TimeRemainingModel;
        activeForLocText?.Set(model.Started ? endingTimeString : upcomingTimeString);
        storyImage?.SetAsset(model.LocationStoryImage, AssetType.LocationStoryImage);
    }
}
