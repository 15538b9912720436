using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The places where the player can play. Each tells its story when it is opened, and from their list.</summary>
sealed class LocationStories(IMapService mapService)
{
    readonly Subject<BaseLocationMarkerData> chosen = new();

    public IObservable<LocationSelectionScreenModel> Lists => mapService.LocationMarkerData.Select(CreateLocationList);

    /// <summary>Publishes each story when it is to be shown.</summary>
    public IObservable<LocationStoryScreenModel> Told =>
        chosen
            .Merge(mapService.OnLocationOpened.Where(marker => marker.IsPlayable()))
            .Select(marker => new LocationStoryScreenModel { LocationStoryContentModel = new(marker), Showing = true });

    LocationSelectionScreenModel CreateLocationList(List<BaseLocationMarkerData> markers) =>
        new()
        {
            // A chronicle's node is the same place again, without its picture and story.
            LocationContentContainerModel = new([
                .. markers
                    .Where(marker => marker.IsPlayable() && marker.LocationType != LocationType.ChroniclesNode)
                    .Select(marker => new LocationContentModel(marker)
                    {
                        OnLocationPressed = () => chosen.OnNext(marker),
                    }),
            ]),
        };
}
