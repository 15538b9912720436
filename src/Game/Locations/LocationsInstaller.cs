namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>Binds the list of map locations.</summary>
public sealed class LocationsInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<GameLocationService>();
}
