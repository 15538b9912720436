namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>The server's list of map locations; empty until the first refresh.</summary>
public interface IGameLocationService
{
    IObservable<List<LocationData>> Locations { get; }

    List<LocationData> GetLocations();

    Task RefreshLocations();
}
