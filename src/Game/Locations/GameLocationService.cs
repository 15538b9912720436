using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>Fetches the map's locations from the server.</summary>
public sealed class GameLocationService(INakamaConnection connection) : IGameLocationService, IDisposable
{
    readonly ReactiveProperty<List<LocationData>> locations = new([]);

    public IObservable<List<LocationData>> Locations => locations;

    public List<LocationData> GetLocations() => locations.Value;

    public async Task RefreshLocations() =>
        locations.Value = await connection.Call<List<LocationData>>("get_locations");

    public void Dispose() => locations.Dispose();
}
