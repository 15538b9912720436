using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>Fetches the map's locations from the server, and again when one of them closes: only the server knows which is next.</summary>
public sealed class GameLocationService : IGameLocationService, IDisposable
{
    readonly ReactiveProperty<List<LocationData>> locations = new([]);
    readonly INakamaConnection connection;
    readonly DeadlineTimer nextTurn;

    public GameLocationService(INakamaConnection connection) =>
        (this.connection, nextTurn) = (connection, new(RefreshLocations));

    public IObservable<List<LocationData>> Locations => locations;

    public List<LocationData> GetLocations() => locations.Value;

    public async Task RefreshLocations()
    {
        locations.Value = await connection.Call<List<LocationData>>("get_locations");
        nextTurn.SetFirst(locations.Value.Select(location => location.EndTime));
    }

    public void Dispose()
    {
        nextTurn.Dispose();
        locations.Dispose();
    }
}
